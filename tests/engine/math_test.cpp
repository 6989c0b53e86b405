/*
 * Checks rotations, placing matrices and number conversions against results known beforehand. Most
 * comparisons go through ExpectNear, which allows for rounding by taking the distance between two
 * vectors.
 */
#include "engine/math.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

void ExpectNear(Vector3 actual, Vector3 expected) {
  EXPECT_LT(Distance(actual, expected), 1e-4f)
      << actual.ToString() << " for " << expected.ToString();
}

TEST(Quaternion, TurnsForwardIntoRightAtPlusNinetyAboutUp) {
  ExpectNear(Quaternion::Euler(0, 90, 0) * Vector3::Forward(), Vector3::Right());
  ExpectNear(Quaternion::LookRotation(Vector3::Right()) * Vector3::Forward(), Vector3::Right());
}

TEST(Quaternion, EulerAnglesComeBackAndYawIsKeptUnderPitch) {
  // The angles are compared as plain numbers, so they must come back within 0 to 360: 300 may not
  // turn into -60.
  for (const Vector3 angles : {Vector3{0, 0, 0}, {30, 210, 0}, {300, 45, 80}, {50, 359, 120}}) {
    ExpectNear(Quaternion::Euler(angles).EulerAngles(), angles);
  }
}

TEST(Quaternion, LookRotationAndFromToHoldInEveryDirection) {
  // Straight up and down leave LookRotation without a sideways axis, and opposite pairs leave
  // FromTo without a definite one. The lengths differ because only the direction may count.
  const Vector3 directions[] = {{0, 0, 1},  {0, 0, -1}, {1, 0, 0},   {0, 1, 0},
                                {0, -1, 0}, {1, 2, 3},  {-3, 1, -2}, {0.1f, -5, 0.2f}};
  for (Vector3 direction : directions) {
    ExpectNear(Quaternion::LookRotation(direction) * Vector3::Forward(), direction.Normalized());
    for (Vector3 other : directions) {
      ExpectNear(Quaternion::FromTo(direction, other) * direction.Normalized(), other.Normalized());
    }
  }
  // A zero vector has no direction to look in.
  EXPECT_EQ(Quaternion::LookRotation({}), Quaternion::Identity());
}

TEST(Matrix4, InverseUndoesAPlace) {
  const Matrix4 place = Matrix4::Place({3, -2, 5}, Quaternion::Euler(20, 130, 40), {2, 0.5f, 1});
  ExpectNear(place.Inverse().Point(place.Point({1, 2, 3})), {1, 2, 3});
}

TEST(Numbers, ConversionsFromFloatNeverOverflow) {
  // A plain cast of a number out of range is undefined in C++. Here it gives the lowest integer,
  // even for large positive values, while -1.9 is cut towards zero.
  EXPECT_EQ(ToInt32(1e20), INT32_MIN);
  EXPECT_EQ(ToInt32(std::nan("")), INT32_MIN);
  EXPECT_EQ(ToInt32(-1.9), -1);
  EXPECT_EQ(ToInt64(INFINITY), INT64_MIN);
}

}  // namespace
}  // namespace engine
