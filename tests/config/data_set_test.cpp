// Whether the packaged data makes a game: everything that it names exists, and somebody who follows
// the missions never gets stuck or bored.
#include <fstream>
#include <gmock/gmock.h>
#include <map>
#include <set>

#include "config/action_type.h"
#include "config/assets_base.h"
#include "config/character_type.h"
#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "config/design_text.h"
#include "config/location_scenes_data.h"
#include "config/mission_type.h"
#include "config/table_check.h"
#include "config/tables.h"
#include "config/tutorial_id.h"
#include "config/weapon_strategy.h"
#include "config/weapon_visual_data.h"
#include "engine/log.h"
#include "media/audio/audio_data.h"

namespace {

using config::CurrencyAmount;
using config::EActionType;
using config::EMissionType;
using engine::Json;
using foundation::GlobalId;

class DataSet : public testing::Test {
 protected:
  DataSet() { tables.Initialize(); }

  engine::LogCapture log;
  config::Tables tables;
};

TEST_F(DataSet, TablesFitTogether) {
  for (const config::TableProblem& problem : config::FindTableProblems(tables.All())) {
    ADD_FAILURE() << problem.ToString();
  }
  for (const engine::LogMessage& message : log.Messages()) ADD_FAILURE() << message.message;
}

void CollectTexts(const Json& json, std::string_view member, std::set<std::string>& texts) {
  if (json.IsObject()) {
    for (const auto& [name, value] : json.Members()) {
      if (name == member && value.IsText()) texts.insert(value.AsText());
      CollectTexts(value, member, texts);
    }
  } else if (json.IsArray()) {
    for (const Json& item : json.Items()) CollectTexts(item, member, texts);
  }
}

TEST_F(DataSet, NamedAssetsExist) {
  std::set<std::string> icons, visuals;
  for (config::IRemoteBase* base : tables.All()) {
    CollectTexts(dynamic_cast<config::RemoteBase*>(base)->ToDesignJson(), "icon", icons);
  }
  CollectTexts(tables.weapons.ToDesignJson(), "visualId", visuals);
  EXPECT_GT(icons.size(), 10u);
  for (const std::string& icon : icons) EXPECT_TRUE(config::IconAssets::Get(icon)) << icon;
  for (const std::string& visual : visuals) {
    const auto& data = config::WeaponVisualAssets::Get(visual);
    ASSERT_TRUE(data) << visual;
    EXPECT_FALSE(data->comboAttacks.empty()) << visual;
    for (const config::ComboAttack& combo : data->comboAttacks) {
      EXPECT_FALSE(combo.hits.empty()) << visual;
      for (const config::HitSetting& hit : combo.hits) EXPECT_GT(hit.duration, 0) << visual;
    }
  }
  for (const GlobalId id : tables.currencies.CurrencyIds()) {
    const config::CurrencyData& currency = *config::CurrencyAssets::Get(id);
    EXPECT_TRUE(currency.icon.Get()) << config::NameOfId(id);
    EXPECT_TRUE(currency.profitSound.Get()) << config::NameOfId(id);
    if (currency.hideInUi) continue;
    EXPECT_TRUE(currency.spentSound.Get()) << config::NameOfId(id);
  }
  // Templates are registered by higher folders.
  EXPECT_EQ(log.Errors(), log.Errors("[Assets] No template"));
}

TEST_F(DataSet, LocationsAreKnownEverywhere) {
  const auto scenes = engine::LoadSingle<config::LocationScenesData>();
  ASSERT_TRUE(scenes);
  EXPECT_THAT(scenes->LevelNames(), testing::Contains(scenes->FirstLocation()));
  const auto has = [](const config::RemoteBase& table, const std::string& location) {
    EXPECT_FALSE(table.ToDesignJson()["dict"][location].IsNull())
        << table.ResourceName() << " lacks " << location;
  };
  for (const std::string& name : scenes->LevelNames()) {
    EXPECT_FALSE(scenes->GetScene(name).empty());
    has(tables.locations, name);
    has(tables.actionGraph, name);
    has(tables.missions, name);
    if (HasFailure()) continue;
    EXPECT_EQ(tables.locations.Get(name).name, name);
    EXPECT_FALSE(tables.actionGraph.GetActions(name).empty());
    EXPECT_TRUE(tables.missions.HasMissionIndex(name, 0));
  }
}

TEST_F(DataSet, NumbersLetThingsWork) {
  for (const auto& [id, factory] : tables.factories.Data.dict) {
    EXPECT_GT(tables.attributes.Get(factory.attributeId).countdownSpeed, 0) << factory.name;
  }

  const config::CharacterVo player = tables.characters.Get(config::ECharacterType::Player);
  const config::AttributesVo& attributes = tables.attributes.Get(player.attributeId);
  for (const float value : {attributes.moveSpeed, attributes.attackSpeed, attributes.damage,
                            attributes.interactSpeed, attributes.countdownSpeed}) {
    EXPECT_GT(value, 0);
  }
  for (const auto& [id, construction] : tables.constructions.Data.dict) {
    EXPECT_THAT(player.weaponIds, testing::Contains(construction.cleanWeaponId));
    EXPECT_THAT(player.weaponIds, testing::Contains(construction.installWeaponId));
  }

  for (const auto& [id, generator] : tables.generators.Data.dict) {
    EXPECT_GT(generator.price.size(), 0u) << generator.name;
    EXPECT_GT(generator.produceCurrency.value, 0) << generator.name;
    EXPECT_GT(generator.produceTimeS, 0) << generator.name;
    EXPECT_GT(generator.maxAmount, 0) << generator.name;
  }
  for (const auto& [id, action] : tables.actionGraph.GetActions("Yard")) {
    EXPECT_EQ(config::NameOfId(action.id), config::NameOfId(id));
  }

  for (const auto& [id, weapon] : tables.weapons.Data.weaponById) {
    EXPECT_TRUE(weapon.HasLevel(1)) << weapon.name;
  }
  for (const auto& [id, building] : tables.weaponUpgrades.Data.dict) {
    for (const auto& [weaponId, upgrade] : building.weapons) {
      EXPECT_EQ(upgrade.weaponId, weaponId);
      for (const config::UpgradeVo& level : upgrade.levels) {
        EXPECT_TRUE(tables.weapons.GetWeapon(weaponId).HasLevel(level.level)) << building.name;
      }
    }
  }
  for (const auto& [id, garbage] : tables.garbage.Garbages()) {
    EXPECT_GT(tables.attributes.Get(garbage.attributeId).health, 0) << garbage.name;
    for (const CurrencyAmount& amount : garbage.currencies) {
      // A share that rounds to nothing would be lost.
      EXPECT_GE(static_cast<float>(amount.value) * garbage.finalDropPercent, 1) << garbage.name;
    }
  }

  for (const auto& [id, slot] : tables.decorSlots.GetData()) {
    const auto blueprints = tables.blueprints.GetByBlueprintType(slot.blueprintType);
    EXPECT_TRUE(std::ranges::any_of(blueprints, [&](GlobalId blueprint) {
      return tables.blueprints.Get(blueprint).isDefault;
    })) << slot.name;
  }
  for (const auto& [id, blueprint] : tables.blueprints.Blueprints()) {
    EXPECT_EQ(blueprint.id, id);
    // There is no room for more in the order window.
    EXPECT_EQ(blueprint.costAmounts.size(), 1u) << blueprint.name;
    EXPECT_EQ(blueprint.rewardAmounts.size(), 1u) << blueprint.name;
  }

  int64_t total = 0;
  EXPECT_GE(tables.playerLevels.GetAllLevelsData().size(), 3u);
  for (const config::PlayerLevelVo& level : tables.playerLevels.GetAllLevelsData()) {
    EXPECT_GT(level.xpTotal, total);
    total = level.xpTotal;
  }
}

// The workbench forgets a recipe when a stage that asked for its product closes, whoever else still
// asks for it. So such stages must come one after the other.
TEST_F(DataSet, StagesAskForTheSameProductInTurn) {
  const auto& actions = tables.actionGraph.GetActions("Yard");
  const Json graph = tables.actionGraph.ToDesignJson();
  std::map<GlobalId, std::set<GlobalId>> before;  // all that an action waits for
  const std::function<const std::set<GlobalId>&(GlobalId)> allBefore =
      [&](GlobalId id) -> const std::set<GlobalId>& {
    const auto [found, isNew] = before.try_emplace(id);
    if (!isNew) return found->second;
    for (const GlobalId required : actions.At(id).requiredActionIds) {
      found->second.insert(required);
      found->second.merge(std::set(allBefore(required)));
    }
    return found->second;
  };
  std::map<GlobalId, std::set<GlobalId>> stagesByProduct;
  for (const auto& [id, action] : actions) {
    const Json& args = graph["dict"]["Yard"]["actions"][config::NameOfId(id)]["args"];
    std::vector<CurrencyAmount> price;
    if (action.type == EActionType::InstallConstruction) {
      const auto& asked =
          tables.constructions.Get(config::IdNamed(args["ConstructionId"].AsText())).price;
      price.assign(asked.begin(), asked.end());
    } else if (action.type == EActionType::UnlockBlockage) {
      const auto& asked =
          tables.blockages.Get(config::IdNamed(args["BlockageId"].AsText())).requiredCurrencies;
      price.assign(asked.begin(), asked.end());
    }
    for (const CurrencyAmount& amount : price) {
      if (tables.crafts.TryGetCraftId(amount.id) != GlobalId::Empty) {
        stagesByProduct[amount.id].insert(action.stageId);
      }
    }
  }
  const auto comesAfter = [&](GlobalId later, GlobalId earlier) {
    for (const auto& [id, action] : actions) {
      for (const auto& [other, otherAction] : actions) {
        if (action.stageId == later && otherAction.stageId == earlier &&
            !allBefore(id).contains(other)) {
          return false;
        }
      }
    }
    return true;
  };
  for (const auto& [product, stages] : stagesByProduct) {
    for (const GlobalId a : stages) {
      for (const GlobalId b : stages) {
        EXPECT_TRUE(a == b || comesAfter(a, b) || comesAfter(b, a))
            << config::NameOfId(product) << " " << config::NameOfId(a) << " "
            << config::NameOfId(b);
      }
    }
  }
}

// How many pieces of garbage the level holds for each action that wants them destroyed.
struct GarbageGroup {
  std::string kind, first;
  int count;
};
const std::map<std::string, GarbageGroup> GarbageGroups = {
    {"blowLeaves", {"leaves", "leaves1", 8}},
    {"breakCrates", {"crate", "crate1", 8}},
    {"clearRubble", {"rubble", "rubble1", 12}},
    {"breakGardenCrates", {"crate", "gardenCrate1", 14}},
    {"clearScrap", {"scrap", "scrap1", 10}},
    {"clearKitchen", {"crate", "kitchenJunk1", 6}},
    {"clearLivingRoom", {"oldFurniture", "livingJunk1", 6}},
    {"clearBedroom", {"oldFurniture", "bedroomJunk1", 6}},
    {"clearMachines", {"scrap", "machine1", 6}},
    {"breakConcrete", {"concrete", "concrete1", 8}},
    {"blowParkLeaves", {"leaves", "parkLeaves1", 14}},
};

// Where things stand in the level.
std::map<std::string, engine::Vector2> Places() {
  std::ifstream file("assets/Levels/Yard.json");
  const Json level = Json::Parse(std::string(std::istreambuf_iterator<char>(file), {}));
  std::map<std::string, engine::Vector2> places;
  for (const Json& object : level["objects"].Items()) {
    if (object["id"].IsNull() || object["position"].IsNull()) continue;
    const auto& position = object["position"].Items();
    places[object["id"].AsText()] = {static_cast<float>(position[0].AsNumber()),
                                     static_cast<float>(position[2].AsNumber())};
  }
  return places;
}

// Plays the Yard on paper: follows the missions, walks there, pays, crafts, and earns where
// something is missing. What the player does takes a guessed time; what the tables say takes that.
class Playthrough {
 public:
  explicit Playthrough(config::Tables& tables)
      : _tables(tables), _actions(tables.actionGraph.GetActions("Yard")) {
    const config::CommonSettingsVo& common = tables.gameSettings.Common();
    _wallet[common.StartCurrencyId] = common.StartCurrencyAmount;
    const Json graph = tables.actionGraph.ToDesignJson();
    for (const auto& [name, action] : graph["dict"]["Yard"]["actions"].Members()) {
      _args[config::IdNamed(name)] = action["args"];
    }
  }

