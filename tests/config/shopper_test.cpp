/*
 * Searches for a way in which a player could spend himself into a dead end. The constructor turns
 * a location's actions, and the converters that stand on its map, into offers with a price, an
 * income and the offers that must come first. Explore takes whatever costs nothing but endless
 * currencies, adds up what the other open offers cost, compares that with the wallet and goes on
 * with a copy of the state for each of them. What it finds gathers in problems, which the test
 * reads after Run and reports one by one.
 */
#include <gmock/gmock.h>
#include <map>
#include <set>

#include "config/action_type.h"
#include "config/design_text.h"
#include "tests/config/data_set.h"
#include "tests/config/level_map.h"

namespace {

using config::CurrencyAmount;
using config::EActionType;
using engine::Json;
using foundation::GlobalId;

// Plays a level on paper as somebody who buys what he likes. As long as something can't be earned
// again, all that costs it must be payable at once: then it doesn't matter what he buys, in which
// order, or what he pays only half.
class Shopper {
 public:
  Shopper(config::Tables& tables, const std::string& location) : _tables(tables), _map(location) {
    const auto& actions = tables.actionGraph.GetActions(location);
    // The args of an action are looked up in the design text form of the graph, where they stand
    // under readable names.
    const Json graph = tables.actionGraph.ToDesignJson();
    for (const auto& [id, action] : actions) {
      // The reference holds only until the next emplace_back. Explore keeps pointers to offers, so
      // _offers must not grow after the constructor.
      Offer& offer = _offers.emplace_back();
      offer.id = id;
      offer.needs = {action.requiredActionIds.begin(), action.requiredActionIds.end()};
      Add(offer.income, action.reward);
      Describe(offer, action.type,
               graph["dict"][location]["actions"][config::NameOfId(id)]["args"]);
    }
    for (const auto& [id, trader] : tables.converters.Data.dict) {
      if (!_map.Holds(id)) continue;
      Offer& offer = _offers.emplace_back();
      offer.id = offer.thing = id;
      Add(offer.price, trader.priceCurrency);
      // A trader waits for the first offer that opens a generator of what it takes in. If there is
      // none, needs stays empty and it is open from the start. What it gives out is no income here
      // but counts in FindEndless.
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
  // Price and income are both kept without a sign; Take subtracts the one and adds the other. An
  // offer that opens nothing to work with, such as a garbage group, leaves thing at its default.
  struct Offer {
    GlobalId id, thing;
    std::set<GlobalId> needs;
    Wallet price, income;
  };
  // Passed by value, so that each branch of the search spends its own wallet. The set done must
  // stay sorted, since std::ranges::includes compares it with an offer's needs.
  struct State {
    std::set<GlobalId> done, things;
    Wallet wallet;
    int level = 1;
  };

  // Adds to what is there, so a currency that comes both from the reward and from a drop counts
  // twice.
  static void Add(Wallet& wallet, std::span<const CurrencyAmount> amounts, int64_t times = 1) {
    for (const CurrencyAmount& amount : amounts) wallet[amount.id] += amount.value * times;
  }
  static void Add(Wallet& wallet, const CurrencyAmount& amount) {
    Add(wallet, std::span(&amount, 1));
  }

  void Describe(Offer& offer, EActionType type, const Json& args) {
    // Also notes the id as the offer's thing, by which FindEndless later knows that a generator,
    // factory or station has been opened.
    const auto id = [&](const char* name) {
      return offer.thing = config::IdNamed(args[name].AsText());
    };
    switch (type) {
      case EActionType::DestroyGarbage: {
        // Garbage groups on the map are found by the id of the action. Without such a group only
        // the action's reward remains as income.
        const auto group = _map.garbage.find(offer.id);
        if (group == _map.garbage.end()) return;
        for (const auto& [kind, count] : group->second.count) {
          Add(offer.income, _tables.garbage.Get(kind).currencies, count);
        }
        return;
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
        // The highest value is taken for each currency by itself: blueprints for 5 wood and for 3
        // wood with 2 metal make a price of 5 wood and 2 metal, more than either costs.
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
    // One endless currency can make another endless through a factory, trader or recipe, in
    // whatever order the tables list them. So the rounds go on until one adds nothing; the set
    // only grows, which ends the loop.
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
        // A trader's own price must be endless too. An empty price passes, as all_of is true for
        // an empty range.
        if (_map.Holds(id) && isEndless(trader.inCurrency) &&
            std::ranges::all_of(trader.priceCurrency, isEndless)) {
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
    // A level's reward may hold xp itself, so the level is worked out anew after each one. Going
    // from level 1 to 3 pays the rewards of records 1 and 2.
    while (state.level <
           _tables.playerLevels.GetLevelByTotalXp(state.wallet[config::IdNamed("xp")])) {
      Add(state.wallet, _tables.playerLevels.Get(state.level++).reward);
    }
  }

  void Explore(State state) {
    std::vector<const Offer*> dear;
    std::set<GlobalId> endless;
    // Each purchase may open other offers or make a currency endless, hence the repeated passes.
    // The last pass takes nothing, so dear and endless both fit the final state. Free offers are
    // taken here as well, and an endless currency may fall below 0 without harm.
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
    // Different orders that lead to the same purchases are followed only once; without this the
    // search would run through all permutations.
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
        // Without a recipe, or with enough in the wallet, the price itself is needed. Otherwise
        // the ingredients for the missing part are.
        if (recipeId == GlobalId::Empty || missing <= 0) {
          needed[currency] += value;
          continue;
        }
        const config::CraftVo& recipe = _tables.crafts.Get(recipeId);
        // Rounds up, as a recipe can't be made in part: 5 missing at 2 a time gives (5 + 2 - 1) /
        // 2 = 3 times.
        const int64_t times = (missing + recipe.outCurrency.value - 1) / recipe.outCurrency.value;
        Add(needed, recipe.inCurrency, times);
        for (const CurrencyAmount& amount : recipe.inCurrency) mayBeUsedUp.insert(amount.id);
      }
    }
    for (const auto& [currency, value] : needed) {
      // Ingredients were added without asking whether they are endless, so that is asked here.
      if (endless.contains(currency) || value <= state.wallet[currency]) continue;
      problems.push_back(engine::Format("{0} {1} for{2}, but there are {3} and no more", value,
                                        config::NameOfId(currency), names, state.wallet[currency]));
      return;
    }
    for (const Offer* offer : dear) {
      // An ingredient that is also a price by itself may be gone before the offer is bought, even
      // if the sum above was enough.
      for (const GlobalId currency : mayBeUsedUp) {
        if (endless.contains(currency) || !offer->price.contains(currency)) continue;
        problems.push_back(engine::Format("{0} needs {1}, all of which can be crafted away",
                                          config::NameOfId(offer->id), config::NameOfId(currency)));
      }
    }
    for (const Offer* offer : dear) {
      State next = state;
      // The worst case: whatever could go into crafting has gone there. A crafted price is then
      // set to just its value, so that Take leaves none of it.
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
  const LevelMap _map;
  std::vector<Offer> _offers;
  std::set<std::set<GlobalId>> _seen;
};

TEST_F(DataSet, NobodyCanSpendWhatHeNeeds) {
  // Each location gets its own Shopper with a fresh wallet, so nothing earned in one helps in
  // another.
  for (const auto& [location, graph] : tables.actionGraph.Data.dict) {
    Shopper shopper(tables, location);
    shopper.Run();
    for (const std::string& problem : shopper.problems)
      ADD_FAILURE() << location << ": " << problem;
  }
}

}  // namespace
