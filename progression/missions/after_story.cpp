/*
 * Shuts down production once the last mission of the location is complete. Each pass collects the
 * goods that something still for sale costs, walks back from them to what they are made of, and
 * closes converters, factories and generators whose product isn't among them; craft stations close
 * together or not at all. Passes go on while the story is over, so more buildings close as
 * furniture and upgrades get bought. Nothing here opens a building again.
 */
#include "progression/missions/after_story.h"

#include <algorithm>

#include "combat/weapons/weapon_upgrade_service.h"
#include "config/blueprint_base.h"
#include "config/converters_base.h"
#include "config/craft_base.h"
#include "config/decor_slot_base.h"
#include "config/factories_base.h"
#include "config/generators_base.h"
#include "config/missions_base.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/binding.h"
#include "world/location/location_view.h"

namespace progression {

using config::CurrencyAmount;
using ecs::GameEntity;
using ecs::GameMatcher;
using foundation::GlobalId;

// Without a current mission the story doesn't count as over. When mission 41 is complete, it is
// over if the location has no mission 42.
bool CloseAfterStorySystem::IsStoryOver() const {
  const ecs::MissionEntity* mission = _missions.CurrentEntity();
  return mission && mission->IsComplete() &&
         !_missionsBase.HasMissionIndex(_location.Value()->locationName,
                                        mission->Index()->Value + 1);
}

void CloseAfterStorySystem::FindNeededGoods(std::vector<GlobalId>& needed) const {
  needed.clear();
  const auto need = [&](std::span<const CurrencyAmount> price) {
    for (const CurrencyAmount& amount : price) {
      if (!std::ranges::count(needed, amount.id)) needed.push_back(amount.id);
    }
  };
  // A slot with a blueprint id has its piece already. For a vacant one the costs of each fitting
  // blueprint count, whether or not the player has learned it.
  for (const GameEntity& slot : _game.GetGroup(GameMatcher::DecorSlotPresent()).GetEntities()) {
    const auto* place = _decorSlotBase.TryGet(slot.PrimaryGlobalId()->Value);
    if (!place || slot.HasBlueprintId()) continue;
    for (const GlobalId id : _blueprintBase.GetByBlueprintType(place->blueprintType)) {
      need(_blueprintBase.Get(id).costAmounts);
    }
  }
  for (const GameEntity& thing : _game.GetGroup(GameMatcher::Price()).GetEntities()) {
    // Prices of producers are left out: a factory still for sale would otherwise keep alive the
    // goods that pay for it, though its own product may be useless.
    const bool makesGoods = thing.IsConverterPresent() || thing.IsFactoryPresent() ||
                            thing.IsGeneratorPresent() || thing.IsStationPresent();
    if (!makesGoods) need(thing.Price()->Value);
  }
  for (const GameEntity& shed : _game.GetGroup(GameMatcher::WeaponUpgradePresent()).GetEntities()) {
    combat::WeaponUpgradeInfo info;
    if (_upgrades.HasUpgrade(shed, info)) need(info.Upgrade.price);
  }
  // It grows on the way.
  for (size_t i = 0; i < needed.size(); ++i) {
    // Copied, since need may grow the vector and move its elements. An id enters once, so the walk
    // ends even where goods are made from one another. If money is needed and a converter makes it
    // from planks, planks join the list; a factory that makes planks from wood then adds wood.
    const GlobalId made = needed[i];
    for (const GlobalId id : _factoriesBase.GetFactoriesWithOutCurrency(made)) {
      need({&_factoriesBase.Get(id).inCurrencyAmount, 1});
    }
    for (const GlobalId id : _convertersBase.GetConvertersWithOutCurrencyId(made)) {
      need({&_convertersBase.Get(id).inCurrency, 1});
    }
    if (const auto* recipe = _craftBase.TryGet(_craftBase.TryGetCraftId(made))) {
      need(recipe->inCurrency);
    }
  }
}

// Being closed isn't saved: without a look in the first frame all would work a little at each
// start.
void CloseAfterStorySystem::Update() {
  std::exchange(_hasLooked, true) ? IntervalUpdateSystem::Update() : UpdateInterval();
}

void CloseAfterStorySystem::UpdateInterval() {
  if (!IsStoryOver()) return;
  FindNeededGoods(_needed);
  const auto isNeeded = [&](GlobalId made) { return std::ranges::count(_needed, made) > 0; };
  // product points to the config field that holds what is made. A building that its table doesn't
  // know stays open.
  const auto closeUseless = [&](const auto& kind, const auto& table, auto product) {
    for (GameEntity& building : _game.GetGroup(kind).GetEntities()) {
      const auto* config = table.TryGet(building.PrimaryGlobalId()->Value);
      if (config && !isNeeded((config->*product).id)) Close(building);
    }
  };
  closeUseless(GameMatcher::ConverterPresent(), _convertersBase, &config::ConverterVo::outCurrency);
  closeUseless(GameMatcher::FactoryPresent(), _factoriesBase,
               &config::FactoryVo::outCurrencyAmount);
  closeUseless(GameMatcher::GeneratorPresent(), _generatorsBase,
               &config::GeneratorVo::produceCurrency);
  // Recipes aren't matched to a bench here, so a single recipe with a needed product keeps the
  // benches open.
  bool makesNeeded = false;
  for (const auto& [id, recipe] : _craftBase.Dictionary()) {
    makesNeeded |= isNeeded(recipe.outCurrency.id);
  }
  // What was ordered there can still be taken.
  if (makesNeeded || _crafts.GetGroup(ecs::CraftMatcher::PrimaryGlobalId()).Count() > 0) return;
  for (GameEntity& bench : _game.GetGroup(GameMatcher::StationPresent()).GetEntities()) {
    Close(bench);
  }
}

// Called again on later passes for a building already closed, so its steps have to bear repeating.
void CloseAfterStorySystem::Close(GameEntity& building) {
  building.IsIgnoreInteracting(true);
  building.IsCurrencyDropActive(false);
  for (GameEntity& zone : GetEntitiesWithOwner(_game, building.Uid()->Value)) {
    if (!zone.HasCurrencyDropPlace()) continue;
    zone.TryRemoveActiveCurrencyDropCountdown();
    zone.IsCurrencyDropActive(false);
  }
  ReturnPaid(building);
}

void CloseAfterStorySystem::ReturnPaid(const GameEntity& building) {
  // Without a player the money stays where it is, and the next pass tries again.
  const GameEntity* player = _game.PlayerEntity();
  if (!building.HasPrice() || !player) return;
  for (const auto& [id, price] : building.Price()->Value) {
    // The wallet may hold more of this currency than the price, which is therefore the limit: at a
    // price of 100, a held 30 is paid back whole, but of a held 150 just 100.
    CurrencyAmount paid{id, std::min(_currencyService.Get(building, id), price)};
    economy::FitInWallet(_currencyService.GetOrCreateWallet(*player), paid);
    if (paid.value > 0) {
      _currencyService.Move(building.Uid()->Value, player->Uid()->Value, paid);
    }
  }
}

BOUND_AS(CloseAfterStorySystem, ecs::ISystem)

}  // namespace progression
