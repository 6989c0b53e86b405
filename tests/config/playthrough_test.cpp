/*
 * Simulates a player going through the missions of a location in order and tests the design tables
 * with the outcome. Each mission finishes actions, which opens further ones, while a wallet, a
 * clock and the set of touched buildings carry over to the next mission. Paying is where these
 * meet: a missing currency is crafted, produced, collected or waited for. Trouble goes into a list
 * and the play continues, so that one run shows as many problems as it can. The tests then look at
 * the problems, the untouched things, the total time and the record of each step.
 */
#include <cmath>
#include <cstdio>
#include <gmock/gmock.h>
#include <map>
#include <set>

#include "config/action_type.h"
#include "config/design_text.h"
#include "config/mission_type.h"
#include "config/tutorial_id.h"
#include "config/weapon_strategy.h"
#include "tests/config/data_set.h"
#include "tests/config/level_map.h"

namespace {

using config::CurrencyAmount;
using config::EActionType;
using config::EMissionType;
using engine::Json;
using foundation::GlobalId;

// Plays a level on paper: follows the missions, walks there, pays, crafts, and earns where
// something is missing. What the player does takes a guessed time; what the tables say takes that.
class Playthrough {
 public:
  Playthrough(config::Tables& tables, const std::string& location)
      : _tables(tables),
        _location(location),
        _actions(tables.actionGraph.GetActions(location)),
        _map(location) {
    const config::CommonSettingsVo& common = tables.gameSettings.Common();
    _wallet[common.StartCurrencyId] = common.StartCurrencyAmount;
    const Json graph = tables.actionGraph.ToDesignJson();
    for (const auto& [name, action] : graph["dict"][location]["actions"].Members()) {
      // Kept as Json because ActionFor finds a mission's action by comparing these with the
      // mission's parameters.
      _args[config::IdNamed(name)] = action["args"];
    }
  }

  double minutes = 0;
  // Already contained in minutes.
  double waitedMinutes = 0;
  std::vector<std::string> problems;

  void Run() {
    const Json missions = _tables.missions.ToDesignJson();
    for (const Json& mission : missions["dict"][_location]["missions"].Items()) {
      _mission = mission["name"].AsText();
      _icon = mission["icon"].AsText();
      _waited = 0;
      _lacked = false;
      // Has to come before the count and the mission, since both depend on what these actions
      // open.
      DoFreeActions();
      const int choices = CountChoices();
      const double start = minutes;
      Play(*engine::ParseEnum<EMissionType>(mission["missionType"].AsText()),
           mission["parameters"]);
      // Waiting is gathered in seconds during the mission and joins the clock here, so it does not
      // fill the stocks as time given to Spend does.
      minutes += _waited / 60;
      waitedMinutes += _waited / 60;
      steps.push_back({_mission, start, _waited, choices, _lacked});
    }
    DoFreeActions();
    // What opens now is for who goes on playing.
    for (const auto& [id, action] : _actions) {
      const bool isFurniture = action.type == EActionType::UnlockDecorSlot;
      if (isFurniture && !_done.contains(id) && IsAvailable(action)) {
        // Changes _done but not _actions, so the loop may go on over the same map.
        Furnish(_args[id]["DecorSlotId"]);
      }
    }
    for (const auto& [id, action] : _actions) {
      if (!_done.contains(id)) Problem("is never done: " + config::NameOfId(id));
    }
  }

  struct Step {
    std::string mission;
    double minute;
    double waited;  // seconds in which the player did nothing but earn
    int choices;    // what is open to the player at its start
    bool lacked;    // the player had to get something first
  };
  std::vector<Step> steps;

  // Asking for a currency never held enters it with zero, which is why this can't be const.
  int64_t Has(const char* currency) { return _wallet[config::IdNamed(currency)]; }

