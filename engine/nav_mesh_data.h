// One built surface, as navigation and its builder share it.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/math.h"

class dtNavMesh;
class dtNavMeshQuery;
struct dtNavMeshCreateParams;

namespace engine {

class NavMeshPath;

// Agents keep the one they stand on until they find themselves on the next.
class NavMeshData {
 public:
  struct Place {
    uint64_t polygon = 0;
    Vector3 point;
    float distance = 0;
  };

  explicit NavMeshData(dtNavMeshCreateParams& parameters);

  // What no way leads to from there is no ground any more.
  void KeepReachable(Vector3 entrance, uint32_t mask);

  // The closest point in a sphere.
  std::optional<Place> Nearest(Vector3 source, float maxDistance, uint32_t mask) const;
  bool FindPath(const Place& from, const Place& to, uint32_t mask, NavMeshPath& path) const;
  bool IsInterrupted(const Place& from, const Place& to, uint32_t mask) const;
  // From a place towards a point, sliding along edges.
  Place Move(const Place& from, Vector3 to, uint32_t mask) const;

 private:
  std::shared_ptr<dtNavMesh> _mesh;
  std::shared_ptr<dtNavMeshQuery> _query;
};

}  // namespace engine
