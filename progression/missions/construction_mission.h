// To clean a floor or wall, or to install it anew, part by part.
#pragma once

#include "progression/missions/mission.h"
#include "runtime/contexts/game_context.h"
#include "runtime/ecs/entity_ref.h"
#include "world/constructions/construction_view.h"

namespace progression {

enum class EConstructionGoal : uint8_t { Clean, Install };

class ConstructionMission final : public AMission {
 public:
  ConstructionMission(EConstructionGoal goal, ecs::GameContext& game) : _goal(goal), _game(game) {}

  void Initialize() override;
  void Execute() override;

 private:
  bool IsDone(const ecs::GameEntity& construction) const;
  void TargetNearest();

  const EConstructionGoal _goal;
  ecs::GameContext& _game;
  ecs::EntityRef<ecs::GameEntity> _construction;
  world::IConstructionView::Parts _parts;
  int _completed = -1;  // that the player was told of
};

}  // namespace progression
