/*
 * Two panels take turns over one converter and pass their state only through its entity. The first
 * writes the chosen number of portions into the entity's count, then starts a countdown and takes
 * the price. The second appears with that countdown, shows the time left and, once the entity is
 * complete, lets the player claim the result. Claiming removes the completion, which hides the
 * second panel and lets the first come back if the player still stands there.
 */
#include "presentation/converters/converter_panels.h"

#include <algorithm>
#include <limits>

#include "config/converters_base.h"
#include "config/currency_assets.h"
#include "economy/currency_service.h"
#include "economy/player_goods.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/container.h"
#include "services/ads_service.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/widgets/button_state.h"
#include "ui/widgets/hurried_timer.h"

namespace presentation {

using config::CurrencyAmount;

void AConverterPanel::InjectMembers(di::Container& container) {
  _convertersBase = &container.Resolve<config::IConvertersBase>();
  _currencyService = &container.Resolve<economy::ICurrencyService>();
  _game = &container.Resolve<ecs::GameContext>();
}

// Looked up on each call by the owner's primary id, so the owner must have one and InjectMembers()
// must have run.
const config::ConverterVo& AConverterPanel::Config() const {
  return _convertersBase->Get(OwnerEntity().PrimaryGlobalId()->Value);
}

int AConverterPanel::Count() const {
  const auto count = OwnerEntity().Count();
  return count ? count->Value : 1;
}

void ConverterFloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                                        engine::SubscriptionSet& unsubscribe) {
  AConverterPanel::Subscribe(entity, unsubscribe);
  // One portion is the least. The real maximum is set by ShowAffordable() when the panel is shown.
  convertSlider->WholeNumbers(true);
  convertSlider->Min(1);
  convertSlider->Max(1);

  using View = ConverterFloatingUiView;
  ecs::GameEntity& converter = OwnerEntity();
  unsubscribe.Add(
      converter.SubscribeBeginInteract(engine::Bind<&View::OnBeginInteract>(this), true));
  unsubscribe.Add(converter.SubscribeBeginInteractRemoved(
      engine::Bind<&View::OnBeginInteractRemoved>(this), false));
  unsubscribe.Add(converter.SubscribeCountdown(engine::Bind<&View::OnCountdown>(this), true));
  unsubscribe.Add(
      converter.SubscribeCompleteRemoved(engine::Bind<&View::OnCompleteRemoved>(this), false));
  unsubscribe.Add(convertBtn->OnClick().Subscribe([this] { Convert(); }));
  unsubscribe.Add(convertSlider->OnChanged().Subscribe(
      [this](float count) { Choose(static_cast<int>(count)); }));
}

void ConverterFloatingUiView::ShowIfIdle() {
  const ecs::GameEntity& converter = OwnerEntity();
  if (converter.HasBeginInteract() && !converter.HasCountdown() && !converter.IsComplete()) Show();
}

void ConverterFloatingUiView::OnShow() {
  AConverterPanel::OnShow();
  // With zero, ShowAffordable() ignores the count left from last time and chooses all that can be
  // paid.
  _affordable = 0;
  ShowAffordable();
  // Cleared first, so that showing twice without hiding between leaves one watch, not two.
  _playerGoods.Clear();
  _playerGoods.Add(
      economy::WatchPlayerGoods(*_game, *_currencyService, [this] { ShowAffordable(); }));
}

void ConverterFloatingUiView::OnHide() {
  _playerGoods.Clear();
  AConverterPanel::OnHide();
}

// At a price of 10, a player with 57 can pay for 5 portions. If he chose 3 and then has 80, the
// maximum grows to 8 and the 3 stays; had he left it at 5, it would go up to 8. If he falls to 20,
// the 3 is cut to 2.
void ConverterFloatingUiView::ShowAffordable() {
  const CurrencyAmount& in = Config().inCurrency;
  constexpr int64_t Most = 1'000'000;  // a slider counts in single precision
  const int64_t affordable =
      in.value > 0 ? std::min(_currencyService->PlayerGet(in.id) / in.value, Most) : 0;
  // Compares with the former maximum, so it must come before _affordable is overwritten.
  const bool isLess = _affordable > 0 && Count() < _affordable;
  _affordable = affordable;
  ui::SetAvailable(*convertBtn, affordable > 0);
  convertSlider->Interactable(affordable > 0);
  // Never below the slider's minimum of 1, even when nothing can be paid and the slider is locked.
  const int all = std::max(static_cast<int>(affordable), 1);
  const int count = isLess ? std::min(Count(), all) : all;
  convertSlider->Max(static_cast<float>(all));
  convertSlider->Value(static_cast<float>(count));
  // Called directly, so the prices and the entity's count are right even if the slider's value
  // didn't change.
  Choose(count);
  inCurrency->SetExist(affordable > 0);
}

