/*
 * Turns a place in the queue into a point on the path by scaling the index with UnitSize: index 6
 * is evaluated at 1.5, for position and rotation alike.
 */
#include "runtime/contexts/component_bases.h"

#include "media/splines/dolly_path.h"

namespace ecs {

engine::Vector3 ASequencePathComponent::GetPositionByIndex(int index) const {
  return Value->EvaluatePosition(static_cast<float>(index) * UnitSize);
}

engine::Quaternion ASequencePathComponent::GetRotationByIndex(int index) const {
  return Value->EvaluateOrientation(static_cast<float>(index) * UnitSize);
}

}  // namespace ecs
