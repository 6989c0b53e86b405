/*
 * Shows what is still to pay, either as a line for each currency, scaled to fit its room, or as
 * one icon and number. Lines are made when their currency first comes and then reused, and
 * MarkMissing changes only how they look.
 */
#include "presentation/payment/remaining_price_views.h"

#include "config/currency_assets.h"
#include "engine/ui/image.h"
#include "engine/ui/layout.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/widgets/smooth_value_text.h"

namespace presentation {

void RemainingPriceView::SetRemaining(const config::CurrencyAmount& amount) {
  const auto shown = std::ranges::find_if(
      _priceUiViews, [&](const auto& price) { return price->CurrencyId() == amount.id; });
  if (shown != _priceUiViews.end()) {
    (*shown)->Set(amount);
  } else {
    ui::PriceUiView& price = engine::Instantiate(pricePrefab, {.parent = root.Get()});
    _priceUiViews.push_back(price);
    price.Set(amount);
  }
  // A new line or a longer number changes the size the lines want, so it is measured after each
  // change.
  Fit();
}

foundation::GlobalId RemainingPriceView::MarkMissing(
    const std::function<bool(foundation::GlobalId currency)>& isMissing) {
  foundation::GlobalId first;
  for (const auto& price : _priceUiViews) {
    if (price->IsZero() || !isMissing(price->CurrencyId())) {
      // Resets a line marked earlier, when it is paid off or the player has the currency now.
      price->SetDefault();
      continue;
    }
    price->SetExist(false);
    // Later ones are marked too, but only the first is answered; it stays Empty when nothing is
    // missing.
    if (first == foundation::GlobalId::Empty) first = price->CurrencyId();
  }
  return first;
}

void RemainingPriceView::Fit() const {
  const engine::LayoutGroup* lines = engine::RectOf(*root).OwnParts().layout;
  if (room == engine::Vector2() || !lines) return;
  const engine::Vector2 size = lines->PreferredSize();
  if (size.x <= 0 || size.y <= 0) return;
  // Lines of 400 by 100 in a room of 200 by 100 are drawn at 0.5; smaller ones grow no further
  // than largestScale.
  const float scale = std::min({largestScale, room.x / size.x, room.y / size.y});
  root->Transform().LocalScale({scale, scale, 1});
}

void SingleRemainingPriceView::SetRemaining(const config::CurrencyAmount& amount) {
  if (iconImg) iconImg->Sprite(config::GetIcon(amount));
  if (amountTxt) amountTxt->ChangeValue(amount.value);
}

}  // namespace presentation
