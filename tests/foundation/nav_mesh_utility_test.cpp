/*
 * Checks the navigation helpers against a small mesh built afresh for each test: snapping points
 * to the ground, judging whether a path exists, picking random points and steering an agent. The
 * fixture makes the floor and the wall first and then builds the surface from them. Most failures
 * are reported by a false result together with a defined output point, so the tests check both.
 */
#include "foundation/nav_mesh_utility.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/random.h"
#include "engine/transform.h"

namespace foundation {
namespace {

using engine::Vector3;

// A yard of 20 by 20 metres, cut in two by a wall from end to end.
struct NavMeshUtilityTest : testing::Test {
  engine::Application application;
  const uint32_t mask = NavMeshAreas::WalkableMask();

  NavMeshUtilityTest() {
    // The floor is one unit thick and centred at -0.5, which puts its top at height 0.
    Box({0, -0.5f, 0}, {20, 1, 20}, false);
    // At 30 wide the wall overhangs the 20 of the floor, so no path leads round its ends. It fills
    // z from -5.5 to -4.5.
    Box({0, 1, -5}, {30, 2, 1}, true);
    auto& surface = engine::NewObject("Surface").AddComponent<engine::NavMeshSurface>();
    // The area has to match the mask the tests query with, or nothing would be found.
    surface.area = engine::NavMesh::AreaFromName(NavMeshAreas::WALKABLE);
    surface.Build();
  }

  static void Box(Vector3 position, Vector3 size, bool isObstacle) {
    auto& source = engine::NewObject("Box").AddComponent<engine::NavMeshSource>();
    source.Transform().Position(position);
    source.size = size;
    source.isObstacle = isObstacle;
  }
};

TEST_F(NavMeshUtilityTest, SamplesWithinTwoUnits) {
  Vector3 point;
  EXPECT_TRUE(SamplePoint({1, 1.5f, 1}, mask, point));
  EXPECT_NEAR(point.y, 0, 0.1f);
  EXPECT_FALSE(SamplePoint({1, 3, 1}, mask, point));
  // When nothing is near enough, the output is the point that was asked for.
  EXPECT_EQ(point, Vector3(1, 3, 1));
  // Unlike SamplePoint, this finds ground far beyond two units. The mesh ends a little before the
  // floor's edge at 10.
  EXPECT_NEAR(NearestGround({40, 3, 1}, mask).x, 9.7f, 0.2f);
  // No ground of this kind was built, so the point comes back unchanged.
  EXPECT_EQ(NearestGround({1, 3, 1}, NavMeshAreas::TrajectoryMask()), Vector3(1, 3, 1));
}

TEST_F(NavMeshUtilityTest, TellsWhatCanBeReached) {
  EXPECT_TRUE(IsPathReachable({0, 0, 0}, {5, 0, 5}, mask));
  EXPECT_FALSE(IsPathReachable({0, 0, 0}, {0, 0, -8}, mask));
  EXPECT_FALSE(IsPathHasObstacles({0, 0, 0}, {5, 0, 5}, mask));
  EXPECT_TRUE(IsPathHasObstacles({0, 0, 0}, {0, 0, -8}, mask));
  // The target is off the mesh altogether, which does not count as an obstacle, so false here does
  // not mean that the target can be reached.
  EXPECT_FALSE(IsPathHasObstacles({0, 0, 0}, {0, 0, -80}, mask));
  EXPECT_FALSE(IsPathReachable({0, 0, 0}, {5, 0, 5}, NavMeshAreas::TrajectoryMask()));
}

TEST_F(NavMeshUtilityTest, JudgesDistances) {
  Vector3 last;
  EXPECT_TRUE(IsPointAvailable({0, 0, 0}, {1, 0, 0}, 1.1f, mask, last));
  EXPECT_NEAR(last.x, 1, 0.01f);
  EXPECT_FALSE(IsPointAvailable({0, 0, 0}, {1, 0, 0}, 0.9f, mask, last));
  EXPECT_FALSE(IsPointAvailable({0, 0, 0}, {40, 0, 0}, 50, mask, last));
  // A refused target off the mesh leaves the zero vector, even though the limit of 50 would have
  // covered the distance.
  EXPECT_EQ(last, Vector3());
  // Legs of 3 and 4 give 9 + 16 = 25, not 49, the square of the full length 7.
  EXPECT_EQ(CalculatePathSqrMagnitude(std::vector<Vector3>{{0, 0, 0}, {3, 0, 0}, {3, 4, 0}}), 25);
}

TEST_F(NavMeshUtilityTest, FindsRandomPointsAround) {
  engine::Random::Seed(5);
  Vector3 point;
  for (int i = 0; i < 50; ++i) {
    ASSERT_TRUE(GetRandomPointOnNavMeshInRadius({0, 0, 0}, 1, mask, point));
    // Points lie near the circle itself and are not spread over the disc.
    EXPECT_NEAR(point.Magnitude(), 1, 0.15f);
    // Beside the wall only its near side is found.
    ASSERT_TRUE(GetRandomPointOnNavMeshInRadius({0, 0, -4}, 1, mask, point));
    EXPECT_GT(point.z, -4.6f);
  }
  EXPECT_FALSE(GetRandomPointOnNavMeshInRadius({0, 9, 0}, 1, mask, point));
  EXPECT_EQ(point, Vector3(0, 9, 0));
}

TEST_F(NavMeshUtilityTest, FindsWaysForAgents) {
  auto& agent = engine::NewObject("Agent").AddComponent<engine::NavMeshAgent>();
  agent.areaMask = mask;
  ASSERT_TRUE(agent.Warp({0, 0, 0}));
  engine::NavMeshPath path;
  CalculatePath(agent, {4, 0.5f, 4}, path, 1, mask);
  ASSERT_EQ(path.Corners().size(), 2u);
  // The second argument caps the corners returned, here at one of the two.
  EXPECT_EQ(GetCornersNonAlloc(path, 1).size(), 1u);
  CalculatePath(agent, {40, 0, 4}, path, 1, mask);
  // A target without ground nearby must also clear the corners left by the earlier call.
  EXPECT_TRUE(path.Corners().empty());

  ASSERT_TRUE(agent.SetDestination({3, 0, 0}));
  // With 3 units to go the answer is true for a distance of 1 and false for 4. A disabled agent
  // gives true even for 4.
  EXPECT_TRUE(IsWaitPathComplete(agent, 1));
  EXPECT_FALSE(IsWaitPathComplete(agent, 4));
  agent.Enabled(false);
  EXPECT_TRUE(IsWaitPathComplete(agent, 4));
}

}  // namespace
}  // namespace foundation
