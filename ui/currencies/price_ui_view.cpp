/*
 * Shows an amount with its icon and tells listeners when it reaches zero or rises from it; whether
 * the player has enough is set apart from that.
 */
#include "ui/currencies/price_ui_view.h"

#include "config/currency_assets.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"

namespace ui {

void PriceUiView::Set(const config::CurrencyAmount& amount) {
  _currencyId = amount.id;
  const auto icon = config::GetIcon(amount);
  priceIconImg->Sprite(icon);
  priceIconImg->Enabled(icon != nullptr);  // it would be a plain box
  priceAmountTxt->Text(foundation::ToFormatNumber(static_cast<double>(amount.value)));

  const int64_t value = amount.value;
  // The first Set raises an event in any case, later ones only on a crossing: 5 to 3 raises none,
  // 3 to 0 raises onZero.
  if (!_prevAmount) {
    (value > 0 ? onGreaterZero : onZero).Invoke();
  } else if (value == 0 && *_prevAmount > 0) {
    onZero.Invoke();
  } else if (value > 0 && *_prevAmount == 0) {
    onGreaterZero.Invoke();
  }
  _prevAmount = value;
}

void PriceUiView::SetExist(bool isExist) {
  if (useColor) priceAmountTxt->Color(isExist ? existColor : notEnoughColor);
  onExist.Invoke(isExist);
}

void PriceUiView::SetDefault() {
  if (useColor) priceAmountTxt->Color(defaultColor);
  onExist.Invoke(true);
}

}  // namespace ui
