/*
 * Drives factories by adding and removing components, so that one system's change is the next
 * one's signal. Initialize ties views to entities and resumes saved cycles, and a paid price takes
 * away the lock. When a countdown goes, goods are converted and the factory either begins another
 * cycle or turns idle; the interval systems wake idle factories and record progress. The factory's
 * wallet is the state they share, and IFactoryService decides whether a cycle may start.
 */
#include "world/factories/factory_systems.h"

#include "config/factories_base.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "runtime/core/entity_present.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/binding.h"
#include "services/analytic_events.h"
#include "world/buildings.h"
#include "world/factories/factory_service.h"
#include "world/location/location_view.h"
#include "world/payment/currency_drop_place_values.h"

namespace world {

using config::FactoryVo;
using ecs::GameEntity;
using services::AnalyticEvents;
using services::EFactoryAction;

namespace {

// Null for one that was saved but has left the tables.
const FactoryVo* ConfigOf(const GameEntity& factory, const config::IFactoriesBase& factoriesBase) {
  return factory.HasPrimaryGlobalId() ? factoriesBase.TryGet(factory.PrimaryGlobalId()->Value)
                                      : nullptr;
}

}  // namespace

void FactoriesInitializeSystem::Initialize() {
  for (IFactoryView* view : _locationViewHolder.Value()->All<IFactoryView>()) {
    const FactoryVo* config = FindConfig(_factoriesBase, *view);
    if (!config) continue;
    GameEntity& factory = FindOrCreateEntity(_game, *view);
    // Only a new factory is locked here; a loaded one keeps the lock state it was saved with.
    if (!factory.IsLoaded()) factory.IsLocked(true);
    core::Initialize(view->Present(), factory, _game);
    factory.ReplaceAttributeId(config->attributeId);
    // Taken from the tables at each start, so a loaded factory that is still locked gets the
    // current price too.
    if (factory.IsLocked()) factory.ReplacePrice(config->priceAmount);

    const config::CurrencyAmount &in = config->inCurrencyAmount, &out = config->outCurrencyAmount;
    ecs::WalletEntity& wallet = _currencyService.GetOrCreateWallet(factory);
    economy::SetLimit(wallet, in.id, config->maxInAmount);
    economy::SetLimit(wallet, out.id, config->maxOutStackAmount);
    if (const GameEntity* zone = view->InputZone()) {
      zone->CurrencyDropPlace()->Value->SetFilter(
          std::make_shared<economy::SingleCurrencyFilter>(in.id));
    }
    SetStockCurrency(_game, factory, out.id);

    if (!factory.HasProgress()) continue;
    if (_factoryService.CanStartProduce(factory)) {
      // Progress is the share still to come: with a delay of 10 seconds and 0.4 saved, 4 seconds
      // are left. Having a countdown also keeps the factory out of
      // FactoriesCountdownRemovedSystem, which would otherwise convert before the time is up.
      factory.ReplaceCountdown(config->produceDelayS * factory.Progress()->Value);
    } else {
      factory.RemoveProgress();
      factory.IsComplete(true);
    }
  }
}

void BuyFactorySystem::OnCurrencySubtracted(GameEntity& factory) {
  const auto* view = core::GetLinkableAs<IFactoryView>(factory);
  if (GameEntity* zone = view ? view->BuyZone() : nullptr) zone->IsCurrencyDropActive(false);
  factory.RemovePrice();
  // Taking the lock away is what triggers UnlockFactorySystem. The price is already gone by then,
  // so the factory has left the group of things to be paid for.
  factory.IsLocked(false);
  if (const FactoryVo* config = ConfigOf(factory, _factoriesBase)) {
    AnalyticEvents::BuildingBuilt(config->name);
  }
}

// A factory that has a countdown again is in the middle of a cycle, so there is nothing to convert
// yet.
bool FactoriesCountdownRemovedSystem::Filter(GameEntity& entity) {
  return entity.IsFactoryPresent() && !entity.HasCountdown() && !entity.IsLocked() &&
         !entity.IsDestroyed();
}

void FactoriesCountdownRemovedSystem::Execute(const ecs::Entities<GameEntity>& factories) {
  for (GameEntity& factory : factories) {
    const FactoryVo* config = ConfigOf(factory, _factoriesBase);
    if (!config) continue;
    // Must come before the check below, because it changes both amounts that are checked. A
    // factory that needs 2 and holds 3 converts once, has 1 left and turns idle.
    Convert(factory, *config);
    if (_factoryService.CanStartProduce(factory)) {
      factory.AddCountdown(config->produceDelayS);
    } else if (!factory.IsComplete()) {
      // Without Progress the next load does not resume a cycle that is over. The check for
      // Complete above means that one stop is reported once, and that a factory Initialize has
      // already stopped is not reported.
      factory.TryRemoveProgress();
      factory.IsComplete(true);
      AnalyticEvents::FactoryInteraction(config->name, EFactoryAction::completed);
    }
  }
}

void FactoriesCountdownRemovedSystem::Convert(const GameEntity& factory, const FactoryVo& config) {
  // At a start the stock may be full. Then nothing may be taken either.
  const ecs::WalletEntity& wallet = _currencyService.GetOrCreateWallet(factory);
  if (!HasRoom(config, wallet)) return;
  // The output is added only when the input could really be taken.
  if (_currencyService.Sub(factory, config.inCurrencyAmount)) {
    _currencyService.Add(factory, config.outCurrencyAmount);
  }
}

void UnlockFactorySystem::Execute(const ecs::Entities<GameEntity>& factories) {
  for (GameEntity& factory : factories) {
    // A factory resumed by Initialize already has its countdown and must not be marked idle, or
    // its progress would no longer be updated.
    if (!factory.HasCountdown()) factory.IsComplete(true);
    const auto* view = core::GetLinkableAs<IFactoryView>(factory);
    if (GameEntity* zone = view ? view->InputZone() : nullptr) {
      zone->ReplaceActiveCurrencyDropCountdown(INPUT_DELAY);
    }
  }
}

void FactoryCurrencyChangedSystem::UpdateInterval() {
  for (GameEntity& factory : _idle.GetEntities()) {
    const FactoryVo* config = ConfigOf(factory, _factoriesBase);
    // The config is looked up first because CanStartProduce reads the PrimaryGlobalId unchecked,
    // while ConfigOf tests for it. Locked factories are in this group too and are turned away by
    // CanStartProduce.
    if (!config || !_factoryService.CanStartProduce(factory)) continue;
    factory.AddCountdown(config->produceDelayS);
    // Only the step from idle to working is reported as a start. Clearing the mark also lets
    // UpdateProgressFactorySystem write again.
    if (!factory.IsComplete()) continue;
    factory.IsComplete(false);
    AnalyticEvents::FactoryInteraction(config->name, EFactoryAction::started);
  }
}

void UpdateProgressFactorySystem::UpdateInterval() {
  for (GameEntity& factory : _producing.GetEntities()) {
    const FactoryVo* config = ConfigOf(factory, _factoriesBase);
    if (!config || factory.IsLocked() || factory.IsComplete()) continue;
    // The reverse of the sum in Initialize: 4 seconds left of 10 are kept as 0.4.
    factory.ReplaceProgress(factory.Countdown()->Seconds / config->produceDelayS);
  }
}

BOUND_AS(FactoriesInitializeSystem, ecs::ISystem)
BOUND_AS(BuyFactorySystem, ecs::ISystem)
BOUND_AS(FactoriesCountdownRemovedSystem, ecs::ISystem)
BOUND_AS(UnlockFactorySystem, ecs::ISystem)
BOUND_AS(FactoryCurrencyChangedSystem, ecs::ISystem)
BOUND_AS(UpdateProgressFactorySystem, ecs::ISystem)

}  // namespace world
