#pragma once

#include "config/currency_amount.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/services.h"

namespace combat {
class IBuffService;
}
namespace config {
class IFactoriesBase;
struct FactoryVo;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class BuffEntity;
class GameContext;
class WalletEntity;
}  // namespace ecs
namespace engine {
class Image;
class Label;
}  // namespace engine
namespace services {
class IAdsService;
}
namespace ui {
class PriceUiView;
class UiRewardedSmartButton;
}  // namespace ui

namespace presentation {

// What a factory makes of what, how much still waits and how far it is, or that nothing more fits
// on its stock. An advertisement makes it faster for a while.
class FactoryFloatingUiView final : public FloatingUiView, public di::IInjectable {
 public:
  engine::Ref<ui::PriceUiView> inCurrency, outCurrency;
  engine::Ref<engine::Image> progressBarImg, queueIconImg;
  engine::Ref<engine::Label> productionQueueTxt, speedUpTimerTxt;
  engine::Ref<ui::UiRewardedSmartButton> speedUpBtn;
  engine::Ref<engine::SceneObject> stateSpeedUpGo;  // while it is faster
  engine::TemplateEvent<bool> onFull;               // or no longer

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnShow() override;
  void OnHide() override;

 private:
  const config::FactoryVo* Config() const;
  void ShowQueue();
  void ShowState();
  // Nothing is left to work on, and nobody brings more.
  void ShowMissing();
  void SpeedUp();
  void OnRewarded();
  void FollowBuff(ecs::BuffEntity& buff);

  void OnCurrencyChanged(ecs::WalletEntity&, const config::CurrencyAmount&);
  void OnCountdown(ecs::GameEntity&, float seconds);
  void OnComplete(ecs::GameEntity&);
  void OnCompleteRemoved(ecs::GameEntity&) { ShowState(); }
  void OnLockedRemoved(ecs::GameEntity&) { Show(); }
  void OnClosed(ecs::GameEntity&) { Hide(); }
  void OnBuffCountdown(ecs::BuffEntity&, float seconds);
  void OnBuffDestroyed(ecs::BuffEntity&);

  const config::IFactoriesBase* _factoriesBase = nullptr;
  economy::ICurrencyService* _currencyService = nullptr;
  services::IAdsService* _adsService = nullptr;
  combat::IBuffService* _buffService = nullptr;  // may be missing
  bool _isFaster = false;
  ecs::GameContext* _game = nullptr;
  engine::SubscriptionSet _playerGoods;  // while it can be seen
};

}  // namespace presentation