  // What stands there and has no place in the story. Traders are always open.
  std::vector<std::string> FindUntouched() const {
    std::vector<std::string> names = _map.looseGarbage;
    const auto add = [&](const auto& records) {
      for (const auto& [id, record] : records) {
        // The tables cover other locations too, so what this level doesn't hold is passed over.
        // Garbage appears here by kind, while the loose pieces above go by their own ids.
        if (_map.Holds(id) && !_touched.contains(id)) names.push_back(config::NameOfId(id));
      }
    };
    add(_tables.constructions.Data.dict);
    add(_tables.decorSlots.Data.dict);
    add(_tables.factories.Data.dict);
    add(_tables.generators.Data.dict);
    add(_tables.stations.Data.stationsById);
    add(_tables.weaponUpgrades.Data.dict);
    add(_tables.weaponLoot.Data.weaponLootById);
    add(_tables.blockages.Data.dict);
    add(_tables.repairables.Data.dict);
    add(_tables.garbage.Data.garbageById);
    return names;
  }

 private:
  void Problem(const std::string& text) { problems.push_back(_mission + " " + text); }
  void Spend(double seconds) {
    minutes += seconds / 60;
    // The stocks go on filling whatever the player is busy with, so all time spent counts towards
    // the next round.
    _away += seconds;
  }
  void WalkTo(const std::string& name) {
    if (!_map.things.contains(name)) Problem("goes to what isn't there: " + name);
    const auto place = _map.places.find(name);
    // A thing without a position costs no walk and leaves the player where he is.
    if (place == _map.places.end()) return;
    const float speed =
        _tables.attributes.Get(_tables.characters.Get(config::ECharacterType::Player).attributeId)
            .moveSpeed;
    constexpr float Detours = 1.3f;
    // The straight line is lengthened by the detours: 10 units at a speed of 5 take 10 * 1.3 / 5 =
    // 2.6 seconds.
    Spend((place->second - _position).Magnitude() * Detours / speed);
    _position = place->second;
  }
  void Earn(std::span<const CurrencyAmount> amounts, int times = 1) {
    for (const CurrencyAmount& amount : amounts) _wallet[amount.id] += amount.value * times;
    // Pays the reward of each level as it is left, so a big gain may pay several. The total is
    // read anew each time, so xp within a reward counts towards the next level.
    while (_level < _tables.playerLevels.GetLevelByTotalXp(Has("xp"))) {
      const CurrencyAmount& reward = _tables.playerLevels.Get(_level++).reward;
      _wallet[reward.id] += reward.value;
    }
  }

  // What buildings bring per second to a player who keeps them busy.
  double IncomeOf(GlobalId currency) {
    // Follows a currency back through the touched buildings to the generators, where the recursion
    // ends. Touched factories and traders must therefore not feed each other in a ring. A
    // generator that makes 5 in 20 seconds adds 0.25.
    double rate = 0;
    for (const GlobalId id : _tables.generators.GetGeneratorsWithOutCurrencyId(currency)) {
      const config::GeneratorVo& generator = _tables.generators.Get(id);
      if (_touched.contains(id)) {
        rate += static_cast<double>(generator.produceCurrency.value) / generator.produceTimeS;
      }
    }
    for (const GlobalId id : _tables.factories.GetFactoriesWithOutCurrency(currency)) {
      if (!_touched.contains(id)) continue;
      const config::FactoryVo& factory = _tables.factories.Get(id);
      // The slower of the factory's own pace and its supply decides. With a delay of 10 seconds, 2
      // in, 3 out and 0.1 of the input coming in per second, it runs min(0.1, 0.05) cycles and
      // brings 0.15 per second.
      const double cycles = std::min(1.0 / factory.produceDelayS,
                                     IncomeOf(factory.inCurrencyAmount.id) /
                                         static_cast<double>(factory.inCurrencyAmount.value));
      rate += cycles * static_cast<double>(factory.outCurrencyAmount.value);
    }
    for (const GlobalId id : _tables.converters.GetConvertersWithOutCurrencyId(currency)) {
      if (!_touched.contains(id)) continue;
      const config::ConverterVo& trader = _tables.converters.Get(id);
      // A trader has no pace of its own and passes on whatever comes in: at 10 for 2, an income of
      // 1 per second becomes 0.2.
      rate += IncomeOf(trader.inCurrency.id) / static_cast<double>(trader.inCurrency.value) *
              static_cast<double>(trader.outCurrency.value);
    }
    return rate;
  }