  double minutes = 0;
  double waitedMinutes = 0;
  std::vector<std::string> problems;

  void Run() {
    const Json missions = _tables.missions.ToDesignJson();
    for (const Json& mission : missions["dict"]["Yard"]["missions"].Items()) {
      _mission = mission["name"].AsText();
      _waited = 0;
      _lacked = false;
      DoFreeActions();
      const int choices = CountChoices();
      const double start = minutes;
      Play(*engine::ParseEnum<EMissionType>(mission["missionType"].AsText()),
           mission["parameters"]);
      minutes += _waited / 60;
      waitedMinutes += _waited / 60;
      steps.push_back({_mission, start, _waited, choices, _lacked});
    }
    DoFreeActions();
    // What opens now is for who goes on playing.
    for (const auto& [id, action] : _actions) {
      const bool isFurniture = action.type == EActionType::UnlockDecorSlot;
      if (isFurniture && !_done.contains(id) && IsAvailable(action)) {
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

  int64_t Has(const char* currency) { return _wallet[config::IdNamed(currency)]; }
  const std::set<GlobalId>& Touched() const { return _touched; }

 private:
  void Problem(const std::string& text) { problems.push_back(_mission + " " + text); }
  void Spend(double seconds) {
    minutes += seconds / 60;
    _away += seconds;
  }
  void WalkTo(const std::string& name) {
    const auto place = _places.find(name);
    if (place == _places.end()) return;
    const float speed =
        _tables.attributes.Get(_tables.characters.Get(config::ECharacterType::Player).attributeId)
            .moveSpeed;
    constexpr float Detours = 1.3f;
    Spend((place->second - _position).Magnitude() * Detours / speed);
    _position = place->second;
  }
  void Earn(std::span<const CurrencyAmount> amounts, int times = 1) {
    for (const CurrencyAmount& amount : amounts) _wallet[amount.id] += amount.value * times;
    while (_level < _tables.playerLevels.GetLevelByTotalXp(Has("xp"))) {
      const CurrencyAmount& reward = _tables.playerLevels.Get(_level++).reward;
      _wallet[reward.id] += reward.value;
    }
  }

  // What buildings bring per second to a player who keeps them busy.
  double IncomeOf(GlobalId currency) {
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
      const double cycles = std::min(1.0 / factory.produceDelayS,
                                     IncomeOf(factory.inCurrencyAmount.id) /
                                         static_cast<double>(factory.inCurrencyAmount.value));
      rate += cycles * static_cast<double>(factory.outCurrencyAmount.value);
    }
    for (const GlobalId id : _tables.converters.GetConvertersWithOutCurrencyId(currency)) {
      if (!_touched.contains(id)) continue;
      const config::ConverterVo& trader = _tables.converters.Get(id);
      rate += IncomeOf(trader.inCurrency.id) / static_cast<double>(trader.inCurrency.value) *
              static_cast<double>(trader.outCurrency.value);
    }
    return rate;
  }

  // What lies ready when all stocks are full.
  int64_t StockOf(GlobalId currency) {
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
    int64_t& owned = _wallet[amount.id];
    const GlobalId recipe = _tables.crafts.TryGetCraftId(amount.id);
    while (owned < amount.value && recipe != GlobalId::Empty && mayCraft && _hasWorkbench) {
      const config::CraftVo& craft = _tables.crafts.Get(recipe);
      Pay(craft.inCurrency, false);
      Spend(craft.produceTimeSeconds);
      owned += craft.outCurrency.value;
    }
    if (owned >= amount.value) return;
    _lacked = true;
    for (const GlobalId id : _tables.factories.GetFactoriesWithOutCurrency(amount.id)) {
      if (!_touched.contains(id) || IncomeOf(amount.id) > 0) continue;
      Produce(_tables.factories.Get(id), amount.value - owned);
      return;
    }
    for (const GlobalId trader : _tables.converters.GetConvertersWithOutCurrencyId(amount.id)) {
      if (IncomeOf(amount.id) > 0) break;
      _touched.insert(trader);
      Pay(_tables.converters.Get(trader).priceCurrency, false);
    }
    const double rate = IncomeOf(amount.id);
    if (rate > 0) {
      // A round to the stocks, which went on filling meanwhile.
      Spend(12);
      owned += std::min(static_cast<int64_t>(rate * _away / 2), StockOf(amount.id));
      _away = 0;
      if (owned >= amount.value) return;
    }
    if (rate <= 0) {
      Problem(engine::Format("needs {0} {1} but there are {2}", amount.value,
                             config::NameOfId(amount.id), owned));
    } else {
      _waited += static_cast<double>(amount.value - owned) / rate;
    }
    owned = amount.value;
  }

  void Pay(std::span<const CurrencyAmount> price, bool mayCraft) {
    for (const CurrencyAmount& amount : price) {
      Get(amount, mayCraft);
      _wallet[amount.id] -= amount.value;
    }
    Spend(_tables.gameSettings.Common().DropCurrencyTimeoutS);
  }

  bool IsAvailable(const config::ActionVo& action) {
    return std::ranges::all_of(action.requiredActionIds,
                               [&](GlobalId id) { return _done.contains(id); });
  }

  void Finish(const config::ActionVo& action) {
    if (!IsAvailable(action)) Problem("comes before its action: " + config::NameOfId(action.id));
    if (_done.insert(action.id).second) Earn(action.reward);
  }

  // Actions that ask nothing of the player.
  void DoFreeActions() {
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
      if (action.type == type && _args[id] == args) return &action;
    }
    return nullptr;
  }

  void Use(GlobalId object, std::span<const CurrencyAmount> price, EActionType type,
           const Json& args, bool mayCraft = false) {
    const config::ActionVo* action = ActionFor(type, args);
    if (!action) return Problem("has no action that allows it");
    if (!IsAvailable(*action)) Problem("comes before its action");
    WalkTo(config::NameOfId(object));
    Pay(price, mayCraft);
    _touched.insert(object);
    Finish(*action);
  }

  void BreakGarbage(GlobalId actionId) {
    const auto& [kind, first, count] = GarbageGroups.at(config::NameOfId(actionId));
    WalkTo(first);
    const config::GarbageVo& garbage = _tables.garbage.Get(config::IdNamed(kind));
    const config::AttributesVo& attributes = _tables.attributes.Get(garbage.attributeId);
    const config::WeaponLevelVo* tool = nullptr;
    for (const auto& [id, level] : _tools) {
      const config::WeaponLevelVo& candidate = _tables.weapons.GetWeapon(id, level);
      const auto& groups = candidate.targetGroups;
      if (std::ranges::find(groups, attributes.targetGroup) != groups.end() &&
          level >= attributes.weaponLevel) {
        tool = &candidate;
      }
    }
    if (!tool) return Problem("lacks a tool for " + kind);
    const double seconds = tool->strategy == config::EWeaponStrategy::KillByTimeNearest
                               ? 1
                               : attributes.health / tool->dps;
    if (!tool->consumedCurrency.IsEmpty()) {
      Pay(std::vector{tool->consumedCurrency * static_cast<int32_t>(std::ceil(seconds) * count)},
          false);
    }
    Spend(count * (seconds + 2.5));
    Earn(garbage.currencies, count);
    _touched.insert(config::IdNamed(kind));
    Finish(_actions.At(actionId));
  }

  void Play(EMissionType type, const Json& parameters) {
    Spend(8);  // taking the reward, reading, looking where it is
    const auto id = [&](const char* name) { return config::IdNamed(parameters[name].AsText()); };
    switch (type) {
      case EMissionType::DestroyGarbageGroup:
        return BreakGarbage(id("ActionId"));
      case EMissionType::UnlockBlockage: {
        const config::BlockageVo& blockage = _tables.blockages.Get(id("BlockageId"));
        Use(id("BlockageId"), blockage.requiredCurrencies, EActionType::UnlockBlockage, parameters,
            true);
        return Earn(blockage.rewardCurrencies);
      }
      case EMissionType::WeaponLoot: {
        const config::WeaponLootVo& loot = _tables.weaponLoot.Get(id("WeaponLootId"));
        _tools[loot.weaponId] = loot.level;
        return Use(id("WeaponLootId"), {}, EActionType::UnlockWeaponLoot, parameters);
      }
      case EMissionType::BuildStation:
        _hasWorkbench = true;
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
        if (picked.value > generator.maxAmount) Spend(30);
        return Earn(std::vector{picked});
      }
      case EMissionType::PlaceDecorInSlot:
        for (const Json& slot : parameters["DecorSlotIds"].Items()) Furnish(slot);
        return;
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
    const int64_t cycles = amount / factory.outCurrencyAmount.value + 1;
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
    if (!isAllowed || !_hasWorkbench) Problem("crafts what the station doesn't offer");
    WalkTo("workbench");
    Pay(craft.inCurrency, false);
    Spend(craft.produceTimeSeconds);
    Earn(std::vector{craft.outCurrency});
  }

  void Furnish(const Json& slot) {
    const GlobalId id = config::IdNamed(slot.AsText());
    for (const GlobalId blueprintId :
         _tables.blueprints.GetByBlueprintType(_tables.decorSlots.Get(id).blueprintType)) {
      const config::BlueprintVo& blueprint = _tables.blueprints.Get(blueprintId);
      if (!blueprint.isDefault) continue;
      Json args;
      args["DecorSlotId"] = slot;
      Use(id, blueprint.costAmounts, EActionType::UnlockDecorSlot, args);
      Spend(blueprint.orderTimeS);
      return Earn(blueprint.rewardAmounts);
    }
  }

  void Upgrade(GlobalId weapon, int level, const Json& parameters) {
    const GlobalId building = _tables.weaponUpgrades.GetUpgradeBuildingId(weapon, level);
    if (!_touched.contains(building)) Problem("upgrades where nothing is built");
    if (!_tools.contains(weapon) || _tools[weapon] + 1 != level) Problem("skips a level");
    WalkTo(config::NameOfId(building));
    const config::UpgradeVo& upgrade = _tables.weaponUpgrades.TryGet(building, weapon)->Get(level);
    Pay(upgrade.price, false);
    Spend(upgrade.durationS);
    _tools[weapon] = level;
    if (const auto* action = ActionFor(EActionType::UpgradeWeapon, parameters)) Finish(*action);
  }

  config::Tables& _tables;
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
  std::set<GlobalId> _done, _touched;
  bool _hasWorkbench = false;
  int _level = 1;
  std::string _mission = "The Yard";
  double _waited = 0;
  bool _lacked = false;
  double _away = 0;  // seconds since the last round to the stocks
  std::map<std::string, engine::Vector2> _places = Places();
  engine::Vector2 _position = _places.at("player");
};

// Plays the Yard on paper as somebody who buys what he likes. As long as something can't be earned
// again, all that costs it must be payable at once: then it doesn't matter what he buys, in which
// order, or what he pays only half.
class Shopper {
 public:
  explicit Shopper(config::Tables& tables) : _tables(tables) {
    const auto& actions = tables.actionGraph.GetActions("Yard");
    const Json graph = tables.actionGraph.ToDesignJson();
    for (const auto& [id, action] : actions) {
      Offer& offer = _offers.emplace_back();
      offer.id = id;
      offer.needs = {action.requiredActionIds.begin(), action.requiredActionIds.end()};
      Add(offer.income, action.reward);
      Describe(offer, action.type, graph["dict"]["Yard"]["actions"][config::NameOfId(id)]["args"]);
    }
    for (const auto& [id, trader] : tables.converters.Data.dict) {
      Offer& offer = _offers.emplace_back();
      offer.id = offer.thing = id;
      Add(offer.price, trader.priceCurrency);
      for (const Offer& other : _offers) {
        const auto* generator = tables.generators.TryGet(other.thing);
        if (generator && generator->produceCurrency.id == trader.inCurrency.id) {
          offer.needs = {other.id};
          break;
        }
      }
    }
  }