void ConverterFloatingUiView::Choose(int count) {
  inCurrency->Set(Config().inCurrency * count);
  outCurrency->Set(Config().outCurrency * count);
  // The timer's whole length and the payout in Claim() are both worked out from this count, so it
  // must not change between the start and the claim.
  ecs::GameEntity& converter = OwnerEntity();
  // What is under way stays what it is.
  if (!converter.HasCountdown() && !converter.IsComplete()) converter.ReplaceCount(count);
}

void ConverterFloatingUiView::Convert() {
  ecs::GameEntity& converter = OwnerEntity();
  if (converter.HasCountdown() || converter.IsComplete()) return;
  const int count = Count();
  const CurrencyAmount price = Config().inCurrency * count;
  // Asked before the countdown is set, so a player who is short starts nothing and loses nothing.
  // Three portions of 20 seconds would run for 60.
  if (!_currencyService->PlayerHas(price)) return;
  // First, as having paid he could choose less.
  converter.ReplaceCountdown(Config().convertDurationS * static_cast<float>(count));
  _currencyService->PlayerSub(price);
}

void ConverterTimerFloatingUiView::InjectMembers(di::Container& container) {
  AConverterPanel::InjectMembers(container);
  timer->Initialize(container.Resolve<ecs::MissionContext>(),
                    container.Resolve<services::IAdsService>());
  // All of it, without an advertisement.
  timer->Offer("", std::numeric_limits<float>::infinity());
}

void ConverterTimerFloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                                             engine::SubscriptionSet& unsubscribe) {
  AConverterPanel::Subscribe(entity, unsubscribe);
  using View = ConverterTimerFloatingUiView;
  ecs::GameEntity& converter = OwnerEntity();
  unsubscribe.Add(converter.SubscribeCountdown(engine::Bind<&View::OnCountdown>(this), true));
  unsubscribe.Add(converter.SubscribeComplete(engine::Bind<&View::OnComplete>(this), true));
  unsubscribe.Add(
      converter.SubscribeCompleteRemoved(engine::Bind<&View::OnCompleteRemoved>(this), false));
  unsubscribe.Add(claimBtn->OnClick().Subscribe([this] { Claim(); }));
  unsubscribe.Add(timer->OnSaved().Subscribe([this](float) {
    // The amount saved doesn't matter, as all the rest is dropped. The check keeps a late report
    // from giving a new countdown to a converter that has none.
    if (OwnerEntity().HasCountdown()) OwnerEntity().ReplaceCountdown(0);
  }));
}

void ConverterTimerFloatingUiView::OnShow() {
  AConverterPanel::OnShow();
  const auto icon = config::GetIcon(Config().outCurrency);
  iconImg->Sprite(icon);
  iconImg->Enabled(icon != nullptr);
}

// With 60 seconds in all and 15 left, the progress is 0.75. A conversion without duration counts
// as done, which also avoids dividing by zero.
void ConverterTimerFloatingUiView::OnCountdown(ecs::GameEntity&, float seconds) {
  if (!IsShowed()) Show();
  claimBtn->Owner().SetActive(false);
  const float whole = Config().convertDurationS * static_cast<float>(Count());
  timer->Refresh(seconds, whole > 0 ? 1 - seconds / whole : 1);
}

void ConverterTimerFloatingUiView::OnComplete(ecs::GameEntity&) {
  if (!IsShowed()) Show();
  timer->Hide();
  claimBtn->Owner().SetActive(true);
}

// The button can be pressed again after a failed payout, since the entity then stays complete.
// After a successful one a second press stops at the first check and pays nothing.
void ConverterTimerFloatingUiView::Claim() {
  ecs::GameEntity& converter = OwnerEntity();
  if (!converter.IsComplete()) return;
  // What the player can't carry stays here.
  if (_currencyService->PlayerAdd(Config().outCurrency * Count())) converter.IsComplete(false);
}

}  // namespace presentation