  // What lies ready when all stocks are full.
  int64_t StockOf(GlobalId currency) {
    // Traders hold no stock, so a currency that comes from them alone yields nothing on a round
    // and has to be waited for.
    int64_t stock = 0;
    for (const GlobalId id : _tables.generators.GetGeneratorsWithOutCurrencyId(currency)) {
      if (_touched.contains(id)) stock += _tables.generators.Get(id).maxAmount;
    }
    for (const GlobalId id : _tables.factories.GetFactoriesWithOutCurrency(currency)) {
      if (_touched.contains(id)) stock += _tables.factories.Get(id).maxOutStackAmount;
    }
    return stock;
  }

  void Get(const CurrencyAmount& amount, bool mayCraft) {
    // Tries the sources in turn: the workbench, a factory fed by hand, a trader, the stocks and at
    // last waiting. The reference stays good while nested payments add currencies, because a
    // std::map doesn't move its entries.
    int64_t& owned = _wallet[amount.id];
    // Payments for ingredients come through here too, so a missing ingredient also marks the
    // mission.
    _lacked |= owned < amount.value;
    const GlobalId recipe = _tables.crafts.TryGetCraftId(amount.id);
    while (owned < amount.value && recipe != GlobalId::Empty && mayCraft &&
           _workbench != GlobalId::Empty) {
      const config::CraftVo& craft = _tables.crafts.Get(recipe);
      // Ingredients may not be crafted in turn, which keeps this from descending through recipes.
      // With 5 missing and 2 from each craft, the loop runs three times and leaves one over.
      Pay(craft.inCurrency, false);
      Spend(craft.produceTimeSeconds);
      owned += craft.outCurrency.value;
    }
    if (owned >= amount.value) return;
    for (const GlobalId id : _tables.factories.GetFactoriesWithOutCurrency(amount.id)) {
      // A touched factory without income is one whose input nothing brings in, so the player feeds
      // it from the wallet. Where there is income, the stocks below serve instead.
      if (!_touched.contains(id) || IncomeOf(amount.id) > 0) continue;
      Produce(_tables.factories.Get(id), amount.value - owned);
      return;
    }
    for (const GlobalId trader : _tables.converters.GetConvertersWithOutCurrencyId(amount.id)) {
      if (IncomeOf(amount.id) > 0) break;
      if (!_map.Holds(trader)) continue;
      // Must precede the next look at the income, which passes over untouched traders. The loop
      // stops as soon as one of them brings something.
      _touched.insert(trader);
      Pay(_tables.converters.Get(trader).priceCurrency, false);
    }
    const double rate = IncomeOf(amount.id);
    if (rate > 0) {
      // A round to the stocks, which went on filling meanwhile.
      Spend(12);
      // Spend has just added the round itself to _away. At a rate of 0.5 and 80 seconds away this
      // gives 20, or 15 if the stocks hold no more than that.
      owned += std::min(static_cast<int64_t>(rate * _away / 2), StockOf(amount.id));
      // One round empties the clock for all currencies, so the next one missing finds just what
      // has come in since.
      _away = 0;
      if (owned >= amount.value) return;
    }
    if (rate <= 0) {
      Problem(engine::Format("needs {0} {1} but there are {2}", amount.value,
                             config::NameOfId(amount.id), owned));
    } else {
      // Whatever the round didn't bring is waited for: 6 missing at 0.5 per second make 12
      // seconds.
      _waited += static_cast<double>(amount.value - owned) / rate;
    }
    // Also after a problem, so that the story goes on and the same shortage isn't reported again
    // by what follows.
    owned = amount.value;
  }

  void Pay(std::span<const CurrencyAmount> price, bool mayCraft) {
    for (const CurrencyAmount& amount : price) {
      Get(amount, mayCraft);
      // Taken at once, before the next entry is looked at, so that crafting for a later entry
      // can't use up what an earlier one needs.
      _wallet[amount.id] -= amount.value;
    }
    // Once for a whole price, even an empty one.
    Spend(_tables.gameSettings.Common().DropCurrencyTimeoutS);
  }

  bool IsAvailable(const config::ActionVo& action) {
    // An action that requires nothing is open from the start.
    return std::ranges::all_of(action.requiredActionIds,
                               [&](GlobalId id) { return _done.contains(id); });
  }

