// The steps by which it is decided, in every frame, who interacts with what. The marks they leave:
//
//   InTriggerInteract    on the thing: the character that stands there
//   AvailableInteract    on the thing: nothing speaks against it
//   BeginInteract        on the thing: the character that began; only it may go on
//   Interacting          on the character: the thing it is busy with
//   Interacted           on the thing: now something happens, see interacting_processor.h
//   RemoveInteract       on the thing: it is over, at the end of the frame
#pragma once

#include <vector>

#include "config/character_type.h"
#include "engine/math.h"
#include "runtime/contexts/game_context.h"

namespace core {
class ITimeProvider;
}
namespace ecs {
class AttributeContext;
}

namespace world {

class IGameGroups;
class InteractableValues;

// May forbid an interaction that is possible otherwise.
class IInteractableFilter {
 public:
  virtual ~IInteractableFilter() = default;
  virtual bool IsInteractAvailable(const ecs::GameEntity& interactable) const = 0;
};

// What ignores interaction loses its character.
class IgnoreInteractingSubsystem {
 public:
  explicit IgnoreInteractingSubsystem(ecs::GameContext& game);
  void Execute();

 private:
  ecs::Group<ecs::GameEntity>& _group;
};

// Finds the character for each thing.
class StayInTriggerSubsystem {
 public:
  StayInTriggerSubsystem(ecs::GameContext& game, const IGameGroups& groups)
      : _game(game), _groups(groups) {}
  void Execute();

 private:
  // What all things ask of a character, read once a frame.
  struct Character {
    ecs::GameEntity* entity;
    uint64_t type;  // a bit for its place in _types
    const engine::Transform* transform;
    engine::Vector3 position;
  };

  void FindCharacter(ecs::GameEntity& interactable);
  bool CheckInteractAvailable(const ecs::GameEntity& interactable, const InteractableValues& values,
                              const ecs::GameEntity& character) const;

  ecs::GameContext& _game;
  const IGameGroups& _groups;
  std::vector<Character> _characters;
  std::vector<config::ECharacterType> _types;  // each once; there are only a few
};

// Counts the interactions and waits until the character stands still.
class CheckConditionsSubsystem {
 public:
  CheckConditionsSubsystem(ecs::GameContext& game, const core::ITimeProvider& timeProvider);
  void Execute();

 private:
  bool CheckInteractThreshold(InteractableValues& values, const ecs::GameEntity& character) const;

  ecs::GameContext& _game;
  const core::ITimeProvider& _timeProvider;
  ecs::Group<ecs::GameEntity>& _group;
};

class FilterInteractProcessSubsystem {
 public:
  FilterInteractProcessSubsystem(ecs::GameContext& game, std::vector<IInteractableFilter*> filters);
  void Execute();

 private:
  std::vector<IInteractableFilter*> _filters;
  ecs::Group<ecs::GameEntity>& _group;
};

// Lets the interaction begin, go on and complete.
class InteractProcessSubsystem {
 public:
  InteractProcessSubsystem(ecs::GameContext& game, ecs::AttributeContext& attributes,
                           const core::ITimeProvider& timeProvider);
  void Execute();

 private:
  void ProcessByCollide(ecs::GameEntity& interactable, InteractableValues& values,
                        const ecs::GameEntity& character) const;
  void ProcessByTimeout(ecs::GameEntity& interactable, InteractableValues& values,
                        const ecs::GameEntity& character) const;
  float GetInteractSpeedModifier(const ecs::GameEntity& character) const;

  ecs::GameContext& _game;
  ecs::AttributeContext& _attributes;
  const core::ITimeProvider& _timeProvider;
  ecs::Group<ecs::GameEntity>& _group;
};

}  // namespace world
