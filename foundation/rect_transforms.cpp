/*
 * Shifts an element's position by the difference between the wanted pivot and its own, times its
 * size: at width 200 and own pivot 0.5, asking for 1 adds 100 to x.
 */
#include "foundation/rect_transforms.h"

#include "engine/ui/rect_transform.h"

namespace foundation {

engine::Vector3 GetRectPositionAtPivotPoint(const engine::RectTransform& rectTransform,
                                            engine::Vector2 pivot) {
  const engine::Vector2 size = rectTransform.LocalRect().Size();
  const engine::Vector2 offset = pivot - rectTransform.Pivot();
  return rectTransform.Position() + engine::Vector3{size.x * offset.x, size.y * offset.y, 0};
}

engine::Vector3 GetRectCenterPosition(const engine::RectTransform& rectTransform) {
  return GetRectPositionAtPivotPoint(rectTransform, {0.5f, 0.5f});
}

}  // namespace foundation
