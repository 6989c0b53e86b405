// Questions about walking that the game asks of the navigation surfaces.
#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "engine/math.h"
#include "engine/navigation.h"

namespace foundation {

struct NavMeshAreas {
  static constexpr std::string_view WALKABLE = "Walkable";
  static constexpr std::string_view TRAJECTORY = "Trajectory";

  static uint32_t TrajectoryMask();
  static uint32_t WalkableMask();
};

// The nearest point of the surface within two units, else the source itself and false.
bool SamplePoint(engine::Vector3 source, uint32_t mask, engine::Vector3& point);

// Where somebody or something can be found again: the nearest point however far, or the source
// itself without any surface.
engine::Vector3 NearestGround(engine::Vector3 source, uint32_t mask);

// Whether a way leads all the way there.
bool IsPathReachable(engine::Vector3 src, engine::Vector3 dst, uint32_t mask);

// Whether the straight way is interrupted. Without a surface at both ends there are no obstacles.
bool IsPathHasObstacles(engine::Vector3 src, engine::Vector3 dst, uint32_t mask);

// Whether the way there is short enough. Its length is judged by the sum of its squared parts, so
// that a way around corners may be somewhat longer than a straight one.
bool IsPointAvailable(engine::Vector3 source, engine::Vector3 destination, float maxDistance,
                      uint32_t mask, engine::Vector3& lastPointOnNavMesh);

// A point at this distance that can be walked to almost straight.
bool GetRandomPointOnNavMeshInRadius(engine::Vector3 center, float radius, uint32_t mask,
                                     engine::Vector3& point);

float CalculatePathSqrMagnitude(std::span<const engine::Vector3> corners);

// From the agent to the surface's point within stopDistance of the target. No corners are left in
// the path when there is none.
void CalculatePath(const engine::NavMeshAgent& agent, engine::Vector3 target,
                   engine::NavMeshPath& path, float stopDistance, uint32_t navigationMask);

bool IsEnabled(const engine::NavMeshAgent& agent);

// True while the agent is still on its way.
bool IsWaitPathComplete(const engine::NavMeshAgent& agent, float remainingDistanceThreshold);

// The first corners, good until the path changes.
std::span<const engine::Vector3> GetCornersNonAlloc(const engine::NavMeshPath& path,
                                                    int maxCorners);

}  // namespace foundation
