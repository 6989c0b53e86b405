/*
 * Builds navigation meshes from boxes, volumes and a hilly mesh, then checks queries and agents on
 * them. Sources and volumes only describe the world; queries see a change once a surface has been
 * rebuilt, either by Build at once or by RequestUpdate during a later Step. Most tests share a
 * yard divided by a wall, so a path between its halves has to go through the gap at one end.
 * Agents are driven by Step, with a velocity asked for each frame or with a destination.
 */
#include "engine/navigation.h"

#include <chrono>
#include <thread>

#include "engine/application.h"
#include "engine/render.h"
#include "engine/transform.h"

namespace engine {
namespace {

constexpr uint32_t Walkable = NavMesh::MaskOf(0);
constexpr uint32_t Trajectory = NavMesh::MaskOf(1);

// A yard of 20 by 20 metres at height 0, with a wall across it that leaves a gap at x > 6.
struct NavigationTest : testing::Test {
  Application application;
  // Not built yet, so a test can add its own sources first. It has to stay below application,
  // which must exist before Add creates an object.
  NavMeshSurface& surface = Add<NavMeshSurface>("Surface");

  NavigationTest() {
    // The box is 1 high and its middle lies at -0.5, which puts its top at height 0. The wall
    // below covers x from -10 to 6 and z from -0.5 to 0.5.
    Box("Ground", {0, -0.5f, 0}, {20, 1, 20}, false);
    Box("Wall", {-2, 1, 0}, {16, 2, 1}, true);
  }