  std::vector<std::string> problems;

  void Run() {
    const config::CommonSettingsVo& common = _tables.gameSettings.Common();
    State start;
    start.wallet[common.StartCurrencyId] = common.StartCurrencyAmount;
    Explore(start);
  }

 private:
  using Wallet = std::map<GlobalId, int64_t>;
  struct Offer {
    GlobalId id, thing;
    std::set<GlobalId> needs;
    Wallet price, income;
  };
  struct State {
    std::set<GlobalId> done, things;
    Wallet wallet;
    int level = 1;
  };

  static void Add(Wallet& wallet, std::span<const CurrencyAmount> amounts, int64_t times = 1) {
    for (const CurrencyAmount& amount : amounts) wallet[amount.id] += amount.value * times;
  }
  static void Add(Wallet& wallet, const CurrencyAmount& amount) {
    Add(wallet, std::span(&amount, 1));
  }

  void Describe(Offer& offer, EActionType type, const Json& args) {
    const auto id = [&](const char* name) {
      return offer.thing = config::IdNamed(args[name].AsText());
    };
    switch (type) {
      case EActionType::DestroyGarbage: {
        const GarbageGroup& group = GarbageGroups.at(config::NameOfId(offer.id));
        return Add(offer.income, _tables.garbage.Get(config::IdNamed(group.kind)).currencies,
                   group.count);
      }
      case EActionType::UnlockBlockage: {
        const config::BlockageVo& blockage = _tables.blockages.Get(id("BlockageId"));
        Add(offer.price, blockage.requiredCurrencies);
        return Add(offer.income, blockage.rewardCurrencies);
      }
      case EActionType::CleanConstruction:
        return Add(offer.income, _tables.constructions.Get(id("ConstructionId")).cleanDropCurrency);
      case EActionType::InstallConstruction: {
        const auto& construction = _tables.constructions.Get(id("ConstructionId"));
        Add(offer.price, construction.price);
        return Add(offer.income, construction.installDropCurrency);
      }
      case EActionType::RestoreRepairable:
        return Add(offer.income, _tables.repairables.Get(id("RepairableId")).rewardCurrency);
      case EActionType::UnlockFactory:
        return Add(offer.price, _tables.factories.Get(id("FactoryId")).priceAmount);
      case EActionType::UnlockCraft:
        return Add(offer.price, _tables.stations.Get(id("StationId")).price);
      case EActionType::UnlockGenerator:
        return Add(offer.price, _tables.generators.Get(id("GeneratorId")).price);
      case EActionType::UnlockDecorSlot: {
        // He may choose the dearest.
        const auto kind = _tables.decorSlots.Get(id("DecorSlotId")).blueprintType;
        for (const GlobalId blueprint : _tables.blueprints.GetByBlueprintType(kind)) {
          for (const auto& [currency, value] : _tables.blueprints.Get(blueprint).costAmounts) {
            offer.price[currency] = std::max(offer.price[currency], value);
          }
        }
        return;
      }
      case EActionType::UnlockWeaponUpgrade: {
        // With all that is sold there.
        const auto& building = _tables.weaponUpgrades.GetUpgrades(id("WeaponUpgradeId"));
        Add(offer.price, building.price);
        for (const auto& [weapon, upgrades] : building.weapons) {
          for (const config::UpgradeVo& level : upgrades.levels) Add(offer.price, level.price);
        }
        return;
      }
      default:
        return;
    }
  }

