/*
 * Moves floors and walls along by flags on their entities. Locked serves twice: on a dirty one it
 * means not yet begun, on a clean one not yet paid. Interaction clears the first lock and a
 * subtracted price the second, while a stage processor from the factory carries the work between.
 * The systems don't call one another, so a flag changed here is what sets the next one going.
 */
#include "world/constructions/construction_systems.h"

#include "config/constructions_base.h"
#include "runtime/core/stages_processor.h"
#include "runtime/di/binding.h"
#include "services/analytic_events.h"
#include "world/constructions/construction_stages.h"
#include "world/constructions/construction_view.h"
#include "world/location/location_view.h"

namespace world {

using ecs::GameEntity;
using services::AnalyticEvents;
using services::ERenovationStep;

void ConstructionInitializeSystem::Initialize() {
  for (IConstructionView* view : _locationViewHolder.Value()->All<IConstructionView>()) {
    if (!_constructionsBase.Has(view->Id())) continue;
    GameEntity* saved = GetEntityWithPrimaryGlobalId(_game, view->Id());
    GameEntity& construction = saved ? *saved : _game.CreateEntity();
    core::Initialize(view->Present(), construction, _game);
    // A loaded entity keeps the lock it was saved with; locking it again would make work already
    // begun wait for a second start.
    if (!construction.IsLoaded()) construction.IsLocked(true);
    if (construction.IsClean()) construction.IsIgnoreInteracting(true);
  }
}

void ConstructionInteractingProcessor::OnInteracting(GameEntity& interactable, GameEntity&) {
  interactable.IsIgnoreInteracting(true);
  interactable.IsLocked(false);
  AnalyticEvents::RenovStepStarted(
      _constructionsBase.Get(interactable.PrimaryGlobalId()->Value).name, ERenovationStep::clean);
}

// Locked and dirty waits for interaction; unlocked, or locked but clean, gets a processor. The
// HasStagesProcessor test keeps a running one from being replaced when a further trigger fires for
// the same entity.
bool AddStageProcessorConstructionSystem::Filter(GameEntity& entity) {
  return entity.IsConstructionPresent() && !entity.IsDestroyed() && !entity.HasStagesProcessor() &&
         !entity.IsComplete() && (!entity.IsLocked() || entity.IsClean());
}

void AddStageProcessorConstructionSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& construction : entities) {
    construction.AddStagesProcessor(_stageProcessorFactory.Create(construction));
  }
}

// Clean but no longer locked means paid, so such an entity isn't given a price again.
bool AddPriceConstructionSystem::Filter(GameEntity& entity) {
  return entity.IsConstructionPresent() && !entity.IsDestroyed() && !entity.IsComplete() &&
         entity.IsClean() && entity.IsLocked();
}

void AddPriceConstructionSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& construction : entities) {
    construction.ReplacePrice(_constructionsBase.Get(construction.PrimaryGlobalId()->Value).price);
  }
}

void UnlockByPriceConstructionSystem::OnCurrencySubtracted(GameEntity& construction) {
  construction.RemovePrice();
  construction.IsCurrencyDropActive(false);
  // Unlocking comes after the price is gone, so what reacts to the lock finds nothing left to pay.
  construction.IsLocked(false);
  AnalyticEvents::RenovStepStarted(
      _constructionsBase.Get(construction.PrimaryGlobalId()->Value).name, ERenovationStep::build);
}

BOUND_AS(ConstructionInitializeSystem, ecs::ISystem)
BOUND_AS(AddStageProcessorConstructionSystem, ecs::ISystem)
BOUND_AS(AddPriceConstructionSystem, ecs::ISystem)
BOUND_AS(UnlockByPriceConstructionSystem, ecs::ISystem)
BOUND_AS(ConstructionInteractingProcessor, IInteractingProcessor)

}  // namespace world
