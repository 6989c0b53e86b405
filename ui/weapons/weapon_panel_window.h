// A tool that uses something up: its level, and how much of that is left.
#pragma once

#include "combat/player_views.h"
#include "config/currency_amount.h"
#include "ui/framework/ui_controller.h"
#include "ui/game/game_window.h"

namespace config {
class IWeaponLootBase;
class IWeaponsBase;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class GameContext;
class WalletEntity;
}  // namespace ecs
namespace engine {
class Image;
class Label;
}  // namespace engine
namespace media {
class KelmAnimator;
}

namespace ui {

class IGameWindowController;

// Carries the level from ShowLevel through the window's Open to SetArgs.
struct WeaponPanelWindowArgs {
  int32_t Level = 0;
};

// The view itself says which weapon it stands for: the controller only reads weaponId, and the
// window's arguments bring no more than a level.
class WeaponPanelUiView final : public UiView {
 public:
  foundation::GlobalId weaponId;
  engine::Ref<engine::Image> iconWeaponImg, iconFuelImg, progressBarFill;
  engine::Ref<engine::Label> captionLevelTxt, captionFuelTxt;
  engine::Ref<engine::SceneObject> fuelGo;
  // The first is for any amount above 0, the second for none.
  engine::Color normColorFuelTxt, notEnoughColorFuelTxt;
  engine::Ref<media::KelmAnimator> fuelAnimator;  // optional
};

// Lets combat code show a level through combat::IWeaponPanel without knowing about windows. Its
// wallet subscription calls back into this object, so it must not outlive it.
class WeaponPanelUiController final : public UiController<WeaponPanelUiView>,
                                      public combat::IWeaponPanel,
                                      public di::IDisposable {
 public:
  WeaponPanelUiController(IGameWindowController& windows, const config::IWeaponsBase& weaponsBase,
                          const config::IWeaponLootBase& weaponLootBase,
                          economy::ICurrencyService& currencyService, ecs::GameContext& game)
      : _windows(windows),
        _weaponsBase(weaponsBase),
        _weaponLootBase(weaponLootBase),
        _currencyService(currencyService),
        _game(game) {}

  foundation::GlobalId WeaponId() const override { return View().weaponId; }
  void ShowLevel(int level) override;
  void Close() override;
  void SetArgs(const WeaponPanelWindowArgs& context);
  // Covers an end that comes without OnHide; clearing twice does no harm.
  void Dispose() override { _disposable.Clear(); }

 protected:
  // A hidden panel no longer follows the wallet. Only SetArgs subscribes again, so showing it
  // again has to go through the window's Open with arguments.
  void OnHide() override { _disposable.Clear(); }

 private:
  void InitializeWeapon(int level);
  // Answers what is shown, as more than a full gauge is not.
  int64_t SetMaxCurrency(int64_t currentCurrency);
  void UpdateWeaponInfo(int level);
  void UpdateWeaponIcon();
  void UpdateFuelAnimation(int64_t currency);
  void OnCurrencyChanged(ecs::WalletEntity&, const config::CurrencyAmount& amount);

  IGameWindowController& _windows;
  const config::IWeaponsBase& _weaponsBase;
  const config::IWeaponLootBase& _weaponLootBase;
  economy::ICurrencyService& _currencyService;
  ecs::GameContext& _game;
  // Taken from the weapon's level by InitializeWeapon; decides which wallet changes count. Empty
  // for a weapon that consumes nothing, which hides fuelGo.
  foundation::GlobalId _consumedCurrencyID;
  engine::SubscriptionSet _disposable;
};

class WeaponPanelWindow final : public AGameWindow, public IOpenContext<WeaponPanelWindowArgs> {
 public:
  std::string Name() const override { return "WeaponPanel"; }
  bool IsBehind() const override { return true; }
  // Needs the controller, so AddControllers must have run before.
  void Open(const WeaponPanelWindowArgs& context) override { _controller->SetArgs(context); }

 protected:
  void AddControllers() override { _controller = &AddController<WeaponPanelUiController>(); }

 private:
  WeaponPanelUiController* _controller = nullptr;
};

}  // namespace ui
