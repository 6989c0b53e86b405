/*
 * Runs the interaction steps, hands each new Interacted to the processors, and takes the
 * components of a visit off again. Ending a visit goes through RemoveInteract: whoever wants it
 * over sets the mark, and RemoveInteractCleanupSystem does the work in one place. Destroyed things
 * take a path of their own, which only frees the character. ReleaseCharacter serves both paths and
 * needs InTriggerInteract still in place.
 */
#include "world/interaction/interaction_systems.h"

#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"
#include "world/interaction/interactable_subsystems.h"
#include "world/interaction/interactable_values.h"
#include "world/interaction/interacting_processor.h"

namespace world {

using ecs::GameEntity;

namespace {

// The character in its trigger may turn to something else.
void ReleaseCharacter(ecs::GameContext& game, const GameEntity& interactable) {
  if (interactable.Interactable()->Value->multipleInteracting) return;
  GameEntity* character =
      core::TryGetNotDestroyedEntity(game, interactable.InTriggerInteract()->Uid);
  if (!character || !character->HasInteracting()) return;
  // The character may be bound to another thing by now; that bond must stay.
  if (character->Interacting()->Uid == interactable.Uid()->Value) character->RemoveInteracting();
}

}  // namespace

void InteractableSystem::Update() {
  _ignoreInteracting.Execute();
  _stayInTrigger.Execute();
  _checkConditions.Execute();
  _filterInteractProcess.Execute();
  _interactProcess.Execute();
}

void ProcessInteractingSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    // An earlier one of this loop may have ended it.
    if (!entity.IsEnabled() || !entity.HasInteracted()) continue;
    GameEntity* interactor = core::TryGetNotDestroyedEntity(_game, entity.Interacted()->Uid);
    if (!interactor) continue;
    // All processors get the entity in turn, even if an earlier one has marked it destroyed.
    for (IInteractingProcessor* processor : _processors) processor->Process(entity, *interactor);
  }
}

// Both components must be there, since Execute removes them without asking.
bool InteractCompletedSystem::Filter(GameEntity& entity) {
  return entity.HasInteractCompleted() && entity.HasInteracted() && !entity.IsDestroyed();
}

void InteractCompletedSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    entity.RemoveInteracted();
    entity.RemoveInteractCompleted();
  }
}

bool IgnoreRemoveInteractCleanupSystem::Filter(GameEntity& entity) {
  return entity.HasInteractable() && entity.IsIgnoreInteracting();
}

// Also marks things nobody stands at; the cleanup copes with missing components.
void IgnoreRemoveInteractCleanupSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) entity.IsRemoveInteract(true);
}

bool RemoveInteractCleanupSystem::Filter(GameEntity& entity) {
  return entity.HasInteractable() && entity.IsRemoveInteract() && !entity.IsDestroyed();
}

void RemoveInteractCleanupSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    // Left on, the mark would make CheckInteractAvailable treat the thing as released during its
    // next visit.
    entity.IsRemoveInteract(false);
    entity.TryRemoveInteracted();
    entity.TryRemoveBeginInteract();
    entity.TryRemoveCurrenciesSnapshot();
    if (entity.HasInTriggerInteract()) {
      // Must come before the removal below, because it finds the character through
      // InTriggerInteract.
      ReleaseCharacter(_game, entity);
      entity.RemoveInTriggerInteract();
    }
    entity.IsAvailableInteract(false);

    InteractableValues& values = *entity.Interactable()->Value;
    values.beginInteractTimeS.reset();
    if (values.interactCounterEnabled && values.interactCounterResetOnExit) {
      values.interactCounterCurrentInteracts = 0;
    }
    // Otherwise the time is kept: a character that leaves after 1.5 of 2 seconds has only the rest
    // to wait on return.
    if (values.timeoutValues.resetTimerAfterExit) {
      values.timeoutValues.TimeElapsedS(0);
      entity.ReplaceInteractableProgress(0);
    }
  }
}

// InTriggerInteract is required because ReleaseCharacter reads it unchecked.
bool DestroyInteractableCleanupSystem::Filter(GameEntity& entity) {
  return entity.HasInteractable() && entity.HasInTriggerInteract() && entity.IsDestroyed();
}

void DestroyInteractableCleanupSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (const GameEntity& entity : entities) ReleaseCharacter(_game, entity);
}

// Drops the begun and the pending interaction, but leaves InTriggerInteract for the cleanup, which
// still has to release the character.
void RemoveInteractableSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& entity : entities) {
    if (!entity.HasInteractable()) continue;
    entity.TryRemoveBeginInteract();
    entity.TryRemoveInteracted();
  }
}

BOUND_AS(InteractableSystem, ecs::ISystem)
BOUND_AS(ProcessInteractingSystem, ecs::ISystem)
BOUND_AS(InteractCompletedSystem, ecs::ISystem)
BOUND_AS(IgnoreRemoveInteractCleanupSystem, ecs::ISystem)
BOUND_AS(RemoveInteractCleanupSystem, ecs::ISystem)
BOUND_AS(DestroyInteractableCleanupSystem, ecs::ISystem)
BOUND_AS(RemoveInteractableSystem, ecs::ISystem)

}  // namespace world
