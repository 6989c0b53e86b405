// The chain of missions: one at a time, each shown until it is complete, then replaced by the next.
//
//   ConfigureMissionSystem    gives it what its row of the table says
//   InitializeMissionSystem   finds its target in the level, then its panel opens
//   ExecuteMissionSystem      looks in every frame how far it is, until it is Complete
//   CompleteMissionSystem     closes the panel; its clip's length becomes DestroyAfterSeconds
//   DestroyAfterSeconds...    makes the next one when that time is over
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

namespace services {
class IRemoteLogger;
class ISessionRecordingService;
}  // namespace services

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

class ConfigureMissionSystem final : public ecs::ReactiveSystem<ecs::MissionEntity>,
                                     public ecs::IInitializeSystem,
                                     public ecs::ITearDownSystem {
 public:
  ConfigureMissionSystem(ecs::MissionContext& missions, const config::IMissionsBase& missionsBase,
                         IMissionFactory& missionFactory, services::IRemoteLogger& remoteLogger,
                         services::ISessionRecordingService& sessionRecordingService,
                         world::ILocationViewHolder& location)
      : ReactiveSystem(missions, {ecs::MissionMatcher::Current().Added()}),
        _missionsBase(missionsBase),
        _missionFactory(missionFactory),
        _remoteLogger(remoteLogger),
        _sessionRecordingService(sessionRecordingService),
        _location(location) {}

  // The remote log tells which mission was played.
  void Initialize() override;
  void TearDown() override;

 private:
  bool Filter(ecs::MissionEntity& mission) override {
    return ReactiveSystem::Filter(mission) && !mission.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::MissionEntity>& entities) override;

  const config::IMissionsBase& _missionsBase;
  IMissionFactory& _missionFactory;
  services::IRemoteLogger& _remoteLogger;
  services::ISessionRecordingService& _sessionRecordingService;
  world::ILocationViewHolder& _location;
  // The log may outlive this.
  std::shared_ptr<std::string> _missionLevel = std::make_shared<std::string>();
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
