/*
 * Decides when an advertisement is requested from the publisher and runs the caller's callbacks
 * once it closes. Interstitials wanted by callers, by the inactivity timer or by the timer since
 * the last ad all enter through ShowInterstitial, which may put them off before
 * ShowInterstitialInternal makes the request. Rewarded ones are requested at once. Closing either
 * kind restarts the timer since the last ad.
 */
#include "services/ads_service.h"

#include "config/game_settings_base.h"
#include "engine/input.h"
#include "engine/log.h"
#include "engine/publisher.h"
#include "engine/text.h"
#include "engine/timers.h"
#include "runtime/di/binding.h"
#include "services/analytic_events.h"

namespace services {

AdsService::AdsService(const config::IGameSettingsBase& gameSettingsBase)
    : _inactivityTimerSeconds(gameSettingsBase.Ads().InactivityTimerSeconds),
      _delayInterstitialShow(gameSettingsBase.Ads().DelayInterstitialShow),
      _adEventDelayTime(gameSettingsBase.Ads().AdEventDelayTime),
      _disposePreviousDelayed(gameSettingsBase.Ads().DisposePreviousDelayed) {
  // Counts from construction, as no ad has closed yet.
  UpdateEventDelayTimer();
}

void AdsService::ShowInterstitial(std::string_view place, std::function<void()> onComplete) {
  if (_delayInterstitialShow <= 0) {
    return ShowInterstitialInternal(std::string(place), std::move(onComplete));
  }
  // With this set, a newer request replaces those still waiting; otherwise each waits out its own
  // delay.
  if (_disposePreviousDelayed) _delayed.Clear();
  _delayed.Add(
      engine::After(_delayInterstitialShow, [this, place = std::string(place), onComplete] {
        ShowInterstitialInternal(place, onComplete);
      }));
}

void AdsService::ShowInterstitialInternal(const std::string& place,
                                          std::function<void()> onComplete) {
  engine::Log(engine::Format("[AdsService] <color=orange>ShowInterstitial -> {0}</color>", place));
  const auto onClose = [this, place, onComplete] {
    engine::Log(engine::Format("[AdsService] ShowInterstitial -> {0}, COMPLETE", place));
    UpdateEventDelayTimer();
    if (onComplete) onComplete();
  };
  // Only an accepted request is reported to analytics.
  if (engine::Publisher().showInterstitial(place, onClose, 0)) {
    AnalyticEvents::ShowInterstitial(place);
  }
}

void AdsService::ShowRewarded(std::string_view place, std::function<void()> onRewarded,
                              std::function<void()> onFail) {
  engine::Log(engine::Format("[AdsService] <color=orange>ShowRewarded -> {0}</color>", place));
  const auto onClose = [this, place = std::string(place), onRewarded, onFail](bool isRewarded) {
    UpdateEventDelayTimer();
    engine::Log(engine::Format("[AdsService] ShowRewarded -> {0}, {1}", place,
                               isRewarded ? "REWARDED" : "FAIL"));
    // Either callback may be empty, so the chosen one is tested before the call.
    const std::function<void()>& callback = isRewarded ? onRewarded : onFail;
    if (callback) callback();
  };
  engine::Publisher().showRewarded(std::string(place), onClose);
  // Reported for each request, whatever the result turns out to be.
  AnalyticEvents::ShowRewarded(place);
}

void AdsService::UpdateEventDelayTimer() {
  _eventDelay.Dispose();
  // The request still passes through the interstitial delay: with _adEventDelayTime 60 and
  // _delayInterstitialShow 2, it reaches the publisher 62 after the last close.
  _eventDelay = engine::After(_adEventDelayTime,
                              [this] { ShowInterstitial(AdPlaces::FORCE_INTER, nullptr); });
}

void AdsService::Update() {
  // Holding the pointer drops the countdown; the first update after release starts a full new one.
  // While one is active it is left alone, or it would start over on each update and never finish.
  if (engine::Input::PointerHeld()) {
    _inactivityTimer.Dispose();
  } else if (!_inactivityTimer.IsActive()) {
    _inactivityTimer = engine::After(
        _inactivityTimerSeconds, [this] { ShowInterstitial(AdPlaces::TIMEOUT_INTER, nullptr); });
  }
}

void AdsService::Dispose() {
  // The waiting callbacks capture this, so they have to be dropped before the service goes away.
  _delayed.Dispose();
  _inactivityTimer.Dispose();
  _eventDelay.Dispose();
}

BOUND_AS(AdsService, IAdsService)

}  // namespace services
