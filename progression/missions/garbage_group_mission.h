// To get rid of a group of garbage.
#pragma once

#include "progression/missions/mission.h"
#include "world/location/location_view.h"

namespace ecs {
class ActionContext;
class GameContext;
}  // namespace ecs

namespace progression {

class DestroyGarbageGroupMission final : public AMission {
 public:
  DestroyGarbageGroupMission(ecs::GameContext& game, ecs::ActionContext& actions,
                             world::ILocationViewHolder& location)
      : _game(game), _actions(actions), _location(location) {}

  void Initialize() override;
  void Execute() override;
  void OnTargetShown() override;

 private:
  void TargetNearest();

  ecs::GameContext& _game;
  ecs::ActionContext& _actions;
  world::ILocationViewHolder& _location;
  engine::Ref<engine::SceneObject> _group;
  std::vector<engine::Ref<engine::SceneObject>> _pieces;
  int _destroyed = -1;  // that the player was told of
};

}  // namespace progression
