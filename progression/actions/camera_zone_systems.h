// Zones of the level that change the player's view are on while a running action names them.
#pragma once

#include "runtime/contexts/action_context.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class IActionGraphBase;
}
namespace ecs {
class GameContext;
}

namespace progression {

class ActiveCameraZoneActionSystem final : public ecs::ReactiveSystem<ecs::ActionEntity> {
 public:
  ActiveCameraZoneActionSystem(ecs::ActionContext& actions, ecs::GameContext& game,
                               const config::IActionGraphBase& actionGraphBase);

 private:
  bool Filter(ecs::ActionEntity& action) override {
    return ReactiveSystem::Filter(action) && action.HasType() && !action.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::ActionEntity>& entities) override;

  ecs::ActionContext& _actions;
  ecs::GameContext& _game;
  const config::IActionGraphBase& _actionGraphBase;
  ecs::Group<ecs::ActionEntity>& _running;
};

// Until another action starts, they stay on as long as any is running.
class DisableAllCameraZoneActionSystem final : public ecs::ReactiveSystem<ecs::ActionEntity> {
 public:
  DisableAllCameraZoneActionSystem(ecs::ActionContext& actions, ecs::GameContext& game);

 private:
  bool Filter(ecs::ActionEntity& action) override { return action.IsComplete(); }
  void Execute(const ecs::Entities<ecs::ActionEntity>& entities) override;

  ecs::ActionContext& _actions;
  ecs::GameContext& _game;
  ecs::Group<ecs::ActionEntity>& _running;
};

}  // namespace progression
