// What is still to pay, on a panel or on the ground.
#pragma once

#include <functional>
#include <vector>

#include "engine/template.h"
#include "world/remaining_price_view.h"

namespace engine {
class Image;
}
namespace ui {
class ASmoothValueText;
class PriceUiView;
}  // namespace ui

namespace presentation {

// A line for each currency.
class RemainingPriceView final : public world::ARemainingPriceView {
 public:
  engine::Template<ui::PriceUiView> pricePrefab;
  engine::Ref<engine::SceneObject> root;
  // Drawn so large that all lines fit in here, but no larger than this. Empty leaves the size
  // alone.
  engine::Vector2 room;
  float largestScale = 1;

  void SetRemaining(const config::CurrencyAmount& amount) override;
  // Those stand out. Answers the first, if any.
  foundation::GlobalId MarkMissing(
      const std::function<bool(foundation::GlobalId currency)>& isMissing);

 private:
  void Fit() const;

  std::vector<engine::Ref<ui::PriceUiView>> _priceUiViews;
};

// For prices in one currency. Both parts may be missing.
class SingleRemainingPriceView final : public world::ARemainingPriceView {
 public:
  engine::Ref<engine::Image> iconImg;
  engine::Ref<ui::ASmoothValueText> amountTxt;

  void SetRemaining(const config::CurrencyAmount& amount) override;
};

}  // namespace presentation
