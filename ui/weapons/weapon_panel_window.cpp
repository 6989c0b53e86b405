/*
 * Shows a weapon's level, icon and fuel gauge, and keeps the gauge in step with the player's
 * wallet. ShowLevel opens the window, whose arguments come back to SetArgs, or changes just the
 * level text if the panel is already shown. SetArgs follows the wallet and then sets up the
 * weapon; hiding or disposing ends the following.
 */
#include "ui/weapons/weapon_panel_window.h"

#include "config/assets_base.h"
#include "config/currency_assets.h"
#include "config/weapon_loot_base.h"
#include "config/weapons_base.h"
#include "economy/currency_service.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"
#include "media/animator/kelm_animator.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/wallet_entity.h"
#include "runtime/di/binding.h"
#include "ui/game/game_window_controller.h"
#include "ui/widgets/level_text.h"

namespace ui {
namespace {

// From this amount on the gauge is full, and the caption doesn't count further either.
constexpr int64_t MAX_CURRENCY_AMOUNT = 150;
const std::string FUEL_ANIMATION_TRIGGER = "pop";

}  // namespace

void WeaponPanelUiController::ShowLevel(int level) {
  if (View().IsShow()) {
    UpdateWeaponInfo(level);
  } else {
    _windows.Open<WeaponPanelWindow>(WeaponPanelWindowArgs{level});
  }
}

void WeaponPanelUiController::Close() {
  _windows.Close<WeaponPanelWindow>();
}

void WeaponPanelUiController::SetArgs(const WeaponPanelWindowArgs& context) {
  // Drops the subscription of an earlier opening, or one change would be handled twice.
  _disposable.Clear();
  if (const ecs::GameEntity* player = _game.PlayerEntity()) {
    _disposable.Add(_currencyService.GetOrCreateWallet(*player).SubscribeCurrencyChanged(
        engine::Bind<&WeaponPanelUiController::OnCurrencyChanged>(this), true));
  }
  InitializeWeapon(context.Level);
}

void WeaponPanelUiController::InitializeWeapon(int level) {
  const config::WeaponLevelVo* weapon = _weaponsBase.TryGetWeapon(View().weaponId, level);
  // Without such a level the view and the followed currency stay as they were.
  if (!weapon) return;
  _consumedCurrencyID = weapon->consumedCurrency.id;
  View().fuelGo->SetActive(_consumedCurrencyID != foundation::GlobalId::Empty);
  View().iconFuelImg->Sprite(config::GetIcon(weapon->consumedCurrency));
  // Goes to the gauge directly: the animation belongs to changes, not to opening with nothing
  // left.
  SetMaxCurrency(_currencyService.PlayerGet(_consumedCurrencyID));
  UpdateWeaponInfo(level);
  UpdateWeaponIcon();
}

int64_t WeaponPanelUiController::SetMaxCurrency(int64_t currentCurrency) {
  const int64_t shown = std::min(currentCurrency, MAX_CURRENCY_AMOUNT);
  View().captionFuelTxt->Text(foundation::ToFormatNumber(static_cast<double>(shown)));
  View().captionFuelTxt->Color(shown > 0 ? View().normColorFuelTxt : View().notEnoughColorFuelTxt);
  // The cast keeps this from being a whole-number division: 75 fills 0.5 of the bar, not 0. An
  // amount of 200 was cut to 150 and fills 1.
  View().progressBarFill->FillAmount(static_cast<float>(shown) / MAX_CURRENCY_AMOUNT);
  return shown;
}

void WeaponPanelUiController::UpdateWeaponInfo(int level) {
  View().captionLevelTxt->Text(LevelText(level));
}

void WeaponPanelUiController::UpdateWeaponIcon() {
  const std::string* icon = _weaponLootBase.TryGetIconByWeaponId(View().weaponId);
  if (icon) View().iconWeaponImg->Sprite(config::IconAssets::Get(*icon));
}

void WeaponPanelUiController::UpdateFuelAnimation(int64_t currency) {
  // The cap leaves 0 and less untouched, so the shown amount serves for this check too.
  if (currency <= 0 && View().fuelAnimator) View().fuelAnimator->Play(FUEL_ANIMATION_TRIGGER);
}

void WeaponPanelUiController::OnCurrencyChanged(ecs::WalletEntity&,
                                                const config::CurrencyAmount& amount) {
  // The amount is taken as the new total, not as a difference. Other currencies don't touch the
  // gauge.
  if (amount.id == _consumedCurrencyID) UpdateFuelAnimation(SetMaxCurrency(amount.value));
}

BOUND_AS(WeaponPanelUiController, WeaponPanelUiController, combat::IWeaponPanel)
BOUND_AS(WeaponPanelWindow)
BOUND_VIEW(WeaponPanelUiView)

}  // namespace ui
