/*
 * Checks point tests against turned boxes, view planes and ellipses, and then the small vector
 * helpers. Points are placed on a border or just past it, so the expectations fix that borders
 * belong to the shape. The last test also needs a live application, because it reads directions
 * from an object's transform.
 */
#include "foundation/geometry.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/transform.h"
#include "foundation/vectors.h"

namespace foundation {
namespace {

TEST(Geometry, TestsTurnedBoxes) {
  // The second vector holds half sizes: along z the box runs from 1 - 2 = -1 to 1 + 2 = 3.
  const engine::Bounds box{{0, 0, 1}, {1, 1, 2}};
  const engine::Quaternion quarter = engine::Quaternion::Euler(0, 90, 0);
  // The quarter turn lays the box's z axis along world x, so 12.99 is 2.99 along it and inside,
  // while 8.9 is -1.1 and outside.
  EXPECT_TRUE(TestAABB(box, {12.99f, 0, 0}, {10, 0, 0}, quarter));
  EXPECT_FALSE(TestAABB(box, {8.9f, 0, 0}, {10, 0, 0}, quarter));
  EXPECT_FALSE(TestAABB(box, {10, 0, 3}, {10, 0, 0}, quarter));
  EXPECT_TRUE(TestAABB(box, {1, 1, 3}, {}, {}));
}

TEST(Geometry, PointsOnAPlaneAreInsideAView) {
  using engine::Plane;
  // A point is inside a plane while normal · point + distance is not negative; z = -1.01 gives
  // -0.01 for the fifth plane.
  const std::array<Plane, 6> cube{Plane{{1, 0, 0}, 1},  Plane{{-1, 0, 0}, 1}, Plane{{0, 1, 0}, 1},
                                  Plane{{0, -1, 0}, 1}, Plane{{0, 0, 1}, 1},  Plane{{0, 0, -1}, 1}};
  EXPECT_TRUE(IsInsideFrustum(cube, {1, -1, 1}));
  EXPECT_FALSE(IsInsideFrustum(cube, {0, 0, -1.01f}));

  std::array<engine::Vector4, 6> packed;
  std::ranges::transform(cube, packed.begin(), [](const Plane& plane) {
    return engine::Vector4{plane.normal.x, plane.normal.y, plane.normal.z, plane.distance};
  });
  EXPECT_TRUE(IsInsideFrustum(packed, {1, -1, 1}));
  EXPECT_FALSE(IsInsideFrustum(packed, {0, 0, -1.01f}));
}

TEST(Ellipse, MeasuresItself) {
  // 4 and 2 are full widths, so the half axes are 2 and 1 and the area is 2 * 1 * Pi.
  const Ellipse ellipse(0, 0, 4, 2);
  EXPECT_TRUE(ellipse.Contains(2, 0));
  EXPECT_FALSE(ellipse.Contains(2, 0.1f));
  EXPECT_FLOAT_EQ(ellipse.Area(), 2 * engine::Pi);
  EXPECT_FLOAT_EQ(Ellipse(5, 5, 2, 2).Circumference(), 2 * engine::Pi);
  EXPECT_EQ(Ellipse(1, 1, 4, 2).NormalizedToPointOnEllipse({-1, 0}), engine::Vector2(-1, 1));
}

TEST(Vectors, Convert) {
  EXPECT_EQ(To3D(To2D({1, 2, 3})), engine::Vector3(1, 0, 3));
  EXPECT_EQ(Normalize({2, 0, 0}, 2), engine::Vector3(1, 0, 0));
  // A length this close to zero gives the zero vector instead of a division.
  EXPECT_EQ(Normalize({2, 0, 0}, 0.00001f), engine::Vector3());
  // 0.5 is a quarter of 2, and 1.5 is the rest.
  EXPECT_EQ(CalculateDelay(2, {0.25f, 1}), engine::Vector2(0.5f, 1.5f));

  engine::Application application;
  engine::Transform& transform = engine::NewObject("Turned").Transform();
  transform.Rotation(engine::Quaternion::Euler(0, 90, 0));
  EXPECT_EQ(GetDirection(transform, EDirectionType::Forward), engine::Vector3(1, 0, 0));
  EXPECT_EQ(GetDirection(transform, EDirectionType::Left), -transform.Right());
  EXPECT_THROW(GetDirection(transform, EDirectionType(6)), std::out_of_range);
}

}  // namespace
}  // namespace foundation
