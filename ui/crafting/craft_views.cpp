/*
 * Draws one recipe's item on the work bench in one of three states: ready to order, in progress or
 * complete. LinkEntity subscribes to an order, whose progress feeds the timer and whose completion
 * swaps in the claim button. The setters for available, locked and required each keep a flag and
 * raise one of two events, apart from those states.
 */
#include "ui/crafting/craft_views.h"

#include "engine/ui/button.h"
#include "runtime/contexts/craft_entity.h"
#include "ui/widgets/hurried_timer.h"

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
  timer->Hide();
  buttonCraft->Owner().SetActive(true);
  buttonClaim->Owner().SetActive(false);
  rootDone->SetActive(false);
}

// The order's progress shows the timer.
void CraftItemView::SetProgressState() {
  buttonCraft->Owner().SetActive(false);
  buttonClaim->Owner().SetActive(false);
  rootDone->SetActive(false);
}

void CraftItemView::SetCompleteState() {
  timer->Hide();
  buttonCraft->Owner().SetActive(false);
  buttonClaim->Owner().SetActive(true);
  rootDone->SetActive(true);
}

void CraftItemView::LinkEntity(ecs::CraftEntity& order) {
  // Drops the former order's callbacks, so linking again doesn't run them twice.
  UnlinkEntity();
  _disposables.Add(
      order.SubscribeComplete(engine::Bind<&CraftItemView::OnOrderComplete>(this), true));
  _disposables.Add(
      order.SubscribeProgress(engine::Bind<&CraftItemView::OnOrderProgress>(this), true));
  if (order.HasProgress()) SetProgressState();
}

void CraftItemView::OnOrderComplete(ecs::CraftEntity&) {
  // The buttons are switched before onComplete tells its listeners.
  SetCompleteState();
  onComplete.Invoke();
}

void CraftItemView::OnOrderProgress(ecs::CraftEntity& order, float progress) {
  // An order without a countdown shows 0 seconds but still its progress.
  timer->Refresh(order.HasCountdown() ? order.Countdown()->Seconds : 0, progress);
}

}  // namespace ui
