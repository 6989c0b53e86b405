// Tells at the start what the location's actions ask for and its level doesn't hold, and what waits
// there for actions that never come.
#pragma once

#include "runtime/ecs/systems.h"

namespace config {
class IActionGraphBase;
}
namespace ecs {
class ActionContext;
class GameContext;
}  // namespace ecs
namespace world {
class ILocationViewHolder;
}

namespace progression {

class CheckActionsSystem final : public ecs::IInitializeSystem {
 public:
  CheckActionsSystem(ecs::ActionContext& actions, ecs::GameContext& game,
                     world::ILocationViewHolder& location,
                     const config::IActionGraphBase& actionGraphBase)
      : _actions(actions), _game(game), _location(location), _actionGraphBase(actionGraphBase) {}
  void Initialize() override;

 private:
  ecs::ActionContext& _actions;
  ecs::GameContext& _game;
  world::ILocationViewHolder& _location;
  const config::IActionGraphBase& _actionGraphBase;
};

}  // namespace progression
