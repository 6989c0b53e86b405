/*
 * Three panels for a decor slot, the first two driven by the slot's entity. One opens the window
 * where furniture is chosen and gives way as soon as a countdown appears. The next shows the time
 * left, then a button to unpack; it doesn't change the slot itself but writes commands into the
 * game's buffer, and follows the slot's components as they change. The last one lists a price it
 * was given.
 */
#include "presentation/decor/decor_panels.h"

#include "config/assets_base.h"
#include "config/blueprint_base.h"
#include "config/decor_slot_base.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/rect_transform.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/core/command_buffers.h"
#include "runtime/di/container.h"
#include "services/ads_service.h"
#include "services/analytic_events.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/decor/decor_window.h"
#include "ui/game/game_window_controller.h"
#include "ui/widgets/audio_extensions.h"
#include "ui/widgets/hurried_timer.h"
#include "world/decor/decor_slot_view.h"

namespace presentation {

void OpenDecorChooseFloatingUiView::InjectMembers(di::Container& container) {
  _gameWindowController = &container.Resolve<ui::IGameWindowController>();
}

void OpenDecorChooseFloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                                              engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  entity.ReplaceViewType(EFloatingUiType::DecorChoose);
  ecs::GameEntity& slot = OwnerEntity();
  // A finished slot has nothing left to choose, so the panel listens to neither the slot nor the
  // button. The view type is set before this, so it holds for finished slots too.
  if (slot.IsComplete()) return;
  using View = OpenDecorChooseFloatingUiView;
  unsubscribe.Add(slot.SubscribeBeginInteract(engine::Bind<&View::OnBeginInteract>(this), true));
  unsubscribe.Add(
      slot.SubscribeBeginInteractRemoved(engine::Bind<&View::OnBeginInteractRemoved>(this), false));
  unsubscribe.Add(slot.SubscribeCountdown(engine::Bind<&View::OnCountdown>(this), true));
  ui::AddAudioEvent(*chooseBtn, "ClickButton");
  unsubscribe.Add(chooseBtn->OnClick().Subscribe([this] { Choose(); }));
}

// At once: the timer takes its place.
void OpenDecorChooseFloatingUiView::OnCountdown(ecs::GameEntity&, float) {
  // The countdown changes again and again. Once the object is inactive, the later changes end
  // here.
  if (!Owner().ActiveSelf()) return;
  Hide();
  Owner().SetActive(false);
}

void OpenDecorChooseFloatingUiView::Choose() {
  // The window gets the slot's id, not the entity. The panel hides although the player may still
  // stand at the slot.
  _gameWindowController->Open<ui::DecorWindow>(
      ui::DecorWindowContext{OwnerEntity().PrimaryGlobalId()->Value});
  Hide();
}

void DecorTimerFloatingUi::InjectMembers(di::Container& container) {
  _blueprintBase = &container.Resolve<config::IBlueprintBase>();
  _decorSlotBase = &container.Resolve<config::IDecorSlotBase>();
  _gameCommandBuffer = &container.Resolve<core::IGameCommandBuffer>();
  timer->Initialize(container.Resolve<ecs::MissionContext>(),
                    container.Resolve<services::IAdsService>());
}

void DecorTimerFloatingUi::Subscribe(ecs::FloatingUiEntity& entity,
                                     engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  using View = DecorTimerFloatingUi;
  ecs::GameEntity& slot = OwnerEntity();
  unsubscribe.Add(slot.SubscribeBlueprintId(engine::Bind<&View::OnOrdered>(this), true));
  unsubscribe.Add(slot.SubscribeCountdown(engine::Bind<&View::OnCountdown>(this), true));
  unsubscribe.Add(
      slot.SubscribeCountdownRemoved(engine::Bind<&View::OnCountdownRemoved>(this), false));
  unsubscribe.Add(slot.SubscribeComplete(engine::Bind<&View::OnComplete>(this), true));
  ui::AddAudioEvent(*unpackBtn, "ClickButton");
  unsubscribe.Add(unpackBtn->OnClick().Subscribe([this] { Unpack(); }));
  // Asking for a speed-up is only reported. The command that brings it is created when the timer
  // tells that time was saved, and carries the slot's id but not the amount.
  unsubscribe.Add(timer->OnAsked().Subscribe([this] { ReportSpeedUp(); }));
  unsubscribe.Add(timer->OnSaved().Subscribe([this](float) {
    core::CreateDecorSlotSpeedUp(*_gameCommandBuffer, OwnerEntity().PrimaryGlobalId()->Value);
  }));
}

// Sets what the timer offers and the icon of the ordered piece. With an unknown blueprint or a
// finished slot both stay as they were.
void DecorTimerFloatingUi::OnOrdered(ecs::GameEntity& slot,
                                     const foundation::GlobalId& blueprintId) {
  const config::BlueprintVo* order = _blueprintBase->TryGet(blueprintId);
  if (!order || slot.IsComplete()) return;
  timer->Offer(std::string(services::AdPlaces::SKIP_TIME_DECOR_REW), order->reduceTimePerAdS);
  iconImg->Sprite(config::IconAssets::Get(order->icon));
}

void DecorTimerFloatingUi::OnCountdown(ecs::GameEntity& slot, float seconds) {
  Show();
  unpackBtn->Owner().SetActive(false);
  // The progress is read from the slot, not worked out from the seconds; a slot without it shows
  // as 0.
  timer->Refresh(seconds, slot.HasProgress() ? slot.Progress()->Value : 0);
}

// The countdown is gone but the slot isn't complete: the order waits to be unpacked, so the button
// takes the timer's place. For a complete slot the panel is left to OnComplete(), which hides it.
void DecorTimerFloatingUi::OnCountdownRemoved(ecs::GameEntity& slot) {
  if (slot.IsComplete()) return;
  Show();
  timer->Hide();
  unpackBtn->Owner().SetActive(true);
}

void DecorTimerFloatingUi::Unpack() {
  // The panel stays until the slot becomes complete, as nothing is hidden here.
  core::CreateDecorSlotUnpack(*_gameCommandBuffer, OwnerEntity().PrimaryGlobalId()->Value);
}

void DecorTimerFloatingUi::ReportSpeedUp() {
  world::ReportDecor(OwnerEntity(), services::ECraftAction::time_skipped, *_decorSlotBase,
                     *_blueprintBase);
}

// May be called before the panel is shown: the price is then kept, and OnShow() builds the items.
// If it can already be seen, they are rebuilt at once.
void DecorPriceFloatingUi::SetPrice(std::vector<config::CurrencyAmount> price) {
  _price = std::move(price);
  if (IsShowedAndVisible()) UpdateItems();
}

void DecorPriceFloatingUi::OnShow() {
  FloatingUiView::OnShow();
  UpdateItems();
}

void DecorPriceFloatingUi::OnHide() {
  // A price serves for one showing, so it has to be set again before the next one, or the list
  // comes up empty.
  _price.clear();
  FloatingUiView::OnHide();
}

void DecorPriceFloatingUi::UpdateItems() {
  // Without this the items of the former price would stay beside the new ones.
  decorPriceItemCollection->Clear();
  for (const config::CurrencyAmount& amount : _price) {
    decorPriceItemCollection->Create().Set(amount);
  }
}

}  // namespace presentation