  void Finish(const config::ActionVo& action) {
    if (!IsAvailable(action)) Problem("comes before its action: " + config::NameOfId(action.id));
    // The reward comes with the first finish alone. An action out of order is reported but still
    // finished, since otherwise everything behind it would be reported too.
    if (_done.insert(action.id).second) Earn(action.reward);
  }

  // Actions that ask nothing of the player.
  void DoFreeActions() {
    // A single pass: an action opened by one that stands later in the map waits for the next call.
    for (const auto& [id, action] : _actions) {
      const bool isFree =
          action.type == EActionType::None || action.type == EActionType::UnlockZone;
      if (isFree && !_done.contains(id) && IsAvailable(action)) Finish(action);
    }
  }

  // Different things that ask something of the player.
  int CountChoices() {
    int count = 0;
    for (const auto& [id, action] : _actions) count += !_done.contains(id) && IsAvailable(action);
    return count;
  }

  const config::ActionVo* ActionFor(EActionType type, const Json& args) {
    for (const auto& [id, action] : _actions) {
      // The arguments must equal the mission's parameters as a whole, so one parameter more or
      // less means no match.
      if (action.type == type && _args[id] == args) return &action;
    }
    return nullptr;
  }

  void Use(GlobalId object, std::span<const CurrencyAmount> price, EActionType type,
           const Json& args, bool mayCraft = false) {
    const config::ActionVo* action = ActionFor(type, args);
    // Without an action the object stays untouched, so FindUntouched names it as well unless
    // something else touches it. An action that merely comes too early is reported and then
    // carried out.
    if (!action) return Problem("has no action that allows it");
    if (!IsAvailable(*action)) Problem("comes before its action");
    WalkTo(config::NameOfId(object));
    Pay(price, mayCraft);
    // From here on the building counts in IncomeOf and StockOf.
    _touched.insert(object);
    Finish(*action);
  }

  void BreakGarbage(GlobalId actionId) {
    const auto group = _map.garbage.find(actionId);
    if (group == _map.garbage.end()) return Problem("has no GarbageGroup");
    // Just the walk to the first piece is counted; the others add a fixed time each in Break.
    WalkTo(group->second.first);
    for (const auto& [kind, count] : group->second.count) Break(kind, count);
    Finish(_actions.At(actionId));
  }

  void Break(GlobalId kind, int count) {
    const config::GarbageVo& garbage = _tables.garbage.Get(kind);
    const config::AttributesVo& attributes = _tables.attributes.Get(garbage.attributeId);
    const config::WeaponLevelVo* tool = nullptr;
    for (const auto& [id, level] : _tools) {
      const config::WeaponLevelVo& candidate = _tables.weapons.GetWeapon(id, level);
      const auto& groups = candidate.targetGroups;
      if (std::ranges::find(groups, attributes.targetGroup) != groups.end() &&
          level >= attributes.weaponLevel) {
        // A later fit replaces an earlier one, so the choice follows the order of the ids and not
        // the strength of the tools.
        tool = &candidate;
      }
    }
    if (!tool) return Problem("lacks a tool for " + config::NameOfId(kind));
    // With 30 health and a dps of 12 a piece takes 2.5 seconds. A tool that kills by time counts
    // as one second whatever the health.
    const double seconds = tool->strategy == config::EWeaponStrategy::KillByTimeNearest
                               ? 1
                               : attributes.health / tool->dps;
    if (!tool->consumedCurrency.IsEmpty()) {
      // Seconds are rounded up for each piece before they are multiplied: 4 pieces of 2.5 seconds
      // use 12 units and not 10.
      Pay(std::vector{tool->consumedCurrency * static_cast<int32_t>(std::ceil(seconds) * count)},
          false);
    }
    // For those 4 pieces this makes 4 * (2.5 + 2.5) = 20 seconds.
    Spend(count * (seconds + 2.5));
    Earn(garbage.currencies, count);
    _touched.insert(kind);
  }

