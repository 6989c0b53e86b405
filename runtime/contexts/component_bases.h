// What some components are besides plain fields, for code that serves all of a kind.
#pragma once

#include "engine/math.h"
#include "runtime/contexts/component_values.h"

namespace ecs {

// Runs out; a countdown system subtracts the time and removes it at zero.
struct ACountdownComponent {
  float Seconds = 0;
};

// A number that buffs change for a while.
struct AAttributeComponent {
  float Base = 0;
  float Add = 0;
  float Mul = 1;

  float Final() const { return Base * Mul + Add; }
};

struct ALevelComponent {
  int Value = 0;

  int Next() const { return Value + 1; }
};

// Places along a path where characters queue.
struct ASequencePathComponent {
  static constexpr float UnitSize = 0.25f;

  engine::Ref<media::DollyPath> Value;
  int MaxSize = 0;

  engine::Vector3 GetPositionByIndex(int index) const;
  engine::Quaternion GetRotationByIndex(int index) const;
};

// Belongs to the current task of a character and goes with it.
struct ITaskCacheComponent {};

}  // namespace ecs
