// Standing in the right place is all that a player does besides hitting. These systems find out who
// stands where, hand what happened to the processors, and clean up after visits.
//
//   InteractableSystem        who stands where, step by step (interactable_subsystems.h)
//   ProcessInteractingSystem  what it means (interacting_processor.h), later in the frame
//   ...CleanupSystem          what ends a visit, at the end of the frame
//
// Systems of one thing stand where the lists of shell/composition/ need them, often far apart.
#pragma once

#include <vector>

#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"

namespace world {

class CheckConditionsSubsystem;
class FilterInteractProcessSubsystem;
class IgnoreInteractingSubsystem;
class IInteractingProcessor;
class InteractProcessSubsystem;
class StayInTriggerSubsystem;

class InteractableSystem final : public ecs::IUpdateSystem {
 public:
  InteractableSystem(IgnoreInteractingSubsystem& ignoreInteracting,
                     StayInTriggerSubsystem& stayInTrigger,
                     CheckConditionsSubsystem& checkConditions,
                     FilterInteractProcessSubsystem& filterInteractProcess,
                     InteractProcessSubsystem& interactProcess)
      : _ignoreInteracting(ignoreInteracting),
        _stayInTrigger(stayInTrigger),
        _checkConditions(checkConditions),
        _filterInteractProcess(filterInteractProcess),
        _interactProcess(interactProcess) {}
  void Update() override;

 private:
  IgnoreInteractingSubsystem& _ignoreInteracting;
  StayInTriggerSubsystem& _stayInTrigger;
  CheckConditionsSubsystem& _checkConditions;
  FilterInteractProcessSubsystem& _filterInteractProcess;
  InteractProcessSubsystem& _interactProcess;
};

class ProcessInteractingSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  ProcessInteractingSystem(ecs::GameContext& game, std::vector<IInteractingProcessor*> processors)
      : ReactiveSystem(game, {ecs::GameMatcher::Interacted().Added()}),
        _game(game),
        _processors(std::move(processors)) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::GameContext& _game;
  std::vector<IInteractingProcessor*> _processors;
};

// The thing can be interacted with again.
class InteractCompletedSystem final : public ecs::CleanupReactiveSystem<ecs::GameEntity> {
 public:
  explicit InteractCompletedSystem(ecs::GameContext& game)
      : CleanupReactiveSystem(game, {ecs::GameMatcher::InteractCompleted().Added()}) {}

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;
};

// What begins to ignore interaction ends the visit.
class IgnoreRemoveInteractCleanupSystem final : public ecs::CleanupReactiveSystem<ecs::GameEntity> {
 public:
  explicit IgnoreRemoveInteractCleanupSystem(ecs::GameContext& game)
      : CleanupReactiveSystem(game, {ecs::GameMatcher::IgnoreInteracting().Added()}) {}

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;
};

class RemoveInteractCleanupSystem final : public ecs::CleanupReactiveSystem<ecs::GameEntity> {
 public:
  explicit RemoveInteractCleanupSystem(ecs::GameContext& game)
      : CleanupReactiveSystem(game, {ecs::GameMatcher::RemoveInteract().Added()}), _game(game) {}

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::GameContext& _game;
};

// Whoever was busy with a thing that goes is free again.
class DestroyInteractableCleanupSystem final : public ecs::CleanupReactiveSystem<ecs::GameEntity> {
 public:
  explicit DestroyInteractableCleanupSystem(ecs::GameContext& game)
      : CleanupReactiveSystem(game, {ecs::GameMatcher::Destroyed().Added()}), _game(game) {}

 private:
  bool Filter(ecs::GameEntity& entity) override;
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  ecs::GameContext& _game;
};

class RemoveInteractableSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  explicit RemoveInteractableSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::IgnoreInteracting().Added()}) {}

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;
};

}  // namespace world
