#include "ui/crafting/craft_views.h"

#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "runtime/contexts/craft_entity.h"
#include "ui/game/timer_ui_view.h"
#include "ui/widgets/ui_smart_button.h"

namespace ui {

void CraftItemView::SetAvailable(bool isAvailable) {
  _isAvailable = isAvailable;
  (isAvailable ? onAvailable : onUnavailable).Invoke();
}
void CraftItemView::SetLocked(bool isLocked) {
  _isLocked = isLocked;
  (isLocked ? onLocked : onUnlocked).Invoke();
}
void CraftItemView::SetRequired(bool isRequired) {
  _isRequired = isRequired;
  (isRequired ? onRequired : onNotRequired).Invoke();
}

void CraftItemView::SetDefaultState() {
  timerUiView->Hide();
  buttonCraft->Owner().SetActive(true);
  buttonClaim->Owner().SetActive(false);
  buttonSkip->Owner().SetActive(false);
  buttonFreeSkip->Owner().SetActive(false);
  rootDone->SetActive(false);
}

void CraftItemView::SetProgressState() {
  timerUiView->Show();
  buttonCraft->Owner().SetActive(false);
  buttonClaim->Owner().SetActive(false);
  const bool canSkip = adSkipTimeDuration > 0;
  buttonSkip->Owner().SetActive(canSkip && !IsTutorial);
  buttonFreeSkip->Owner().SetActive(canSkip && IsTutorial);
  rootDone->SetActive(false);
}

void CraftItemView::SetCompleteState() {
  timerUiView->Hide();
  buttonCraft->Owner().SetActive(false);
  buttonClaim->Owner().SetActive(true);
  buttonSkip->Owner().SetActive(false);
  buttonFreeSkip->Owner().SetActive(false);
  rootDone->SetActive(true);
}

void CraftItemView::LinkEntity(ecs::CraftEntity& order) {
  UnlinkEntity();
  _disposables.Add(
      order.SubscribeComplete(engine::Bind<&CraftItemView::OnOrderComplete>(this), true));
  _disposables.Add(
      order.SubscribeProgress(engine::Bind<&CraftItemView::OnOrderProgress>(this), true));
  if (order.HasProgress()) SetProgressState();
}

void CraftItemView::OnOrderComplete(ecs::CraftEntity&) {
  SetCompleteState();
  onComplete.Invoke();
}

void CraftItemView::OnOrderProgress(ecs::CraftEntity& order, float progress) {
  const float seconds = order.HasCountdown() ? order.Countdown()->Seconds : 0;
  timerUiView->Refresh(seconds, progress);
  const std::string saved = SavedTimeText(adSkipTimeDuration, seconds);
  textButtonTimeSkip->Text(saved);
  textButtonTimeFreeSkip->Text(saved);
}

}  // namespace ui
