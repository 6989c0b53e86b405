#include "ui/decor/decor_ui_view.h"

#include "config/assets_base.h"
#include "config/blueprint_base.h"
#include "config/currency_assets.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"
#include "foundation/time_text.h"
#include "runtime/di/binding.h"
#include "ui/widgets/audio_extensions.h"
#include "ui/widgets/button_state.h"

namespace ui {

namespace {

// The first amount stands for all; without any there is nothing to see.
void ShowAmount(const foundation::ArrayRef<config::CurrencyAmount>& amounts, const char* sign,
                engine::Image& icon, engine::Label& text) {
  const auto sprite = amounts.empty() ? nullptr : config::GetIcon(*amounts.begin());
  icon.Sprite(sprite);
  icon.Enabled(sprite != nullptr);
  text.Text(amounts.empty()
                ? ""
                : sign + foundation::ToFormatNumber(static_cast<double>(amounts.begin()->value)));
}

}  // namespace

void DecorItemView::SetData(const config::BlueprintVo& blueprint) {
  decorIconImg->Sprite(config::IconAssets::Get(blueprint.icon));
  ShowAmount(blueprint.rewardAmounts, "+", *currencyIconImg, *currencyTxt);
  ShowAmount(blueprint.costAmounts, "", *priceIconImg, *priceTxt);
}

void DecorItemCollection::OnViewCreated(DecorItemView& item) {
  UiPooledCollection::OnViewCreated(item);
  AddAudioEvents(item);
  item.SetOrder();
}

void DecorUiView::ShowOrder(float seconds, bool isPossible) {
  orderTimerGo->SetActive(seconds > 0);
  orderBuyNowGo->SetActive(seconds <= 0);
  orderTimeTxt->Text(foundation::TimeSpanToFormattedString(foundation::ToTimeSpan(seconds)));
  SetAvailable(*buttonOrder, isPossible);
  SetAvailable(*buttonBuyOrder, isPossible);
}

BOUND_VIEW(DecorUiView)

}  // namespace ui
