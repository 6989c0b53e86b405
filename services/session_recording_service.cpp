/*
 * Drives the screen recorder from three sides: loaded game settings create it and tell it about
 * the user and the build, mission changes start and stop it, and one kind of analytics event is
 * passed on to it. The bridge pointer is the switch between them: it stays null until settings
 * that enable recording have loaded, and until then missions and events are ignored.
 */
#include "services/session_recording_service.h"

#include "engine/application.h"
#include "engine/device.h"
#include "engine/publisher.h"
#include "engine/text.h"
#include "runtime/di/binding.h"
#include "services/bundle_version_holder.h"

namespace services {

void SessionRecordingService::Initialize() {
  _subscriptions.Add(_gameSettingsBase.OnLoaded([this] { OnGameSettingsLoaded(); }));
}

void SessionRecordingService::OnGameSettingsLoaded() {
  const config::SessionRecordingSettingsVo& settings = _gameSettingsBase.SessionRecording();
  if (!settings.Enabled) return;
  _sessionRecordingBridge = CreateSessionRecordingBridge();
  _sessionRecordingBridge->Init(settings.ProjectKey, settings.Fps);
  _sessionRecordingBridge->SetUserIdentifier(engine::Device().id);
  _sessionRecordingBridge->SetUserProperty("appVersion", engine::Application::Version());
  if (const std::string bundle = GetBundleVersion(); !bundle.empty()) {
    _sessionRecordingBridge->SetUserProperty("bundleId", bundle);
  }
  // Looked at only at this moment; a publisher that is initialized later adds no property.
  if (engine::Publisher().isInitialized()) {
    _sessionRecordingBridge->SetUserProperty("ovConfig", engine::Publisher().BuildVersion());
  }
}

void SessionRecordingService::TriggerMission(int index) {
  if (!_sessionRecordingBridge) return;
  const config::SessionRecordingSettingsVo& settings = _gameSettingsBase.SessionRecording();
  // The stop index itself is outside: with a start of 2 and a stop of 5, missions 2, 3 and 4 are
  // recorded.
  const bool isRecorded =
      index >= settings.StartRecOnMissionIndex && index < settings.StopRecOnMissionIndex;
  // The flag keeps a running recording from being started again at each mission. An index below
  // the start doesn't end it; only reaching the stop index does.
  if (isRecorded && !_isActive) {
    _isActive = true;
    _sessionRecordingBridge->StartRecord();
  } else if (_isActive && index >= settings.StopRecOnMissionIndex) {
    _isActive = false;
    _sessionRecordingBridge->StopRecord();
  }
}

void SessionRecordingService::Event(const std::string& key,
                                    const EventParametersHandle& parameters) {
  if (!_sessionRecordingBridge || key != "level_start") return;
  const engine::Json event(*parameters);
  _sessionRecordingBridge->TrackEvent(key, event["id"].AsText(),
                                      engine::ToText(event["number"].AsInteger()));
}

BOUND_AS(SessionRecordingService, ISessionRecordingService, IAnalyticWrapper)

}  // namespace services
