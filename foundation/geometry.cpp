/*
 * Tests whether points lie in boxes, frustums and ellipses, and measures ellipses. Points on the
 * edge of a box or an ellipse count as inside.
 */
#include "foundation/geometry.h"

#include <algorithm>
#include <cmath>

namespace foundation {

bool TestAABB(const engine::Bounds& bounds, engine::Vector3 point, engine::Vector3 boundsPosition,
              engine::Quaternion rotation) {
  // Turns the point into the box's own axes instead of turning the box. The centre is subtracted
  // afterwards, so the box rotates about boundsPosition, not about its centre.
  const engine::Vector3 offset = rotation.Inverse() * (point - boundsPosition) - bounds.center;
  return std::abs(offset.x) <= bounds.extents.x && std::abs(offset.y) <= bounds.extents.y &&
         std::abs(offset.z) <= bounds.extents.z;
}

bool IsInsideFrustum(std::span<const engine::Plane, 6> planes, engine::Vector3 point) {
  return std::all_of(planes.begin(), planes.end(),
                     [&](const engine::Plane& plane) { return plane.IsInside(point); });
}

bool IsInsideFrustum(std::span<const engine::Vector4, 6> planes, engine::Vector3 point) {
  return std::all_of(planes.begin(), planes.end(), [&](const engine::Vector4& plane) {
    return engine::Plane{{plane.x, plane.y, plane.z}, plane.w}.IsInside(point);
  });
}

bool Ellipse::Contains(engine::Vector2 point) const {
  const float dx = point.x - x, dy = point.y - y;
  // Width and height are full sizes: a width of 4 gives a divisor of 4, the half-width squared.
  return dx * dx / (width * width * 0.25f) + dy * dy / (height * height * 0.25f) <= 1;
}

// Ramanujan's approximation.
float Ellipse::Circumference() const {
  const float a = width / 2, b = height / 2;
  return engine::Pi * (3 * (a + b) - std::sqrt((3 * a + b) * (a + 3 * b)));
}

engine::Vector2 Ellipse::NormalizedToPointOnEllipse(engine::Vector2 normalized) const {
  // Lands on the ellipse only if the input has length 1; (1, 0) gives its right end.
  return {x + normalized.x * (width / 2), y + normalized.y * (height / 2)};
}

}  // namespace foundation
