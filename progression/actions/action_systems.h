// Walk through the graph of actions: what has become possible is created, configured and started;
// what is done is recorded, rewarded and leads on. The order is that of the binding lists.
#pragma once

#include "progression/actions/action_service.h"
#include "runtime/core/command_buffers.h"
#include "runtime/ecs/command_system.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class IGameSettingsBase;
}
namespace ecs {
class GameContext;
}
namespace economy {
class ICurrencyService;
}
namespace world {
class ILocationViewHolder;
class INavigationService;
}  // namespace world

namespace progression {

// Has to come before the garbage and zone initializers, because IsCompleted, which they call,
// reads the id set provided here.
class InitializeActionSystem final : public ecs::IInitializeSystem {
 public:
  explicit InitializeActionSystem(ecs::ActionContext& actions) : _actions(actions) {}
  void Initialize() override;

 private:
  ecs::ActionContext& _actions;
};

// What is done stays done: its garbage is gone, its zone is open.
class GarbageGroupInitializeSystem final : public ecs::IInitializeSystem {
 public:
  GarbageGroupInitializeSystem(ecs::ActionContext& actions, world::ILocationViewHolder& location)
      : _actions(actions), _location(location) {}
  void Initialize() override;

 private:
  ecs::ActionContext& _actions;
  world::ILocationViewHolder& _location;
};

// Sets the state of each zone from the completed ids in both directions, locked or unlocked. The
// nav mesh is updated after each unlock, not for zones that stay locked.
class UnlockZoneInitializeSystem final : public ecs::IInitializeSystem {
 public:
  UnlockZoneInitializeSystem(ecs::ActionContext& actions, world::ILocationViewHolder& location,
                             world::INavigationService& navigationService)
      : _actions(actions), _location(location), _navigationService(navigationService) {}
  void Initialize() override;

 private:
  ecs::ActionContext& _actions;
  world::ILocationViewHolder& _location;
  world::INavigationService& _navigationService;
};

// One letter apart from InitializeActionSystem: that one prepares the shared sets, this one loads
// the graph of the current location and sends the first create command, which sets the chain
// going. The location view must be there by then.
class InitializeActionsSystem final : public ecs::IInitializeSystem {
 public:
  InitializeActionsSystem(IActionService& actionService, world::ILocationViewHolder& location,
                          core::IGameCommandBuffer& commandBuffer)
      : _actionService(actionService), _location(location), _commandBuffer(commandBuffer) {}
  void Initialize() override;

 private:
  IActionService& _actionService;
  world::ILocationViewHolder& _location;
  core::IGameCommandBuffer& _commandBuffer;
};

// The contents of the commands aren't used. However many arrive together, a single pass over the
// graph answers them.
class CreateAvailableActionsCmdSystem final
    : public ecs::CommandUpdateSystem<core::CreateAvailableActionsCmd> {
 public:
  CreateAvailableActionsCmdSystem(core::IGameCommandBuffer& commandBuffer,
                                  IActionService& actionService)
      : CommandUpdateSystem(commandBuffer),
        _commandBuffer(commandBuffer),
        _actionService(actionService) {}

 private:
  void Execute(std::span<core::CreateAvailableActionsCmd> commands) override;

  // Needed besides the base class, as Execute sends the start command through it.
  core::IGameCommandBuffer& _commandBuffer;
  IActionService& _actionService;
};

// Turns the given matcher into an Added trigger, so a derived system is woken when a component
// arrives and not when it is removed.
class AActionSystem : public ecs::ReactiveSystem<ecs::ActionEntity> {
 protected:
  AActionSystem(ecs::ActionContext& actions, IActionService& actionService,
                const ecs::Matcher<ecs::ActionEntity>& added)
      : ReactiveSystem(actions, {added.Added()}),
        _actions(actions),
        _actionService(actionService) {}

  ecs::ActionContext& _actions;
  IActionService& _actionService;
};

// With one action of a stage come all of them.
class CreateStageActionsSystem final : public AActionSystem {
 public:
  CreateStageActionsSystem(ecs::ActionContext& actions, IActionService& actionService)
      : AActionSystem(actions, actionService, ecs::ActionMatcher::PrimaryGlobalId()) {}

 private:
  void Execute(const ecs::Entities<ecs::ActionEntity>& entities) override;
};

// Has the same trigger as CreateStageActionsSystem, so the siblings which that system creates
// arrive here by their ids like the first action did.
class ConfigureActionSystem final : public AActionSystem {
 public:
  ConfigureActionSystem(ecs::ActionContext& actions, IActionService& actionService)
      : AActionSystem(actions, actionService, ecs::ActionMatcher::PrimaryGlobalId()) {}

