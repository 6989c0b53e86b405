// Presents a tool that was found.
#pragma once

#include "progression/missions/weapon_info_controller.h"
#include "ui/framework/animated_ui_view.h"
#include "ui/framework/ui_controller.h"
#include "ui/game/game_window.h"

namespace config {
class IWeaponsBase;
}
namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

namespace ui {

class IGameWindowController;

// What the controller fills and plays. requiredInfoGo holds the part that is shown only for a
// weapon that consumes a currency; requiredIcon keeps its old sprite otherwise.
class WeaponInfoUiView final : public AnimatedUiView {
 public:
  engine::Ref<engine::Label> titleTxt;
  engine::Ref<engine::Image> weaponIcon, requiredIcon;
  engine::Ref<engine::SceneObject> requiredInfoGo;
  engine::Ref<engine::Button> okBtn, backgroundBtn;
  engine::Ref<media::KelmAnimator> buttonOkAnimator, iconAnimator;
};

// Bound both as itself, for the window, and as progression::IWeaponInfoController, so that mission
// code can fill and open the pop-up and hear of its end without knowing the window.
class WeaponInfoUiController final : public UiController<WeaponInfoUiView>,
                                     public progression::IWeaponInfoController,
                                     public di::IInitializable {
 public:
  WeaponInfoUiController(IGameWindowController& windows, const config::IWeaponsBase& weaponsBase)
      : _windows(windows), _weaponsBase(weaponsBase) {}

  void Initialize() override;
  void SetWeaponInfo(const config::WeaponLootVo& weaponLoot) override;
  void Open() override;
  void CloseWindow();
  // Raised before the window is asked to close, so listeners run while it is still open.
  engine::Signal<>& OnCloseWindow() override { return _onCloseWindow; }

 protected:
  void OnShow() override;

 private:
  IGameWindowController& _windows;
  const config::IWeaponsBase& _weaponsBase;
  engine::Signal<> _onCloseWindow;
  // True from OnShow to the first CloseWindow; before it is shown, CloseWindow does nothing.
  bool _isOpen = false;
};

class WeaponInfoWindow final : public APopUpGameWindow {
 public:
  std::string Name() const override { return "Weapon"; }

 protected:
  void AddControllers() override { AddController<WeaponInfoUiController>(); }
};

}  // namespace ui
