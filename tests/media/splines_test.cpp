/*
 * Checks a path through waypoints, the carts that ride on it, and the mathematics of turning views
 * and smoothing curves. A position on the path is native, counting waypoints, or a distance or a
 * normalized part of the length; the latter two are converted through a cached table of distances.
 * That cache must be invalidated after waypoints change. Most paths here are straight, so the
 * expected places follow from simple proportions.
 */
#include "engine/application.h"
#include "engine/transform.h"
#include "media/splines/dolly_cart.h"
#include "media/splines/dolly_path.h"
#include "media/splines/spline_math.h"

namespace media {
namespace {

using engine::NewObject;
using engine::Quaternion;
using engine::Vector3;
using engine::Vector4;

struct SplinesTest : testing::Test {
  engine::Application app;
  DollyPath& path = NewObject("Path").AddComponent<DollyPath>();

  // Straight lines along the corners of a square, or part of it.
  void Square(size_t corners) {
    const Vector3 places[] = {{0, 0, 0}, {10, 0, 0}, {10, 0, 10}, {0, 0, 10}};
    // No tangents are given, which makes the pieces straight and even: 0.5 is the middle of the
    // first side.
    for (size_t i = 0; i < corners; ++i) path.waypoints.push_back({places[i]});
  }
};

TEST_F(SplinesTest, APathWithoutWayIsOnePlace) {
  path.Transform().Position({1, 2, 3});
  // An empty path gives the place of its own transform. A waypoint is relative to it: (1, 2, 3) +
  // (1, 0, 0).
  EXPECT_EQ(path.EvaluatePosition(5), Vector3(1, 2, 3));
  EXPECT_EQ(path.EvaluateOrientation(5), Quaternion());
  path.waypoints.push_back({{1, 0, 0}});
  EXPECT_EQ(path.EvaluatePosition(5), Vector3(2, 2, 3));
  EXPECT_EQ(path.MaxPos(), 0);
  EXPECT_EQ(path.PathLength(), 0);
  // The length is 0, so the conversion must not divide by it.
  EXPECT_EQ(path.ToNativePathUnits(3, PositionUnits::Distance), 0);
  EXPECT_EQ(path.FromPathNativeUnits(3, PositionUnits::Distance), 0);
}

TEST_F(SplinesTest, PositionsAreBroughtOntoThePath) {
  Square(4);
  struct Case {
    bool looped;
    float pos;
    Vector3 expected;
  };
  // An open path holds positions between 0 and 3, so 10 is the last corner. A looped one wraps at
  // 4: 4.5 becomes 0.5, and -0.5 becomes 3.5, the middle of the side that closes the square.
  const Case cases[] = {
      {false, -1, {0, 0, 0}},    {false, 10, {0, 0, 10}}, {false, 2.00005f, {10, 0, 10}},
      {false, 2.5f, {5, 0, 10}}, {true, 4.5f, {5, 0, 0}}, {true, -0.5f, {0, 0, 5}},
      {true, 4, {0, 0, 0}}};
  for (const Case& tested : cases) {
    path.looped = tested.looped;
    EXPECT_EQ(path.EvaluatePosition(tested.pos), tested.expected) << tested.pos;
  }
  // The closing side counts as a piece of its own; the open path would end at 3.
  EXPECT_EQ(path.MaxPos(), 4);
}

TEST_F(SplinesTest, AUnitIsConvertedToAnother) {
  // The pieces are 2 and 8 long, so native position and distance differ: 1 is a distance of 2, or
  // 0.2 of the whole, and a distance of 6 lies half-way along the second piece.
  path.waypoints = {{{0, 0, 0}}, {{2, 0, 0}}, {{10, 0, 0}}};
  EXPECT_NEAR(path.PathLength(), 10, 1e-4);
  EXPECT_NEAR(path.EvaluatePositionAtUnit(6, PositionUnits::Distance).x, 6, 0.1);
  EXPECT_NEAR(path.EvaluatePositionAtUnit(0.5f, PositionUnits::Normalized).x, 5, 0.1);
  EXPECT_EQ(path.ToNativePathUnits(10, PositionUnits::Distance), 2);
  EXPECT_EQ(path.ToNativePathUnits(99, PositionUnits::Distance), 2);
  EXPECT_NEAR(path.FromPathNativeUnits(1, PositionUnits::Distance), 2, 1e-4);
  EXPECT_NEAR(path.FromPathNativeUnits(1, PositionUnits::Normalized), 0.2, 1e-4);
  path.waypoints.push_back({{20, 0, 0}});
  // Still the old length, because adding a waypoint doesn't refresh the cache.
  EXPECT_NEAR(path.PathLength(), 10, 1e-4);
  path.InvalidateDistanceCache();
  EXPECT_NEAR(path.PathLength(), 20, 1e-4);
  // Twice the same place.
  path.waypoints = {{{0, 0, 0}}, {{0, 0, 0}}, {{10, 0, 0}}};
  path.InvalidateDistanceCache();
  EXPECT_NEAR(path.EvaluatePositionAtUnit(5, PositionUnits::Distance).x, 5, 0.1);
}

TEST_F(SplinesTest, ItLooksBackToTheStart) {
  path.waypoints = {{{0, 0, 0}, {0, 0, 1}}, {{0, 0, 9}, {0, 0, 1}, 90}};
  // The path runs along +z, but by default the orientation faces the start, towards -z.
  EXPECT_EQ(path.EvaluateOrientation(0.5f) * Vector3::Forward(), Vector3(0, 0, -1));
  path.lookToStart = false;
  // Half of the roll of 90 at the second waypoint.
  EXPECT_EQ(path.EvaluateOrientation(0.5f), Quaternion::Euler(0, 0, 45));
  path.Transform().Rotation(Quaternion::Euler(0, 90, 0));
  EXPECT_EQ(path.EvaluateOrientation(0) * Vector3::Forward(), Vector3(1, 0, 0));
}

TEST_F(SplinesTest, TheClosestPointIsFoundFarAlongThePath) {
  for (int i = 0; i < 60; ++i) path.waypoints.push_back({{static_cast<float>(i), 0, 0}});
  // Even a single step per piece has to be refined to within 0.001, and the piece with the answer
  // lies far from the start of the search.
  for (const int32_t steps : {1, 10, 100}) {
    const float found = path.FindClosestPoint({48.5f, 3, 0}, 0, -1, steps);
    EXPECT_NEAR(path.EvaluatePosition(found).x, 48.5f, 0.001f) << steps;
  }
}

TEST_F(SplinesTest, ACartPullsItsTail) {
  Square(2);
  auto& cart = NewObject("Cart").AddComponent<DollyCart>();
  auto& tail = NewObject("Tail").AddComponent<DollyCartTail>();
  tail.distance = 0.2f;
  // Without a path the cart and its tail must accept a position and stay where they are.
  cart.Position(0.7f);
  cart.AddTail(tail);
  EXPECT_EQ(cart.Transform().Position(), Vector3());
  cart.path = path;
  cart.Position(0.5f);
  EXPECT_NEAR(cart.Transform().Position().x, 5, 0.01);
  // The tail trails by 0.2 in native units: 0.5 - 0.2 = 0.3, which is x = 3 on a side of 10.
  EXPECT_NEAR(tail.Transform().Position().x, 3, 0.15);
  cart.Position(7);
  // The position is held to the end of the path and reads back as 1, not 7.
  EXPECT_EQ(cart.Position(), 1);
}

TEST(SplineMath, AViewIsTurnedToItsTarget) {
  // The last view is pitched by 90 degrees and the last target is straight up. There a direction
  // is parallel to the up vector, and the turn about it can't be taken from the direction alone.
  const Quaternion views[] = {{}, Quaternion::Euler(30, 70, 0), Quaternion::Euler(90, 20, 0)};
  const Vector3 targets[] = {{1, 0, 0}, {-1, 2, -3}, {0, -5, 0.1f}, {0, 1, 0}};
  for (const Quaternion view : views) {
    for (const Vector3 target : targets) {
      const auto turn = GetCameraRotationToTarget(view, target, Vector3::Up());
      const Quaternion turned = ApplyCameraRotation(view, turn, Vector3::Up());
      // Compares directions only, as the roll about the view axis may differ.
      EXPECT_LT(Angle(turned * Vector3::Forward(), target), 0.1f) << target.ToString();
    }
  }
}

TEST(SplineMath, MixedViewsStayLevel) {
  const Quaternion a = Quaternion::Euler(60, 0, 0), b = Quaternion::Euler(60, 170, 0);
  // The pitch of 60 stays and the heading goes half-way, from 0 and 170 to 85. A plain slerp would
  // tilt the view on the way.
  EXPECT_EQ(SlerpWithReferenceUp(a, b, 0.5f, Vector3::Up()), Quaternion::Euler(60, 85, 0));
  const Vector3 mixed = SlerpWithReferenceUp(Vector3(0, 0, 2), Vector3(4, 0, 0), 0.5f, {0, 1, 0});
  // Direction and length are mixed separately: half-way between x and z, with a length of 3
  // between 2 and 4.
  EXPECT_LT(Distance(mixed, Vector3(1, 0, 1).Normalized() * 3), 0.001f);
}

// Where two pieces of the curve meet, slopes and bends are the same on both sides.
TEST(SplineMath, SmoothControlPointsLeaveNoBend) {
  const std::vector<Vector4> knots = {{0, 1}, {3, 4}, {5, -2}, {9, 0}, {4, 4}, {0, 7}, {-3, 2}};
  const size_t count = knots.size();
  // Both rounds write into the same vectors, so results of the first must not disturb the second.
  std::vector<Vector4> c1, c2;
  for (const bool looped : {false, true}) {
    looped ? ComputeSmoothControlPointsLooped(knots, c1, c2)
           : ComputeSmoothControlPoints(knots, c1, c2);
    // The ends of an open curve have no neighbouring piece and are skipped; a looped curve joins
    // at every knot.
    for (size_t i = looped ? 0 : 1; i < (looped ? count : count - 1); ++i) {
      // Adding count keeps the unsigned index from wrapping below zero: knot 0 has piece 6 before
      // it.
      const size_t before = (i + count - 1) % count;
      const float k = knots[i].y;
      // The slope at the end of one piece goes from its second control point to the knot, and at
      // the start of the next from the knot to its first.
      EXPECT_NEAR(k - c2[before].y, c1[i].y - k, 0.01f) << looped << i;
      // Second differences of the control points on either side, which are proportional to the
      // curve's second derivative at the knot.
      EXPECT_NEAR(k - 2 * c2[before].y + c1[before].y, c2[i].y - 2 * c1[i].y + k, 0.1f)
          << looped << i;
    }
  }
}

}  // namespace
}  // namespace media
