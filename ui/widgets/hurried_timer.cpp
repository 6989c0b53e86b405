/*
 * Shows a running wait and sells or gives away a shortening of it. Initialize() comes first, as
 * Refresh() and the clicks use the contexts it stores. Offer() only keeps place and seconds; the
 * next Refresh() turns them into visible buttons. Either button ends in SpeedUp(), which reports
 * through the two signals and leaves the wait itself to the listeners.
 */
#include "ui/widgets/hurried_timer.h"

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/time_text.h"
#include "media/audio/audio_names.h"
#include "runtime/contexts/mission_context.h"
#include "services/ads_service.h"
#include "ui/widgets/audio_extensions.h"
#include "ui/widgets/ui_smart_button.h"

namespace ui {

void HurriedTimer::Initialize(ecs::MissionContext& missions, services::IAdsService& adsService) {
  _missions = &missions;
  _adsService = &adsService;
  Hide();
  AddAudioEvent(*speedUpFreeBtn, media::AudioNames::CLICK_BUTTON);
  Lifetime().Add(speedUpFreeBtn->OnClick().Subscribe([this] { SpeedUp(); }));
  if (!speedUpBtn) return;
  AddAudioEvent(*speedUpBtn->button, media::AudioNames::CLICK_BUTTON);
  Lifetime().Add(speedUpBtn->OnClick().Subscribe([this] { SpeedUp(); }));
}

void HurriedTimer::Offer(std::string place, float savedSeconds) {
  // The button gets its copy first, since the next line moves the string away.
  if (speedUpBtn) speedUpBtn->SetPlace(place);
  _place = std::move(place);
  _savedSeconds = savedSeconds;
}

bool HurriedTimer::IsFree() const {
  return !speedUpBtn || _missions->IsTutorialActive();
}

void HurriedTimer::Refresh(float leftSeconds, float progress) {
  bar->SetActive(true);
  fillImg->FillAmount(progress);
  timeTxt->Text(foundation::ToHmsString(leftSeconds));
  const bool canSpeedUp = _savedSeconds > 0, isFree = IsFree();
  speedUpFreeBtn->Owner().SetActive(canSpeedUp && isFree);
  if (speedUpBtn) speedUpBtn->Owner().SetActive(canSpeedUp && !isFree);
  // Nothing when it ends the wait.
  const std::string saved =
      _savedSeconds < leftSeconds ? foundation::ToHmsString(_savedSeconds) : "";
  for (const auto& label : {savedTxt, savedFreeTxt}) {
    if (label) label->Text(saved);
  }
}

void HurriedTimer::Hide() {
  bar->SetActive(false);
  speedUpFreeBtn->Owner().SetActive(false);
  if (speedUpBtn) speedUpBtn->Owner().SetActive(false);
}

// The seconds are copied at the click, so a later Offer() doesn't change what a running
// advertisement brings.
void HurriedTimer::SpeedUp() {
  // The game may be gone when the advertisement ends.
  const auto save = [timer = engine::Ref(this), seconds = _savedSeconds] {
    if (timer) timer->_onSaved.Raise(seconds);
  };
  // Asked anew at the click, as a tutorial may have begun or ended since the last Refresh(). When
  // free, OnSaved() is raised before OnAsked().
  if (IsFree()) {
    save();
  } else {
    _adsService->ShowRewarded(_place, save);
  }
  _onAsked.Raise();
}

}  // namespace ui