  void Play(EMissionType type, const Json& parameters) {
    Spend(8);  // taking the reward, reading, looking where it is
    const auto id = [&](const char* name) { return config::IdNamed(parameters[name].AsText()); };
    switch (type) {
      case EMissionType::DestroyGarbageGroup:
        return BreakGarbage(id("ActionId"));
      case EMissionType::UnlockBlockage: {
        const config::BlockageVo& blockage = _tables.blockages.Get(id("BlockageId"));
        // Blockages and constructions may be paid with goods crafted on the spot, hence the last
        // argument. Other prices leave it false.
        Use(id("BlockageId"), blockage.requiredCurrencies, EActionType::UnlockBlockage, parameters,
            true);
        return Earn(blockage.rewardCurrencies);
      }
      case EMissionType::WeaponLoot: {
        const config::WeaponLootVo& loot = _tables.weaponLoot.Get(id("WeaponLootId"));
        // Sets the level the loot tells, whatever the player held before, whereas Upgrade expects
        // to go up by one.
        _tools[loot.weaponId] = loot.level;
        return Use(id("WeaponLootId"), {}, EActionType::UnlockWeaponLoot, parameters);
      }
      case EMissionType::BuildStation:
        // Opens the workbench for Get and Craft, which both refuse to craft without one.
        _workbench = id("StationId");
        return Use(id("StationId"), _tables.stations.Get(id("StationId")).price,
                   EActionType::UnlockCraft, parameters);
      case EMissionType::CleanConstruction: {
        Use(id("ConstructionId"), {}, EActionType::CleanConstruction, parameters);
        Spend(25);
        const config::ConstructionVo& construction =
            _tables.constructions.Get(id("ConstructionId"));
        return Earn(std::vector{construction.cleanDropCurrency});
      }
      case EMissionType::InstallConstruction: {
        const config::ConstructionVo& construction =
            _tables.constructions.Get(id("ConstructionId"));
        Use(id("ConstructionId"), construction.price, EActionType::InstallConstruction, parameters,
            true);
        Spend(25);
        return Earn(std::vector{construction.installDropCurrency});
      }
      case EMissionType::CraftRecipe:
        return Craft(_tables.crafts.Get(id("CraftId")));
      case EMissionType::BuildFactory:
        return Use(id("FactoryId"), _tables.factories.Get(id("FactoryId")).priceAmount,
                   EActionType::UnlockFactory, parameters);
      case EMissionType::BuildGenerator:
        return Use(id("GeneratorId"), _tables.generators.Get(id("GeneratorId")).price,
                   EActionType::UnlockGenerator, parameters);
      case EMissionType::FactoryProduceCurrency: {
        WalkTo(config::NameOfId(id("FactoryId")));
        return Produce(_tables.factories.Get(id("FactoryId")), parameters["Amount"].AsInteger());
      }
      case EMissionType::GeneratorCollectCurrency: {
        const config::GeneratorVo& generator = _tables.generators.Get(id("GeneratorId"));
        const CurrencyAmount picked{generator.produceCurrency.id, parameters["Amount"].AsInteger()};
        // More than one full stock needs a further visit, counted as a flat 30 seconds however
        // many fillings it takes.
        if (picked.value > generator.maxAmount) Spend(30);
        return Earn(std::vector{picked});
      }
      case EMissionType::PlaceDecorInSlot: {
        const auto& slots = parameters["DecorSlotIds"].Items();
        // One fitting slot is enough. An empty list of slots is reported too, because nothing in
        // it fits.
        if (std::ranges::none_of(slots, [&](const Json& slot) { return FitsIcon(slot); })) {
          Problem("shows what doesn't count: " + _icon);
        }
        for (const Json& slot : slots) Furnish(slot);
        return;
      }
      case EMissionType::RestoreRepairable: {
        const config::RepairableVo& repairable = _tables.repairables.Get(id("RepairableId"));
        Use(id("RepairableId"), {}, EActionType::RestoreRepairable, parameters);
        Spend(repairable.repairTimeS);
        return Earn(std::vector{repairable.rewardCurrency});
      }
      case EMissionType::BuildWeaponUpgrade:
        return Use(id("WeaponUpgradeId"),
                   _tables.weaponUpgrades.GetUpgrades(id("WeaponUpgradeId")).price,
                   EActionType::UnlockWeaponUpgrade, parameters);
      case EMissionType::UpgradeWeapon:
        return Upgrade(id("WeaponId"), static_cast<int>(parameters["Level"].AsInteger()),
                       parameters);
    }
  }

