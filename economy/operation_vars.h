#pragma once

#include "engine/ref.h"

namespace engine {
class RectTransform;
class Transform;
}  // namespace engine

namespace economy {

// Where the icons of an added amount start to fly to their counter: something in the world or on a
// canvas. Empty without a flight.
struct OperationVars {
  OperationVars() = default;
  OperationVars(const engine::Ref<engine::Transform>& worldTarget)
      : HasValues(true), WorldTarget(worldTarget) {}
  OperationVars(const engine::Ref<engine::RectTransform>& uiTarget)
      : HasValues(true), UiTarget(uiTarget) {}
  OperationVars(engine::Transform& worldTarget);
  OperationVars(engine::RectTransform& uiTarget);

  bool IsEmpty() const { return !HasValues; }

  bool HasValues = false;
  engine::Ref<engine::Transform> WorldTarget;
  engine::Ref<engine::RectTransform> UiTarget;
};

}  // namespace economy
