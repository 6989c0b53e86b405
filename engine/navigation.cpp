#include "engine/navigation.h"

#include <array>
#include <chrono>
#include <future>
#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/render.h"
#include "engine/time.h"
#include "engine/transform.h"

namespace engine {
namespace {

constexpr std::string_view AreaNames[] = {"Walkable", "Trajectory", "Ai"};
// Polygons carry one flag per area, in 16 bits.
constexpr uint32_t FlagMask = 0xffff;
constexpr uint8_t AreaId(int32_t area) {
  return static_cast<uint8_t>(area + 1);  // 0 is no ground
}

// How far a path's or ray's end, or an agent, may be from the surface and still count as on it.
constexpr float SnapDistance = 1;
constexpr float SlowestTurn = 720;  // degrees a second
constexpr int MaxPathPolygons = 1024;

template <class T, void (*Free)(T*)>
struct Freed {
  void operator()(T* pointer) const { Free(pointer); }
};
template <class T, void (*Free)(T*)>
using Owned = std::unique_ptr<T, Freed<T, Free>>;

Vector3 ToVector(const float* v) {
  return {v[0], v[1], v[2]};
}

}  // namespace

// One built surface. Agents keep the one they stand on until they find themselves on the next.
class NavMeshData {
 public:
  struct Place {
    dtPolyRef polygon = 0;
    Vector3 point;
    float distance = 0;
  };

  explicit NavMeshData(dtNavMeshCreateParams& parameters) {
    uint8_t* data = nullptr;
    int size = 0;
    if (!dtCreateNavMeshData(&parameters, &data, &size)) {
      throw std::runtime_error("Detour refused the surface");
    }
    _mesh.reset(dtAllocNavMesh());
    if (dtStatusFailed(_mesh->init(data, size, DT_TILE_FREE_DATA))) {
      dtFree(data);
      throw std::runtime_error("Detour refused the surface");
    }
    _query.reset(dtAllocNavMeshQuery());
    if (dtStatusFailed(_query->init(_mesh.get(), 4096))) throw std::bad_alloc();
  }

