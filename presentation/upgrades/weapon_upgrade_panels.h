/*
 * Declares the floating panels of a building that upgrades weapons, and the base they share. The
 * base looks up the upgrade and keeps its details; one panel sells it, the other counts the time
 * down and lets the player claim it. Both follow the same building entity, which decides whose
 * turn it is. Injection must come before subscribing, because the service pointers start as null.
 */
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
namespace ui {
class HurriedTimer;
class IGameWindowController;
class PriceUiViewCollection;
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
  // Speaks of the upgrade in _upgradeInfo, so one must have been found before.
  void Report(services::ECraftAction action) const;

  combat::IWeaponUpgradeService* _weaponUpgradeService = nullptr;
  const config::IWeaponsBase* _weaponsBase = nullptr;
  // Meaningful only after FindUpgrade has returned true. Each panel has its own, filled at its own
  // time.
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
  // Hides whatever the building's state is, as an offer without somebody interacting has no one to
  // buy it.
  void OnBeginInteractRemoved(ecs::GameEntity&) { Hide(); }
  void OnCountdown(ecs::GameEntity&, float) { Hide(); }
  // Whoever is still interacting may be offered the next upgrade at once.
  void OnCompleteRemoved(ecs::GameEntity&) { Refresh(); }
  void OnWeaponUpgraded(ecs::WeaponEntity& weapon);

  ecs::WeaponContext* _weapons = nullptr;
  economy::ICurrencyService* _currencyService = nullptr;
  ecs::GameContext* _game = nullptr;
  engine::SubscriptionSet _playerGoods;  // while it can be seen
};

// The upgrade under way, and its end.
class WeaponUpgradeTimerFloatingUiView final : public AWeaponUpgradePanel {
 public:
  engine::Ref<ui::HurriedTimer> timer;
  engine::Ref<engine::Button> claimBtn;

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  // True if the panel is up and _upgradeInfo is filled, false if the building has no upgrade to
  // show.
  bool TryShow();
  void Claim();
  void SkipTime(float seconds);

  void OnCountdown(ecs::GameEntity&, float seconds);
  void OnComplete(ecs::GameEntity&);
  void OnCompleteRemoved(ecs::GameEntity&) { Hide(); }

  // Stays null where no controller is bound, so Claim checks it.
  ui::IGameWindowController* _windows = nullptr;
};

}  // namespace presentation
