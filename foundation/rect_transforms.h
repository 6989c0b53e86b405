// Places on elements of a canvas, in the world.
#pragma once

#include "engine/math.h"

namespace engine {
class RectTransform;
}

namespace foundation {

// (0, 0) is the lower left corner, (1, 1) the upper right. The size counts as it is in the
// element's own units, without scale or rotation.
engine::Vector3 GetRectPositionAtPivotPoint(const engine::RectTransform& rectTransform,
                                            engine::Vector2 pivot);
engine::Vector3 GetRectCenterPosition(const engine::RectTransform& rectTransform);

}  // namespace foundation
