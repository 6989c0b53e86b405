/*
 * Gives the level's configured obstacles their entities, prices them once they are unlocked and
 * clears them when the price is paid. Initialize locks the new ones; when the lock goes, Execute
 * puts a price and a currency drop on the entity, and OnCurrencySubtracted takes both away, marks
 * it complete and hands out the reward. Clearing opens a way, so the navigation mesh is built
 * again after it.
 */
#include "world/blockages/blockage_systems.h"

#include "config/blockages_base.h"
#include "engine/log.h"
#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"
#include "services/analytic_events.h"
#include "world/blockages/blockage_view.h"
#include "world/location/location_view.h"
#include "world/location/navigation_service.h"

namespace world {

using ecs::GameEntity;

void BlockageInitializeSystem::Initialize() {
  bool isAnyCleared = false;
  for (IBlockageView* view : _locationViewHolder.Value()->All<IBlockageView>()) {
    core::EntityPresent& present = view->Present();
    const foundation::GlobalId id = view->BlockageId();
    if (!_blockagesBase.Has(id)) {
      engine::Log(engine::Format("[{0}] No blockage with id: {1}", "BlockageInitializeSystem", id),
                  &present);
      continue;
    }
    GameEntity* saved = GetEntityWithPrimaryGlobalId(_game, id);
    GameEntity& blockage = saved ? *saved : _game.CreateEntity();
    // A new obstacle starts locked; a loaded one keeps the lock state it was saved with.
    if (!blockage.IsLoaded()) blockage.IsLocked(true);
    core::Initialize(present, blockage, _game);
    isAnyCleared |= blockage.IsComplete();
  }
  // One build after the loop serves however many saved obstacles were already cleared.
  if (isAnyCleared) _navigationService.BuildAllNavMesh();
}

void BlockageUnlockSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& blockage : entities) {
    blockage.ReplacePrice(_blockagesBase.Get(blockage.PrimaryGlobalId()->Value).requiredCurrencies);
    blockage.IsCurrencyDropActive(true);
  }
}

void BlockageCompleteByPriceSystem::OnCurrencySubtracted(GameEntity& blockage) {
  const config::BlockageVo& kind = _blockagesBase.Get(blockage.PrimaryGlobalId()->Value);
  // Without a price the entity no longer matches this system's group, so it can't be paid for
  // again.
  blockage.RemovePrice();
  blockage.IsCurrencyDropActive(false);
  blockage.IsComplete(true);
  _reward.Give(blockage, kind.rewardCurrencies, economy::ECurrencySource::Blockage);
  services::AnalyticEvents::BlockageFixed(kind.id);
  // Built after the views have heard of it and freed the ground.
  _navigationService.BuildAllNavMesh();
}

BOUND_AS(BlockageInitializeSystem, ecs::ISystem)
BOUND_AS(BlockageUnlockSystem, ecs::ISystem)
BOUND_AS(BlockageCompleteByPriceSystem, ecs::ISystem)

}  // namespace world
