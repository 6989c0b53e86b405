/*
 * Holds a finished surface as a Detour mesh of a single tile and answers questions about it
 * through one query object. A caller first turns a point into a Place with Nearest, then passes it
 * to FindPath, IsInterrupted or Move. Searches see only polygons whose flags share a bit with the
 * mask, which is how KeepReachable closes off islands. FindPath and Move use the query's working
 * memory although they are const, so they must not run at once on two threads.
 */
#include "engine/nav_mesh_data.h"

#include <array>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include "engine/navigation.h"

namespace engine {
namespace {

// Polygons carry one flag per area, in 16 bits.
constexpr uint32_t FlagMask = 0xffff;
constexpr int MaxPathPolygons = 1024;

dtPolyRef Polygon(const NavMeshData::Place& place) {
  return static_cast<dtPolyRef>(place.polygon);
}

Vector3 ToVector(const float* v) {
  return {v[0], v[1], v[2]};
}

dtQueryFilter Filter(uint32_t mask) {
  dtQueryFilter filter;
  filter.setIncludeFlags(static_cast<uint16_t>(mask & FlagMask));
  return filter;
}

}  // namespace

NavMeshData::NavMeshData(dtNavMeshCreateParams& parameters) {
  uint8_t* data = nullptr;
  int size = 0;
  if (!dtCreateNavMeshData(&parameters, &data, &size)) {
    throw std::runtime_error("Detour refused the surface");
  }
  _mesh.reset(dtAllocNavMesh(), dtFreeNavMesh);
  if (dtStatusFailed(_mesh->init(data, size, DT_TILE_FREE_DATA))) {
    dtFree(data);
    throw std::runtime_error("Detour refused the surface");
  }
  _query.reset(dtAllocNavMeshQuery(), dtFreeNavMeshQuery);
  if (dtStatusFailed(_query->init(_mesh.get(), 4096))) throw std::bad_alloc();
}

// Floods the mesh from the entrance over the links between polygons and clears the flags of those
// in the mask it did not reach. Polygons outside the mask stop the flood and keep their flags.
// With no ground near the entrance, nothing changes.
void NavMeshData::KeepReachable(Vector3 entrance, uint32_t mask) {
  constexpr float Near = 2;
  const std::optional<Place> start = Nearest(entrance, Near, mask);
  if (!start) return;
  const dtMeshTile& tile = *std::as_const(*_mesh).getTile(0);
  const dtPolyRef first = _mesh->getPolyRefBase(&tile);
  std::vector<bool> isReached(tile.header->polyCount);
  std::vector<dtPolyRef> open;
  const auto reach = [&](dtPolyRef polygon) {
    const unsigned index = _mesh->decodePolyIdPoly(polygon);
    if (isReached[index] || !(tile.polys[index].flags & mask)) return;
    // Marked when queued, not when taken, so no polygon is queued twice.
    isReached[index] = true;
    open.push_back(polygon);
  };
  reach(Polygon(*start));
  while (!open.empty()) {
    const dtPoly& polygon = tile.polys[_mesh->decodePolyIdPoly(open.back())];
    open.pop_back();
    for (unsigned link = polygon.firstLink; link != DT_NULL_LINK; link = tile.links[link].next) {
      reach(tile.links[link].ref);
    }
  }
  // Polygon i of the tile has the tile's base reference with i in its low bits.
  for (size_t i = 0; i < isReached.size(); ++i) {
    if (!isReached[i] && (tile.polys[i].flags & mask))
      _mesh->setPolyFlags(first | static_cast<dtPolyRef>(i), 0);
  }
}

// Detour's own search looks into a box and prefers what lies
// straight below.
std::optional<NavMeshData::Place> NavMeshData::Nearest(Vector3 source, float maxDistance,
                                                       uint32_t mask) const {
  struct Closest : dtPolyQuery {
    const dtNavMeshQuery& query;
    Vector3 source;
    Place best;
    Closest(const dtNavMeshQuery& query, Vector3 source, float maxDistance)
        : query(query), source(source) {
      // The limit starts as the best distance, which turns Detour's box into a ball: with 2, a
      // corner of the box is about 3.46 away and is refused.
      best.distance = maxDistance;
    }
    void process(const dtMeshTile*, dtPoly**, dtPolyRef* polygons, int count) override {
      for (int i = 0; i < count; ++i) {
        float closest[3];
        if (dtStatusFailed(query.closestPointOnPoly(polygons[i], &source.x, closest, nullptr))) {
          continue;
        }
        const float distance = Distance(source, ToVector(closest));
        if (distance > best.distance || (best.polygon && distance == best.distance)) continue;
        best = {polygons[i], ToVector(closest), distance};
      }
    }
  } closest(*_query, source, maxDistance);
  const float extents[3] = {maxDistance, maxDistance, maxDistance};
  const dtQueryFilter filter = Filter(mask);
  _query->queryPolygons(&source.x, extents, &filter, &closest);
  if (!closest.best.polygon) return std::nullopt;
  return closest.best;
}

bool NavMeshData::FindPath(const Place& from, const Place& to, uint32_t mask,
                           NavMeshPath& path) const {
  path.ClearCorners();
  const dtQueryFilter filter = Filter(mask);
  std::array<dtPolyRef, MaxPathPolygons> polygons;
  int count = 0;
  const dtStatus status = _query->findPath(Polygon(from), Polygon(to), &from.point.x, &to.point.x,
                                           &filter, polygons.data(), &count, MaxPathPolygons);
  if (dtStatusFailed(status) || count == 0) return false;

  // The last polygon differs from the goal's when the goal is cut off, or when the path is longer
  // than the buffer; the path then ends where that polygon comes closest to the goal.
  const bool complete = polygons[count - 1] == to.polygon;
  Vector3 end = to.point;
  if (!complete) _query->closestPointOnPoly(polygons[count - 1], &to.point.x, &end.x, nullptr);
  std::vector<Vector3>& corners = path._corners;  // whose memory serves again
  // Room for the start, the end and a corner at each crossing between polygons; the surplus goes
  // once the number is known.
  corners.resize(count + 2);
  int cornerCount = 0;
  _query->findStraightPath(&from.point.x, &end.x, polygons.data(), count, &corners[0].x, nullptr,
                           nullptr, &cornerCount, static_cast<int>(corners.size()));
  corners.resize(cornerCount);
  if (cornerCount == 0) return false;
  path._status = complete ? NavMeshPathStatus::Complete : NavMeshPathStatus::Partial;
  return true;
}

bool NavMeshData::IsInterrupted(const Place& from, const Place& to, uint32_t mask) const {
  const dtQueryFilter filter = Filter(mask);
  float hit = 0, normal[3];
  int count = 0;
  const dtStatus status = _query->raycast(Polygon(from), &from.point.x, &to.point.x, &filter, &hit,
                                          normal, nullptr, &count, 0);
  // Detour sets hit to a huge value when nothing is in the way, and else to the share of the way
  // covered, such as 0.5 for half. A failed query counts as interrupted.
  return dtStatusFailed(status) || hit <= 1;
}

NavMeshData::Place NavMeshData::Move(const Place& from, Vector3 to, uint32_t mask) const {
  const dtQueryFilter filter = Filter(mask);
  dtPolyRef visited[32];
  int count = 0;
  Place result = from;
  const dtStatus status = _query->moveAlongSurface(Polygon(from), &from.point.x, &to.x, &filter,
                                                   &result.point.x, visited, &count, 32);
  if (dtStatusFailed(status) || count == 0) return from;
  // The last polygon visited is the one the point came to rest in. moveAlongSurface does not fit
  // the height to the ground, so getPolyHeight does it afterwards.
  result.polygon = visited[count - 1];
  _query->getPolyHeight(Polygon(result), &result.point.x, &result.point.y);
  return result;
}

}  // namespace engine
