// Show a special offer: as an icon on the HUD, in the shop's list, and in a window of its own. No
// store is connected yet, so they go on waiting for the price and the buy button stays shut.
#pragma once

#include "foundation/time_text.h"
#include "runtime/core/linkable_ui_view.h"
#include "ui/framework/ui_view.h"

namespace ecs {
class OfferEntity;
}
namespace engine {
class Button;
class Image;
class Label;
class Transform;
}  // namespace engine

namespace ui {

// All but the buy button may be missing.
class AUiOfferView : public core::LinkableUiView<UiView, ecs::OfferEntity> {
 public:
  engine::Ref<engine::Label> textPriceReal, textPriceFull, textTimer, textDiscount;
  engine::Ref<engine::SceneObject> rootTimer, rootDiscountMark, rootDiscountPrice, rootLoader;
  engine::Ref<engine::Button> buttonBuy;
  engine::Ref<engine::Image> icon;
  foundation::ETimeFormat timeFormat{};

 protected:
  void Subscribe(ecs::OfferEntity& offer, engine::SubscriptionSet& unsubscribe) override;
  // Only asks for it: the offer is bought when the store says so.
  virtual void BuyOffer(ecs::OfferEntity& offer) = 0;

 private:
  void OnTimeReminder(ecs::OfferEntity&, int64_t seconds);
};

class UiShopOfferView final : public AUiOfferView {
 public:
  // Takes it off the list when the offer has gone.
  std::function<void()> removeOffer;

 protected:
  void Subscribe(ecs::OfferEntity& offer, engine::SubscriptionSet& unsubscribe) override;
  void BuyOffer(ecs::OfferEntity& offer) override;
  void OnClear() override;
};

class UiPopupOfferView : public AUiOfferView {
 public:
  engine::Ref<engine::Button> buttonClose, buttonCloseBack;

 protected:
  void Subscribe(ecs::OfferEntity& offer, engine::SubscriptionSet& unsubscribe) override;
  void BuyOffer(ecs::OfferEntity& offer) override;
  // Windows that animate call back when the animation has ended.
  virtual void OnClosePopup(std::function<void()> onComplete) { onComplete(); }

 private:
  void OnCloseClick(ecs::OfferEntity& offer);
};

// A click opens the offer's window. A new offer's icon appears only when that was closed.
class UiButtonOfferView final : public core::LinkableUiView<UiView, ecs::OfferEntity> {
 public:
  engine::Ref<engine::Button> button;
  engine::Ref<engine::Image> icon;
  engine::Ref<engine::Transform> newOfferStartTransform;
  engine::Ref<engine::SceneObject> rootSaleMark, rootTimer;
  engine::Ref<engine::Label> textDiscountCountdown;
  foundation::ETimeFormat timeFormat{};
  std::function<void()> removeOffer;

 protected:
  void Subscribe(ecs::OfferEntity& offer, engine::SubscriptionSet& unsubscribe) override;
  void OnClear() override;

 private:
  void OnTimeReminder(ecs::OfferEntity&, int64_t seconds);
  void OnOpenRemoved(ecs::OfferEntity&);
};

}  // namespace ui
