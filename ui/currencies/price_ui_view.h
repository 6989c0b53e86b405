// A currency's icon with an amount:
//
//   price.Set({currencyId, 120});
//   price.SetExist(currencyService.PlayerHas(amount));
#pragma once

#include <optional>

#include "config/currency_amount.h"
#include "engine/events.h"
#include "engine/math.h"
#include "ui/framework/view_collections.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class PriceUiView : public UiView {
 public:
  engine::Ref<engine::Image> priceIconImg;
  engine::Ref<engine::Label> priceAmountTxt;
  // Whether the two below colour the amount.
  bool useColor = true;
  engine::Color defaultColor{0.5f, 0.5f, 0.5f};
  engine::Color existColor{0, 1, 0}, notEnoughColor{1, 0, 0};
  // When the amount becomes something or nothing; the first one always tells.
  engine::TemplateEvent<> onGreaterZero, onZero;
  // Whether there is enough, each time that is told.
  engine::TemplateEvent<bool> onExist;

  foundation::GlobalId CurrencyId() const { return _currencyId; }
  config::CurrencyAmount Amount() const { return {_currencyId, _prevAmount.value_or(0)}; }
  bool IsZero() const { return _prevAmount == 0; }
  // Short, as in "1.2K".
  void Set(const config::CurrencyAmount& amount);
  void SetExist(bool isExist);
  // As if nobody had asked.
  void SetDefault();

 private:
  foundation::GlobalId _currencyId;
  std::optional<int64_t> _prevAmount;
};

class PriceUiViewCollection final : public UiListCollection<PriceUiView> {};

}  // namespace ui
