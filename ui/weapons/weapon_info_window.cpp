/*
 * Fills, opens and closes the pop-up about a found weapon. SetWeaponInfo and Open are separate
 * calls, and neither does the other's work. Both buttons lead to CloseWindow, which tells the
 * listeners and closes the window once for each time it was shown.
 */
#include "ui/weapons/weapon_info_window.h"

#include "config/assets_base.h"
#include "config/currency_assets.h"
#include "config/weapon_loot_base.h"
#include "config/weapons_base.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "media/animator/kelm_animator.h"
#include "runtime/di/binding.h"
#include "ui/game/game_window_controller.h"
#include "ui/widgets/audio_extensions.h"

namespace ui {
namespace {

std::string WhatItDoes(config::ETargetGroup targets) {
  using enum config::ETargetGroup;
  switch (targets) {
    case None:
      break;
    case Garbage:
      return "Breaks old junk";
    case GarbageClean:
      return "Blows leaves away";
    case ConcreteGarbage:
      return "Breaks concrete";
  }
  // For None, and for a value without a case.
  return "";
}

}  // namespace

void WeaponInfoUiController::Initialize() {
  AddAudioEvents(View());
  for (const auto& button : {View().okBtn, View().backgroundBtn}) {
    (void)button->OnClick().Subscribe([this] { CloseWindow(); });
  }
}

void WeaponInfoUiController::SetWeaponInfo(const config::WeaponLootVo& weaponLoot) {
  // The texts and icons describe level 1. An unknown weapon leaves the view as it was.
  const config::WeaponLevelVo* weapon = _weaponsBase.TryGetWeapon(weaponLoot.weaponId, 1);
  if (!weapon) return;
  const auto& targets = weapon->targetGroups;
  // Only the first group is told: Garbage followed by ConcreteGarbage reads "Breaks old junk".
  View().titleTxt->Text(targets.Length() > 0 ? WhatItDoes(targets[0]) : "");
  View().weaponIcon->Sprite(config::IconAssets::Get(weaponLoot.icon));
  const bool consumes = weapon->consumedCurrency.id != foundation::GlobalId::Empty;
  View().requiredInfoGo->SetActive(consumes);
  if (consumes) View().requiredIcon->Sprite(config::GetIcon(weapon->consumedCurrency));
}

void WeaponInfoUiController::Open() {
  _windows.Open<WeaponInfoWindow>();
}

void WeaponInfoUiController::OnShow() {
  _isOpen = true;
  View().buttonOkAnimator->Play("show");
  View().iconAnimator->Play("show");
}

void WeaponInfoUiController::CloseWindow() {
  // Reads and clears the flag in one step. A second tap while the window closes, or a listener
  // that calls this again, ends here and raises nothing.
  if (!std::exchange(_isOpen, false)) return;
  _onCloseWindow.Raise();
  _windows.Close<WeaponInfoWindow>();
}

BOUND_AS(WeaponInfoUiController, WeaponInfoUiController, progression::IWeaponInfoController)
BOUND_AS(WeaponInfoWindow)
BOUND_VIEW(WeaponInfoUiView)

}  // namespace ui
