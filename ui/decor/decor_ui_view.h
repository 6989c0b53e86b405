#pragma once

#include <memory>

#include "ui/currencies/price_ui_view.h"
#include "ui/framework/animated_ui_view.h"
#include "ui/framework/closable_views.h"

namespace config {
struct BlueprintVo;
}
namespace engine {
class Image;
class Label;
class RectTransform;
class Toggle;
class ToggleGroup;
}  // namespace engine

namespace ui {

// A piece of furniture: what it costs and what it gives.
class DecorItemView final : public UiView {
 public:
  engine::Ref<engine::Image> decorIconImg, currencyIconImg;
  engine::Ref<engine::Label> currencyTxt;
  engine::Ref<PriceUiViewCollection> prices;
  engine::Ref<engine::SceneObject> lockedState;
  engine::Ref<engine::Label> lockedText;
  engine::Ref<engine::Toggle> toggle;  // marks the selected one

  void SetData(const config::BlueprintVo& blueprint);
  // Null: nothing.
  void SetReward(const config::CurrencyAmount* reward);
  void SetLockedState(bool isLocked) { lockedState->SetActive(isLocked); }
  // When it will be learned; 0 when no level teaches it.
  void SetLockedLevel(int32_t level);
};

class DecorItemCollection final : public UiPooledCollection<DecorItemView> {
 protected:
  void OnViewCreated(DecorItemView& item) override;
};

class DecorUiView final : public AnimatedUiView, public IClosableBackgroundView {
 public:
  engine::Ref<engine::Button> buttonBackgroundClose, buttonClose;
  engine::Ref<engine::Button> buttonOrder, buttonBuyOrder;  // to wait for it, or to get it at once
  engine::Ref<engine::SceneObject> orderTimerGo, orderBuyNowGo;  // what each of them stands on
  engine::Ref<engine::Label> orderTimeTxt;
  engine::Ref<engine::ToggleGroup> toggleGroup;
  engine::Ref<DecorItemCollection> decorItemCollection;
  engine::Ref<engine::RectTransform> panel;

  // Where it leaves the slot free: below it, or on a wide screen beside it.
  void PlacePanel();
  void ShowOrder(float seconds, bool isPossible);
  engine::Ref<engine::Button> CloseBackgroundBtn() const override { return buttonBackgroundClose; }
};

}  // namespace ui
