/*
 * Hands out the current members of groups that were looked up once, so that callers need neither
 * the context nor its matchers.
 */
#pragma once

#include "runtime/contexts/game_context.h"

namespace world {

// Groups of entities that several services ask for in every frame.
class IGameGroups {
 public:
  virtual ~IGameGroups() = default;
  virtual ecs::Entities<ecs::GameEntity> GetCurrencyLoot() const = 0;
  virtual ecs::Entities<ecs::GameEntity> GetInteractable() const = 0;
  virtual ecs::Entities<ecs::GameEntity> GetCharacters() const = 0;
};

class GameGroups final : public IGameGroups {
 public:
  explicit GameGroups(ecs::GameContext& game);

  ecs::Entities<ecs::GameEntity> GetCurrencyLoot() const override { return _loot.GetEntities(); }
  ecs::Entities<ecs::GameEntity> GetInteractable() const override {
    return _interactable.GetEntities();
  }
  ecs::Entities<ecs::GameEntity> GetCharacters() const override {
    return _characters.GetEntities();
  }
  // Not part of the interface, so only those who hold the concrete class can ask for it.
  ecs::Entities<ecs::GameEntity> GetLocked() const { return _locked.GetEntities(); }

 private:
  // Held by reference, so the groups must outlive this object.
  ecs::Group<ecs::GameEntity>&_loot, &_interactable, &_characters, &_locked;
};

}  // namespace world
