#include "presentation/decor/decor_panels.h"

#include "config/assets_base.h"
#include "config/blueprint_base.h"
#include "config/decor_slot_base.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "foundation/time_text.h"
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
#include "ui/widgets/ui_smart_button.h"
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
  if (!Owner().ActiveSelf()) return;
  Hide();
  Owner().SetActive(false);
}

void OpenDecorChooseFloatingUiView::Choose() {
  _gameWindowController->Open<ui::DecorWindow>(
      ui::DecorWindowContext{OwnerEntity().PrimaryGlobalId()->Value});
  Hide();
}

void DecorTimerFloatingUi::InjectMembers(di::Container& container) {
  _blueprintBase = &container.Resolve<config::IBlueprintBase>();
  _decorSlotBase = &container.Resolve<config::IDecorSlotBase>();
  _adsService = &container.Resolve<services::IAdsService>();
  _gameCommandBuffer = &container.Resolve<core::IGameCommandBuffer>();
  _missions = &container.Resolve<ecs::MissionContext>();
}

void DecorTimerFloatingUi::Subscribe(ecs::FloatingUiEntity& entity,
                                     engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  using View = DecorTimerFloatingUi;
  ecs::GameEntity& slot = OwnerEntity();
  unsubscribe.Add(slot.SubscribeBlueprintId(engine::Bind<&View::OnOrdered>(this), true));
  unsubscribe.Add(slot.SubscribeProgress(engine::Bind<&View::OnProgress>(this), true));
  unsubscribe.Add(slot.SubscribeCountdown(engine::Bind<&View::OnCountdown>(this), true));
  unsubscribe.Add(
      slot.SubscribeCountdownRemoved(engine::Bind<&View::OnCountdownRemoved>(this), false));
  unsubscribe.Add(slot.SubscribeComplete(engine::Bind<&View::OnComplete>(this), true));
  ui::AddAudioEvent(*unpackBtn, "ClickButton");
  unsubscribe.Add(unpackBtn->OnClick().Subscribe([this] { Unpack(); }));
  speedUpBtn->SetPlace(std::string(services::AdPlaces::SKIP_TIME_DECOR_REW));
  unsubscribe.Add(speedUpBtn->OnClick().Subscribe([this] { SpeedUp(); }));
  unsubscribe.Add(speedUpFreeBtn->OnClick().Subscribe([this] { SpeedUp(); }));
}

void DecorTimerFloatingUi::OnOrdered(ecs::GameEntity& slot,
                                     const foundation::GlobalId& blueprintId) {
  const config::BlueprintVo* order = _blueprintBase->TryGet(blueprintId);
  if (!order || slot.IsComplete()) return;
  ShowReady(false, order->reduceTimePerAdS > 0);
  iconImg->Sprite(config::IconAssets::Get(order->icon));
}

void DecorTimerFloatingUi::OnProgress(ecs::GameEntity&, float value) {
  timerProgressImg->FillAmount(value);
}

void DecorTimerFloatingUi::OnCountdown(ecs::GameEntity& slot, float seconds) {
  Show();
  timerTxt->Text(foundation::ToHmsString(seconds));
  const auto id = slot.BlueprintId();
  const config::BlueprintVo* order = id ? _blueprintBase->TryGet(id->Value) : nullptr;
  const std::string saved = ui::SavedTimeText(order ? order->reduceTimePerAdS : 0, seconds);
  textTimeSkip->Text(saved);
  textTimeFreeSkip->Text(saved);
}

void DecorTimerFloatingUi::OnCountdownRemoved(ecs::GameEntity& slot) {
  if (slot.IsComplete()) return;
  Show();
  ShowReady(true);
}

void DecorTimerFloatingUi::ShowReady(bool isReady, bool canSkip) {
  const bool isTutorial = _missions->IsTutorialActive();
  unpackBtn->Owner().SetActive(isReady);
  timerProgressGo->SetActive(!isReady);
  speedUpFreeBtn->Owner().SetActive(canSkip && isTutorial);
  speedUpBtn->Owner().SetActive(canSkip && !isTutorial);
}

void DecorTimerFloatingUi::Unpack() {
  core::CreateDecorSlotUnpack(*_gameCommandBuffer, OwnerEntity().PrimaryGlobalId()->Value);
}

void DecorTimerFloatingUi::SpeedUp() {
  ui::PlayClick();
  ecs::GameEntity& slot = OwnerEntity();
  // When the advertisement ends, the panel may be gone, and even the game with its commands.
  const auto skip = [buffer = _gameCommandBuffer, slot = ecs::EntityRef(slot)] {
    const ecs::GameEntity* ordered = slot.Get();
    if (ordered) core::CreateDecorSlotSpeedUp(*buffer, ordered->PrimaryGlobalId()->Value);
  };
  if (_missions->IsTutorialActive()) {
    skip();
  } else {
    _adsService->ShowRewarded(services::AdPlaces::SKIP_TIME_DECOR_REW, skip);
  }
  world::ReportDecor(slot, services::ECraftAction::time_skipped, *_decorSlotBase, *_blueprintBase);
}

void DecorPriceFloatingUi::SetPrice(std::vector<config::CurrencyAmount> price) {
  _price = std::move(price);
  if (IsShowedAndVisible()) UpdateItems();
}

void DecorPriceFloatingUi::OnShow() {
  FloatingUiView::OnShow();
  UpdateItems();
}

void DecorPriceFloatingUi::OnHide() {
  _price.clear();
  FloatingUiView::OnHide();
}

void DecorPriceFloatingUi::UpdateItems() {
  decorPriceItemCollection->Clear();
  for (const config::CurrencyAmount& amount : _price) {
    decorPriceItemCollection->Create().Set(amount);
  }
}

}  // namespace presentation
