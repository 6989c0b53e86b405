/*
 * Shows the countdown, progress and product of the craft order that is Fastest. Two sources drive
 * it: the station's BeginInteract shows and hides the panel, and a listener entity in the craft
 * context tells when Fastest passes to another order. The order held in _order links them, as an
 * interaction shows nothing without one.
 */
#include "presentation/stations/craft_timer_panel.h"

#include "config/craft_base.h"
#include "config/currency_assets.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/time_text.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/di/container.h"

namespace presentation {

void CraftTimerFloatingUiView::InjectMembers(di::Container& container) {
  _craftBase = &container.Resolve<config::ICraftBase>();
  _crafts = &container.Resolve<ecs::CraftContext>();
}

void CraftTimerFloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                                         engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  using View = CraftTimerFloatingUiView;
  ecs::GameEntity& station = OwnerEntity();
  unsubscribe.Add(station.SubscribeBeginInteract(engine::Bind<&View::OnBeginInteract>(this), true));
  unsubscribe.Add(station.SubscribeBeginInteractRemoved(
      engine::Bind<&View::OnBeginInteractRemoved>(this), false));

  // An entity of its own, there just to carry the listeners for any order.
  ecs::CraftEntity& listener = _crafts->CreateEntity();
  unsubscribe.Add(listener.SubscribeAnyFastest(engine::Bind<&View::OnFastest>(this), false));
  unsubscribe.Add(
      listener.SubscribeAnyFastestRemoved(engine::Bind<&View::OnFastestRemoved>(this), false));
  // Ends what the set can't end by itself: the listener entity and the subscription to the order.
  // The listener is held by EntityRef because it may be gone before this runs.
  unsubscribe.Add(engine::Subscription::Of([this, listener = ecs::EntityRef(listener)] {
    if (ecs::CraftEntity* alive = listener.Get()) alive->IsDestroyed(true);
    _countdown.Clear();
  }));
}

void CraftTimerFloatingUiView::OnFastest(ecs::CraftEntity& order) {
  const config::CraftVo* recipe = _craftBase->TryGet(order.PrimaryGlobalId()->Value);
  if (!recipe) return;
  _order = ecs::EntityRef(order);
  // The former order has to be let go first, or two countdowns would write to the same label.
  _countdown.Clear();
  _countdown.Add(
      order.SubscribeCountdown(engine::Bind<&CraftTimerFloatingUiView::OnCountdown>(this), true));
  const auto sprite = config::GetIcon(recipe->outCurrency);
  icon->Sprite(sprite);
  icon->Enabled(sprite != nullptr);
  Show();
}

void CraftTimerFloatingUiView::OnFastestRemoved(ecs::CraftEntity& order) {
  // Fastest may have passed on already. If B was reported before A lost it, the loss of A must not
  // hide B.
  if (_order.Get() != &order) return;
  _order = {};
  Hide();
}

void CraftTimerFloatingUiView::OnCountdown(ecs::CraftEntity& order, float seconds) {
  timerTxt->Text(foundation::ToHmsString(seconds));
  // An order without Progress shows an empty bar.
  barFill->FillAmount(order.HasProgress() ? order.Progress()->Value : 0);
}

}  // namespace presentation
