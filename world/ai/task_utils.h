// What most tasks need: walking somewhere, and using an action place, a spot at a piece of
// furniture.
#pragma once

#include <string>

#include "engine/ref.h"
#include "runtime/contexts/ai_context.h"
#include "runtime/contexts/game_context.h"
#include "world/ai/task.h"

namespace engine {
class Transform;
}

namespace world {

class IWayPointsGraph;

class ActionPlaceValues {
 public:
  std::string animationBoolValue;  // set in the character's animator while it uses the place
  float chillTimeS = 3;            // how long one stays
  engine::Ref<engine::Transform> subPoint;  // where one stands or sits meanwhile; may be missing
  bool playVfx = false;
  std::string vfxName;
};

class ITaskUtils {
 public:
  virtual ~ITaskUtils() = default;
  // Begins the way there. The action is for who isn't there in time.
  virtual void CalculatePath(const ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity,
                             engine::Vector3 endPoint, float timeoutS,
                             EPathCountdownAction action) = 0;
  // Leads on from point to point: to be asked in every step.
  virtual bool IsPathComplete(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) = 0;

  virtual void BeginUseActionPlace(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) = 0;
  virtual void EndUseActionPlace(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) = 0;
  // What the character has chosen. Null when there is none, or no longer.
  virtual ecs::GameEntity* GetActionPlace(const ecs::AiEntity& aiEntity) = 0;
  virtual ecs::GameEntity* GetActionPlaceOwner(const ecs::AiEntity& aiEntity) = 0;
  // Nobody else has chosen a place at the same piece of furniture.
  virtual bool IsSingleUserOfActionPlace(const ecs::AiEntity& aiEntity) = 0;
};

class TaskUtils final : public ITaskUtils {
 public:
  TaskUtils(const IWayPointsGraph& wayPointsGraph, ecs::GameContext& game, ecs::AiContext& ai)
      : _wayPointsGraph(wayPointsGraph), _game(game), _ai(ai) {}

  void CalculatePath(const ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity,
                     engine::Vector3 endPoint, float timeoutS,
                     EPathCountdownAction action) override;
  bool IsPathComplete(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) override;
  void BeginUseActionPlace(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) override;
  void EndUseActionPlace(ecs::GameEntity& gameEntity, ecs::AiEntity& aiEntity) override;
  ecs::GameEntity* GetActionPlace(const ecs::AiEntity& aiEntity) override;
  ecs::GameEntity* GetActionPlaceOwner(const ecs::AiEntity& aiEntity) override;
  bool IsSingleUserOfActionPlace(const ecs::AiEntity& aiEntity) override;

 private:
  const IWayPointsGraph& _wayPointsGraph;
  ecs::GameContext& _game;
  ecs::AiContext& _ai;
};

}  // namespace world
