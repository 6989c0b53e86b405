// Where characters can walk: surfaces built from a level's ground, questions about them, and the
// agents that move on them.
//
// Ground belongs to a named area ("Walkable", "Trajectory", "Ai"); a mask holds one bit per area.
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/events.h"
#include "engine/math.h"
#include "engine/scene_object.h"

namespace engine {

class Mesh;
class NavMeshData;
class Navigation;

enum class NavMeshPathStatus : uint8_t { Complete = 0, Partial = 1, Invalid = 2 };

// Filled by NavMesh::CalculatePath, again and again if one likes.
class NavMeshPath {
 public:
  NavMeshPathStatus Status() const { return _status; }
  const std::vector<Vector3>& Corners() const { return _corners; }
  // As many as fit; tells how many.
  size_t CopyCorners(std::span<Vector3> corners) const;
  void ClearCorners();

 private:
  friend class NavMeshData;
  std::vector<Vector3> _corners;
  NavMeshPathStatus _status = NavMeshPathStatus::Invalid;
};

// Asks the surfaces that hold an area of the mask.
struct NavMesh {
  static constexpr uint32_t AllAreas = 0xffffffff;

  // -1 for an unknown name.
  static int32_t AreaFromName(std::string_view name);
  static constexpr uint32_t MaskOf(int32_t area) { return 1u << (area & 31); }

  // The closest point of the surface, if it is that near.
  static bool SamplePosition(Vector3 source, float maxDistance, uint32_t areaMask, Vector3& point);
  // True for a partial path too; its status tells.
  static bool CalculatePath(Vector3 from, Vector3 to, uint32_t areaMask, NavMeshPath& path);
  // True when the straight way along the surface is interrupted.
  static bool Raycast(Vector3 from, Vector3 to, uint32_t areaMask);
  // Whether a surface of the mask will soon be another one.
  static bool IsUpdating(uint32_t areaMask);
  // Comes before surfaces are rebuilt in a frame.
  static Signal<>& OnPreUpdate();
};

// Something to build surfaces from: a mesh or, without one, a box. An obstacle keeps everyone out
// of its outline.
class NavMeshSource : public Component {
 public:
  bool isObstacle = false;
  Vector3 center;
  Vector3 size{1, 1, 1};
  std::shared_ptr<const Mesh> mesh;
  // Which surfaces it concerns, by their areas.
  uint32_t surfaces = NavMesh::AllAreas;

  void OnEnabled() override;
  void OnDisabled() override;
};

// Gives the ground inside its box another area, or none. Counts from the next build on, while
// enabled.
class NavMeshModifierVolume : public Component {
 public:
  static constexpr int32_t NotWalkable = -1;

  Vector3 center;
  Vector3 size{1, 1, 1};
  int32_t area = NotWalkable;
  uint32_t surfaces = NavMesh::AllAreas;

  void OnEnabled() override;
  void OnDisabled() override;
};

struct NavMeshSettings {
  int32_t area = 0;
  // Who walks here.
  float agentRadius = 0.3f;
  float agentHeight = 1.8f;
  float maxClimb = 0.35f;
  float maxSlope = 45;
  // Finer is slower: building takes time by the square.
  float cellSize = 0.15f;
  // Nobody is to be shut in: what no way leads to from here is no ground. Without ground near it,
  // or without an entrance, all of it counts.
  std::optional<Vector3> entrance;
};

class NavMeshSurface : public Component, public NavMeshSettings {
 public:
  NavMeshSurface();
  ~NavMeshSurface() override;

  // Done on return.
  void Build();
  // Starts once, before agents move next, from what is there then. The old surface holds until it
  // is done: in the same frame without a display, else when a worker has it ready.
  void RequestUpdate() { _updateRequested = true; }
  bool IsUpdating() const { return _updateRequested || _construction; }

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class Navigation;
  friend class NavMeshAgent;
  std::shared_ptr<NavMeshData> _data;
  struct Construction;
  std::unique_ptr<Construction> _construction;  // while under way
  bool _updateRequested = false;
};

// Moves its object over the surface, after the update hooks of each frame. Off the surface it
// stands still until warped. When its ground goes it walks to the nearest.
class NavMeshAgent : public Component {
 public:
  uint32_t areaMask = NavMesh::MaskOf(0);
  // How fast it gains and loses speed, each second. 0: at once.
  float acceleration = 0;
  // Steered against an edge, it slips around the edge's end if that is this near.
  float sidestep = 0;

  bool IsOnNavMesh() const;
  float Speed() const { return _speed; }
  void Speed(float speed) { _speed = speed; }
  // As it really moved last.
  Vector3 Velocity() const { return _velocity; }
  // For this frame only: who stops asking stops walking.
  void Velocity(Vector3 velocity) { _wanted = velocity; }
  // False when there is no surface near; then it stands there, off the surface.
  bool Warp(Vector3 position);
  // Whether it looks where it goes.
  bool UpdateRotation() const { return _updateRotation; }
  void UpdateRotation(bool update) { _updateRotation = update; }

  // Walks there at its speed. False when no way leads even closer.
  bool SetDestination(Vector3 destination);
  void ResetPath() { _path.ClearCorners(); }
  bool HasPath() const { return !_path.Corners().empty(); }
  // Ways are found at once.
  bool PathPending() const { return false; }
  float RemainingDistance() const;

  void OnEnabled() override;
  void OnDisabled() override;

 private:
  friend class Navigation;
  bool Attach(float maxDistance);
  void Follow();
  void Move(float seconds);
  std::optional<Vector3> FindWayOntoSurface() const;
  bool StepOntoSurface(float seconds);
  Vector3 Sidestep(Vector3 step) const;
  float PathSpeed(float speedBefore, float seconds) const;

  std::shared_ptr<NavMeshData> _surface;  // as it was when last attached
  uint64_t _polygon = 0;
  Vector3 _point, _wanted, _velocity, _destination;
  Vector3 _pace;  // what it has gathered towards the wanted velocity
  NavMeshPath _path;
  size_t _corner = 0;
  float _speed = 3.5f;
  bool _updateRotation = true;
};

}  // namespace engine
