/*
 * Starts and ends the body action of a character as a thing gains or loses it. The system reacts
 * to the thing, finds the handler by the action named there and the character by the Uid in
 * BeginInteract, and calls Begin or End. The one handler here turns an animator flag on and off.
 */
#include "world/interaction/interactable_actions.h"

#include "engine/animator.h"
#include "media/behaviours/animator_extensions.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"

namespace world {

using ecs::GameEntity;
using ecs::GameMatcher;

namespace {

// The flag stays as set until the opposite call, so a Begin without its End would leave the
// character in the pose. Characters without an animator are passed over.
void SetInteract(const GameEntity& interactor, bool on) {
  if (interactor.HasAnimator()) {
    interactor.Animator()->Value->SetBool(media::AnimatorParams::Interact, on);
  }
}

}  // namespace

void InteractInteractableActionHandler::Begin(GameEntity& interactor) {
  SetInteract(interactor, true);
}
void InteractInteractableActionHandler::End(GameEntity& interactor) {
  SetInteract(interactor, false);
}

InteractableActionCharacterGameSystem::InteractableActionCharacterGameSystem(
    ecs::GameContext& game, const std::vector<IInteractableActionHandler*>& handlers)
    : ReactiveSystem(game,
                     {GameMatcher::BeginInteract().Added(), GameMatcher::RemoveInteract().Added(),
                      GameMatcher::Destroyed().Added()}),
      _game(game) {
  for (IInteractableActionHandler* handler : handlers) _handlers.Add(handler->Type(), handler);
}

void InteractableActionCharacterGameSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (const GameEntity& thing : entities) {
    // Filter has made sure that both components read here are present.
    IInteractableActionHandler** handler = _handlers.Find(thing.InteractableAction()->Value);
    GameEntity* interactor = core::TryGetNotDestroyedEntity(_game, thing.BeginInteract()->Uid);
    // An action without a handler, such as None when nothing is registered for it, is skipped
    // silently, as is a character that is gone.
    if (!handler || !interactor) continue;
    // The three triggers end up in the same list, so the present state decides. A thing that began
    // and was released before this run gets just End, which leaves the flag off.
    if (thing.IsRemoveInteract() || thing.IsDestroyed()) {
      (*handler)->End(*interactor);
    } else {
      (*handler)->Begin(*interactor);
    }
  }
}

BOUND_AS(InteractInteractableActionHandler, IInteractableActionHandler)
BOUND_AS(InteractableActionCharacterGameSystem, ecs::ISystem)

}  // namespace world
