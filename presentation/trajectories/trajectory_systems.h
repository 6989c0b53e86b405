// Find the player's way to the goal of his mission, again in every frame.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/contexts/trajectory_context.h"
#include "runtime/ecs/reactive_system.h"

namespace ecs {
class MissionContext;
}
namespace world {
class ILocationViewHolder;
}

namespace presentation {

ecs::TrajectoryEntity& CreateTrajectory(ecs::TrajectoryContext& context, core::Uid ownerUid);

// The contexts and the view holder are kept by reference, so they must outlive this system.
class TrajectoryInitializeSystem final : public ecs::IInitializeSystem {
 public:
  // Only stores the holder and asks it for nothing yet, so the location need not exist until
  // Initialize runs.
  TrajectoryInitializeSystem(ecs::TrajectoryContext& trajectories, ecs::GameContext& game,
                             world::ILocationViewHolder& locationViewHolder)
      : _trajectories(trajectories), _game(game), _locationViewHolder(locationViewHolder) {}
  void Initialize() override;

 private:
  ecs::TrajectoryContext& _trajectories;
  ecs::GameContext& _game;
  world::ILocationViewHolder& _locationViewHolder;
};

// The way leads where the mission's marker points.
class ReplaceTargetTrajectorySystem final : public ecs::ReactiveSystem<ecs::MarkerEntity> {
 public:
  // A marker is collected once it has both TargetTransform and Owner, whichever of the two came
  // last. Only Added is watched, so losing either of them does not wake this system.
  ReplaceTargetTrajectorySystem(ecs::MissionContext& missions, ecs::MarkerContext& markers,
                                ecs::TrajectoryContext& trajectories, ecs::GameContext& game)
      : ReactiveSystem(markers, {ecs::MarkerMatcher::AllOf(ecs::MarkerMatcher::TargetTransform(),
                                                           ecs::MarkerMatcher::Owner())
                                     .Added()}),
        _missions(missions),
        _trajectories(trajectories),
        _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::MarkerEntity>& markers) override;

  ecs::MissionContext& _missions;
  ecs::TrajectoryContext& _trajectories;
  ecs::GameContext& _game;
};

// After the markers have been placed: `Visible` means that the goal is not in sight.
class TrajectoryUpdateSystem final : public ecs::ILateUpdateSystem {
 public:
  // A trajectory without a target, or one already marked Destroyed, stays out of the group, so
  // LateUpdate need not test for either.
  TrajectoryUpdateSystem(ecs::TrajectoryContext& trajectories, ecs::MarkerContext& markers,
                         ecs::GameContext& game)
      : _group(trajectories.GetGroup(
            ecs::TrajectoryMatcher::AllOf(ecs::TrajectoryMatcher::TargetTransform())
                .NoneOf(ecs::TrajectoryMatcher::Destroyed()))),
        _markers(markers),
        _game(game) {}
  void LateUpdate() override;

 private:
  // Belongs to the trajectory context, which has to live as long as this system.
  ecs::Group<ecs::TrajectoryEntity>& _group;
  ecs::MarkerContext& _markers;
  ecs::GameContext& _game;
};

// Works only when the flag changes, unlike TrajectoryUpdateSystem, which runs in every frame.
class VisibleTrajectorySystem final : public ecs::ReactiveSystem<ecs::TrajectoryEntity> {
 public:
  // Both directions are watched, since a way that disappears needs handling as much as one that
  // appears.
  explicit VisibleTrajectorySystem(ecs::TrajectoryContext& trajectories)
      : ReactiveSystem(trajectories, {ecs::TrajectoryMatcher::Visible().AddedOrRemoved()}) {}

 private:
  // The list mixes trajectories that gained the flag with those that lost it, so the flag itself
  // must be read for each one.
  void Execute(const ecs::Entities<ecs::TrajectoryEntity>& trajectories) override;
};

}  // namespace presentation