  // What can be had again and again, however much of it is wasted.
  std::set<GlobalId> FindEndless(const State& state) {
    std::set<GlobalId> endless;
    const auto isEndless = [&](const CurrencyAmount& amount) {
      return endless.contains(amount.id);
    };
    for (size_t count = 0;; count = endless.size()) {
      for (const auto& [id, generator] : _tables.generators.Data.dict) {
        if (state.things.contains(id)) endless.insert(generator.produceCurrency.id);
      }
      for (const auto& [id, factory] : _tables.factories.Data.dict) {
        if (state.things.contains(id) && isEndless(factory.inCurrencyAmount)) {
          endless.insert(factory.outCurrencyAmount.id);
        }
      }
      for (const auto& [id, trader] : _tables.converters.Data.dict) {
        if (isEndless(trader.inCurrency) && std::ranges::all_of(trader.priceCurrency, isEndless)) {
          endless.insert(trader.outCurrency.id);
        }
      }
      for (const auto& [id, recipe] : _tables.crafts.Dictionary()) {
        if (HasWorkbench(state) && std::ranges::all_of(recipe.inCurrency, isEndless)) {
          endless.insert(recipe.outCurrency.id);
        }
      }
      if (endless.size() == count) return endless;
    }
  }
  bool HasWorkbench(const State& state) {
    return std::ranges::any_of(_tables.stations.Data.stationsById, [&](const auto& station) {
      return state.things.contains(station.key);
    });
  }

