// Settings of the game as a whole.
#pragma once

#include "config/remote_table.h"

namespace config {

// Zeros and false are the values before any data is visited.
struct CommonSettingsVo {
  // OnDataLoaded applies this one on Android and iOSFps on iOS, so a change in the data takes
  // effect with the load.
  int32_t AndroidFps = 0;
  int32_t iOSFps = 0;
  float DropCurrencyTimeoutS = 0;  // between two payments into a pay zone
  float RotationSpeed = 0;
  float DistrictRewardBonusMul = 0;
  GlobalId StartCurrencyId;
  // Belongs to StartCurrencyId. The pair is kept in two plain fields rather than in a
  // CurrencyAmount.
  int64_t StartCurrencyAmount = 0;
  GlobalId ShowRateAppOnCompleteActionId;
  float MissionDurationLockToTarget = 0;  // how long the view stays at a mission's target

  template <class V>
  void Fields(V& v) {
    // The visitor gets each field by reference together with its name, so the same list can serve
    // for reading and for writing. A field missing from it would stay at its default.
    v("AndroidFps", AndroidFps);
    v("iOSFps", iOSFps);
    v("DropCurrencyTimeoutS", DropCurrencyTimeoutS);
    v("RotationSpeed", RotationSpeed);
    v("DistrictRewardBonusMul", DistrictRewardBonusMul);
    v("StartCurrencyId", StartCurrencyId);
    v("StartCurrencyAmount", StartCurrencyAmount);
    v("ShowRateAppOnCompleteActionId", ShowRateAppOnCompleteActionId);
    v("MissionDurationLockToTarget", MissionDurationLockToTarget);
  }
};

struct SessionRecordingSettingsVo {
  // Off unless the data turns it on.
  bool Enabled = false;
  std::string ProjectKey;  // never logged
  int32_t Fps = 0;
  int32_t StartRecOnMissionIndex = 0;
  int32_t StopRecOnMissionIndex = 0;

  template <class V>
  void Fields(V& v) {
    v("Enabled", Enabled);
    v("ProjectKey", ProjectKey);
    v("Fps", Fps);
    v("StartRecOnMissionIndex", StartRecOnMissionIndex);
    v("StopRecOnMissionIndex", StopRecOnMissionIndex);
  }
};

struct AdsSettingsVo {
  float InactivityTimerSeconds = 0;
  float DelayInterstitialShow = 0;
  bool DisposePreviousDelayed = false;
  float AdEventDelayTime = 0;

  template <class V>
  void Fields(V& v) {
    v("InactivityTimerSeconds", InactivityTimerSeconds);
    v("DelayInterstitialShow", DelayInterstitialShow);
    v("DisposePreviousDelayed", DisposePreviousDelayed);
    v("AdEventDelayTime", AdEventDelayTime);
  }
};

// Groups the settings in three sections; each is visited under its own name and then visits its
// own fields.
struct GameSettingsVo {
  CommonSettingsVo Common;
  SessionRecordingSettingsVo SessionRecording;
  AdsSettingsVo Ads;

  template <class V>
  void Fields(V& v) {
    v("Common", Common);
    v("SessionRecording", SessionRecording);
    v("Ads", Ads);
  }
};

// The virtual base keeps a single IRemoteBaseObservable in a class that reaches it along more than
// one path.
class IGameSettingsBase : public virtual IRemoteBaseObservable {
 public:
  // These return references into the loaded data, not copies. Ask again after a load instead of
  // storing single values.
  virtual const CommonSettingsVo& Common() const = 0;
  virtual const SessionRecordingSettingsVo& SessionRecording() const = 0;
  virtual const AdsSettingsVo& Ads() const = 0;
};

// There is one record of settings and no id to look up, so it needs no index, and the hook after
// loading serves the frame rate alone.
class GameSettingsBase final : public ARemoteBase<GameSettingsVo, IGameSettingsBase> {
 public:
  explicit GameSettingsBase(const IAppConfigService& appConfig)
      : ARemoteBase("GameSettingsData", "game_settings", appConfig) {}

  const CommonSettingsVo& Common() const override { return Data.Common; }
  const SessionRecordingSettingsVo& SessionRecording() const override {
    return Data.SessionRecording;
  }
  const AdsSettingsVo& Ads() const override { return Data.Ads; }

 private:
  // Takes over the frame rate of phones.
  void OnDataLoaded() override;
};

}  // namespace config
