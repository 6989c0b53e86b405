// Tells how much better a tool has become.
#pragma once

#include "config/weapons_base.h"
#include "ui/framework/animated_ui_view.h"
#include "ui/framework/closable_views.h"
#include "ui/framework/ui_controller.h"
#include "ui/game/game_window.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class IGameWindowController;

// Level picks the entry of WeaponLevelsVo to present, and Level - 1 the one to compare it with, so
// the table should hold both.
struct WeaponUpdateInfoWindowArgs {
  config::WeaponLevelsVo WeaponLevelsVo;
  int32_t Level = 0;  // the new one
  foundation::GlobalId WeaponId;
};

class WeaponUpgradeInfoUiView final : public AnimatedUiView,
                                      public IClosableView,
                                      public IClosableBackgroundView {
 public:
  engine::Ref<engine::Image> weaponIcon;
  engine::Ref<engine::Button> okBtn, backgroundBtn, closeBtn;
  // Old and new stand in pairs: one for the level numbers, one for the compared value.
  engine::Ref<engine::Label> captionLevelOldTxt, captionLevelNewTxt, captionDamageOldTxt,
      captionDamageNewTxt;
  engine::Ref<engine::Label> captionDamageTxt;  // what these two tell

  // These two overrides tell the shared closing helpers which buttons to listen to, so a view
  // without the interfaces couldn't be passed to them.
  engine::Ref<engine::Button> CloseBtn() const override { return closeBtn; }
  engine::Ref<engine::Button> CloseBackgroundBtn() const override { return backgroundBtn; }
};

// Keeps no data of its own between openings: what SetArgs shows goes straight into the view.
class WeaponUpgradeInfoUiController final : public UiController<WeaponUpgradeInfoUiView>,
                                            public di::IInitializable {
 public:
  WeaponUpgradeInfoUiController(IGameWindowController& windows, const config::IWeaponsBase& weapons)
      : _windows(windows), _weaponsBase(weapons) {}

  void Initialize() override;
  void SetArgs(const WeaponUpdateInfoWindowArgs& args);
  void CloseWindow();

 private:
  // How far the tool works, or 0.
  float Reach(const config::WeaponLevelVo& level) const;

  IGameWindowController& _windows;
  // Needed for the reach only, as a level holds just the id of its aim.
  const config::IWeaponsBase& _weaponsBase;
};

// Gets its data with each opening and hands it on to the controller, which does the work.
class WeaponUpdateInfoWindow final : public AGameWindow,
                                     public IOpenContext<WeaponUpdateInfoWindowArgs> {
 public:
  std::string Name() const override { return "WeaponUpdateInfo"; }
  void Open(const WeaponUpdateInfoWindowArgs& context) override { _controller->SetArgs(context); }

 protected:
  void AddControllers() override { _controller = &AddController<WeaponUpgradeInfoUiController>(); }

 private:
  // Set in AddControllers, which has to come before Open, as Open passes the arguments on through
  // it.
  WeaponUpgradeInfoUiController* _controller = nullptr;
};

}  // namespace ui
