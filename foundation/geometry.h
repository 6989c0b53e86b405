// Points inside boxes, views and ellipses.
#pragma once

#include <span>

#include "engine/math.h"

namespace foundation {

// The box turned and moved; its faces belong to it.
bool TestAABB(const engine::Bounds& bounds, engine::Vector3 point, engine::Vector3 boundsPosition,
              engine::Quaternion rotation);

// Six planes; a point on one is inside.
bool IsInsideFrustum(std::span<const engine::Plane, 6> planes, engine::Vector3 point);
// Each plane as its normal and, in w, its distance.
bool IsInsideFrustum(std::span<const engine::Vector4, 6> planes, engine::Vector3 point);

struct Ellipse {
  float x = 0, y = 0;           // the centre
  float width = 0, height = 0;  // from rim to rim

  Ellipse() = default;
  Ellipse(float x, float y, float width, float height) : x(x), y(y), width(width), height(height) {}
  Ellipse(engine::Vector2 position, float width, float height)
      : Ellipse(position.x, position.y, width, height) {}
  Ellipse(engine::Vector2 position, engine::Vector2 size) : Ellipse(position, size.x, size.y) {}
  // Centred on the rectangle's lower left corner.
  explicit Ellipse(const engine::Rect& rect) : Ellipse(rect.x, rect.y, rect.width, rect.height) {}

  // The rim belongs to it.
  bool Contains(engine::Vector2 point) const;
  bool Contains(float pointX, float pointY) const { return Contains({pointX, pointY}); }
  float Area() const { return width * height * engine::Pi * 0.25f; }
  float Circumference() const;
  // (1, 0) and (0, 1) are the ends of the axes.
  engine::Vector2 NormalizedToPointOnEllipse(engine::Vector2 normalized) const;

  friend bool operator==(const Ellipse&, const Ellipse&) = default;
};

}  // namespace foundation
