/*
 * Answers questions about walking by first moving the given ends onto the navigation surface and
 * then asking for a path or a ray between them. The yes-or-no questions about paths share one path
 * object, so its corners must be read before the next question overwrites them. The search for a
 * random point runs its candidates through the same test as a given destination. Paths for agents
 * go into the caller's object instead.
 */
#include "foundation/nav_mesh_utility.h"

#include <algorithm>
#include <cmath>

#include "engine/random.h"
#include "engine/transform.h"

namespace foundation {
namespace {

using engine::NavMesh;
using engine::Vector3;

constexpr int ATTEMPTS = 12;
constexpr float RADIANS = 2 * engine::Pi;
constexpr float AVAILABLE_ERROR = 0.25f;

// Shared by the questions, which are answered one at a time.
engine::NavMeshPath& Path() {
  static engine::NavMeshPath path;
  return path;
}

bool FindPath(Vector3 from, Vector3 to, uint32_t mask) {
  // If an end has no surface nearby, the shared path still holds the previous answer, so callers
  // must check the result before reading it.
  return SamplePoint(from, mask, from) && SamplePoint(to, mask, to) &&
         NavMesh::CalculatePath(from, to, mask, Path());
}

}  // namespace

uint32_t NavMeshAreas::TrajectoryMask() {
  return NavMesh::MaskOf(NavMesh::AreaFromName(TRAJECTORY));
}

uint32_t NavMeshAreas::WalkableMask() {
  return NavMesh::MaskOf(NavMesh::AreaFromName(WALKABLE));
}

bool SamplePoint(Vector3 source, uint32_t mask, Vector3& point) {
  // Set first, so the caller gets the source back when the search fails.
  point = source;
  Vector3 found;
  if (!NavMesh::SamplePosition(source, 2, mask, found)) return false;
  point = found;
  return true;
}

Vector3 NearestGround(Vector3 source, uint32_t mask) {
  constexpr float Anywhere = 1000;
  Vector3 point;
  if (SamplePoint(source, mask, point)) return point;
  return NavMesh::SamplePosition(source, Anywhere, mask, point) ? point : source;
}

bool IsPathReachable(Vector3 src, Vector3 dst, uint32_t mask) {
  // A path may be found and yet stop short of the target, hence the look at its status.
  return FindPath(src, dst, mask) && Path().Status() == engine::NavMeshPathStatus::Complete;
}

bool IsPathHasObstacles(Vector3 src, Vector3 dst, uint32_t mask) {
  return SamplePoint(src, mask, src) && SamplePoint(dst, mask, dst) &&
         NavMesh::Raycast(src, dst, mask);
}

bool IsPointAvailable(Vector3 source, Vector3 destination, float maxDistance, uint32_t mask,
                      Vector3& lastPointOnNavMesh) {
  lastPointOnNavMesh = source;
  if (!FindPath(source, destination, mask) || Path().Corners().empty()) return false;
  lastPointOnNavMesh = Path().Corners().back();
  // A straight way of 4 passes a limit of 5, as 16 < 25. Legs of 3 and 4 sum to 25 and just fail
  // it, but pass 5.1 although they are 7 long.
  return CalculatePathSqrMagnitude(Path().Corners()) < maxDistance * maxDistance;
}

bool GetRandomPointOnNavMeshInRadius(Vector3 center, float radius, uint32_t mask, Vector3& point) {
  if (!SamplePoint(center, mask, point)) return false;
  const Vector3 start = point;
  const float firstAngle = engine::Random::Range(0.0f, RADIANS);
  for (int i = 0; i < ATTEMPTS; ++i) {
    // Steps of 30 degrees from a random start, so the attempts cover the whole circle without
    // repeating a direction.
    const float angle = firstAngle + static_cast<float>(i) * (RADIANS / ATTEMPTS);
    point = start + Vector3{std::cos(angle) * radius, 0, std::sin(angle) * radius};
    Vector3 last;
    // The limit is exclusive, so a straight way of exactly the radius needs the margin: for 4, 16
    // < 4.25 * 4.25.
    if (IsPointAvailable(start, point, radius + AVAILABLE_ERROR, mask, last)) {
      point = last;
      return true;
    }
  }
  // The point now holds the last candidate tried, which is no answer.
  return false;
}

float CalculatePathSqrMagnitude(std::span<const Vector3> corners) {
  float sum = 0;
  for (size_t i = 1; i < corners.size(); ++i) sum += (corners[i] - corners[i - 1]).SqrMagnitude();
  return sum;
}

void CalculatePath(const engine::NavMeshAgent& agent, Vector3 target, engine::NavMeshPath& path,
                   float stopDistance, uint32_t navigationMask) {
  // Cleared before the checks, because a failed one skips the calculation and would leave the
  // corners of an earlier target.
  path.ClearCorners();
  Vector3 destination;
  if (IsEnabled(agent) &&
      NavMesh::SamplePosition(target, stopDistance, navigationMask, destination)) {
    NavMesh::CalculatePath(agent.Transform().Position(), destination, navigationMask, path);
  }
}

bool IsEnabled(const engine::NavMeshAgent& agent) {
  return agent.Enabled() && agent.IsOnNavMesh();
}

bool IsWaitPathComplete(const engine::NavMeshAgent& agent, float remainingDistanceThreshold) {
  // An agent that is disabled or off the surface counts as still waiting.
  return !IsEnabled(agent) || agent.PathPending() ||
         agent.RemainingDistance() > remainingDistanceThreshold;
}

std::span<const Vector3> GetCornersNonAlloc(const engine::NavMeshPath& path, int maxCorners) {
  const std::span<const Vector3> corners = path.Corners();
  // A negative maximum must become 0 before the cast, or it would turn into a huge count and give
  // all corners.
  return corners.first(std::min(corners.size(), static_cast<size_t>(std::max(0, maxCorners))));
}

}  // namespace foundation
