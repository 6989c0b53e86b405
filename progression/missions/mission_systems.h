// The chain of missions: one at a time, each shown until it is complete, then replaced by the next.
#pragma once

#include "runtime/contexts/mission_context.h"
#include "runtime/core/countdown_system.h"
#include "runtime/ecs/reactive_system.h"
#include "world/location/location_view.h"

namespace config {
class IMissionsBase;
}
namespace ecs {
class MarkerContext;
}

namespace progression {

class IMissionFactory;
class IMissionViewController;

class StartMissionSystem final : public ecs::IInitializeSystem {
 public:
  StartMissionSystem(ecs::MissionContext& missions, const config::IMissionsBase& missionsBase,
                     world::ILocationViewHolder& location)
      : _missions(missions), _missionsBase(missionsBase), _location(location) {}
  void Initialize() override;

 private:
  ecs::MissionContext& _missions;
  const config::IMissionsBase& _missionsBase;
  world::ILocationViewHolder& _location;
};

// The last mission of the chain stays, complete.
class DestroyAfterSecondsMissionSystem final
    : public core::ACountdownSystem<ecs::MissionEntity, ecs::DestroyAfterSecondsComponent> {
 public:
  DestroyAfterSecondsMissionSystem(ecs::MissionContext& missions, core::ITimeProvider& timeProvider,
                                   const config::IMissionsBase& missionsBase,
                                   world::ILocationViewHolder& location,
                                   IMissionViewController* missionView)
      : ACountdownSystem(missions, timeProvider, ecs::MissionComponentsLookup::DestroyAfterSeconds),
        _missions(missions),
        _missionsBase(missionsBase),
        _location(location),
        _missionView(missionView) {}

 private:
  void OnCountdownElapsed(const ecs::DestroyAfterSecondsComponent&,
                          ecs::MissionEntity& mission) override;

  ecs::MissionContext& _missions;
  const config::IMissionsBase& _missionsBase;
  world::ILocationViewHolder& _location;
  IMissionViewController* _missionView;
};

class ConfigureMissionSystem final : public ecs::ReactiveSystem<ecs::MissionEntity> {
 public:
  ConfigureMissionSystem(ecs::MissionContext& missions, const config::IMissionsBase& missionsBase,
                         IMissionFactory& missionFactory, world::ILocationViewHolder& location)
      : ReactiveSystem(missions, {ecs::MissionMatcher::Current().Added()}),
        _missionsBase(missionsBase),
        _missionFactory(missionFactory),
        _location(location) {}

 private:
  bool Filter(ecs::MissionEntity& mission) override {
    return ReactiveSystem::Filter(mission) && !mission.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::MissionEntity>& entities) override;

  const config::IMissionsBase& _missionsBase;
  IMissionFactory& _missionFactory;
  world::ILocationViewHolder& _location;
};

// The world may need some frames until it has everything. A mission that fails for a second is
// passed over.
class InitializeMissionSystem final : public ecs::IUpdateSystem {
 public:
  InitializeMissionSystem(ecs::MissionContext& missions, core::ITimeProvider& timeProvider)
      : _configured(missions.GetGroup(ecs::MissionMatcher::Mission())),
        _timeProvider(timeProvider) {}
  void Update() override;

 private:
  void OnError(ecs::MissionEntity& mission, const std::string& message);

  ecs::Group<ecs::MissionEntity>& _configured;
  core::ITimeProvider& _timeProvider;
};

class InitUiMissionSystem final : public ecs::IUpdateSystem {
 public:
  InitUiMissionSystem(ecs::MissionContext& missions, IMissionViewController* missionView)
      : _missions(missions),
        _configured(missions.GetGroup(ecs::MissionMatcher::Mission())),
        _missionView(missionView) {}
  void Update() override;

 private:
  ecs::MissionContext& _missions;
  ecs::Group<ecs::MissionEntity>& _configured;
  IMissionViewController* _missionView;
};

class ExecuteMissionSystem final : public ecs::IUpdateSystem {
 public:
  explicit ExecuteMissionSystem(ecs::MissionContext& missions)
      : _configured(missions.GetGroup(ecs::MissionMatcher::Mission())) {}
  void Update() override;

 private:
  ecs::Group<ecs::MissionEntity>& _configured;
};

// One sign for each target.
class TargetIndicatorMissionSystem final : public ecs::ReactiveSystem<ecs::MissionEntity> {
 public:
  TargetIndicatorMissionSystem(ecs::MissionContext& missions, ecs::MarkerContext& markers)
      : ReactiveSystem(missions, {ecs::MissionMatcher::TargetTransform().AddedOrRemoved()}),
        _markers(markers) {}

 private:
  void Execute(const ecs::Entities<ecs::MissionEntity>& entities) override;

  ecs::MarkerContext& _markers;
};

class ShowIndicatorMissionSystem final : public ecs::ReactiveSystem<ecs::MissionEntity> {
 public:
  ShowIndicatorMissionSystem(ecs::MissionContext& missions, ecs::MarkerContext& markers)
      : ReactiveSystem(missions, {ecs::MissionMatcher::Indicator().Added(),
                                  ecs::MissionMatcher::ShowIndicator().AddedOrRemoved()}),
        _markers(markers) {}

 private:
  bool Filter(ecs::MissionEntity& mission) override {
    return mission.HasIndicator() && !mission.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::MissionEntity>& entities) override;

  ecs::MarkerContext& _markers;
};

class CompleteMissionSystem final : public ecs::ReactiveSystem<ecs::MissionEntity> {
 public:
  CompleteMissionSystem(ecs::MissionContext& missions, IMissionViewController* missionView)
      : ReactiveSystem(missions, {ecs::MissionMatcher::Complete().Added()}),
        _missionView(missionView) {}

 private:
  void Execute(const ecs::Entities<ecs::MissionEntity>& entities) override;

  IMissionViewController* _missionView;
};

}  // namespace progression