 private:
  bool Filter(ecs::ActionEntity& action) override {
    // A type means that configuring was tried before, so an action isn't configured twice.
    return AActionSystem::Filter(action) && !action.HasType() && !action.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::ActionEntity>& entities) override;
};

// Runs for each action of a stage once it has a type, even if its requirements aren't met yet or
// it was completed earlier. StartStage is therefore the place for what must hold during the whole
// stage, and Start for the action's own beginning.
class StartStageActionSystem final : public AActionSystem {
 public:
  StartStageActionSystem(ecs::ActionContext& actions, IActionService& actionService)
      : AActionSystem(actions, actionService, ecs::ActionMatcher::Type()) {}

 private:
  bool Filter(ecs::ActionEntity& action) override {
    // When Configure throws, the type stays but the action is marked complete. Without this check
    // StartStage would run for an action that has no valid configuration.
    return AActionSystem::Filter(action) && !action.IsStarted() && !action.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::ActionEntity>& entities) override;
};

// Goes through a group on command instead of reacting to a component, because an action can become
// startable without a change to its own entity. If 3 requires 2, the entity of 3 may already have
// its type and wait; once 2 completes, the create command and then the start command lead here,
// and 3 passes the check.
class StartAvailableActionsCmdSystem final
    : public ecs::CommandUpdateSystem<core::StartAvailableActionsCmd> {
 public:
  StartAvailableActionsCmdSystem(core::IGameCommandBuffer& commandBuffer,
                                 ecs::ActionContext& actions, IActionService& actionService)
      : CommandUpdateSystem(commandBuffer),
        _actions(actions),
        _actionService(actionService),
        _configured(actions.GetGroup(ecs::ActionMatcher::Type())) {}

 private:
  void Execute(std::span<core::StartAvailableActionsCmd> commands) override;

  ecs::ActionContext& _actions;
  IActionService& _actionService;
  // Holds every action with a type. The other conditions are tested in Execute, since requirements
  // depend on the ids of other actions and not on this entity's components.
  ecs::Group<ecs::ActionEntity>& _configured;
};

// Gives running actions their turn on each update. A handler ends its action by marking it
// complete, which also takes it out of the group.
class UpdateActionSystem final : public ecs::IUpdateSystem {
 public:
  UpdateActionSystem(ecs::ActionContext& actions, IActionService& actionService)
      : _actionService(actionService),
        _running(actions.GetGroup(ecs::ActionMatcher::AllOf(ecs::ActionMatcher::Started())
                                      .NoneOf(ecs::ActionMatcher::Complete()))) {}
  void Update() override;

 private:
  IActionService& _actionService;
  // Completed actions have to be excluded by name: Start may complete an action at once, and it is
  // still marked as started afterwards.
  ecs::Group<ecs::ActionEntity>& _running;
};

// Carries completion over from the entity to the context's id set. The entity goes with its stage,
// while the id stays for the requirement checks.
class CompleteActionSystem final : public AActionSystem {
 public:
  CompleteActionSystem(ecs::ActionContext& actions, IActionService& actionService,
                       core::IGameCommandBuffer& commandBuffer,
                       const config::IGameSettingsBase& gameSettingsBase);

 private:
  void Execute(const ecs::Entities<ecs::ActionEntity>& entities) override;

  core::IGameCommandBuffer& _commandBuffer;
  // Read once in the constructor, so a later change in the settings has no effect on this system.
  const foundation::GlobalId _rateAppActionId;
};

// Ends stages as a whole: a finished action keeps its entity until the last one of its stage is
// done. A completion is just the occasion to check all active stages, which is why Execute ignores
// the entities it is given.
class CompleteStageActionSystem final : public AActionSystem {
 public:
  CompleteStageActionSystem(ecs::ActionContext& actions, IActionService& actionService)
      : AActionSystem(actions, actionService, ecs::ActionMatcher::Complete()) {}

 private:
  void Execute(const ecs::Entities<ecs::ActionEntity>& entities) override;
};

// Takes the reward from the graph, not from the entity. An action completed because of an error is
// rewarded like the others, as both ways set the same flag.
class RewardActionSystem final : public AActionSystem {
 public:
  RewardActionSystem(ecs::ActionContext& actions, IActionService& actionService,
                     ecs::GameContext& game, economy::ICurrencyService& currencyService)
      : AActionSystem(actions, actionService, ecs::ActionMatcher::Complete()),
        _game(game),
        _currencyService(currencyService) {}

 private:
  // Also of the one that has just ended its stage, and goes with it.
  bool Filter(ecs::ActionEntity& action) override { return action.IsComplete(); }
  void Execute(const ecs::Entities<ecs::ActionEntity>& entities) override;

  ecs::GameContext& _game;
  economy::ICurrencyService& _currencyService;
};

}  // namespace progression
