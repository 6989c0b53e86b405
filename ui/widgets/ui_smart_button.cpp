/*
 * Passes a click on when CanActivate() agrees, and otherwise asks again each second until it does.
 * The subscription of that poll is also the mark that a click waits; enabling and disabling both
 * drop it.
 */
#include "ui/widgets/ui_smart_button.h"

#include "engine/log.h"
#include "engine/publisher.h"
#include "engine/timers.h"

namespace ui {
namespace {

constexpr double IntervalS = 1;

}  // namespace

void UiSmartButtonBase::OnCreated() {
  Lifetime().Add(button->OnClick().Subscribe([this] { ButtonClick(); }));
}

void UiSmartButtonBase::ResetState() {
  StopPoll();
  onAvailable.Invoke();
}

void UiSmartButtonBase::ButtonClick() {
  // Further clicks during the wait add nothing, so it ends in one OnClick().
  if (_checkAvailabilityDisposable.IsActive()) return;
  if (CanActivate()) return _onClick.Raise();
  onUnavailable.Invoke();
  _checkAvailabilityDisposable = engine::Every(IntervalS, [this] { UpdateInterval(); });
}

void UiSmartButtonBase::UpdateInterval() {
  if (!CanActivate()) return;
  _onClick.Raise();
  ResetState();
}

bool UiRewardedSmartButton::CanActivate() {
  if (_place.empty()) {
    engine::LogError("[UiRewardedSmartButton] Place cannot be empty: " + ScenePath(), this);
  }
  return engine::Publisher().isRewardedAvailable(_place) && !_place.empty();
}

}  // namespace ui
