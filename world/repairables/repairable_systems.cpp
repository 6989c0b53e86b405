/*
 * Prepares the repairable things of a location and pays for the repaired ones. Initialize joins
 * each view with its config and saved entity and restores the timer; later the Complete flag alone
 * carries the news of a repair to CompleteRepairableSystem.
 */
#include "world/repairables/repairable_systems.h"

#include "config/repairable_base.h"
#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"
#include "world/interaction/interactable_actions.h"
#include "world/interaction/interactable_values.h"
#include "world/location/location_view.h"
#include "world/repairables/repairable_view.h"

namespace world {

using ecs::GameEntity;

void RepairableInitializeSystem::Initialize() {
  for (IRepairableView* view : _locationViewHolder.Value()->All<IRepairableView>()) {
    const foundation::GlobalId id = view->RepairsObjectId();
    const config::RepairableVo* kind = _repairableBase.TryGet(id);
    // A view without a config gets no entity and isn't initialized.
    if (!kind) continue;
    GameEntity* saved = GetEntityWithPrimaryGlobalId(_game, id);
    GameEntity& repairable = saved ? *saved : _game.CreateEntity();
    if (repairable.IsComplete()) {
      repairable.IsIgnoreInteracting(true);
    } else {
      repairable.ReplaceInteractableAction(EInteractableActions::Interact);
    }
    core::Initialize(view->Present(), repairable, _game);
    // Has to follow core::Initialize: a newly created entity has no Interactable until it is tied
    // to its scene object.
    InteractByTimeoutValues& timer = repairable.Interactable()->Value->timeoutValues;
    timer.timeoutS = kind->repairTimeS;
    const auto progress = repairable.InteractableProgress();
    // Progress is a share of the whole time: 0.25 of a 20 s repair goes on from 5 s, and without
    // saved progress it starts at 0.
    timer.TimeElapsedS(progress ? kind->repairTimeS * progress->Value : 0);
  }
}

void CompleteRepairableSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (const GameEntity& repairable : entities) {
    const config::RepairableVo& kind = _repairableBase.Get(repairable.PrimaryGlobalId()->Value);
    _reward.Give(repairable, {&kind.rewardCurrency, 1});
  }
}

BOUND_AS(RepairableInitializeSystem, ecs::ISystem)
BOUND_AS(RepairableInteractProcessor, IInteractingProcessor)
BOUND_AS(CompleteRepairableSystem, ecs::ISystem)

}  // namespace world
