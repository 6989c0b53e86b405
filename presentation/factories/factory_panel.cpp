/*
 * Shows a factory's recipe, its waiting input, its progress and its speed-up on a floating panel.
 * Subscribe fills in what stays fixed and listens to the factory and its wallet; changes of the
 * stock then redraw the panel from current values through ShowQueue, ShowState and ShowMissing. A
 * tap on the speed-up leads through SpeedUp and a rewarded advertisement to OnRewarded, which asks
 * for a buff, and FollowBuff keeps _isFaster set until that buff is destroyed. InjectMembers has
 * to run before all this, as it supplies the services.
 */
#include "presentation/factories/factory_panel.h"

#include "combat/buffs/buff_service.h"
#include "config/currency_assets.h"
#include "config/factories_base.h"
#include "economy/currency_service.h"
#include "economy/player_goods.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"
#include "foundation/time_text.h"
#include "runtime/contexts/buff_context.h"
#include "runtime/contexts/wallet_context.h"
#include "runtime/di/container.h"
#include "services/ads_service.h"
#include "services/analytic_events.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/widgets/audio_extensions.h"
#include "ui/widgets/ui_smart_button.h"
#include "world/factories/factory_service.h"

namespace presentation {

void FactoryFloatingUiView::InjectMembers(di::Container& container) {
  _factoriesBase = &container.Resolve<config::IFactoriesBase>();
  _currencyService = &container.Resolve<economy::ICurrencyService>();
  _adsService = &container.Resolve<services::IAdsService>();
  _game = &container.Resolve<ecs::GameContext>();
  _buffService = container.ResolveOrNull<combat::IBuffService>();
}

const config::FactoryVo* FactoryFloatingUiView::Config() const {
  return _factoriesBase->TryGet(OwnerEntity().PrimaryGlobalId()->Value);
}

void FactoryFloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                                      engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  ecs::GameEntity& factory = OwnerEntity();
  const config::FactoryVo* config = Config();
  // Without a config none of the handlers below is attached, and the other methods that need one
  // return early as well.
  if (!config) return;
  progressBarImg->FillAmount(0);
  inCurrency->Set(config->inCurrencyAmount);
  outCurrency->Set(config->outCurrencyAmount);
  speedUpBtn->SetPlace(std::string(services::AdPlaces::MEGA_SPEED_REW));
  unsubscribe.Add(speedUpBtn->OnClick().Subscribe([this] { SpeedUp(); }));
  if (queueIconImg) queueIconImg->Sprite(config::GetIcon(config->inCurrencyAmount));
  // From before the game was left.
  const core::Uid uid = factory.Uid()->Value;
  ecs::BuffEntity* buff = _buffService ? _buffService->Find(uid, config->factoryBuffId) : nullptr;
  // A buff that still runs is followed again, so its timer shows and the button for another one
  // stays hidden.
  if (buff) FollowBuff(*buff);

  ecs::WalletEntity& wallet = _currencyService->GetOrCreateWallet(factory);
  unsubscribe.Add(wallet.SubscribeCurrencyChanged(
      engine::Bind<&FactoryFloatingUiView::OnCurrencyChanged>(this), false));
  // Draws the amount found at the start; from here on OnCurrencyChanged keeps it up to date.
  ShowQueue();
  unsubscribe.Add(
      factory.SubscribeCountdown(engine::Bind<&FactoryFloatingUiView::OnCountdown>(this), false));
  unsubscribe.Add(
      factory.SubscribeComplete(engine::Bind<&FactoryFloatingUiView::OnComplete>(this), true));
  unsubscribe.Add(factory.SubscribeCompleteRemoved(
      engine::Bind<&FactoryFloatingUiView::OnCompleteRemoved>(this), true));
  unsubscribe.Add(factory.SubscribeLockedRemoved(
      engine::Bind<&FactoryFloatingUiView::OnLockedRemoved>(this), true));
  unsubscribe.Add(factory.SubscribeIgnoreInteracting(
      engine::Bind<&FactoryFloatingUiView::OnClosed>(this), true));
}

void FactoryFloatingUiView::OnShow() {
  FloatingUiView::OnShow();
  ShowMissing();
  // Cleared before adding, so that a second OnShow without an OnHide between them doesn't leave
  // two watches running.
  _playerGoods.Clear();
  _playerGoods.Add(economy::WatchPlayerGoods(*_game, *_currencyService, [this] { ShowMissing(); }));
}

