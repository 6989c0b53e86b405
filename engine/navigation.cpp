/*
 * Holds the enabled surfaces, sources, volumes and agents in one module and advances them in the
 * navigation step of each frame: update hooks, then surface rebuilds, then agents. Samples, paths
 * and rays start on the surface nearest to their start point and stay on that one. A rebuild
 * gathers its input on the stepping thread, computes in a worker and is published by exchanging a
 * shared pointer to the surface's data. Agents hold their own pointer to the data they stand on.
 * So replaced data lives on under their feet, and comparing pointers tells them that the ground
 * has changed.
 */
#include "engine/navigation.h"

#include <chrono>
#include <future>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/nav_mesh_builder.h"
#include "engine/nav_mesh_data.h"
#include "engine/time.h"
#include "engine/transform.h"

namespace engine {
namespace {

// The index is the area's number and so its bit in a mask: "Trajectory" is 1, its mask 2.
// Reordering changes the meaning of stored areas and masks.
constexpr std::string_view AreaNames[] = {"Walkable", "Trajectory", "Ai"};

// How far a path's or ray's end, or an agent, may be from the surface and still count as on it.
constexpr float SnapDistance = 1;
// At 60 frames a second that is 12 degrees a frame, so a half turn takes a quarter of a second.
constexpr float SlowestTurn = 720;  // degrees a second

}  // namespace

class Navigation {
 public:
  static Navigation& Current() { return Application::Current().Module<Navigation>(); }

  Navigation() {
    (void)Application::Current().OnStep(FrameStep::Navigation, [this] { Step(); });
  }

  // A polygon number means something only in the data it came from, so the two travel together,
  // and the pointer keeps that data alive.
  struct Hit {
    std::shared_ptr<NavMeshData> surface;
    NavMeshData::Place place;
  };
  // Each find narrows the search for the surfaces after it: with one at 0.4, the next is asked
  // within 0.4 and must be strictly nearer. On a tie the surface enabled first wins.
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

  // Compares identity, not content. Null is never current, nor is data whose surface was rebuilt
  // or disabled.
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
    // Raised before any request is taken up, so what the handlers change still enters the builds
    // started below. A request that waits behind a running build raises it again each frame.
    if (std::ranges::any_of(surfaces, &NavMeshSurface::_updateRequested)) onPreUpdate.Raise();
    for (NavMeshSurface* surface : surfaces) Guarded([&] { Update(*surface); });
    // After the surfaces, so that agents meet data finished in this frame at once.
    for (NavMeshAgent* agent : agents) agent->Move(Time::Delta());
  }
};

size_t NavMeshPath::CopyCorners(std::span<Vector3> corners) const {
  const size_t count = std::min(corners.size(), _corners.size());
  std::copy_n(_corners.begin(), count, corners.begin());
  return count;
}

// Empty corners are what HasPath takes for having no path.
void NavMeshPath::ClearCorners() {
  _corners.clear();
  _status = NavMeshPathStatus::Invalid;
}

// Test for -1 before making a mask of it: MaskOf keeps the low five bits, so -1 would select bit
// 31.
int32_t NavMesh::AreaFromName(std::string_view name) {
  const auto found = std::ranges::find(AreaNames, name);
  return found == std::end(AreaNames) ? -1 : static_cast<int32_t>(found - std::begin(AreaNames));
}

// The point is left untouched when nothing is found.
bool NavMesh::SamplePosition(Vector3 source, float maxDistance, uint32_t areaMask, Vector3& point) {
  const auto hit = Navigation::Current().Nearest(source, maxDistance, areaMask);
  if (hit) point = hit->place.point;
  return hit.has_value();
}

// The end is sought only on the start's surface, so no path crosses from one surface to another.
// Clearing first leaves an empty, invalid path when either end has no ground within reach.
bool NavMesh::CalculatePath(Vector3 from, Vector3 to, uint32_t areaMask, NavMeshPath& path) {
  path.ClearCorners();
  const auto start = Navigation::Current().Nearest(from, SnapDistance, areaMask);
  const auto end = start ? start->surface->Nearest(to, SnapDistance, areaMask) : std::nullopt;
  return end && start->surface->FindPath(start->place, *end, areaMask, path);
}

