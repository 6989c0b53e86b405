#pragma once

#include "config/currency_amount.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/services.h"

namespace config {
class IConvertersBase;
struct ConverterVo;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class GameContext;
}
namespace engine {
class Button;
class Image;
class Slider;
}  // namespace engine
namespace ui {
class HurriedTimer;
class PriceUiView;
}  // namespace ui

namespace presentation {

class AConverterPanel : public FloatingUiView, public di::IInjectable {
 public:
  void InjectMembers(di::Container& container) override;

 protected:
  const config::ConverterVo& Config() const;
  // How many portions are converted at once.
  int Count() const;

  economy::ICurrencyService* _currencyService = nullptr;
  ecs::GameContext* _game = nullptr;

 private:
  const config::IConvertersBase* _convertersBase = nullptr;
};

// How much to convert; for whoever stands there while nothing is under way.
class ConverterFloatingUiView final : public AConverterPanel {
 public:
  engine::Ref<ui::PriceUiView> inCurrency, outCurrency;
  engine::Ref<engine::Slider> convertSlider;
  engine::Ref<engine::Button> convertBtn;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnShow() override;
  void OnHide() override;

 private:
  void ShowIfIdle();
  // All that can be paid is chosen, until the player chooses less.
  void ShowAffordable();
  void Choose(int count);
  void Convert();

  void OnBeginInteract(ecs::GameEntity&, const core::Uid&) { ShowIfIdle(); }
  void OnBeginInteractRemoved(ecs::GameEntity&) { Hide(); }
  void OnCountdown(ecs::GameEntity&, float) { Hide(); }
  void OnCompleteRemoved(ecs::GameEntity&) { ShowIfIdle(); }

  int64_t _affordable = 0;
  engine::SubscriptionSet _playerGoods;  // while it can be seen
};

// The conversion under way, and what came of it.
class ConverterTimerFloatingUiView final : public AConverterPanel {
 public:
  engine::Ref<engine::Image> iconImg;
  engine::Ref<ui::HurriedTimer> timer;
  engine::Ref<engine::Button> claimBtn;

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnShow() override;

 private:
  void Claim();

  void OnCountdown(ecs::GameEntity&, float seconds);
  void OnComplete(ecs::GameEntity&);
  void OnCompleteRemoved(ecs::GameEntity&) { Hide(); }
};

}  // namespace presentation