  void Take(State& state, const Offer& offer) {
    state.done.insert(offer.id);
    state.things.insert(offer.thing);
    for (const auto& [currency, value] : offer.price) state.wallet[currency] -= value;
    for (const auto& [currency, value] : offer.income) state.wallet[currency] += value;
    while (state.level <
           _tables.playerLevels.GetLevelByTotalXp(state.wallet[config::IdNamed("xp")])) {
      Add(state.wallet, _tables.playerLevels.Get(state.level++).reward);
    }
  }

  void Explore(State state) {
    std::vector<const Offer*> dear;
    std::set<GlobalId> endless;
    for (bool isNew = true; isNew;) {
      isNew = false;
      dear.clear();
      endless = FindEndless(state);
      for (const Offer& offer : _offers) {
        if (state.done.contains(offer.id) || !std::ranges::includes(state.done, offer.needs))
          continue;
        if (std::ranges::all_of(offer.price,
                                [&](const auto& part) { return endless.contains(part.first); })) {
          Take(state, offer);
          isNew = true;
        } else {
          dear.push_back(&offer);
        }
      }
    }
    if (dear.empty() || !_seen.insert(state.done).second) return;

    Wallet needed;
    std::set<GlobalId> mayBeUsedUp;
    std::string names;
    for (const Offer* offer : dear) {
      names += " " + config::NameOfId(offer->id);
      for (const auto& [currency, value] : offer->price) {
        const GlobalId recipeId = _tables.crafts.TryGetCraftId(currency);
        const int64_t missing = value - state.wallet[currency];
        if (endless.contains(currency)) continue;
        if (recipeId == GlobalId::Empty || missing <= 0) {
          needed[currency] += value;
          continue;
        }
        const config::CraftVo& recipe = _tables.crafts.Get(recipeId);
        const int64_t times = (missing + recipe.outCurrency.value - 1) / recipe.outCurrency.value;
        Add(needed, recipe.inCurrency, times);
        for (const CurrencyAmount& amount : recipe.inCurrency) mayBeUsedUp.insert(amount.id);
      }
    }
    for (const auto& [currency, value] : needed) {
      if (endless.contains(currency) || value <= state.wallet[currency]) continue;
      problems.push_back(engine::Format("{0} {1} for{2}, but there are {3} and no more", value,
                                        config::NameOfId(currency), names, state.wallet[currency]));
      return;
    }
    for (const Offer* offer : dear) {
      for (const GlobalId currency : mayBeUsedUp) {
        if (endless.contains(currency) || !offer->price.contains(currency)) continue;
        problems.push_back(engine::Format("{0} needs {1}, all of which can be crafted away",
                                          config::NameOfId(offer->id), config::NameOfId(currency)));
      }
    }
    for (const Offer* offer : dear) {
      State next = state;
      for (const GlobalId currency : mayBeUsedUp) next.wallet[currency] = 0;
      for (const auto& [currency, value] : offer->price) {
        // Just made of that.
        if (_tables.crafts.IsCrafted(currency)) next.wallet[currency] = value;
      }
      Take(next, *offer);
      Explore(next);
    }
  }