// An end without ground counts as interrupted too. Only the horizontal offset of the end is
// judged: a target 0.3 outside the edge snaps back by 0.3 and returns true without a ray, while
// one 0.3 above the ground goes on to the ray.
bool NavMesh::Raycast(Vector3 from, Vector3 to, uint32_t areaMask) {
  const auto start = Navigation::Current().Nearest(from, SnapDistance, areaMask);
  const auto end = start ? start->surface->Nearest(to, SnapDistance, areaMask) : std::nullopt;
  // Beyond the edge there is no ground for the rest of the way.
  if (!end || Distance(Vector3{to.x, 0, to.z}, {end->point.x, 0, end->point.z}) > 0.01f)
    return true;
  return start->surface->IsInterrupted(start->place, *end, areaMask);
}

bool NavMesh::IsUpdating(uint32_t areaMask) {
  return std::ranges::any_of(Navigation::Current().surfaces, [&](const NavMeshSurface* surface) {
    return (MaskOf(surface->area) & areaMask) && surface->IsUpdating();
  });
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

// The future comes from std::async, so destroying one whose worker still runs blocks until that
// worker is done. A deferred one is dropped without running.
struct NavMeshSurface::Construction {
  std::future<std::shared_ptr<NavMeshData>> result;
};

// Defined here, where Construction is complete, because the unique_ptr to it must be able to
// delete it.
NavMeshSurface::NavMeshSurface() = default;
NavMeshSurface::~NavMeshSurface() = default;

void NavMeshSurface::OnEnabled() {
  Navigation::Current().surfaces.push_back(this);
}
// A build under way is not looked at again until the surface is back in the list.
void NavMeshSurface::OnDisabled() {
  std::erase(Navigation::Current().surfaces, this);
}

namespace {

// With all that concerns the surface now.
NavMeshBuilder BuilderFor(const NavMeshSurface& surface) {
  const Navigation& navigation = Navigation::Current();
  // Parts that wait for their destruction are still in the lists but must not shape new ground.
  const auto concerns = [&](const auto& part) {
    return (part.surfaces & NavMesh::MaskOf(surface.area)) && !part.IsDestroyPending();
  };
  NavMeshBuilder builder(surface);
  for (const NavMeshSource* source : navigation.sources) {
    if (concerns(*source)) builder.Add(*source);
  }
  for (const NavMeshModifierVolume* volume : navigation.volumes) {
    if (concerns(*volume)) builder.Add(*volume);
  }
  return builder;
}

}  // namespace

// Serves a waiting request as well. Resetting the construction waits for a running worker and
// discards its result, which would otherwise replace this newer data in a later step.
void NavMeshSurface::Build() {
  _updateRequested = false;
  _construction.reset();
  _data = BuilderFor(*this).Build();
}

void Navigation::Update(NavMeshSurface& surface) {
  auto& construction = surface._construction;
  // One build at a time: a request made meanwhile stays set and starts in a step after the running
  // one has been taken over.
  if (surface._updateRequested && !construction) {
    surface._updateRequested = false;
    // Deferred work is done when it is asked for, right below.
    const bool headless = Application::Current().Options().headless;
    construction = std::make_unique<NavMeshSurface::Construction>();
    // The capture is evaluated here, before the worker starts, so the lists of sources and volumes
    // are walked on this thread.
    construction->result = std::async(headless ? std::launch::deferred : std::launch::async,
                                      [builder = BuilderFor(surface)] { return builder.Build(); });
  }
  // Asks without waiting. Deferred work answers "deferred" rather than "timeout", so it passes on
  // and runs inside get().
  if (!construction ||
      construction->result.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) {
    return;
  }
  // Taken out first: if the build threw, get() throws it again here, and the surface keeps its old
  // data and is free for another request.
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

// Searches around _point. Without a hit the agent loses its surface but stays where it is; with
// one, it and its object snap to the ground.
bool NavMeshAgent::Attach(float maxDistance) {
  const auto hit = Navigation::Current().Nearest(_point, maxDistance, areaMask);
  _surface = hit ? hit->surface : nullptr;
  if (!hit) return false;
  _polygon = hit->place.polygon;
  _point = hit->place.point;
  Transform().Position(_point);
  return true;
}

// Point and object are set together, so the next Follow sees no foreign move. An inactive agent is
// placed too, but gets false.
bool NavMeshAgent::Warp(Vector3 position) {
  ResetPath();
  _velocity = _pace = {};
  _point = position;
  Transform().Position(position);
  return IsActive() && Attach(SnapDistance);
}

// The destination is kept even on failure, and the former path is gone either way. Move uses it to
// plan again on a rebuilt surface.
bool NavMeshAgent::SetDestination(Vector3 destination) {
  Follow();
  _destination = destination;
  _corner = 1;  // the first is where it stands
  return NavMesh::CalculatePath(_point, destination, areaMask, _path);
}

// Its object may have been put elsewhere without a warp.
void NavMeshAgent::Follow() {
  const Vector3 position = Transform().Position();
  // Attach and Move write _point to the object, so a difference means that other code has placed
  // it since. The path is kept.
  if (position == _point) return;
  _point = position;
  Attach(SnapDistance);
}

// From where it stands to the next corner, then leg by leg: 2 to the corner and a last leg of 4
// make 6. Without a path it is 0.
float NavMeshAgent::RemainingDistance() const {
  float distance = 0;
  Vector3 from = _point;
  for (size_t i = _corner; i < _path.Corners().size(); ++i) {
    distance += Distance(from, _path.Corners()[i]);
    from = _path.Corners()[i];
  }
  return distance;
}

// Braking evenly from v takes v² / 2a, hence the root. With acceleration 8 and speed 3.5 it begins
// 0.77 before the end; the floor of 0.35 keeps the last bit from taking forever.
float NavMeshAgent::PathSpeed(float speedBefore, float seconds) const {
  if (acceleration <= 0) return _speed;
  // Slows down for the end, but arrives.
  const float arriving = std::max(0.1f * _speed, std::sqrt(2 * acceleration * RemainingDistance()));
  return std::min({_speed, speedBefore + acceleration * seconds, arriving});
}

// The step to take instead, where something is in the way of this one.
Vector3 NavMeshAgent::Sidestep(Vector3 step) const {
  constexpr float Probe = 0.12f, Ahead = 0.4f;
  // Probes the surface only: a blocked step is replaced by an equally long one to the side, chosen
  // anew each frame until the way ahead is free.
  const float length = step.Magnitude();
  if (length < 1e-4f) return step;
  const Vector3 ahead = step / length, right{ahead.z, 0, -ahead.x};
  const NavMeshData::Place here{_polygon, _point, 0};
  const auto move = [&](const NavMeshData::Place& from, Vector3 way) {
    return _surface->Move(from, from.point + way, areaMask);
  };
  const Vector3 slid = move(here, ahead * Probe).point - _point;
  // Along a slanting edge it slides by itself.
  if (Dot(slid, ahead) > 0.5f * Probe) return step;
  const float drift = Dot(slid, right) / Probe;
  // Tries the nearer offsets first, both sides each: a sidestep of 0.5 gives 0.12, 0.24, 0.36 and
  // 0.48.
  for (float aside = Probe; aside <= sidestep; aside += Probe) {
    for (const float side : {1.0f, -1.0f}) {
      // Who steers to one side doesn't want to the other.
      if (drift * side < -0.3f) continue;
      const NavMeshData::Place beside = move(here, right * (side * aside));
      // Stopped by an edge before it got that far aside.
      if (Dot(beside.point - _point, right) * side < aside - 0.05f) continue;
      // At least 0.32 of the 0.4 ahead must be free there, or it is a mere notch.
      if (Dot(move(beside, ahead * Ahead).point - beside.point, ahead) < 0.8f * Ahead) continue;
      return right * (side * length);
    }
  }
  return step;
}

// The nearest ground on the new surface that the old one leads to, so that nobody slips through a
// wall.
std::optional<Vector3> NavMeshAgent::FindWayOntoSurface() const {
  constexpr int Directions = 16;
  constexpr float Step = 0.15f, Farthest = 3;
  const NavMeshData::Place here{_polygon, _point, 0};
  // Rings 0.15 apart around the agent, so the first hit is close to the nearest. The centre needs
  // one probe, the others 16, one every 22.5 degrees.
  for (float distance = 0; distance < Farthest; distance += Step) {
    for (int i = 0; i < (distance > 0 ? Directions : 1); ++i) {
      const float angle = 2 * Pi * static_cast<float>(i) / Directions;
      const Vector3 beside = _point + Vector3{std::cos(angle), 0, std::sin(angle)} * distance;
      const auto hit = Navigation::Current().Nearest(beside, Step, areaMask);
      if (!hit) continue;
      // Walks there on the old data, whose walls still stand. Ending within 0.15 of the ground
      // counts as reaching it.
      const Vector3 reached = _surface->Move(here, hit->place.point, areaMask).point;
      if (Distance(reached, hit->place.point) < Step) return hit->place.point;
    }
  }
  return std::nullopt;
}

// Rebuilt below its feet, perhaps with something new just there. False while that takes time.
bool NavMeshAgent::StepOntoSurface(float seconds) {
  constexpr float Slowest = 2, Anywhere = 1000;
  const std::optional<Vector3> ground = FindWayOntoSurface();
  // Attach drops the surface when it finds nothing, so the query before it lets the agent keep the
  // old one and try again next frame.
  if (!ground) {
    // Else it would stand there for good.
    return Navigation::Current().Nearest(_point, Anywhere, areaMask) && Attach(Anywhere);
  }
  const Vector3 from = _point;
  const Vector3 step = MoveTowards(from, *ground, std::max(_speed, Slowest) * seconds);
  if (step == *ground) {
    _point = step;
    return Attach(SnapDistance);
  }
  // Still on the old surface, to which _polygon belongs until Attach succeeds.
  const NavMeshData::Place place = _surface->Move({_polygon, from, 0}, step, areaMask);
  _polygon = place.polygon;
  _point = place.point;
  Transform().Position(_point);
  if (seconds > 0) _velocity = (_point - from) / seconds;
  return false;
}

void NavMeshAgent::Move(float seconds) {
  // Both are taken before any return below, so a wish lasts one frame and an agent that doesn't
  // move reports no velocity.
  const Vector3 wanted = std::exchange(_wanted, {});
  const float speedBefore = std::exchange(_velocity, {}).Magnitude();
  Follow();
  if (!_surface) return;
  if (!IsOnNavMesh()) {
    if (!StepOntoSurface(seconds)) return;
    // The corners were found on the old ground, so the way is planned again from here.
    if (HasPath()) SetDestination(_destination);
  }
  if (seconds <= 0) return;

  _pace = acceleration > 0 ? MoveTowards(_pace, wanted, acceleration * seconds) : wanted;
  const Vector3 step = _pace * seconds;
  Vector3 target = _point + (sidestep > 0 && !HasPath() ? Sidestep(step) : step);
  if (HasPath()) {
    // What is left of the frame's way after a corner goes into the next leg: with 0.5 to go and a
    // corner at 0.2, it walks 0.3 beyond it. Otherwise it would halt briefly at each corner.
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
  // The surface has the last word on the target. Velocity is taken from the way really made, so
  // against an edge it drops, and the next path speed builds up from there.
  const NavMeshData::Place place = _surface->Move({_polygon, _point, 0}, target, areaMask);
  _velocity = (place.point - _point) / seconds;
  _polygon = place.polygon;
  _point = place.point;
  Transform().Position(_point);

  const Vector3 heading{_velocity.x, 0, _velocity.z};
  // Slopes don't tilt the agent, and below 0.01 units a second it keeps its rotation, as so short
  // a heading says little.
  if (_updateRotation && heading.SqrMagnitude() > 1e-4f) {
    Transform().Rotation(RotateTowards(Transform().Rotation(), Quaternion::LookRotation(heading),
                                       SlowestTurn * seconds));
  }
}

}  // namespace engine
