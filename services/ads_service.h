// Shows advertisements, asked for or not: some time after the last one, and while nobody plays.
#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/events.h"
#include "runtime/di/services.h"

namespace config {
// Declared only, since the header takes it by reference; the source file includes the full type.
class IGameSettingsBase;
}

namespace services {

// Where in the game one is shown.
struct AdPlaces {
  // These texts go unchanged to both the publisher and analytics, so editing one changes what both
  // receive. The prefix tells interstitial from rewarded places, but the service does not check
  // that a place fits the method it is given to.
  static constexpr std::string_view DEBUG_INTER = "ad_interstitial_debug";
  // AdsService uses this one itself, when the pointer has not been held for the inactivity time.
  static constexpr std::string_view TIMEOUT_INTER = "ad_interstitial_timeout";
  // Also used by AdsService itself, when enough time has passed since the last ad closed.
  static constexpr std::string_view FORCE_INTER = "ad_interstitial_force";
  static constexpr std::string_view CLEAN_FLOOR_INTER = "ad_interstitial_clean_floor";
  static constexpr std::string_view CLEAN_WALLS_INTER = "ad_interstitial_clean_walls";
  static constexpr std::string_view FIX_FLOOR_INTER = "ad_interstitial_fix_floor";
  static constexpr std::string_view FIX_WALLS_INTER = "ad_interstitial_fix_walls";
  static constexpr std::string_view FIX_ITEM_INTER = "ad_interstitial_fix_item";
  static constexpr std::string_view TRIGGER_ZONE_PURCHASE_COMPLETE_INTER =
      "ad_interstitial_trigger_zone_purchase_complete";
  static constexpr std::string_view DECOR_SET_INTER = "ad_interstitial_decor_set";
  static constexpr std::string_view GARBAGE_BREAK_INTER = "ad_interstitial_garbage_break";
  static constexpr std::string_view UI_CLOSE_INTER = "ad_interstitial_ui_close";
  static constexpr std::string_view DISTRICT_LEVEL_REW = "ad_rewarded_district_level";
  static constexpr std::string_view PLAYER_LEVEL_UP_REW = "ad_rewarded_player_level_up";
  static constexpr std::string_view SKIP_TIME_CRAFT_REW = "ad_rewarded_skiptime_craft";
  static constexpr std::string_view MEGA_SPEED_REW = "ad_rewarded_megaspeed";
  static constexpr std::string_view SKIP_TIME_DECOR_REW = "ad_rewarded_skiptime_decor";
};

// The default arguments stand only here: a call through AdsService itself must pass every
// argument.
class IAdsService {
 public:
  virtual ~IAdsService() = default;
  // Nothing is called when none is shown.
  virtual void ShowInterstitial(std::string_view place,
                                std::function<void()> onComplete = nullptr) = 0;
  // When the ad closes, the publisher's result picks one of the two callbacks, so onRewarded is
  // the place to grant the reward.
  virtual void ShowRewarded(std::string_view place, std::function<void()> onRewarded,
                            std::function<void()> onFail = nullptr) = 0;
};

class AdsService final : public IAdsService, public di::IUpdatable, public di::IDisposable {
 public:
  explicit AdsService(const config::IGameSettingsBase& gameSettingsBase);

  void ShowInterstitial(std::string_view place, std::function<void()> onComplete) override;
  void ShowRewarded(std::string_view place, std::function<void()> onRewarded,
                    std::function<void()> onFail) override;
  // Has to be called repeatedly, as it polls the pointer to start or drop the inactivity
  // countdown.
  void Update() override;
  void Dispose() override;

 private:
  // Makes the request without any delay; ShowInterstitial calls it directly or once the delay is
  // over.
  void ShowInterstitialInternal(const std::string& place, std::function<void()> onComplete);
  void UpdateEventDelayTimer();

  // Copied from the settings at construction, so later changes there have no effect. A
  // _delayInterstitialShow of 0 or less means no delay.
  const float _inactivityTimerSeconds, _delayInterstitialShow, _adEventDelayTime;
  const bool _disposePreviousDelayed;
  // A set, because several delayed interstitials can wait at once when _disposePreviousDelayed is
  // false.
  engine::SubscriptionSet _delayed;
  // One countdown of each kind at a time: _eventDelay is replaced whenever an ad closes,
  // _inactivityTimer only when it is no longer active.
  engine::Subscription _inactivityTimer, _eventDelay;
};

}  // namespace services
