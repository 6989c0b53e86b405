// Has the screens of some players recorded during some of the missions, as the game settings say.
#pragma once

#include "config/game_settings_base.h"
#include "engine/events.h"
#include "services/analytics.h"
#include "services/session_recording_bridge.h"

namespace services {

class ISessionRecordingService {
 public:
  virtual ~ISessionRecordingService() = default;
  // Told when a mission, counted from 0, becomes the current one.
  virtual void TriggerMission(int index) = 0;
};

class SessionRecordingService final : public ISessionRecordingService,
                                      public IAnalyticWrapper,
                                      public di::IInitializable,
                                      public di::IDisposable {
 public:
  explicit SessionRecordingService(config::IGameSettingsBase& gameSettingsBase)
      : _gameSettingsBase(gameSettingsBase) {}

  void Initialize() override;
  void Dispose() override { _subscriptions.Dispose(); }
  void TriggerMission(int index) override;
  void Event(const std::string& key, const EventParametersHandle& parameters) override;

 private:
  void OnGameSettingsLoaded();

  config::IGameSettingsBase& _gameSettingsBase;
  // None while it is switched off.
  std::unique_ptr<ISessionRecordingBridge> _sessionRecordingBridge;
  engine::SubscriptionSet _subscriptions;
  bool _isActive = false;
};

}  // namespace services
