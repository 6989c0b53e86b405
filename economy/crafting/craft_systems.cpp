/*
 * Carries crafting orders through production to the claim, and keeps the station, its alert and
 * the mark of the fastest order in step. CraftInitializeSystem gives saved orders their countdown
 * back. After that a changed countdown renews the progress, and a removed one completes the order.
 * The systems don't call each other: they meet only in the components they set and remove.
 */
#include "economy/crafting/craft_systems.h"

#include "config/craft_base.h"
#include "config/currency_assets.h"
#include "economy/crafting/crafting.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/floating_views.h"
#include "runtime/di/binding.h"
#include "services/analytic_events.h"

namespace economy {

using ecs::CraftEntity;
using Orders = ecs::Entities<CraftEntity>;

void CraftInitializeSystem::Initialize() {
  const auto newSet = [] { return std::make_shared<foundation::OrderedSet<GlobalId>>(); };
  if (!_crafts.HasGlobalIdSet()) _crafts.SetGlobalIdSet(newSet());
  _crafts.SetRequired(newSet());
  // CraftService recognises a new start by this being another set, and drops its old counts.
  _crafts.SetAllowed(newSet());
  for (CraftEntity& order : _crafts.GetGroup(ecs::CraftMatcher::PrimaryGlobalId()).GetEntities()) {
    const config::CraftVo* recipe = _craftBase.TryGet(order.PrimaryGlobalId()->Value);
    if (!recipe) {
      // Nobody could take it now; it is ready at once when the recipe is back.
      if (order.IsComplete()) order.ReplaceProgress(1);
      // With its progress at 1, the order gets a countdown of 0 at the next start that finds the
      // recipe.
      order.IsComplete(false);
    } else if (!order.IsComplete()) {
      order.TryAddProgress(0);
      // The share already done is what counts: 0.25 of a recipe of 60 seconds leaves 45.
      order.AddCountdown(recipe->produceTimeSeconds * (1 - order.Progress()->Value));
      order.AddProduceTime(recipe->produceTimeSeconds);
    }
  }
}

void CraftDestroySystem::Execute(const Orders& orders) {
  for (CraftEntity& order : orders) {
    if (!order.HasPrimaryGlobalId()) continue;
    order.IsDestroyed(true);
    order.IsComplete(false);
  }
}

void StationStartProducingCraftSystem::Execute(const Orders&) {
  if (auto* station = FindCraftStation(_game, _stationsBase)) station->IsProducing(true);
}

void CraftProgressUpdateSystem::Execute(const Orders& orders) {
  for (CraftEntity& order : orders) {
    const float whole = order.ProduceTime()->Value;
    // A recipe that takes no time counts as done, which also avoids dividing by zero. With 15 of
    // 60 seconds left the progress is 0.75.
    order.ReplaceProgress(whole > 0 ? 1 - order.Countdown()->Seconds / whole : 1);
  }
}

void CraftProgressCompleteSystem::Execute(const Orders& orders) {
  for (CraftEntity& order : orders) {
    order.IsComplete(true);
    order.RemoveProgress();
    order.RemoveProduceTime();
    order.IsFastest(false);
    // Looked up for the event alone: without a recipe the order is completed all the same, and the
    // name is empty.
    const config::CraftVo* recipe = _craftBase.TryGet(order.PrimaryGlobalId()->Value);
    services::AnalyticEvents::CraftInteraction(services::ECraftAction::completed,
                                               recipe ? config::GetName(recipe->outCurrency) : "");
  }
}

void StationCompleteProducingCraftSystem::Execute(const Orders&) {
  // Counts the orders that still have a countdown, so the station goes on while another one is
  // being made.
  if (_producing.Count() > 0) return;
  if (auto* station = FindCraftStation(_game, _stationsBase)) station->IsProducing(false);
}

void UpdateAlertCraftSystem::Execute(const Orders&) {
  const ecs::GameEntity* station = FindCraftStation(_game, _stationsBase);
  if (!station) return;
  auto* view =
      core::GetViewByOwnerFirstOrDefault<ICraftAlertView>(_floatingUi, station->Uid()->Value);
  if (view) view->UpdateAlertVisibility();
}

void UpdateFastestCompleteCraftSystem::Execute(const Orders&) {
  CraftEntity *best = nullptr, *current = nullptr;
  float farthest = 0;
  for (CraftEntity& order : _orders.GetEntities()) {
    if (order.IsComplete() || !order.HasCountdown()) continue;
    if (order.IsFastest()) current = &order;
    const float progress = order.Progress()->Value;
    // Only what lies behind is skipped, so an order at 0 can be chosen, and of two equal ones the
    // later wins.
    if (progress < farthest) continue;
    farthest = progress;
    best = &order;
  }
  // Without a running order there is nothing to mark; with the same best as before, no component
  // is touched.
  if (!best || best == current) return;
  if (current) current->IsFastest(false);
  best->IsFastest(true);
}

BOUND_AS(CraftInitializeSystem, ecs::ISystem)
BOUND_AS(CraftDestroySystem, ecs::ISystem)
BOUND_AS(CraftCountdownSystem, ecs::ISystem)
BOUND_AS(StationStartProducingCraftSystem, ecs::ISystem)
BOUND_AS(CraftProgressUpdateSystem, ecs::ISystem)
BOUND_AS(CraftProgressCompleteSystem, ecs::ISystem)
BOUND_AS(StationCompleteProducingCraftSystem, ecs::ISystem)
BOUND_AS(UpdateAlertCraftSystem, ecs::ISystem)
BOUND_AS(UpdateFastestCompleteCraftSystem, ecs::ISystem)

}  // namespace economy
