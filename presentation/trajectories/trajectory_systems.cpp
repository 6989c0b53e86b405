/*
 * Leads the player to the target of his mission. Each arrow in the location gets a trajectory
 * entity that he owns; new markers give it a target, and every LateUpdate recalculates its path
 * and its Visible flag. The path object is created once and refilled in place, so its listener is
 * called by hand. A separate system passes changes of the flag on to the arrow's listeners.
 */
#include "presentation/trajectories/trajectory_systems.h"

#include <algorithm>

#include "engine/transform.h"
#include "foundation/nav_mesh_utility.h"
#include "presentation/trajectories/trajectory_ep.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/core/uid_generator.h"
#include "runtime/di/binding.h"
#include "world/location/location_view.h"

namespace presentation {

using ecs::TrajectoryEntity;

namespace {

// The way leads through junk, as that can be broken, but not by everybody at any time. Who can walk
// around it is led around it.
void AvoidObstacles(engine::NavMeshPath& way) {
  const auto& corners = way.Corners();
  if (corners.size() < 2) return;
  // What he goes for may be solid itself.
  constexpr float Reach = 1.2f;
  const engine::Vector3 end = corners.back(), back = corners[corners.size() - 2] - end;
  // Stops 1.2 units short of the end, measured back along the last leg. A leg of 4 gives the
  // factor 0.3; one of 0.8 would give 1.5 and is held at 1, which is the corner before.
  const engine::Vector3 goal = end + back * std::min(Reach / back.Magnitude(), 1.0f);
  // Just the leg ahead of him is tested, as the path is made anew each frame. If it is the last
  // one, it ends at the goal, so that a solid target doesn't count as an obstacle.
  const engine::Vector3 next = corners.size() > 2 ? corners[1] : goal;
  const uint32_t ground = foundation::NavMeshAreas::WalkableMask();
  // Nothing is hit on plain ground, so the way can stay as it is.
  if (!engine::NavMesh::Raycast(corners[0], next, ground)) return;
  static engine::NavMeshPath detour;  // kept for its memory
  const bool isThere = engine::NavMesh::CalculatePath(corners[0], goal, ground, detour) &&
                       detour.Status() == engine::NavMeshPathStatus::Complete;
  // The nearest ground may be behind a wall.
  if (isThere && !engine::NavMesh::Raycast(detour.Corners().back(), goal,
                                           foundation::NavMeshAreas::TrajectoryMask())) {
    // A swap rather than a copy: the old corners go into detour, whose memory serves the next
    // call. The new way ends near the goal, short of the target itself.
    std::swap(way, detour);
  }
}

}  // namespace

// The trajectory has no target yet. TargetTransform and MissionIndicatorUid come with the first
// marker of a mission.
ecs::TrajectoryEntity& CreateTrajectory(ecs::TrajectoryContext& context, core::Uid ownerUid) {
  TrajectoryEntity& trajectory = context.CreateEntity();
  trajectory.AddUid(core::UidGenerator::Next());
  trajectory.AddOwner(ownerUid);
  trajectory.AddNavMeshPath(std::make_shared<engine::NavMeshPath>());
  return trajectory;
}

void TrajectoryInitializeSystem::Initialize() {
  const ecs::GameEntity* player = _game.PlayerEntity();
  // Without a player here the arrows stay unlinked, as there is no owner to give them.
  if (!player) return;
  for (TrajectoryEp* arrow : _locationViewHolder.Value()->All<TrajectoryEp>()) {
    arrow->Link(CreateTrajectory(_trajectories, player->Uid()->Value));
  }
}

void ReplaceTargetTrajectorySystem::Execute(const ecs::Entities<ecs::MarkerEntity>& markers) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player) return;
  const auto trajectories = GetEntitiesWithOwner(_trajectories, player->Uid()->Value);
  for (const ecs::MarkerEntity& marker : markers) {
    // A marker's owner is its mission. Markers of anything else, or of a mission without an
    // indicator, leave the target as it was.
    const ecs::MissionEntity* mission = GetEntityWithUid(_missions, marker.Owner()->Uid);
    if (!mission || !mission->HasIndicator()) continue;
    // All his trajectories get the same target. If several markers qualify in one run, the last
    // one wins.
    for (TrajectoryEntity& trajectory : trajectories) {
      trajectory.ReplaceTargetTransform(marker.TargetTransform()->Value);
      trajectory.ReplaceMissionIndicatorUid(mission->Indicator()->Uid);
    }
  }
}

void TrajectoryUpdateSystem::LateUpdate() {
  constexpr float StopDistance = 3;
  if (_group.Count() == 0) return;
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player || !player->HasNavMeshAgent()) return;
  const uint32_t mask = foundation::NavMeshAreas::TrajectoryMask();
  for (TrajectoryEntity& trajectory : _group.GetEntities()) {
    const engine::Ref<engine::Transform>& target = trajectory.TargetTransform()->Value;
    const ecs::MarkerEntity* marker =
        GetEntityWithUid(_markers, trajectory.MissionIndicatorUid()->Value);
    const auto& path = trajectory.NavMeshPath()->Value;
    // Without a marker the mission is done, and there may be no next one.
    const bool leads = target && marker;
    // It lies at his feet.
    trajectory.IsVisible(leads && player->IsVisible() && !marker->IsOnScreen());
    // The path starts from the player's agent and is cut by StopDistance, so he gets no way to a
    // target he has all but reached.
    if (leads) {
      foundation::CalculatePath(*player->NavMeshAgent()->Value, target->Position(), *path,
                                StopDistance, mask);
      AvoidObstacles(*path);
    } else {
      // Still announced below: the arrow hides on a path without corners.
      path->ClearCorners();
    }
    // The component keeps the same pointer, so nobody would learn of the new corners without this
    // call.
    if (trajectory.HasNavMeshPathListener()) {
      trajectory.NavMeshPathListener()->Invoke(trajectory, path);
    }
  }
}

// Goes by the flag as it is now, so it serves both its setting and its removal.
void VisibleTrajectorySystem::Execute(const ecs::Entities<TrajectoryEntity>& trajectories) {
  for (TrajectoryEntity& trajectory : trajectories) {
    if (trajectory.IsVisible()) {
      if (trajectory.HasTrajectoryVisibleListener()) {
        trajectory.TrajectoryVisibleListener()->Invoke(trajectory);
      }
    } else if (trajectory.HasTrajectoryVisibleRemovedListener()) {
      trajectory.TrajectoryVisibleRemovedListener()->Invoke(trajectory);
    }
  }
}

BOUND_AS(TrajectoryInitializeSystem, ecs::ISystem)
BOUND_AS(ReplaceTargetTrajectorySystem, ecs::ISystem)
BOUND_AS(TrajectoryUpdateSystem, ecs::ISystem)
BOUND_AS(VisibleTrajectorySystem, ecs::ISystem)

}  // namespace presentation