  config::Tables& _tables;
  std::vector<Offer> _offers;
  std::set<std::set<GlobalId>> _seen;
};

TEST_F(DataSet, NobodyCanSpendWhatHeNeeds) {
  Shopper shopper(tables);
  shopper.Run();
  for (const std::string& problem : shopper.problems) ADD_FAILURE() << problem;
}

TEST_F(DataSet, TheYardCanBePlayedToItsEnd) {
  Playthrough game(tables);
  game.Run();
  for (const std::string& problem : game.problems) ADD_FAILURE() << problem;
  RecordProperty("minutes", static_cast<int>(game.minutes));
  std::printf("[ PLAYING  ] %.0f minutes, %.0f of them only earning\n", game.minutes,
              game.waitedMinutes);
  // Half an hour of doing for who knows the way, in which there is always a choice and nobody
  // stands about for the next thing.
  EXPECT_GE(game.minutes, 26);
  EXPECT_LE(game.minutes, 40);
  EXPECT_LE(game.waitedMinutes, 0.1 * game.minutes);
  const size_t firstSteps = 5, lastGoals = game.steps.size() - 5;
  for (size_t i = 0; i < game.steps.size(); ++i) {
    const auto& [mission, minute, waited, choices, lacked] = game.steps[i];
    const std::string text =
        engine::Format("{0} in minute {1}: {2} seconds of earning, {3} choices", mission,
                       engine::ToInt32(minute), engine::ToInt32(waited), choices);
    if (std::getenv("PLAYING")) std::printf("%s\n", text.c_str());
    EXPECT_LE(waited, 15) << text;
    EXPECT_GE(choices, i < firstSteps || i >= lastGoals ? 1 : 2) << text;
  }
  EXPECT_GE(tables.playerLevels.GetLevelByTotalXp(game.Has("xp")), 8);

  // This tutorial shows where to get what is missing.
  const auto& missions = tables.missions.Data.dict.At("Yard").missions;
  for (size_t i = 0; i < game.steps.size(); ++i) {
    if (missions[i].tutorialId != config::ETutorialId::TutorialMissionResource) continue;
    EXPECT_TRUE(game.steps[i].lacked) << game.steps[i].mission;
  }

  // Everything that stands in the world has its place in the story; traders are always open.
  const auto expectTouched = [&](const auto& records) {
    for (const auto& [id, record] : records) {
      EXPECT_TRUE(game.Touched().contains(id)) << config::NameOfId(id) << " is never reached";
    }
  };
  expectTouched(tables.constructions.Data.dict);
  expectTouched(tables.decorSlots.Data.dict);
  expectTouched(tables.factories.Data.dict);
  expectTouched(tables.generators.Data.dict);
  expectTouched(tables.stations.Data.stationsById);
  expectTouched(tables.weaponUpgrades.Data.dict);
  expectTouched(tables.weaponLoot.Data.weaponLootById);
  expectTouched(tables.blockages.Data.dict);
  expectTouched(tables.repairables.Data.dict);
  expectTouched(tables.garbage.Data.garbageById);
}

}  // namespace
