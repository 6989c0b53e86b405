// Buttons for what isn't possible at every moment. A click that comes too early is remembered and
// done as soon as it is possible.
#pragma once

#include <string>

#include "engine/ui/button.h"
#include "ui/framework/ui_view.h"

namespace ui {

class UiSmartButtonBase : public UiView {
 public:
  engine::Ref<engine::Button> button;
  // For looks.
  engine::TemplateEvent<> onAvailable, onUnavailable;

  engine::Signal<>& OnClick() { return _onClick; }
  // Forgets a click that waits.
  void ResetState();

  void OnCreated() override;
  void OnEnabled() override { ResetState(); }
  void OnDisabled() override { StopPoll(); }

 protected:
  virtual bool CanActivate() = 0;

 private:
  void ButtonClick();
  void UpdateInterval();
  void StopPoll() { std::exchange(_checkAvailabilityDisposable, {}).Dispose(); }

  engine::Signal<> _onClick;
  engine::Subscription _checkAvailabilityDisposable;
};

// Possible while a rewarded advertisement is ready for its placement.
class UiRewardedSmartButton final : public UiSmartButtonBase {
 public:
  void SetPlace(std::string place) { _place = std::move(place); }

 protected:
  bool CanActivate() override;

 private:
  std::string _place;
};

}  // namespace ui
