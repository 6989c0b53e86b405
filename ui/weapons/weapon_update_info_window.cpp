/*
 * Shows a weapon's new level beside the one before it. SetArgs takes both from the level table and
 * compares either their strength or, if that hasn't changed, their reach, which is read from the
 * JSON of the aim. Each way to close ends in closing this window.
 */
#include "ui/weapons/weapon_update_info_window.h"

#include "config/assets_base.h"
#include "config/weapons_base.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"
#include "runtime/di/binding.h"
#include "ui/game/game_window_controller.h"
#include "ui/widgets/audio_extensions.h"

namespace ui {

void WeaponUpgradeInfoUiController::Initialize() {
  AddAudioEvents(View());
  // These two work through the view's closable interfaces. okBtn belongs to neither, so it is
  // subscribed separately below.
  ListenClosable<WeaponUpdateInfoWindow>(View(), _windows);
  ListenClosableBackground<WeaponUpdateInfoWindow>(View(), _windows);
  (void)View().okBtn->OnClick().Subscribe([this] { CloseWindow(); });
}

void WeaponUpgradeInfoUiController::SetArgs(const WeaponUpdateInfoWindowArgs& args) {
  const config::WeaponLevelVo* current = args.WeaponLevelsVo.TryGet(args.Level);
  const config::WeaponLevelVo* previous = args.WeaponLevelsVo.TryGet(args.Level - 1);
  // Level 3 needs entries 2 and 3; if one is missing, nothing in the view changes.
  if (!current || !previous) return;
  View().weaponIcon->Sprite(config::IconAssets::Get(current->icon));
  View().captionLevelOldTxt->Text(foundation::ToFormatNumber(args.Level - 1));
  View().captionLevelNewTxt->Text(foundation::ToFormatNumber(args.Level));
  // A broom sweeps no harder, but wider.
  const bool isStronger = current->dps != previous->dps;
  View().captionDamageTxt->Text(isStronger ? "Strength" : "Reach");
  // Both figures follow the same choice as the caption, so a strength never stands beside a reach.
  View().captionDamageOldTxt->Text(engine::ToText(isStronger ? previous->dps : Reach(*previous)));
  View().captionDamageNewTxt->Text(engine::ToText(isStronger ? current->dps : Reach(*current)));
}

float WeaponUpgradeInfoUiController::Reach(const config::WeaponLevelVo& level) const {
  const config::AimVo* aim = _weaponsBase.TryGetAim(level.aimId);
  // No aim or no parameters count as reach 0, and so does a radiusMax that is no number.
  if (!aim || aim->parametersJson.empty()) return 0;
  // Must stay alive as long as reach, which refers into it.
  const engine::Json measures = engine::Json::Parse(aim->parametersJson);
  const engine::Json& reach = measures["radiusMax"];
  return reach.IsNumber() ? static_cast<float>(reach.AsNumber()) : 0;
}

void WeaponUpgradeInfoUiController::CloseWindow() {
  _windows.Close<WeaponUpdateInfoWindow>();
}

BOUND_AS(WeaponUpgradeInfoUiController)
BOUND_AS(WeaponUpdateInfoWindow)
BOUND_VIEW(WeaponUpgradeInfoUiView)

}  // namespace ui
