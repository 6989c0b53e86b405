/*
 * Each applied buff replaces the one the icon followed: the presenter links the item view anew,
 * which shows itself and writes the buff's countdown into its timer text until it is cleared.
 */
#include "ui/buffs/buff_icon.h"

#include "engine/ui/label.h"
#include "foundation/time_text.h"
#include "runtime/contexts/buff_context.h"

namespace ui {

void UiBuffIconItemView::Subscribe(ecs::BuffEntity& buff, engine::SubscriptionSet& unsubscribe) {
  Owner().SetActive(true);
  unsubscribe.Add(
      buff.SubscribeDurationCountdown(engine::Bind<&UiBuffIconItemView::OnDuration>(this), true));
}

void UiBuffIconItemView::OnDuration(ecs::BuffEntity&, float seconds) {
  timerText->Text(foundation::ToHmsString(seconds));
}

void UiBuffIconPresenter::Initialize() {
  _anyApplied = _buffs.SingletonEntity()->SubscribeAnyApplied(
      engine::Bind<&UiBuffIconPresenter::OnAnyApplied>(this), true);
}

void UiBuffIconPresenter::OnAnyApplied(ecs::BuffEntity& buff) {
  // Unlinked first, so the icon follows one buff at a time.
  View().iconView->Unlink();
  View().iconView->Link(buff);
}

}  // namespace ui
