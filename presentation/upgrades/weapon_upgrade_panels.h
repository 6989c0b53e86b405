#pragma once

#include "combat/weapons/weapon_upgrade_service.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/services.h"
#include "services/analytic_events.h"

namespace economy {
class ICurrencyService;
}
namespace ecs {
class GameContext;
class WeaponEntity;
}  // namespace ecs
namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine
namespace services {
class IAdsService;
}
namespace ui {
class IGameWindowController;
class PriceUiViewCollection;
class UiRewardedSmartButton;
}  // namespace ui

namespace presentation {

class AWeaponUpgradePanel : public FloatingUiView, public di::IInjectable {
 public:
  engine::Ref<engine::Image> iconImg;

  void InjectMembers(di::Container& container) override;

 protected:
  void OnShow() override;

  // Looks what the building offers now.
  bool FindUpgrade();
  void Report(services::ECraftAction action) const;

  combat::IWeaponUpgradeService* _weaponUpgradeService = nullptr;
  const config::IWeaponsBase* _weaponsBase = nullptr;
  combat::WeaponUpgradeInfo _upgradeInfo;

 private:
  const config::IWeaponUpgradesBase* _weaponUpgradesBase = nullptr;
};

// What the building makes better, and for how much.
class WeaponUpgradeFloatingUiView final : public AWeaponUpgradePanel {
 public:
  engine::Ref<engine::Label> levelTxt;
  engine::Ref<engine::Button> upgradeBtn;
  engine::Ref<ui::PriceUiViewCollection> priceCollection;

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnShow() override;
  void OnHide() override;

 private:
  void Refresh();
  void ShowPrice();
  void ShowAffordable();
  void Upgrade();

  void OnBeginInteract(ecs::GameEntity&, const core::Uid&) { Refresh(); }
  void OnBeginInteractRemoved(ecs::GameEntity&) { Hide(); }
  void OnCountdown(ecs::GameEntity&, float) { Hide(); }
  void OnCompleteRemoved(ecs::GameEntity&) { Refresh(); }
  void OnWeaponUpgraded(ecs::WeaponEntity& weapon);

  ecs::WeaponContext* _weapons = nullptr;
  economy::ICurrencyService* _currencyService = nullptr;
  ecs::GameContext* _game = nullptr;
  engine::SubscriptionSet _playerGoods;  // while it can be seen
};

// The upgrade under way, and its end. An advertisement makes it shorter; in a tutorial that is
// free.
class WeaponUpgradeTimerFloatingUiView final : public AWeaponUpgradePanel {
 public:
  engine::Ref<engine::Image> timerProgressImg;
  engine::Ref<engine::SceneObject> timerProgressGo;
  engine::Ref<engine::Label> timerTxt, textTimeSkip, textTimeFreeSkip;
  engine::Ref<engine::Button> claimBtn, speedUpFreeBtn;
  engine::Ref<ui::UiRewardedSmartButton> speedUpBtn;

  void SetTutorialState(bool isTutorial) { _isTutorial = isTutorial; }

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnShow() override;

 private:
  bool TryShow();
  void ShowReady(bool isReady);
  void Claim();
  void SpeedUp();
  void SkipTime(float seconds);

  void OnCountdown(ecs::GameEntity&, float seconds);
  void OnComplete(ecs::GameEntity&);
  void OnCompleteRemoved(ecs::GameEntity&) { Hide(); }

  services::IAdsService* _adsService = nullptr;
  ui::IGameWindowController* _windows = nullptr;
  bool _isTutorial = false;
};

}  // namespace presentation
