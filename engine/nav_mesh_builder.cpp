/*
 * Turns the boxes and meshes of a scene into a polygon mesh for Detour, with Recast doing the work
 * in between. The Add methods copy world-space corners: ground goes into one shared triangle list,
 * while obstacles and modifier volumes shrink to an outline seen from above with a bottom and a
 * top. Build reads only these copies; it turns the triangles into cells, marks the volumes in
 * them, and derives regions, contours and polygons in that order. A step that fails throws, and no
 * ground gives null.
 */
#include "engine/nav_mesh_builder.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include "engine/nav_mesh_data.h"
#include "engine/render.h"
#include "engine/transform.h"

namespace engine {
namespace {

constexpr uint8_t AreaId(int32_t area) {
  return static_cast<uint8_t>(area + 1);  // 0 is no ground
}

template <class T, void (*Free)(T*)>
struct Freed {
  void operator()(T* pointer) const { Free(pointer); }
};
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, Freed<T, Free>>;

void Check(bool succeeded) {
  if (!succeeded) throw std::runtime_error("Recast could not build the surface");
}

// The outline of some points seen from above, in order around.
std::vector<Vector3> Outline(std::vector<Vector3> points) {
  std::ranges::sort(points,
                    [](Vector3 a, Vector3 b) { return a.x != b.x ? a.x < b.x : a.z < b.z; });
  std::vector<Vector3> hull;
  const auto add = [&](Vector3 point, size_t start) {
    while (hull.size() >= start + 2) {
      const Vector3 a = hull[hull.size() - 2], b = hull.back();
      // Cross product in x and z: unless a, b and the new point turn the positive way, b is no
      // corner and goes. Points in line give 0: with a (0, 0), b (1, 0) and then (2, 0), b is
      // dropped.
      if ((b.x - a.x) * (point.z - a.z) - (b.z - a.z) * (point.x - a.x) > 0) break;
      hull.pop_back();
    }
    hull.push_back(point);
  };
  for (const Vector3 point : points) add(point, 0);
  // The way back starts from the last point of the way out, at index half; add pops only what lies
  // above it.
  const size_t half = hull.size() - 1;
  for (size_t i = points.size() - 1; i-- > 0;) add(points[i], half);
  // The way back ends on the first point again. Points all in one line leave two, which Build
  // skips.
  hull.pop_back();
  return hull;
}

std::vector<Vector3> BoxCorners(const Component& component, Vector3 center, Vector3 size) {
  const Matrix4 toWorld = component.Transform().LocalToWorld();
  std::vector<Vector3> corners;
  // Bits 0, 1 and 2 of i choose the side in x, y and z: 5 is +x, -y, +z. BoxTriangles depends on
  // this numbering.
  for (int i = 0; i < 8; ++i) {
    const Vector3 side{i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f};
    corners.push_back(toWorld.Point(center + Scale(size, side)));
  }
  return corners;
}

// Clockwise from outside; corners as BoxCorners numbers them.
constexpr uint32_t BoxTriangles[] = {2, 6, 7, 2, 7, 3, 0, 1, 5, 0, 5, 4, 0, 2, 3, 0, 3, 1,
                                     4, 5, 7, 4, 7, 6, 0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5};

std::vector<Vector3> MeshCorners(const NavMeshSource& source) {
  const Matrix4 toWorld = source.Transform().LocalToWorld();
  std::vector<Vector3> corners;
  for (const MeshVertex& vertex : source.mesh->Vertices()) {
    corners.push_back(toWorld.Point(vertex.position));
  }
  return corners;
}

rcConfig Config(const NavMeshSettings& settings, std::span<const Vector3> vertices) {
  rcConfig config{};
  config.cs = std::max(settings.cellSize, 0.02f);
  // Feet stand on the ground, not above it.
  config.ch = std::min(config.cs / 2, 0.025f);
  config.walkableSlopeAngle = settings.maxSlope;
  // Recast counts these in cells. Height and radius round up so that the agent is not taken for
  // smaller than it is, and climb rounds down: with ch 0.025, a height of 1.79 gives 72 and a
  // climb of 0.31 gives 12.
  config.walkableHeight = std::max(3, ToInt32(std::ceil(settings.agentHeight / config.ch)));
  config.walkableClimb = ToInt32(std::floor(settings.maxClimb / config.ch));
  config.walkableRadius = ToInt32(std::ceil(settings.agentRadius / config.cs));
  config.maxEdgeLen = ToInt32(12 / config.cs);
  config.maxSimplificationError = 1.1f;
  config.minRegionArea = 16;
  config.mergeRegionArea = 400;
  config.maxVertsPerPoly = DT_VERTS_PER_POLYGON;
  config.detailSampleDist = config.cs * 6;
  config.detailSampleMaxError = config.ch;
  rcCalcBounds(&vertices[0].x, static_cast<int>(vertices.size()), config.bmin, config.bmax);
  config.bmax[1] += settings.agentHeight;
  config.bmin[1] -= config.ch / 2;  // or rounding would lift some flat grounds by a whole step
  rcCalcGridSize(config.bmin, config.bmax, config.cs, &config.width, &config.height);
  // Widened first, as the product may overflow an int. The limit is 2000 by 2000 cells: 200 units
  // each way at a cell size of 0.1.
  if (int64_t{config.width} * config.height > 4'000'000) {
    throw std::runtime_error("The ground is too large for the surface's cell size");
  }
  return config;
}

Owned<rcCompactHeightfield, rcFreeCompactHeightfield> Voxels(rcContext& context,
                                                             const rcConfig& config,
                                                             std::span<const Vector3> vertices,
                                                             std::span<const int> triangles,
                                                             uint8_t areaId) {
  const Owned<rcHeightfield, rcFreeHeightField> solid(rcAllocHeightfield());
  Check(rcCreateHeightfield(&context, *solid, config.width, config.height, config.bmin, config.bmax,
                            config.cs, config.ch));
  const int vertexCount = static_cast<int>(vertices.size());
  const int triangleCount = static_cast<int>(triangles.size() / 3);
  std::vector<uint8_t> ids(triangleCount, areaId);
  // Only steep triangles lose their area id here. They are still rasterized, so a wall takes up
  // space though nobody can stand on it.
  rcClearUnwalkableTriangles(&context, config.walkableSlopeAngle, &vertices[0].x, vertexCount,
                             triangles.data(), triangleCount, ids.data());
  Check(rcRasterizeTriangles(&context, &vertices[0].x, vertexCount, triangles.data(), ids.data(),
                             triangleCount, *solid, config.walkableClimb));
  // The order counts: the first filter makes low steps walkable again, and the next two then take
  // away ledges and places without headroom, even among those.
  rcFilterLowHangingWalkableObstacles(&context, config.walkableClimb, *solid);
  rcFilterLedgeSpans(&context, config.walkableHeight, config.walkableClimb, *solid);
  rcFilterWalkableLowHeightSpans(&context, config.walkableHeight, *solid);
  Owned<rcCompactHeightfield, rcFreeCompactHeightfield> field(rcAllocCompactHeightfield());
  Check(rcBuildCompactHeightfield(&context, config.walkableHeight, config.walkableClimb, *solid,
                                  *field));
  return field;
}

std::shared_ptr<NavMeshData> Data(const NavMeshSettings& settings, const rcConfig& config,
                                  rcPolyMesh& mesh, rcPolyMeshDetail& detail) {
  for (int i = 0; i < mesh.npolys; ++i) {
    // Undoes the shift of AreaId: area 3 has id 4 and gets flag 8, the bit by which a query's mask
    // chooses it. Polygons arise only from walkable cells, so the id is at least 1.
    mesh.flags[i] = static_cast<uint16_t>(1u << (mesh.areas[i] - 1));
  }
  dtNavMeshCreateParams parameters{};
  parameters.verts = mesh.verts;
  parameters.vertCount = mesh.nverts;
  parameters.polys = mesh.polys;
  parameters.polyAreas = mesh.areas;
  parameters.polyFlags = mesh.flags;
  parameters.polyCount = mesh.npolys;
  parameters.nvp = mesh.nvp;
  parameters.detailMeshes = detail.meshes;
  parameters.detailVerts = detail.verts;
  parameters.detailVertsCount = detail.nverts;
  parameters.detailTris = detail.tris;
  parameters.detailTriCount = detail.ntris;
  // Detour takes these in world units, unlike the cell counts of the same names in config.
  parameters.walkableHeight = settings.agentHeight;
  parameters.walkableRadius = settings.agentRadius;
  parameters.walkableClimb = settings.maxClimb;
  std::copy_n(mesh.bmin, 3, parameters.bmin);
  std::copy_n(mesh.bmax, 3, parameters.bmax);
  parameters.cs = config.cs;
  parameters.ch = config.ch;
  parameters.buildBvTree = true;
  return std::make_shared<NavMeshData>(parameters);
}

}  // namespace

NavMeshBuilder::Volume::Volume(std::vector<Vector3> corners, uint8_t areaId)
    : bottom(std::ranges::min(corners, {}, &Vector3::y).y),
      top(std::ranges::max(corners, {}, &Vector3::y).y),
      areaId(areaId) {
  // Not in the initializer list: outline is declared first, so corners would be moved away before
  // bottom and top are read.
  outline = Outline(std::move(corners));
}

void NavMeshBuilder::Add(const NavMeshSource& source) {
  Vector3 size = source.size;
  if (source.isObstacle) {
    // One that is thinner might lie between the middles of two rows of cells, and bar nothing.
    const float thinnest = _settings.cellSize * 1.02f;
    size = {std::max(size.x, thinnest), size.y, std::max(size.z, thinnest)};
  }
  const std::vector<Vector3> corners =
      source.mesh ? MeshCorners(source) : BoxCorners(source, source.center, size);
  if (corners.empty()) return;
  if (source.isObstacle) {
    // An obstacle counts as the outline of all its corners, so a mesh with a notch bars the notch
    // too.
    _obstacles.emplace_back(corners, RC_NULL_AREA);
    // An obstacle may stand a little above its ground and still bars it.
    _obstacles.back().bottom -= _settings.maxClimb;
    return;
  }
  // Indices count from the source's own first vertex. After one box, first is 8, and index 2 of
  // the next becomes 10.
  const int first = static_cast<int>(_vertices.size());
  _vertices.insert(_vertices.end(), corners.begin(), corners.end());
  const std::span<const uint32_t> triangles =
      source.mesh ? std::span<const uint32_t>(source.mesh->Indices()) : BoxTriangles;
  for (const uint32_t index : triangles) _triangles.push_back(first + static_cast<int>(index));
}

void NavMeshBuilder::Add(const NavMeshModifierVolume& volume) {
  // Sixteen flag bits leave areas 0 to 15. Another value, such as -1, makes the volume an
  // obstacle, around which Build also keeps the agent's radius free.
  const bool bars = volume.area < 0 || volume.area >= 16;
  (bars ? _obstacles : _areas)
      .emplace_back(BoxCorners(volume, volume.center, volume.size),
                    bars ? RC_NULL_AREA : AreaId(volume.area));
}

std::shared_ptr<NavMeshData> NavMeshBuilder::Build() const {
  if (_triangles.empty()) return nullptr;
  rcContext context(false);
  const rcConfig config = Config(_settings, _vertices);
  const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> field =
      Voxels(context, config, _vertices, _triangles, AreaId(_settings.area));

  const auto mark = [&](const Volume& volume) {
    if (volume.outline.size() < 3) return;
    rcMarkConvexPolyArea(&context, &volume.outline[0].x, static_cast<int>(volume.outline.size()),
                         volume.bottom, volume.top, volume.areaId, *field);
  };
  // Obstacles come before the erosion, so that the agent's radius is kept from them as from walls.
  // Areas come after and change only cells that are still walkable; where two overlap, the one
  // added last wins.
  std::ranges::for_each(_obstacles, mark);
  Check(rcErodeWalkableArea(&context, config.walkableRadius, *field));
  std::ranges::for_each(_areas, mark);

  Check(rcBuildDistanceField(&context, *field));
  Check(rcBuildRegions(&context, *field, 0, config.minRegionArea, config.mergeRegionArea));
  const Owned<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
  Check(rcBuildContours(&context, *field, config.maxSimplificationError, config.maxEdgeLen,
                        *contours));
  const Owned<rcPolyMesh, rcFreePolyMesh> mesh(rcAllocPolyMesh());
  Check(rcBuildPolyMesh(&context, *contours, config.maxVertsPerPoly, *mesh));
  // Detour refuses a mesh without polygons, so this must come before Data, which would throw.
  if (mesh->npolys == 0) return nullptr;
  const Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> detail(rcAllocPolyMeshDetail());
  Check(rcBuildPolyMeshDetail(&context, *mesh, *field, config.detailSampleDist,
                              config.detailSampleMaxError, *detail));
  auto data = Data(_settings, config, *mesh, *detail);
  if (_settings.entrance) {
    data->KeepReachable(*_settings.entrance, NavMesh::MaskOf(_settings.area));
  }
  return data;
}

}  // namespace engine
