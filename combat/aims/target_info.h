#pragma once

#include "engine/math.h"
#include "runtime/core/uid.h"

namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs

namespace combat {

// What an aim found, and where in its area. The vectors lie on the ground.
struct TargetInfo {
  ecs::GameContext* Game = nullptr;
  core::Uid Uid;
  float TargetMagnitudeFromAimCenter = 0;
  engine::Vector2 TargetDistanceFromAimCenter;
  engine::Vector2 TargetDirectionFromAimCenter;
  // 0 where the area begins, 1 where it ends.
  float AttackAreaPercentageFromBeginning = 0;

  bool IsEmpty() const { return Uid == core::Uid(); }
  // Null when it is gone.
  ecs::GameEntity* GetEntity() const;
};

}  // namespace combat