void FactoryFloatingUiView::OnHide() {
  _playerGoods.Clear();
  FloatingUiView::OnHide();
}

void FactoryFloatingUiView::ShowMissing() {
  const config::FactoryVo* config = Config();
  if (!config) return;
  const auto [input, portion] = config->inCurrencyAmount;
  // What the player has counts together with what already lies in the factory. For a portion of 5,
  // 2 with the player and 2 inside make 4, so the input is marked as missing; one more brings back
  // the default look.
  const int64_t held =
      _currencyService->PlayerGet(input) + _currencyService->Get(OwnerEntity(), input);
  held < portion ? inCurrency->SetExist(false) : inCurrency->SetDefault();
}

void FactoryFloatingUiView::ShowQueue() {
  const config::FactoryVo* config = Config();
  if (!config) return;
  const int64_t waiting = _currencyService->Get(OwnerEntity(), config->inCurrencyAmount.id);
  productionQueueTxt->Text(foundation::ToFormatNumber(static_cast<double>(waiting)));
}

void FactoryFloatingUiView::OnCurrencyChanged(ecs::WalletEntity&, const config::CurrencyAmount&) {
  ShowQueue();
  ShowState();
  ShowMissing();
}

void FactoryFloatingUiView::ShowState() {
  const config::FactoryVo* config = Config();
  if (!config) return;
  const bool isIdle = OwnerEntity().IsComplete();
  // Idle alone isn't full: a factory that merely lacks input still has room and gives false. The
  // event goes out at each call, not just on a change, so listeners have to bear the same value
  // twice.
  onFull.Invoke(isIdle &&
                !world::HasRoom(*config, _currencyService->GetOrCreateWallet(OwnerEntity())));
  // Nobody watches an advertisement for nothing.
  speedUpBtn->Owner().SetActive(_buffService && !_isFaster && !isIdle);
  stateSpeedUpGo->SetActive(_isFaster);
}

void FactoryFloatingUiView::OnCountdown(ecs::GameEntity&, float seconds) {
  if (const config::FactoryVo* config = Config()) {
    // Seconds count down to the end: with a produceDelayS of 10, 10 seconds give an empty bar and
    // 2 seconds give 0.8.
    progressBarImg->FillAmount(1 - seconds / config->produceDelayS);
  }
}

void FactoryFloatingUiView::OnComplete(ecs::GameEntity&) {
  // Otherwise the bar would keep the fill of the last countdown while the factory is idle.
  progressBarImg->FillAmount(0);
  ShowState();
}

void FactoryFloatingUiView::SpeedUp() {
  const config::FactoryVo* config = Config();
  if (!config) return;
  ui::PlayClick();
  services::AnalyticEvents::FactoryInteraction(config->name,
                                               services::EFactoryAction::time_skipped);
  // The panel may be gone by the time the reward comes, so the callback holds a Ref and checks it
  // instead of capturing this.
  _adsService->ShowRewarded(services::AdPlaces::MEGA_SPEED_REW, [view = engine::Ref(this)] {
    if (view) view->OnRewarded();
  });
}

void FactoryFloatingUiView::OnRewarded() {
  const config::FactoryVo* config = Config();
  ecs::BuffEntity* buff =
      config ? _buffService->TryCreate(OwnerEntity().Uid()->Value, config->factoryBuffId) : nullptr;
  // When no buff comes back, the panel stays as it was and the button can be tapped again.
  if (buff) FollowBuff(*buff);
}

void FactoryFloatingUiView::FollowBuff(ecs::BuffEntity& buff) {
  // Set before ShowState, which reads it to hide the button and to turn on stateSpeedUpGo.
  _isFaster = true;
  ShowState();
  Lifetime().Add(buff.SubscribeDurationCountdown(
      engine::Bind<&FactoryFloatingUiView::OnBuffCountdown>(this), true));
  Lifetime().Add(
      buff.SubscribeDestroyed(engine::Bind<&FactoryFloatingUiView::OnBuffDestroyed>(this), true));
}

void FactoryFloatingUiView::OnBuffCountdown(ecs::BuffEntity&, float seconds) {
  speedUpTimerTxt->Text(foundation::ToHmsString(seconds));
}

void FactoryFloatingUiView::OnBuffDestroyed(ecs::BuffEntity&) {
  _isFaster = false;
  ShowState();
}

}  // namespace presentation
