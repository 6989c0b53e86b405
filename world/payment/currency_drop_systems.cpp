/*
 * Carries the state of an owner over to the pay zones and stocks it owns, and from there to their
 * views and the IgnoreInteracting flag. An owner's active flag or district lock is first copied to
 * its zones; that change on a zone is what UpdateCurrencyDropStateSystem reacts to. When a zone
 * stops being ignored, its remaining price is requested anew.
 */
#include "world/payment/currency_drop_systems.h"

#include "runtime/core/command_buffers.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/payment/currency_drop_place_view.h"
#include "world/stackable_currency_values.h"

namespace world {

using ecs::GameEntity;

void CurrencyDropActiveSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (const GameEntity& entity : entities) {
    for (GameEntity& owned : GetEntitiesWithOwner(_game, entity.Uid()->Value)) {
      // A change made here is collected by this same system, so it also reaches zones owned by the
      // zone.
      if (owned.HasCurrencyDropPlace()) owned.IsCurrencyDropActive(entity.IsCurrencyDropActive());
    }
  }
}

void LockedByDistrictLevelSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (const GameEntity& entity : entities) {
    const int required = entity.LockedByDistrictLevel()->Required;
    for (GameEntity& owned : GetEntitiesWithOwner(_game, entity.Uid()->Value)) {
      if (owned.HasCurrencyDropPlace()) owned.ReplaceLockedByDistrictLevel(required);
    }
  }
}

void UpdateCurrencyDropStateSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    auto* view = entity.HasCurrencyDropPlace() ? core::GetLinkableAs<ICurrencyDropPlaceView>(entity)
                                               : nullptr;
    // Without a view the entity is left as it is, the IgnoreInteracting flag included.
    if (!view) continue;
    const auto lock = entity.LockedByDistrictLevel();
    // An inactive zone hides its lock sign even when it is locked.
    if (entity.IsCurrencyDropActive() && lock) {
      view->ShowLockedByDistrictLevel(lock->Required);
    } else {
      view->HideLockedByDistrictLevel();
    }
    // Open only when active and without a lock; either condition alone keeps it closed.
    entity.IsIgnoreInteracting(!entity.IsCurrencyDropActive() || lock);
  }
}

void CreateUpdateRemainingPriceSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (const GameEntity& entity : entities) {
    // The request names whoever has the price: the entity itself, or else the owner of a zone that
    // shows a remaining price.
    if (entity.HasPrice()) {
      CreateUpdateRemainingPrice(_commandBuffer, entity.Uid()->Value);
    } else if (entity.HasRemainingPrice() && entity.HasOwner()) {
      CreateUpdateRemainingPrice(_commandBuffer, entity.Owner()->Uid);
    }
  }
}

void ActiveStackableWhenParentUnlockedSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (const GameEntity& entity : entities) {
    for (GameEntity& owned : GetEntitiesWithOwner(_game, entity.Uid()->Value)) {
      const auto stack = owned.StackableCurrency();
      if (stack && stack->Value->ignoreInteractingIfParentLocked) {
        owned.IsIgnoreInteracting(entity.IsLocked());
      }
    }
  }
}

void StackableIgnoreInteractingSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    // Stocks that have no owner or don't follow its lock keep their flag.
    if (!entity.HasOwner() || !entity.StackableCurrency()->Value->ignoreInteractingIfParentLocked) {
      continue;
    }
    const GameEntity* owner = core::TryGetNotDestroyedEntity(_game, entity.Owner()->Uid);
    // A missing or destroyed owner counts as locked.
    entity.IsIgnoreInteracting(!owner || owner->IsLocked());
  }
}

BOUND_AS(CurrencyDropActiveSystem, ecs::ISystem)
BOUND_AS(LockedByDistrictLevelSystem, ecs::ISystem)
BOUND_AS(UpdateCurrencyDropStateSystem, ecs::ISystem)
BOUND_AS(ActiveCurrencyDropCountdownSystem, ecs::ISystem)
BOUND_AS(CreateUpdateRemainingPriceSystem, ecs::ISystem)
BOUND_AS(ActiveStackableWhenParentUnlockedSystem, ecs::ISystem)
BOUND_AS(StackableIgnoreInteractingSystem, ecs::ISystem)

}  // namespace world
