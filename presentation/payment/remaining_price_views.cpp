#include "presentation/payment/remaining_price_views.h"

#include "config/currency_assets.h"
#include "engine/ui/image.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/widgets/smooth_value_text.h"

namespace presentation {

void RemainingPriceView::SetRemaining(const config::CurrencyAmount& amount) {
  const auto shown = std::ranges::find_if(
      _priceUiViews, [&](const auto& price) { return price->CurrencyId() == amount.id; });
  if (shown != _priceUiViews.end()) return (*shown)->Set(amount);
  ui::PriceUiView& price = engine::Instantiate(pricePrefab, {.parent = root.Get()});
  _priceUiViews.push_back(price);
  price.Set(amount);
}

void SingleRemainingPriceView::SetRemaining(const config::CurrencyAmount& amount) {
  if (iconImg) iconImg->Sprite(config::GetIcon(amount));
  if (amountTxt) amountTxt->ChangeValue(amount.value);
}

}  // namespace presentation