  // The closest point in a sphere. Detour's own search looks into a box and prefers what lies
  // straight below.
  std::optional<Place> Nearest(Vector3 source, float maxDistance, uint32_t mask) const {
    struct Closest : dtPolyQuery {
      const dtNavMeshQuery& query;
      Vector3 source;
      Place best;
      Closest(const dtNavMeshQuery& query, Vector3 source, float maxDistance)
          : query(query), source(source) {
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

  bool FindPath(const Place& from, const Place& to, uint32_t mask, NavMeshPath& path) const {
    path.ClearCorners();
    const dtQueryFilter filter = Filter(mask);
    std::array<dtPolyRef, MaxPathPolygons> polygons;
    int count = 0;
    const dtStatus status = _query->findPath(from.polygon, to.polygon, &from.point.x, &to.point.x,
                                             &filter, polygons.data(), &count, MaxPathPolygons);
    if (dtStatusFailed(status) || count == 0) return false;

    const bool complete = polygons[count - 1] == to.polygon;
    Vector3 end = to.point;
    if (!complete) _query->closestPointOnPoly(polygons[count - 1], &to.point.x, &end.x, nullptr);
    std::vector<Vector3>& corners = path._corners;  // whose memory serves again
    corners.resize(count + 2);
    int cornerCount = 0;
    _query->findStraightPath(&from.point.x, &end.x, polygons.data(), count, &corners[0].x, nullptr,
                             nullptr, &cornerCount, static_cast<int>(corners.size()));
    corners.resize(cornerCount);
    if (cornerCount == 0) return false;
    path._status = complete ? NavMeshPathStatus::Complete : NavMeshPathStatus::Partial;
    return true;
  }

  bool IsInterrupted(const Place& from, const Place& to, uint32_t mask) const {
    const dtQueryFilter filter = Filter(mask);
    float hit = 0, normal[3];
    int count = 0;
    const dtStatus status = _query->raycast(from.polygon, &from.point.x, &to.point.x, &filter, &hit,
                                            normal, nullptr, &count, 0);
    return dtStatusFailed(status) || hit <= 1;
  }

  // From a place towards a point, sliding along edges.
  Place Move(const Place& from, Vector3 to, uint32_t mask) const {
    const dtQueryFilter filter = Filter(mask);
    dtPolyRef visited[32];
    int count = 0;
    Place result = from;
    const dtStatus status = _query->moveAlongSurface(from.polygon, &from.point.x, &to.x, &filter,
                                                     &result.point.x, visited, &count, 32);
    if (dtStatusFailed(status) || count == 0) return from;
    result.polygon = visited[count - 1];
    _query->getPolyHeight(result.polygon, &result.point.x, &result.point.y);
    return result;
  }

 private:
  static dtQueryFilter Filter(uint32_t mask) {
    dtQueryFilter filter;
    filter.setIncludeFlags(static_cast<uint16_t>(mask & FlagMask));
    return filter;
  }

  Owned<dtNavMesh, dtFreeNavMesh> _mesh;
  Owned<dtNavMeshQuery, dtFreeNavMeshQuery> _query;
};

class Navigation {
 public:
  static Navigation& Current() { return Application::Current().Module<Navigation>(); }

  Navigation() {
    (void)Application::Current().OnStep(FrameStep::Navigation, [this] { Step(); });
  }

  struct Hit {
    std::shared_ptr<NavMeshData> surface;
    NavMeshData::Place place;
  };
  std::optional<Hit> Nearest(Vector3 source, float maxDistance, uint32_t mask) const {
    std::optional<Hit> best;
    for (const NavMeshSurface* surface : surfaces) {
      if (!surface->_data) continue;
      const auto place =
          surface->_data->Nearest(source, best ? best->place.distance : maxDistance, mask);
      if (place && (!best || place->distance < best->place.distance)) {
        best = Hit{surface->_data, *place};
      }
    }
    return best;
  }

  bool IsCurrent(const std::shared_ptr<NavMeshData>& data) const {
    return data && std::ranges::any_of(surfaces,
                                       [&](const auto* surface) { return surface->_data == data; });
  }

  // In the order they were enabled.
  std::vector<NavMeshSurface*> surfaces;
  std::vector<NavMeshSource*> sources;
  std::vector<NavMeshModifierVolume*> volumes;
  std::vector<NavMeshAgent*> agents;
  Signal<> onPreUpdate;

 private:
  static void Update(NavMeshSurface& surface);
  void Step() {
    if (std::ranges::any_of(surfaces, &NavMeshSurface::_updateRequested)) onPreUpdate.Raise();
    for (NavMeshSurface* surface : surfaces) Guarded([&] { Update(*surface); });
    for (NavMeshAgent* agent : agents) agent->Move(Time::Delta());
  }
};

namespace {

// The outline of some points seen from above, in order around.
std::vector<Vector3> Outline(std::vector<Vector3> points) {
  std::ranges::sort(points,
                    [](Vector3 a, Vector3 b) { return a.x != b.x ? a.x < b.x : a.z < b.z; });
  std::vector<Vector3> hull;
  const auto add = [&](Vector3 point, size_t start) {
    while (hull.size() >= start + 2) {
      const Vector3 a = hull[hull.size() - 2], b = hull.back();
      if ((b.x - a.x) * (point.z - a.z) - (b.z - a.z) * (point.x - a.x) > 0) break;
      hull.pop_back();
    }
    hull.push_back(point);
  };
  for (const Vector3 point : points) add(point, 0);
  const size_t half = hull.size() - 1;
  for (size_t i = points.size() - 1; i-- > 0;) add(points[i], half);
  hull.pop_back();
  return hull;
}

std::vector<Vector3> BoxCorners(const Component& component, Vector3 center, Vector3 size) {
  const Matrix4 toWorld = component.Transform().LocalToWorld();
  std::vector<Vector3> corners;
  for (int i = 0; i < 8; ++i) {
    const Vector3 side{i & 1 ? 0.5f : -0.5f, i & 2 ? 0.5f : -0.5f, i & 4 ? 0.5f : -0.5f};
    corners.push_back(toWorld.Point(center + Scale(size, side)));
  }
  return corners;
}

// Clockwise from outside; corners as BoxCorners numbers them.
constexpr uint32_t BoxTriangles[] = {2, 6, 7, 2, 7, 3, 0, 1, 5, 0, 5, 4, 0, 2, 3, 0, 3, 1,
                                     4, 5, 7, 4, 7, 6, 0, 4, 6, 0, 6, 2, 1, 3, 7, 1, 7, 5};

struct Volume {
  std::vector<Vector3> outline;
  float bottom, top;
  uint8_t areaId;

  Volume(std::vector<Vector3> corners, uint8_t areaId) : areaId(areaId) {
    bottom = std::ranges::min(corners, {}, &Vector3::y).y;
    top = std::ranges::max(corners, {}, &Vector3::y).y;
    outline = Outline(std::move(corners));
  }
};

// The steps from triangles to a navigable surface; null when nothing is left to walk on.
class SurfaceBuilder {
 public:
  explicit SurfaceBuilder(const NavMeshSettings& settings) : _settings(settings) {}

  void Add(const NavMeshSource& source) {
    const std::vector<Vector3> corners =
        source.mesh ? MeshCorners(source) : BoxCorners(source, source.center, source.size);
    if (corners.empty()) return;
    if (source.isObstacle) {
      _obstacles.emplace_back(corners, RC_NULL_AREA);
      // An obstacle may stand a little above its ground and still bars it.
      _obstacles.back().bottom -= _settings.maxClimb;
      return;
    }
    const int first = static_cast<int>(_vertices.size());
    _vertices.insert(_vertices.end(), corners.begin(), corners.end());
    const std::span<const uint32_t> triangles =
        source.mesh ? std::span<const uint32_t>(source.mesh->Indices()) : BoxTriangles;
    for (const uint32_t index : triangles) _triangles.push_back(first + static_cast<int>(index));
  }

  void Add(const NavMeshModifierVolume& volume) {
    const bool bars = volume.area < 0 || volume.area >= 16;
    (bars ? _obstacles : _areas)
        .emplace_back(BoxCorners(volume, volume.center, volume.size),
                      bars ? RC_NULL_AREA : AreaId(volume.area));
  }

  std::shared_ptr<NavMeshData> Build() {
    if (_triangles.empty()) return nullptr;
    rcConfig config = Config();
    const Owned<rcCompactHeightfield, rcFreeCompactHeightfield> field = Voxels(config);

    for (const Volume& volume : _obstacles) Mark(volume, *field);
    Check(rcErodeWalkableArea(&_context, config.walkableRadius, *field));
    for (const Volume& volume : _areas) Mark(volume, *field);

    Check(rcBuildDistanceField(&_context, *field));
    Check(rcBuildRegions(&_context, *field, 0, config.minRegionArea, config.mergeRegionArea));
    const Owned<rcContourSet, rcFreeContourSet> contours(rcAllocContourSet());
    Check(rcBuildContours(&_context, *field, config.maxSimplificationError, config.maxEdgeLen,
                          *contours));
    const Owned<rcPolyMesh, rcFreePolyMesh> mesh(rcAllocPolyMesh());
    Check(rcBuildPolyMesh(&_context, *contours, config.maxVertsPerPoly, *mesh));
    if (mesh->npolys == 0) return nullptr;
    const Owned<rcPolyMeshDetail, rcFreePolyMeshDetail> detail(rcAllocPolyMeshDetail());
    Check(rcBuildPolyMeshDetail(&_context, *mesh, *field, config.detailSampleDist,
                                config.detailSampleMaxError, *detail));
    return Data(config, *mesh, *detail);
  }

 private:
  static void Check(bool succeeded) {
    if (!succeeded) throw std::runtime_error("Recast could not build the surface");
  }

  static std::vector<Vector3> MeshCorners(const NavMeshSource& source) {
    const Matrix4 toWorld = source.Transform().LocalToWorld();
    std::vector<Vector3> corners;
    for (const MeshVertex& vertex : source.mesh->Vertices()) {
      corners.push_back(toWorld.Point(vertex.position));
    }
    return corners;
  }

  rcConfig Config() const {
    rcConfig config{};
    config.cs = std::max(_settings.cellSize, 0.02f);
    // Feet stand on the ground, not above it.
    config.ch = std::min(config.cs / 2, 0.025f);
    config.walkableSlopeAngle = _settings.maxSlope;
    config.walkableHeight = std::max(3, ToInt32(std::ceil(_settings.agentHeight / config.ch)));
    config.walkableClimb = ToInt32(std::floor(_settings.maxClimb / config.ch));
    config.walkableRadius = ToInt32(std::ceil(_settings.agentRadius / config.cs));
    config.maxEdgeLen = ToInt32(12 / config.cs);
    config.maxSimplificationError = 1.1f;
    config.minRegionArea = 16;
    config.mergeRegionArea = 400;
    config.maxVertsPerPoly = DT_VERTS_PER_POLYGON;
    config.detailSampleDist = config.cs * 6;
    config.detailSampleMaxError = config.ch;
    rcCalcBounds(&_vertices[0].x, static_cast<int>(_vertices.size()), config.bmin, config.bmax);
    config.bmax[1] += _settings.agentHeight;
    config.bmin[1] -= config.ch / 2;  // or rounding would lift some flat grounds by a whole step
    rcCalcGridSize(config.bmin, config.bmax, config.cs, &config.width, &config.height);
    if (int64_t{config.width} * config.height > 4'000'000) {
      throw std::runtime_error("The ground is too large for the surface's cell size");
    }
    return config;
  }

  Owned<rcCompactHeightfield, rcFreeCompactHeightfield> Voxels(const rcConfig& config) {
    const Owned<rcHeightfield, rcFreeHeightField> solid(rcAllocHeightfield());
    Check(rcCreateHeightfield(&_context, *solid, config.width, config.height, config.bmin,
                              config.bmax, config.cs, config.ch));
    const int vertexCount = static_cast<int>(_vertices.size());
    const int triangleCount = static_cast<int>(_triangles.size() / 3);
    std::vector<uint8_t> ids(triangleCount, AreaId(_settings.area));
    rcClearUnwalkableTriangles(&_context, config.walkableSlopeAngle, &_vertices[0].x, vertexCount,
                               _triangles.data(), triangleCount, ids.data());
    Check(rcRasterizeTriangles(&_context, &_vertices[0].x, vertexCount, _triangles.data(),
                               ids.data(), triangleCount, *solid, config.walkableClimb));
    rcFilterLowHangingWalkableObstacles(&_context, config.walkableClimb, *solid);
    rcFilterLedgeSpans(&_context, config.walkableHeight, config.walkableClimb, *solid);
    rcFilterWalkableLowHeightSpans(&_context, config.walkableHeight, *solid);
    Owned<rcCompactHeightfield, rcFreeCompactHeightfield> field(rcAllocCompactHeightfield());
    Check(rcBuildCompactHeightfield(&_context, config.walkableHeight, config.walkableClimb, *solid,
                                    *field));
    return field;
  }

  void Mark(const Volume& volume, rcCompactHeightfield& field) {
    if (volume.outline.size() < 3) return;
    rcMarkConvexPolyArea(&_context, &volume.outline[0].x, static_cast<int>(volume.outline.size()),
                         volume.bottom, volume.top, volume.areaId, field);
  }

  std::shared_ptr<NavMeshData> Data(const rcConfig& config, rcPolyMesh& mesh,
                                    rcPolyMeshDetail& detail) const {
    for (int i = 0; i < mesh.npolys; ++i) {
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
    parameters.walkableHeight = _settings.agentHeight;
    parameters.walkableRadius = _settings.agentRadius;
    parameters.walkableClimb = _settings.maxClimb;
    std::copy_n(mesh.bmin, 3, parameters.bmin);
    std::copy_n(mesh.bmax, 3, parameters.bmax);
    parameters.cs = config.cs;
    parameters.ch = config.ch;
    parameters.buildBvTree = true;
    return std::make_shared<NavMeshData>(parameters);
  }

  NavMeshSettings _settings;
  rcContext _context{false};
  std::vector<Vector3> _vertices;
  std::vector<int> _triangles;
  std::vector<Volume> _obstacles, _areas;
};

}  // namespace

size_t NavMeshPath::CopyCorners(std::span<Vector3> corners) const {
  const size_t count = std::min(corners.size(), _corners.size());
  std::copy_n(_corners.begin(), count, corners.begin());
  return count;
}

void NavMeshPath::ClearCorners() {
  _corners.clear();
  _status = NavMeshPathStatus::Invalid;
}

int32_t NavMesh::AreaFromName(std::string_view name) {
  const auto found = std::ranges::find(AreaNames, name);
  return found == std::end(AreaNames) ? -1 : static_cast<int32_t>(found - std::begin(AreaNames));
}

bool NavMesh::SamplePosition(Vector3 source, float maxDistance, uint32_t areaMask, Vector3& point) {
  const auto hit = Navigation::Current().Nearest(source, maxDistance, areaMask);
  if (hit) point = hit->place.point;
  return hit.has_value();
}

bool NavMesh::CalculatePath(Vector3 from, Vector3 to, uint32_t areaMask, NavMeshPath& path) {
  path.ClearCorners();
  const auto start = Navigation::Current().Nearest(from, SnapDistance, areaMask);
  const auto end = start ? start->surface->Nearest(to, SnapDistance, areaMask) : std::nullopt;
  return end && start->surface->FindPath(start->place, *end, areaMask, path);
}

bool NavMesh::Raycast(Vector3 from, Vector3 to, uint32_t areaMask) {
  const auto start = Navigation::Current().Nearest(from, SnapDistance, areaMask);
  const auto end = start ? start->surface->Nearest(to, SnapDistance, areaMask) : std::nullopt;
  // Beyond the edge there is no ground for the rest of the way.
  if (!end || Distance(Vector3{to.x, 0, to.z}, {end->point.x, 0, end->point.z}) > 0.01f)
    return true;
  return start->surface->IsInterrupted(start->place, *end, areaMask);
}

Signal<>& NavMesh::OnPreUpdate() {
  return Navigation::Current().onPreUpdate;
}

void NavMeshSource::OnEnabled() {
  Navigation::Current().sources.push_back(this);
}
void NavMeshSource::OnDisabled() {
  std::erase(Navigation::Current().sources, this);
}
void NavMeshModifierVolume::OnEnabled() {
  Navigation::Current().volumes.push_back(this);
}
void NavMeshModifierVolume::OnDisabled() {
  std::erase(Navigation::Current().volumes, this);
}

struct NavMeshSurface::Construction {
  std::future<std::shared_ptr<NavMeshData>> result;
};

NavMeshSurface::NavMeshSurface() = default;
NavMeshSurface::~NavMeshSurface() = default;

void NavMeshSurface::OnEnabled() {
  Navigation::Current().surfaces.push_back(this);
}
void NavMeshSurface::OnDisabled() {
  std::erase(Navigation::Current().surfaces, this);
}

namespace {

// With all that concerns the surface now.
SurfaceBuilder BuilderFor(const NavMeshSurface& surface) {
  const Navigation& navigation = Navigation::Current();
  const auto concerns = [&](const auto& part) {
    return (part.surfaces & NavMesh::MaskOf(surface.area)) && !part.IsDestroyPending();
  };
  SurfaceBuilder builder(surface);
  for (const NavMeshSource* source : navigation.sources) {
    if (concerns(*source)) builder.Add(*source);
  }
  for (const NavMeshModifierVolume* volume : navigation.volumes) {
    if (concerns(*volume)) builder.Add(*volume);
  }
  return builder;
}

}  // namespace

void NavMeshSurface::Build() {
  _updateRequested = false;
  _construction.reset();
  _data = BuilderFor(*this).Build();
}

void Navigation::Update(NavMeshSurface& surface) {
  auto& construction = surface._construction;
  if (surface._updateRequested && !construction) {
    surface._updateRequested = false;
    // Deferred work is done when it is asked for, right below.
    const bool headless = Application::Current().Options().headless;
    construction = std::make_unique<NavMeshSurface::Construction>();
    construction->result =
        std::async(headless ? std::launch::deferred : std::launch::async,
                   [builder = BuilderFor(surface)]() mutable { return builder.Build(); });
  }
  if (!construction ||
      construction->result.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) {
    return;
  }
  const auto finished = std::move(construction);
  surface._data = finished->result.get();
}

void NavMeshAgent::OnEnabled() {
  Navigation::Current().agents.push_back(this);
  _point = Transform().Position();
  _wanted = _velocity = _pace = {};
  Attach(SnapDistance);
}
void NavMeshAgent::OnDisabled() {
  std::erase(Navigation::Current().agents, this);
  _surface = nullptr;
  _velocity = {};
  ResetPath();
}

bool NavMeshAgent::IsOnNavMesh() const {
  return Navigation::Current().IsCurrent(_surface);
}

bool NavMeshAgent::Attach(float maxDistance) {
  const auto hit = Navigation::Current().Nearest(_point, maxDistance, areaMask);
  _surface = hit ? hit->surface : nullptr;
  if (!hit) return false;
  _polygon = hit->place.polygon;
  _point = hit->place.point;
  Transform().Position(_point);
  return true;
}

bool NavMeshAgent::Warp(Vector3 position) {
  ResetPath();
  _velocity = _pace = {};
  _point = position;
  Transform().Position(position);
  return IsActive() && Attach(SnapDistance);
}

bool NavMeshAgent::SetDestination(Vector3 destination) {
  Follow();
  _destination = destination;
  _corner = 1;  // the first is where it stands
  return NavMesh::CalculatePath(_point, destination, areaMask, _path);
}

// Its object may have been put elsewhere without a warp.
void NavMeshAgent::Follow() {
  const Vector3 position = Transform().Position();
  if (position == _point) return;
  _point = position;
  Attach(SnapDistance);
}

float NavMeshAgent::RemainingDistance() const {
  float distance = 0;
  Vector3 from = _point;
  for (size_t i = _corner; i < _path.Corners().size(); ++i) {
    distance += Distance(from, _path.Corners()[i]);
    from = _path.Corners()[i];
  }
  return distance;
}

float NavMeshAgent::PathSpeed(float speedBefore, float seconds) const {
  if (acceleration <= 0) return _speed;
  // Slows down for the end, but arrives.
  const float arriving = std::max(0.1f * _speed, std::sqrt(2 * acceleration * RemainingDistance()));
  return std::min({_speed, speedBefore + acceleration * seconds, arriving});
}

// The step to take instead, where something is in the way of this one.
Vector3 NavMeshAgent::Sidestep(Vector3 step) const {
  constexpr float Probe = 0.12f, Ahead = 0.4f;
  const float length = step.Magnitude();
  if (length < 1e-4f) return step;
  const Vector3 ahead = step / length, right{ahead.z, 0, -ahead.x};
  const NavMeshData::Place here{static_cast<dtPolyRef>(_polygon), _point, 0};
  const auto move = [&](const NavMeshData::Place& from, Vector3 way) {
    return _surface->Move(from, from.point + way, areaMask);
  };
  const Vector3 slid = move(here, ahead * Probe).point - _point;
  // Along a slanting edge it slides by itself.
  if (Dot(slid, ahead) > 0.5f * Probe) return step;
  const float drift = Dot(slid, right) / Probe;
  for (float aside = Probe; aside <= sidestep; aside += Probe) {
    for (const float side : {1.0f, -1.0f}) {
      // Who steers to one side doesn't want to the other.
      if (drift * side < -0.3f) continue;
      const NavMeshData::Place beside = move(here, right * (side * aside));
      if (Dot(beside.point - _point, right) * side < aside - 0.05f) continue;
      if (Dot(move(beside, ahead * Ahead).point - beside.point, ahead) < 0.8f * Ahead) continue;
      return right * (side * length);
    }
  }
  return step;
}

void NavMeshAgent::Move(float seconds) {
  const Vector3 wanted = std::exchange(_wanted, {});
  const float speedBefore = std::exchange(_velocity, {}).Magnitude();
  Follow();
  if (!_surface) return;
  if (!IsOnNavMesh()) {
    // Rebuilt below its feet, perhaps with something new just there.
    if (!Attach(2 * SnapDistance)) return;
    if (HasPath()) SetDestination(_destination);
  }
  if (seconds <= 0) return;

  _pace = acceleration > 0 ? MoveTowards(_pace, wanted, acceleration * seconds) : wanted;
  const Vector3 step = _pace * seconds;
  Vector3 target = _point + (sidestep > 0 && !HasPath() ? Sidestep(step) : step);
  if (HasPath()) {
    float budget = PathSpeed(speedBefore, seconds) * seconds;
    target = _point;
    while (_corner < _path.Corners().size() && budget > 0) {
      const Vector3 corner = _path.Corners()[_corner];
      const float distance = Distance(target, corner);
      target = MoveTowards(target, corner, budget);
      if (distance > budget) break;
      budget -= distance;
      ++_corner;
    }
    if (_corner >= _path.Corners().size()) ResetPath();
  }
  const NavMeshData::Place place =
      _surface->Move({static_cast<dtPolyRef>(_polygon), _point, 0}, target, areaMask);
  _velocity = (place.point - _point) / seconds;
  _polygon = place.polygon;
  _point = place.point;
  Transform().Position(_point);

  const Vector3 heading{_velocity.x, 0, _velocity.z};
  if (_updateRotation && heading.SqrMagnitude() > 1e-4f) {
    Transform().Rotation(RotateTowards(Transform().Rotation(), Quaternion::LookRotation(heading),
                                       SlowestTurn * seconds));
  }
}

}  // namespace engine
