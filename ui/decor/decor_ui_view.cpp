/*
 * Fills the furniture items and the order panel. The controller gives an item its prices, reward
 * and lock before it can be selected, and calls ShowOrder whenever the selection or the player's
 * goods change.
 */
#include "ui/decor/decor_ui_view.h"

#include "config/assets_base.h"
#include "config/blueprint_base.h"
#include "config/currency_assets.h"
#include "engine/application.h"
#include "engine/camera.h"
#include "engine/text.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"
#include "foundation/time_text.h"
#include "runtime/di/binding.h"
#include "ui/theme.h"
#include "ui/widgets/audio_extensions.h"
#include "ui/widgets/button_state.h"
#include "ui/widgets/level_text.h"

namespace ui {

void DecorItemView::SetData(const config::BlueprintVo& blueprint) {
  decorIconImg->Sprite(config::IconAssets::Get(blueprint.icon));
  // An item from the pool may still hold the prices of its last blueprint.
  prices->Clear();
  for (const config::CurrencyAmount& amount : blueprint.costAmounts) prices->Create().Set(amount);
}

void DecorItemView::SetReward(const config::CurrencyAmount* reward) {
  // Switched both ways, since a reused item may have been left without a reward.
  currencyIconImg->Owner().SetActive(reward);
  currencyTxt->Owner().SetActive(reward);
  if (!reward) return;
  currencyIconImg->Sprite(config::GetIcon(*reward));
  currencyTxt->Text("+" + foundation::ToFormatNumber(static_cast<double>(reward->value)));
}

void DecorItemView::SetLockedLevel(int32_t level) {
  lockedText->Text(level > 0 ? LevelText(level) : "Not learned");
}

void DecorItemCollection::OnViewCreated(DecorItemView& item) {
  UiPooledCollection::OnViewCreated(item);
  AddAudioEvents(item);
  item.SetOrder();
}

void DecorUiView::PlacePanel() {
  const engine::Vector2 screen = engine::Application::Current().ScreenSize();
  const bool isWide = screen.x > engine::WideScreen * screen.y;
  // On a wide screen x is 1, the right edge, and the margin is negative to move inwards; otherwise
  // the panel is centred at 0.5.
  theme::Put(*panel, {isWide ? 1 : 0.5f, 0}, {isWide ? -theme::Margin : 0, theme::Margin});
}

void DecorUiView::ShowOrder(float seconds, bool isPossible) {
  // Just one of the two shows: 90 seconds give the timer, 0 the buy-now button.
  orderTimerGo->SetActive(seconds > 0);
  orderBuyNowGo->SetActive(seconds <= 0);
  orderTimeTxt->Text(foundation::ToHmsString(seconds));
  SetAvailable(*buttonOrder, isPossible);
  SetAvailable(*buttonBuyOrder, isPossible);
}

BOUND_VIEW(DecorUiView)

}  // namespace ui
