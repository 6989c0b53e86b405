// What hangs over a decor slot: first the button to choose furniture, then the time until it comes.
#pragma once

#include "config/currency_amount.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/services.h"

namespace config {
struct BlueprintVo;
class IBlueprintBase;
class IDecorSlotBase;
}  // namespace config
namespace core {
class IGameCommandBuffer;
}
namespace engine {
class Button;
class Image;
}  // namespace engine
namespace ui {
class HurriedTimer;
class IGameWindowController;
class PriceUiViewCollection;
}  // namespace ui

namespace presentation {

// Seen while the player stands at a free slot.
class OpenDecorChooseFloatingUiView final : public FloatingUiView, public di::IInjectable {
 public:
  engine::Ref<engine::Button> chooseBtn;

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnBeginInteract(ecs::GameEntity& slot, const core::Uid&) {
    if (!slot.HasBlueprintId()) Show();
  }
  void OnBeginInteractRemoved(ecs::GameEntity&) { Hide(); }
  void OnCountdown(ecs::GameEntity&, float);
  void Choose();

  ui::IGameWindowController* _gameWindowController = nullptr;
};

class DecorTimerFloatingUi final : public FloatingUiView, public di::IInjectable {
 public:
  engine::Ref<engine::Image> iconImg;
  engine::Ref<ui::HurriedTimer> timer;
  engine::Ref<engine::Button> unpackBtn;

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnOrdered(ecs::GameEntity& slot, const foundation::GlobalId& blueprintId);
  void OnCountdown(ecs::GameEntity& slot, float seconds);
  void OnCountdownRemoved(ecs::GameEntity& slot);
  void OnComplete(ecs::GameEntity&) { Hide(); }
  void Unpack();
  void ReportSpeedUp();

  const config::IBlueprintBase* _blueprintBase = nullptr;
  const config::IDecorSlotBase* _decorSlotBase = nullptr;
  core::IGameCommandBuffer* _gameCommandBuffer = nullptr;
};

// For a slot with a price of its own. None has one yet, so no slot brings this panel.
class DecorPriceFloatingUi final : public FloatingUiView {
 public:
  engine::Ref<ui::PriceUiViewCollection> decorPriceItemCollection;

  // Until the panel is hidden.
  void SetPrice(std::vector<config::CurrencyAmount> price);

 protected:
  void OnShow() override;
  void OnHide() override;

 private:
  void UpdateItems();

  std::vector<config::CurrencyAmount> _price;
};

}  // namespace presentation