  template <class T>
  static T& Add(const char* name, Vector3 position = {}) {
    T& component = NewObject(name).AddComponent<T>();
    component.Transform().Position(position);
    return component;
  }
  static NavMeshSource& Box(const char* name, Vector3 position, Vector3 size, bool isObstacle) {
    NavMeshSource& source = Add<NavMeshSource>(name, position);
    source.size = size;
    source.isObstacle = isObstacle;
    return source;
  }
};

TEST(NavMesh, KnowsItsAreasByName) {
  EXPECT_EQ(NavMesh::AreaFromName("Walkable"), 0);
  EXPECT_EQ(NavMesh::AreaFromName("Trajectory"), 1);
  EXPECT_EQ(NavMesh::AreaFromName("Moat"), -1);
  // An unknown name gives -1, and its mask is the highest bit, so a misspelt area finds nothing
  // instead of matching another one.
  EXPECT_EQ(NavMesh::MaskOf(-1), 1u << 31);
}

TEST_F(NavigationTest, SamplesWithinTheTrueDistance) {
  Vector3 point;
  EXPECT_FALSE(NavMesh::SamplePosition({5, 0, 5}, 2, Walkable, point));
  surface.Build();
  // The ground is 1.5 below this point, within the 2 allowed. For {11.3, 1.7, 5} the nearest edge
  // is at x = 10, which is about 2.14 away, so that query must fail.
  ASSERT_TRUE(NavMesh::SamplePosition({5, 1.5f, 5}, 2, Walkable, point));
  EXPECT_NEAR(point.x, 5, 0.01f);
  EXPECT_NEAR(point.y, 0, 0.1f);
  // In the box around the point, but not in its sphere.
  EXPECT_FALSE(NavMesh::SamplePosition({11.3f, 1.7f, 5}, 2, Walkable, point));
  EXPECT_FALSE(NavMesh::SamplePosition({5, 0, 5}, 2, Trajectory, point));
  EXPECT_FALSE(NavMesh::SamplePosition({5, 0, 5}, 2, NavMesh::MaskOf(-1), point));
}

TEST_F(NavigationTest, PathsGoRoundObstaclesAndRaysStopThere) {
  surface.Build();
  NavMeshPath path;
  ASSERT_TRUE(NavMesh::CalculatePath({0, 0, -5}, {0, 0, 5}, Walkable, path));
  EXPECT_EQ(path.Status(), NavMeshPathStatus::Complete);
  // The start, at least one turn at the end of the wall, and the goal.
  ASSERT_GE(path.Corners().size(), 3u);
  EXPECT_EQ(path.Corners().front().z, -5);
  EXPECT_NEAR(path.Corners().back().z, 5, 0.01f);
  for (const Vector3 corner : path.Corners()) {
    EXPECT_TRUE(std::abs(corner.z) > 0.5f || corner.x > 6) << corner.ToString();
  }
  Vector3 first[2];
  // Stops at the size of the array, although the path has more corners.
  EXPECT_EQ(path.CopyCorners(first), 2u);
  // True means that something is in the way.
  EXPECT_TRUE(NavMesh::Raycast({0, 0, -5}, {0, 0, 5}, Walkable));
  EXPECT_FALSE(NavMesh::Raycast({0, 0, -5}, {5, 0, -3}, Walkable));

  // With the gap closed the far side can only be approached.
  Box("Gate", {8, 1, 0}, {6, 2, 1}, true);
  // The gate covers x from 5 to 11, overlapping the wall's end at 6 and passing the edge of the
  // ground at 10, so no slit remains.
  surface.Build();
  ASSERT_TRUE(NavMesh::CalculatePath({0, 0, -5}, {0, 0, 5}, Walkable, path));
  EXPECT_EQ(path.Status(), NavMeshPathStatus::Partial);
  EXPECT_LT(path.Corners().back().z, 0);
  // The goal is far from any ground. The path still holds the partial result from above and must
  // be emptied.
  EXPECT_FALSE(NavMesh::CalculatePath({0, 0, -5}, {90, 0, 5}, Walkable, path));
  EXPECT_EQ(path.Status(), NavMeshPathStatus::Invalid);
  EXPECT_TRUE(path.Corners().empty());
}

// Its sides may both lie on middles of cells, and be a little askew.
TEST_F(NavigationTest, AFenceAsThinAsACellHasNoHoles) {
  NavMeshSource& fence = Box("Fence", {}, {4, 2, surface.cellSize}, true);
  // Turned by 90 degrees, the fence runs along z from 3 to 7. The rays below cross it at seven
  // places from 3.5 to 6.5, and one that gets through means a hole.
  fence.Transform().LocalEulerAngles({0, 90, 0});
  // Moves the fence by one cell at a time, as a hole may appear at some places on the grid and not
  // at others.
  for (int cells = 20; cells < 28; ++cells) {
    const float x = -10 + surface.cellSize * static_cast<float>(cells);
    fence.Transform().Position({x, 1, 5});
    surface.Build();
    for (float z = 3.5f; z < 6.6f; z += 0.5f) {
      EXPECT_TRUE(NavMesh::Raycast({x - 1, 0, z}, {x + 1, 0, z}, Walkable)) << x << " " << z;
    }
  }
}

TEST_F(NavigationTest, ARequestedUpdateComesOnceBeforeAgentsMove) {
  auto& volume = Add<NavMeshModifierVolume>("Garbage", {8, 0, 0});
  // Covers x from 5 to 11 and so closes the gap, though it is no obstacle: it takes the ground
  // under it away.
  volume.size = {6, 2, 2};
  surface.Build();
  NavMeshPath path;
  const auto status = [&] {
    NavMesh::CalculatePath({0, 0, -5}, {0, 0, 5}, Walkable, path);
    return path.Status();
  };
  EXPECT_EQ(status(), NavMeshPathStatus::Partial);
  int updates = 0;
  (void)NavMesh::OnPreUpdate().Subscribe([&] { ++updates; });
  Destroy(volume);
  surface.RequestUpdate();
  surface.RequestUpdate();
  // A request only notes that an update is due. The next Step carries it out, once for both
  // requests, and the Step after that must not repeat it.
  EXPECT_EQ(status(), NavMeshPathStatus::Partial);
  application.Step(0.02f);
  EXPECT_EQ(status(), NavMeshPathStatus::Complete);
  application.Step(0.02f);
  EXPECT_EQ(updates, 1);
}

TEST(NavMeshSurface, IsRebuiltBesideARunningGame) {
  // Not headless, the rebuild runs on a worker while frames go on. In the other tests a single
  // Step after the request is enough.
  Application application({.headless = false});
  auto& ground = NewObject("Ground").AddComponent<NavMeshSource>();
  ground.size = {10, 1, 10};
  auto& surface = NewObject("Surface").AddComponent<NavMeshSurface>();
  surface.RequestUpdate();
  Vector3 point;
  bool found = false;
  // The worker finishes in its own time, so the loop looks again after each frame and gives up
  // after 1000 rounds, which is at least 5 seconds.
  for (int i = 0; i < 1000 && !found; ++i) {
    application.Step(0.01f);
    found = NavMesh::SamplePosition({0, 0.5f, 0}, 1, Walkable, point);
    std::this_thread::sleep_for(std::chrono::milliseconds(5));
  }
  EXPECT_TRUE(found);
  surface.RequestUpdate();
  application.Step(0.01f);
  // Must leave a finished mesh behind when it returns, whatever the worker is still doing.
  surface.Build();  // while the worker is at it
  EXPECT_TRUE(NavMesh::SamplePosition({0, 0.5f, 0}, 1, Walkable, point));
}

TEST_F(NavigationTest, SurfacesAndAreasAreKeptApart) {
  auto& trajectory = Add<NavMeshSurface>("Trajectory");
  trajectory.area = 1;
  auto& volume = Add<NavMeshModifierVolume>("Lawn", {5, 0, 6});
  volume.size = {4, 2, 4};
  volume.area = 2;
  // Limits the volume to the surface of area 0. The trajectory surface has ground in the same
  // place and must keep its own area there.
  volume.surfaces = Walkable;
  surface.Build();
  trajectory.Build();
  Vector3 point;
  EXPECT_FALSE(NavMesh::SamplePosition({5, 0, 6}, 0.5f, Walkable, point));
  EXPECT_TRUE(NavMesh::SamplePosition({5, 0, 6}, 0.5f, NavMesh::MaskOf(2), point));
  EXPECT_TRUE(NavMesh::SamplePosition({5, 0, 6}, 0.5f, Trajectory, point));
  // An inactive surface takes its mesh out of all queries without a rebuild.
  trajectory.Owner().SetActive(false);
  EXPECT_FALSE(NavMesh::SamplePosition({5, 0, 6}, 0.5f, Trajectory, point));
}

TEST_F(NavigationTest, AgentsSlideAlongWallsAndStopWhenNobodyAsks) {
  surface.Build();
  auto& agent = Add<NavMeshAgent>("Player");
  // Warp puts the agent there even though it finds no ground and says so. Off the mesh a velocity
  // has no effect, hence the unchanged position below.
  EXPECT_FALSE(agent.Warp({50, 0, 0}));
  agent.Velocity({1, 0, 0});
  application.Step(0.1f);
  EXPECT_EQ(agent.Transform().Position(), (Vector3{50, 0, 0}));
  ASSERT_TRUE(agent.Warp({0, 0, -3}));
  // 40 steps of 0.1 seconds at 1 metre per second lead to x = 4. Along z they would lead from -3
  // to 5, but the wall begins at -0.5 and the agent keeps its distance from it.
  for (int i = 0; i < 40; ++i) {
    agent.Velocity({1, 0, 2});
    application.Step(0.1f);
  }
  const Vector3 stopped = agent.Transform().Position();
  EXPECT_NEAR(stopped.x, 4, 0.1f);
  EXPECT_LT(stopped.z, -0.75f);
  EXPECT_NEAR(agent.Velocity().x, 1, 0.1f);
  EXPECT_NEAR(agent.Velocity().z, 0, 0.1f);
  // A velocity lasts for one step; without a new one the agent stands still.
  application.Step(0.1f);
  EXPECT_EQ(agent.Transform().Position(), stopped);
  EXPECT_EQ(agent.Velocity(), Vector3());
}

TEST_F(NavigationTest, AgentsStepAsideForWhatIsBuiltOntoThem) {
  surface.Build();
  auto& agent = Add<NavMeshAgent>("Player");
  const struct {
    Vector3 at, size;
  } things[] = {{{0, 0, -5}, {0.6f, 1, 0.6f}},
                // The nearest free ground lies behind the wall.
                {{0, 0, -1.6f}, {2, 1, 2}}};
  for (const auto& [at, size] : things) {
    ASSERT_TRUE(agent.Warp(at));
    NavMeshSource& thing = Box("Thing", at, size, true);
    surface.RequestUpdate();
    Vector3 last = at;
    for (int frame = 0; frame < 40; ++frame) {
      application.Step(0.05f);
      // The agent has to walk out of the thing at its own speed; a jump to free ground would
      // exceed this.
      EXPECT_LT(Distance(agent.Transform().Position(), last), agent.Speed() * 0.05f + 0.01f);
      last = agent.Transform().Position();
    }
    EXPECT_TRUE(agent.IsOnNavMesh());
    EXPECT_GT(Distance(last, at), size.x / 2 + 0.2f);
    // The agent must come out on the side of the wall where it was.
    EXPECT_LT(last.z, -0.7f);
    Destroy(thing);
  }
}

TEST_F(NavigationTest, WhatNoWayLeadsToIsNoGround) {
  NavMeshSource& gate = Box("Gate", {8, 1, 0}, {6, 2, 1}, true);
  const auto hasGround = [&](float z) {
    Vector3 point;
    return NavMesh::SamplePosition({0, 0, z}, 0.5f, Walkable, point);
  };
  surface.Build();
  EXPECT_TRUE(hasGround(-5) && hasGround(5));
  // Ground that cannot be reached from the entrance is left out, so with the gate closed only the
  // near half remains.
  surface.entrance = Vector3{0, 0, -8};
  surface.Build();
  EXPECT_TRUE(hasGround(-5) && !hasGround(5));

  // Whoever is there is let out.
  surface.entrance = Vector3{0, 0, 8};
  auto& agent = Add<NavMeshAgent>("Player");
  ASSERT_TRUE(agent.Warp({0, 0, -5}));
  surface.RequestUpdate();
  // The agent's half disappears with this update. One step of 0.05 seconds is too short to walk to
  // the other half, so it is moved there.
  application.Step(0.05f);
  EXPECT_TRUE(agent.IsOnNavMesh());
  EXPECT_GT(agent.Transform().Position().z, 0);

  // With the gap open both halves can be reached, whichever side the entrance is on.
  gate.Enabled(false);
  surface.Build();
  EXPECT_TRUE(hasGround(-5) && hasGround(5));
  // No ground is near this entrance. Taken at its word it would leave nothing, so it must be
  // ignored and both halves stay.
  surface.entrance = Vector3{0, 0, 80};  // a mistake
  gate.Enabled(true);
  surface.Build();
  EXPECT_TRUE(hasGround(-5) && hasGround(5));
}

TEST_F(NavigationTest, AgentsMayNeedTimeToGatherSpeed) {
  surface.Build();
  auto& agent = Add<NavMeshAgent>("Player", {0, 0, -3});
  EXPECT_NEAR(agent.Transform().Position().y, 0, 0.02f);
  agent.acceleration = 10;
  agent.Velocity({4, 0, 0});
  application.Step(0.1f);
  // 10 metres per second squared for 0.1 seconds give 1. The next step has no velocity asked for
  // and brakes at the same rate: 1 - 10 * 0.05 = 0.5.
  EXPECT_NEAR(agent.Velocity().x, 1, 0.01f);
  application.Step(0.05f);
  EXPECT_NEAR(agent.Velocity().x, 0.5f, 0.01f);
  ASSERT_TRUE(agent.SetDestination({6, 0, -3}));
  float fastest = 0;
  for (int frame = 0; frame < 200 && agent.HasPath(); ++frame) {
    application.Step(0.05f);
    fastest = std::max(fastest, agent.Velocity().x);
  }
  EXPECT_NEAR(fastest, agent.Speed(), 0.01f);
  // The agent reached full speed on the way, so it must have braked before the goal.
  EXPECT_LT(agent.Velocity().x, 1.5f);
  EXPECT_NEAR(agent.Transform().Position().x, 6, 0.1f);
}

TEST_F(NavigationTest, AgentsWalkToTheirDestination) {
  surface.Build();
  auto& agent = Add<NavMeshAgent>("Tenant", {0, 0, -3});
  agent.Speed(4);
  ASSERT_TRUE(agent.SetDestination({0, 0, 3}));
  const float length = agent.RemainingDistance();
  // Round the wall's end at x = 6 each half is at least 6.5 long, about 13 in all, while the
  // straight line would be 6.
  EXPECT_GT(length, 12);
  int frames = 0;
  while (agent.HasPath() && ++frames < 1000) application.Step(0.05f);
  // Frames times 0.05 seconds times a speed of 4 is the way walked. At 0.2 per frame, 13 metres
  // take about 65 frames.
  EXPECT_NEAR(frames * 0.05f * 4, length, 0.5f);
  EXPECT_LT(Distance(agent.Transform().Position(), {0, 0, 3}), 0.15f);
  EXPECT_EQ(agent.RemainingDistance(), 0);
}

// Hills as a mesh: heights are followed, and steep sides are no ground.
TEST(NavMeshGround, CanBeAMesh) {
  Application application;
  std::vector<MeshVertex> vertices;
  std::vector<uint32_t> indices;
  constexpr int Side = 21;
  // Flat up to x = 10, then rising by 0.4 per metre, about 22 degrees, to height 2 at x = 15, then
  // by 3 per metre, about 72 degrees. At 12.5 the height is 1, at 18 it is 11.
  const auto height = [](int x) {
    return x < 10 ? 0.0f : x < 15 ? (x - 10) * 0.4f : x * 3.0f - 43;
  };
  for (int z = 0; z < Side; ++z) {
    for (int x = 0; x < Side; ++x) {
      vertices.push_back({.position = {static_cast<float>(x), height(x), static_cast<float>(z)}});
      // Each vertex closes the square towards smaller x and z with two triangles; the first row
      // and column have no such square.
      if (x == 0 || z == 0) continue;
      const uint32_t i = z * Side + x;
      indices.insert(indices.end(), {i - Side - 1, i - 1, i, i - Side - 1, i, i - Side});
    }
  }
  auto& source = NewObject("Hills").AddComponent<NavMeshSource>();
  source.mesh = std::make_shared<Mesh>("Hills", vertices, indices);
  NewObject("Surface").AddComponent<NavMeshSurface>().Build();
  Vector3 point;
  ASSERT_TRUE(NavMesh::SamplePosition({12.5f, 1.5f, 10}, 1, Walkable, point));
  EXPECT_NEAR(point.y, 1, 0.2f);
  EXPECT_FALSE(NavMesh::SamplePosition({18, 11, 10}, 1, Walkable, point));
}

TEST_F(NavigationTest, AgentsSlipRoundAnEndThatIsNear) {
  surface.Build();
  auto& agent = Add<NavMeshAgent>("Player");
  // How far the agent may move aside to get past an end. At 5.9 the wall stands in its way but the
  // end is near; at 4 it is 2 away, and the agent must stay where it is instead of drifting along
  // the wall.
  agent.sidestep = 0.55f;
  // The wall ends at 6.
  const struct { float x, beyond; } cases[] = {{6.1f, 1}, {5.9f, 1}, {4, -0.8f}};
  for (const auto& [x, beyond] : cases) {
    ASSERT_TRUE(agent.Warp({x, 0, -2}));
    for (int i = 0; i < 60; ++i) {
      agent.Velocity({0, 0, 3});
      application.Step(0.05f);
    }
    // Only the sign of beyond counts: positive for an agent that should get past the wall. 60
    // steps of 0.05 seconds at 3 metres per second are 9 metres, plenty from z = -2.
    EXPECT_EQ(agent.Transform().Position().z > 1, beyond > 0) << x;
    if (beyond < 0) {
      EXPECT_NEAR(agent.Transform().Position().x, x, 0.05f);
    }
  }
}

}  // namespace
}  // namespace engine