  void Produce(const config::FactoryVo& factory, int64_t amount) {
    // The division rounds down and one is added, so the yield exceeds the amount asked for: at 4
    // per cycle, both 8 and 10 take 3 cycles and give 12. Get relies on this to cover what is
    // missing.
    const int64_t cycles = amount / factory.outCurrencyAmount.value + 1;
    // The input of all cycles is paid before the first one starts.
    Pay(std::vector{factory.inCurrencyAmount * cycles}, false);
    Spend(static_cast<double>(cycles) * factory.produceDelayS);
    Earn(std::vector{factory.outCurrencyAmount * cycles});
  }

  // The station offers what an open construction or blockage asks for.
  void Craft(const config::CraftVo& craft) {
    const GlobalId product = craft.outCurrency.id;
    const auto asksForIt = [&](const auto& price) {
      return std::ranges::find(price, product, &CurrencyAmount::id) != price.end();
    };
    bool isAllowed = false;
    // Stages are gathered in a pass of their own, because an action may share its stage with an
    // open one that comes later in the map. A construction thus counts even while its own action
    // still has to wait.
    std::set<GlobalId> openStages;
    for (const auto& [id, action] : _actions) {
      if (!_done.contains(id) && IsAvailable(action)) openStages.insert(action.stageId);
    }
    for (const auto& [id, action] : _actions) {
      if (!openStages.contains(action.stageId)) continue;
      if (action.type == EActionType::InstallConstruction) {
        isAllowed |= asksForIt(
            _tables.constructions.Get(config::IdNamed(_args[id]["ConstructionId"].AsText())).price);
      }
    }
    if (!isAllowed || _workbench == GlobalId::Empty) {
      // Nothing is crafted then, so the missing product shows up again where it has to be paid.
      return Problem("crafts what the station doesn't offer");
    }
    WalkTo(config::NameOfId(_workbench));
    Pay(craft.inCurrency, false);
    Spend(craft.produceTimeSeconds);
    Earn(std::vector{craft.outCurrency});
  }

  bool FitsIcon(const Json& slot) const {
    // A slot tells the type of blueprint it takes, and the icon is sought among the blueprints of
    // that type.
    const auto type = _tables.decorSlots.Get(config::IdNamed(slot.AsText())).blueprintType;
    const auto blueprints = _tables.blueprints.GetByBlueprintType(type);
    return std::ranges::any_of(blueprints, [&](GlobalId blueprintId) {
      return _tables.blueprints.Get(blueprintId).icon == _icon;
    });
  }

  void Furnish(const Json& slot) {
    const GlobalId id = config::IdNamed(slot.AsText());
    for (const GlobalId blueprintId :
         _tables.blueprints.GetByBlueprintType(_tables.decorSlots.Get(id).blueprintType)) {
      const config::BlueprintVo& blueprint = _tables.blueprints.Get(blueprintId);
      // The first default blueprint of the slot's type is taken, and its cost, time and reward
      // count. Without one the slot stays empty and its action undone, which Run reports at the
      // end.
      if (!blueprint.isDefault) continue;
      Json args;
      // Built to equal the arguments of the slot's action, so a mission with several slots
      // finishes one action for each.
      args["DecorSlotId"] = slot;
      Use(id, blueprint.costAmounts, EActionType::UnlockDecorSlot, args);
      Spend(blueprint.orderTimeS);
      return Earn(blueprint.rewardAmounts);
    }
  }

  void Upgrade(GlobalId weapon, int level, const Json& parameters) {
    const GlobalId building = _tables.weaponUpgrades.GetUpgradeBuildingId(weapon, level);
    // The level stays as it was, so the next upgrade of this weapon is reported as well.
    if (!_touched.contains(building)) return Problem("upgrades where nothing is built");
    // From level 2 only 3 is in order. The check for the weapon comes first because the brackets
    // would enter an unknown one with level 0.
    if (!_tools.contains(weapon) || _tools[weapon] + 1 != level) Problem("skips a level");
    WalkTo(config::NameOfId(building));
    const config::UpgradeVo& upgrade = _tables.weaponUpgrades.TryGet(building, weapon)->Get(level);
    Pay(upgrade.price, false);
    Spend(upgrade.durationS);
    _tools[weapon] = level;
    // Unlike in Use, an upgrade without an action is no problem.
    if (const auto* action = ActionFor(EActionType::UpgradeWeapon, parameters)) Finish(*action);
  }

