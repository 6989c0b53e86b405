// What a character's body does while it is busy with a thing.
#pragma once

#include <vector>

#include "engine/enum_names.h"
#include "foundation/ordered_map.h"
#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"

namespace world {

enum class EInteractableActions : uint8_t { None = 0, Interact = 1 };
ENUM_NAMES(EInteractableActions, None, Interact)

class IInteractableActionHandler {
 public:
  virtual ~IInteractableActionHandler() = default;
  virtual EInteractableActions Type() const = 0;
  virtual void Begin(ecs::GameEntity& interactor) = 0;
  virtual void End(ecs::GameEntity& interactor) = 0;
};

// It handles the thing.
class InteractInteractableActionHandler final : public IInteractableActionHandler {
 public:
  EInteractableActions Type() const override { return EInteractableActions::Interact; }
  void Begin(ecs::GameEntity& interactor) override;
  void End(ecs::GameEntity& interactor) override;
};

class InteractableActionCharacterGameSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  InteractableActionCharacterGameSystem(ecs::GameContext& game,
                                        const std::vector<IInteractableActionHandler*>& handlers);

 private:
  // Also what is about to be destroyed lets its character go.
  bool Filter(ecs::GameEntity& entity) override {
    return entity.HasInteractableAction() && entity.HasBeginInteract();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::GameContext& _game;
  foundation::OrderedMap<EInteractableActions, IInteractableActionHandler*> _handlers;
};

}  // namespace world
