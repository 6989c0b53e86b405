/*
 * These systems carry a mission entity from its creation to its replacement and talk to each other
 * through its components and flags. Becoming current triggers configuration, a Mission component
 * lets the per-frame systems work on it, and the Complete flag triggers the clean-up, whose
 * countdown creates the next index. Completion is the single way forward, so a mission that cannot
 * be configured or initialized is completed as well. The view controller may be null, and the
 * chain then runs without a panel.
 */
#include "progression/missions/mission_systems.h"

#include "config/missions_base.h"
#include "engine/log.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "progression/missions/mission.h"
#include "progression/missions/mission_factory.h"
#include "progression/missions/mission_operations.h"
#include "progression/missions/mission_view_controller.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/di/binding.h"
#include "runtime/ecs/entity_ref.h"
#include "services/analytic_events.h"
#include "services/remote_logger.h"
#include "services/session_recording_service.h"
#include "world/location/story_end_view.h"
#include "world/markers.h"

namespace progression {

using ecs::MissionEntity;

void StartMissionSystem::Initialize() {
  // A current mission that exists already goes on, and the chain does not start over.
  if (_missions.IsCurrent()) return;
  if (_missionsBase.HasMissionIndex(_location.Value()->locationName, 0)) {
    CreateMission(_missions, 0);
  }
}

void DestroyAfterSecondsMissionSystem::OnCountdownElapsed(const ecs::DestroyAfterSecondsComponent&,
                                                          MissionEntity& mission) {
  if (_missionView) _missionView->HideMission();
  const int next = mission.Index()->Value + 1;
  if (!_missionsBase.HasMissionIndex(_location.Value()->locationName, next)) {
    mission.IsTutorialComplete(true);  // which else nobody would end
    for (auto* view : _location.Value()->All<world::IStoryEndView>()) {
      // The last mission stays current, so this can be reached with the celebration already seen.
      // The flag is set by the callback and not here, so a celebration that was cut short is shown
      // again.
      if (mission.IsCelebrated()) {
        view->ShowWhatIsLeft();
      } else {
        // The callback may run after the entity is gone, so it holds an EntityRef and checks it.
        view->Celebrate([last = ecs::EntityRef(mission)] {
          if (MissionEntity* seen = last.Get()) seen->IsCelebrated(true);
        });
      }
    }
    return;
  }
  // The old mission gives up the flag before CreateMission sets it on the next one.
  mission.IsCurrent(false);
  mission.IsDestroyed(true);
  CreateMission(_missions, next);
}

namespace {

constexpr const char* MissionField = "missionLevel";

}  // namespace

void ConfigureMissionSystem::Initialize() {
  // The function shares the string and reads it when it is called, so Execute only has to change
  // the text.
  _remoteLogger.AddCustomProperty(MissionField, [level = _missionLevel] { return *level; });
}

void ConfigureMissionSystem::TearDown() {
  _remoteLogger.RemoveCustomProperty(MissionField);
}

void ConfigureMissionSystem::Execute(const ecs::Entities<MissionEntity>& entities) {
  const std::string& locationName = _location.Value()->locationName;
  for (MissionEntity& mission : entities) {
    const int index = mission.Index()->Value;
    const config::MissionVo* missionVo = _missionsBase.TryGetDataByIndex(locationName, index);
    if (!missionVo) continue;
    // Session recording and the remote log get the index counted from 0, analytics the number
    // counted from 1: index 4 is 5 there.
    _sessionRecordingService.TriggerMission(index);
    *_missionLevel = engine::ToText(index);
    // A loaded mission does not report its start again.
    if (!mission.IsLoaded()) {
      services::AnalyticEvents::LevelStart(missionVo->name, GetMissionNumber(mission));
    }
    engine::Log(engine::Format("[ConfigureMissionSystem] Init mission: '{0}'", missionVo->name));
    mission.AddType(missionVo->missionType);
    mission.AddData(std::make_shared<const config::MissionVo>(*missionVo));
    mission.AddProgressText("");
    mission.AddCaption(missionVo->captionTemplate);
    mission.AddIcon(_missionsBase.GetIcon(locationName, index));
    try {
      std::shared_ptr<IMission> kind = _missionFactory.Create(missionVo->missionType);
      if (!kind) throw std::invalid_argument("No such kind");
      kind->Configure(mission);
      // The component is added only after Configure has succeeded, so the systems that work on the
      // group of configured missions do not meet a half-prepared one.
      mission.AddMission(kind);
    } catch (const std::logic_error& error) {
      // A mistake in the tables must not stop the story.
      engine::LogError(engine::Format("[ConfigureMissionSystem] Mission '{0}' with type '{1}': {2}",
                                      missionVo->name, missionVo->missionType, error.what()));
      // The mission has no Mission component here, which is why CompleteMissionSystem checks for
      // one.
      mission.IsComplete(true);
    }
  }
}

void InitializeMissionSystem::Update() {
  for (MissionEntity& mission : _configured.GetEntities()) {
    if (mission.IsInitialized() || mission.IsComplete() || mission.IsDestroyed()) continue;
    try {
      mission.Mission()->Value->Initialize();
      // When Initialize throws, this is skipped and the next frame tries again. An error kept from
      // earlier frames is dropped on success, or completion would log it.
      mission.IsInitialized(true);
      mission.TryRemoveInitializationError();
    } catch (const MissionInitializationException& error) {
      OnError(mission, error.what());
    }
  }
}

void InitializeMissionSystem::OnError(MissionEntity& mission, const std::string& message) {
  constexpr float TimeoutS = 1;
  constexpr int MinRetries = 2;
  const float deltaTime = _timeProvider.DeltaTime();
  // The first failure is only noted, however long the frame was, so there is at least one more
  // try.
  if (!mission.HasInitializationError()) {
    mission.AddInitializationError(deltaTime, 1, message);
    return;
  }
  // In place: listeners hear of the first failure only.
  auto error = mission.InitializationError();
  error->ElapsedS += deltaTime;
  ++error->Retries;
  error->Message = message;
  // With frames of 0.25 s the fourth failure reaches 1 s and completes the mission. The error
  // component stays, and CompleteMissionSystem logs its message.
  if (error->ElapsedS >= TimeoutS && error->Retries >= MinRetries) mission.IsComplete(true);
}

void InitUiMissionSystem::Update() {
  // One panel is open at a time; CompleteMissionSystem clears the flag. A mission that was
  // completed during Initialize gets no panel.
  if (_missions.IsShowUi()) return;
  for (MissionEntity& mission : _configured.GetEntities()) {
    if (!mission.IsInitialized() || mission.IsComplete() || mission.IsDestroyed()) continue;
    mission.IsShowUi(true);
    if (_missionView) _missionView->Init(mission);
    return;
  }
}

void ExecuteMissionSystem::Update() {
  for (MissionEntity& mission : _configured.GetEntities()) {
    if (mission.IsInitialized() && !mission.IsComplete()) mission.Mission()->Value->Execute();
  }
}

void TargetIndicatorMissionSystem::Execute(const ecs::Entities<MissionEntity>& entities) {
  for (MissionEntity& mission : entities) {
    // The old marker goes first in any case. If the target was removed, nothing replaces it, and
    // that is how TryRemoveTarget clears the sign.
    if (mission.HasIndicator()) {
      if (auto* marker = GetEntityWithUid(_markers, mission.Indicator()->Uid)) {
        marker->IsDestroyed(true);
      }
      mission.RemoveIndicator();
    }
    if (!mission.HasTargetTransform() || !mission.TargetTransform()->Value) continue;
    const ecs::MarkerEntity& marker =
        world::CreateIndicator(_markers, *mission.TargetTransform()->Value, mission.Uid()->Value);
    mission.AddIndicator(marker.Uid()->Value);
  }
}

void ShowIndicatorMissionSystem::Execute(const ecs::Entities<MissionEntity>& entities) {
  for (const MissionEntity& mission : entities) {
    // A new indicator triggers this too, so its marker takes over the current flag even if that
    // has not changed.
    if (auto* marker = GetEntityWithUid(_markers, mission.Indicator()->Uid)) {
      marker->IsVisible(mission.IsShowIndicator());
    }
  }
}

void CompleteMissionSystem::Execute(const ecs::Entities<MissionEntity>& entities) {
  for (MissionEntity& mission : entities) {
    TryRemoveTarget(mission);
    // AMission drops its subscriptions here, so events no longer reach a finished mission.
    if (mission.HasMission()) mission.Mission()->Value->OnComplete();
    if (mission.HasData()) {
      const std::string& name = mission.Data()->Value->name;
      services::AnalyticEvents::LevelComplete(name, GetMissionNumber(mission));
      if (mission.HasInitializationError()) {
        engine::LogError(
            engine::Format("[CompleteMissionSystem] Complete mission '{0}' with error: {1}", name,
                           mission.InitializationError()->Message));
      }
    }
    if (mission.IsShowUi()) {
      if (_missionView) _missionView->Complete(mission);
      mission.IsShowUi(false);
      media::KelmAudio::Play(media::AudioLayers::SFX, media::AudioNames::MISSION_COMPLETE);
    }
    // The countdown is what brings the next mission. If closing the panel has set no time, or
    // there was no panel, 0 keeps the chain moving.
    if (!mission.HasDestroyAfterSeconds()) mission.AddDestroyAfterSeconds(0);
  }
}

BOUND_AS(StartMissionSystem, ecs::ISystem)
BOUND_AS(DestroyAfterSecondsMissionSystem, ecs::ISystem)
BOUND_AS(ConfigureMissionSystem, ecs::ISystem)
BOUND_AS(InitializeMissionSystem, ecs::ISystem)
BOUND_AS(InitUiMissionSystem, ecs::ISystem)
BOUND_AS(ExecuteMissionSystem, ecs::ISystem)
BOUND_AS(TargetIndicatorMissionSystem, ecs::ISystem)
BOUND_AS(ShowIndicatorMissionSystem, ecs::ISystem)
BOUND_AS(CompleteMissionSystem, ecs::ISystem)

}  // namespace progression