  // Members are initialized in the order they are declared: the tables must stand before the
  // tools, which read them, and the map before the position, which starts from it.
  config::Tables& _tables;
  const std::string _location;
  const config::SerializedMap<GlobalId, config::ActionVo>& _actions;
  std::map<GlobalId, Json> _args;
  std::map<GlobalId, int64_t> _wallet;
  std::map<GlobalId, int> _tools = [this] {
    std::map<GlobalId, int> tools;
    for (const GlobalId id : _tables.characters.Get(config::ECharacterType::Player).weaponIds) {
      tools[id] = 1;
    }
    return tools;
  }();
  // Touched holds buildings, traders, loot and kinds of garbage together, by id.
  std::set<GlobalId> _done, _touched;
  GlobalId _workbench;
  int _level = 1;
  std::string _mission = "The start", _icon;
  double _waited = 0;
  bool _lacked = false;
  double _away = 0;  // seconds since the last round to the stocks
  const LevelMap _map;
  engine::Vector2 _position = _map.start;
};

TEST_F(DataSet, EveryLevelCanBePlayedToItsEnd) {
  for (const auto& [location, missions] : tables.missions.Data.dict) {
    Playthrough game(tables, location);
    game.Run();
    // A failure for each problem rather than an assertion that stops, so one run lists them for
    // all locations.
    for (const std::string& problem : game.problems) ADD_FAILURE() << location << ": " << problem;
    for (const std::string& name : game.FindUntouched()) {
      ADD_FAILURE() << location << ": nothing in the story leads to " << name;
    }
  }
}

TEST_F(DataSet, TheYardIsPlayedWithoutWaiting) {
  Playthrough game(tables, "Yard");
  game.Run();
  RecordProperty("minutes", static_cast<int>(game.minutes));
  std::printf("[ PLAYING  ] %.0f minutes, %.0f of them only earning\n", game.minutes,
              game.waitedMinutes);
  // Half an hour of doing for who knows the way, in which there is always a choice and nobody
  // stands about for the next thing.
  EXPECT_GE(game.minutes, 26);
  EXPECT_LE(game.minutes, 40);
  EXPECT_LE(game.waitedMinutes, 0.1 * game.minutes);
  // The opening and the closing missions may leave a single choice: of 20 steps, those at 0 to 4
  // and 15 to 19. The others need two.
  const size_t firstSteps = 5, lastGoals = game.steps.size() - 5;
  for (size_t i = 0; i < game.steps.size(); ++i) {
    const auto& [mission, minute, waited, choices, lacked] = game.steps[i];
    const std::string text =
        engine::Format("{0} in minute {1}: {2} seconds of earning, {3} choices", mission,
                       engine::ToInt32(minute), engine::ToInt32(waited), choices);
    // Set this variable in the environment to see every step, also when the test passes.
    if (std::getenv("PLAYING")) std::printf("%s\n", text.c_str());
    // The total above could hide one long wait among many short ones, so each mission has its own
    // limit.
    EXPECT_LE(waited, 15) << text;
    EXPECT_GE(choices, i < firstSteps || i >= lastGoals ? 1 : 2) << text;
  }
  EXPECT_GE(tables.playerLevels.GetLevelByTotalXp(game.Has("xp")), 8);

  // This tutorial shows where to get what is missing.
  const auto& missions = tables.missions.Data.dict.At("Yard").missions;
  // Run adds one step for each mission in their order, so the same index serves both lists.
  for (size_t i = 0; i < game.steps.size(); ++i) {
    if (missions[i].tutorialId != config::ETutorialId::TutorialMissionResource) continue;
    EXPECT_TRUE(game.steps[i].lacked) << game.steps[i].mission;
  }
}

}  // namespace
