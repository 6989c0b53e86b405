/*
 * Drives the two panels of a weapon upgrade building from the state of the building's entity.
 * Interaction brings up the offer; buying it takes the price and sets Countdown, which hides the
 * offer and lets the timer panel appear. Once Complete is set, the timer gives way to the claim
 * button, and a claim passes the upgrade to the upgrade service. When Complete is removed, the
 * timer panel hides and the offer is looked up anew. The panels never call each other: the
 * entity's components are their only link.
 */
#include "presentation/upgrades/weapon_upgrade_panels.h"

#include <algorithm>

#include "config/weapons_base.h"
#include "economy/currency_service.h"
#include "economy/player_goods.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/di/container.h"
#include "services/ads_service.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/game/game_window_controller.h"
#include "ui/weapons/weapon_update_info_window.h"
#include "ui/widgets/audio_extensions.h"
#include "ui/widgets/button_state.h"
#include "ui/widgets/hurried_timer.h"
#include "ui/widgets/level_text.h"

namespace presentation {

using services::ECraftAction;

// Has to run before the panel subscribes or shows, as the pointers are used without a check.
void AWeaponUpgradePanel::InjectMembers(di::Container& container) {
  _weaponUpgradeService = &container.Resolve<combat::IWeaponUpgradeService>();
  _weaponsBase = &container.Resolve<config::IWeaponsBase>();
  _weaponUpgradesBase = &container.Resolve<config::IWeaponUpgradesBase>();
}

// Reads _upgradeInfo, so FindUpgrade must have succeeded before Show is called.
void AWeaponUpgradePanel::OnShow() {
  FloatingUiView::OnShow();
  const auto icon = _weaponUpgradeService->GetWeaponIcon(_upgradeInfo);
  iconImg->Sprite(icon);
  // Set both ways, so that an upgrade with an icon switches the image on again after one without.
  iconImg->Enabled(icon != nullptr);
}

// Fills _upgradeInfo as an output argument. On false the callers stop without reading it.
bool AWeaponUpgradePanel::FindUpgrade() {
  return _weaponUpgradeService->HasUpgrade(OwnerEntity(), _upgradeInfo);
}

// Takes weapon and level from _upgradeInfo, and the building's name from its primary global id,
// which it must have.
void AWeaponUpgradePanel::Report(ECraftAction action) const {
  services::AnalyticEvents::WeaponUpgrade(
      _weaponUpgradesBase->GetUpgrades(OwnerEntity().PrimaryGlobalId()->Value).name, action,
      _weaponsBase->GetWeapon(_upgradeInfo.WeaponId).name, _upgradeInfo.Upgrade.level);
}

void WeaponUpgradeFloatingUiView::InjectMembers(di::Container& container) {
  AWeaponUpgradePanel::InjectMembers(container);
  _weapons = &container.Resolve<ecs::WeaponContext>();
  _currencyService = &container.Resolve<economy::ICurrencyService>();
  _game = &container.Resolve<ecs::GameContext>();
}

void WeaponUpgradeFloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                                            engine::SubscriptionSet& unsubscribe) {
  AWeaponUpgradePanel::Subscribe(entity, unsubscribe);
  using View = WeaponUpgradeFloatingUiView;
  ecs::GameEntity& building = OwnerEntity();
  unsubscribe.Add(
      building.SubscribeBeginInteract(engine::Bind<&View::OnBeginInteract>(this), true));
  unsubscribe.Add(building.SubscribeBeginInteractRemoved(
      engine::Bind<&View::OnBeginInteractRemoved>(this), false));
  unsubscribe.Add(building.SubscribeCountdown(engine::Bind<&View::OnCountdown>(this), true));
  unsubscribe.Add(
      building.SubscribeCompleteRemoved(engine::Bind<&View::OnCompleteRemoved>(this), false));
  ui::AddAudioEvent(*upgradeBtn, "ClaimButton");
  unsubscribe.Add(upgradeBtn->OnClick().Subscribe([this] { Upgrade(); }));

  // Hearing about any weapon takes an entity of the weapon context to subscribe on, so one is
  // created just to listen.
  ecs::WeaponEntity& listener = _weapons->CreateEntity();
  unsubscribe.Add(
      listener.SubscribeAnyWeaponUpgraded(engine::Bind<&View::OnWeaponUpgraded>(this), false));
  // The listener goes when the subscriptions go. It is held through an EntityRef because it may
  // have been destroyed earlier, and then there is nothing left to mark.
  unsubscribe.Add(engine::Subscription::Of([listener = ecs::EntityRef(listener)] {
    if (ecs::WeaponEntity* alive = listener.Get()) alive->IsDestroyed(true);
  }));
}

// The event comes for whichever weapon was upgraded; only the one on offer makes the shown level
// and price out of date.
void WeaponUpgradeFloatingUiView::OnWeaponUpgraded(ecs::WeaponEntity& weapon) {
  if (weapon.WeaponId()->Value == _upgradeInfo.WeaponId) Refresh();
}

void WeaponUpgradeFloatingUiView::Refresh() {
  const ecs::GameEntity& building = OwnerEntity();
  // Several events lead here, so the state is checked afresh: an offer needs somebody interacting,
  // no upgrade under way and none waiting to be claimed.
  if (!building.HasBeginInteract() || building.HasCountdown() || building.IsComplete()) return;
  if (!FindUpgrade()) return Hide();
  // A panel already in view gets the new price here; one that has yet to appear gets it from
  // OnShow.
  if (IsShowedAndVisible()) ShowPrice();
  Show();
}

void WeaponUpgradeFloatingUiView::OnShow() {
  AWeaponUpgradePanel::OnShow();
  ShowPrice();
  // Drops an earlier watch, so that showing twice without hiding in between does not leave two.
  _playerGoods.Clear();
  _playerGoods.Add(
      economy::WatchPlayerGoods(*_game, *_currencyService, [this] { ShowAffordable(); }));
}

// Without this the watch would go on calling ShowAffordable on a hidden panel.
void WeaponUpgradeFloatingUiView::OnHide() {
  _playerGoods.Clear();
  AWeaponUpgradePanel::OnHide();
}

void WeaponUpgradeFloatingUiView::ShowPrice() {
  levelTxt->Text(ui::LevelText(_upgradeInfo.Upgrade.level));
  // Lines of the upgrade shown before must not stay among the new ones.
  priceCollection->Clear();
  for (const config::CurrencyAmount& amount : _upgradeInfo.Upgrade.price) {
    priceCollection->Create().Set(amount);
  }
  ShowAffordable();
}

// Each line is judged alone, the button by the whole price. If the price is 10 of one currency and
// 5 of another, and the player has 10 and 3, the first line counts as covered, the second does
// not, and the button is unavailable.
void WeaponUpgradeFloatingUiView::ShowAffordable() {
  for (const auto& line : *priceCollection) {
    line->SetExist(_currencyService->PlayerHas(line->Amount()));
  }
  ui::SetAvailable(*upgradeBtn, _currencyService->PlayerHas(_upgradeInfo.Upgrade.price));
}

void WeaponUpgradeFloatingUiView::Upgrade() {
  ecs::GameEntity& building = OwnerEntity();
  const auto& price = _upgradeInfo.Upgrade.price;
  // Checked again at the click, as the button may lag behind the state. A second click finds the
  // Countdown set by the first and pays nothing.
  if (building.HasCountdown() || building.IsComplete() || !_currencyService->PlayerHas(price)) {
    return;
  }
  _currencyService->PlayerSub(price);
  // Starts with the full duration. This change is also what hides the offer and wakes the timer
  // panel, so the price has been taken by then.
  building.ReplaceCountdown(_upgradeInfo.Upgrade.durationS);
  building.IsProducing(true);
  Report(ECraftAction::started);
}

void WeaponUpgradeTimerFloatingUiView::InjectMembers(di::Container& container) {
  AWeaponUpgradePanel::InjectMembers(container);
  timer->Initialize(container.Resolve<ecs::MissionContext>(),
                    container.Resolve<services::IAdsService>());
  // May be null. Claiming works without it, only no window opens afterwards.
  _windows = container.ResolveOrNull<ui::IGameWindowController>();
}

void WeaponUpgradeTimerFloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                                                 engine::SubscriptionSet& unsubscribe) {
  AWeaponUpgradePanel::Subscribe(entity, unsubscribe);
  using View = WeaponUpgradeTimerFloatingUiView;
  ecs::GameEntity& building = OwnerEntity();
  unsubscribe.Add(building.SubscribeCountdown(engine::Bind<&View::OnCountdown>(this), true));
  unsubscribe.Add(building.SubscribeComplete(engine::Bind<&View::OnComplete>(this), true));
  unsubscribe.Add(
      building.SubscribeCompleteRemoved(engine::Bind<&View::OnCompleteRemoved>(this), false));
  ui::AddAudioEvent(*claimBtn, "ClaimButton");
  unsubscribe.Add(claimBtn->OnClick().Subscribe([this] { Claim(); }));
  // Asking is only reported; the countdown is shortened when OnSaved brings the seconds.
  unsubscribe.Add(timer->OnAsked().Subscribe([this] { Report(ECraftAction::time_skipped); }));
  unsubscribe.Add(timer->OnSaved().Subscribe([this](float seconds) { SkipTime(seconds); }));
}

// The upgrade is looked up only when the panel comes up. While it is shown, later countdown values
// skip the search and _upgradeInfo stays the same.
bool WeaponUpgradeTimerFloatingUiView::TryShow() {
  if (IsShowed()) return true;
  if (!FindUpgrade()) return false;
  timer->Offer(_upgradeInfo.Upgrade.adRewarded, _upgradeInfo.Upgrade.adSkipTimeDuration);
  Show();
  return true;
}

void WeaponUpgradeTimerFloatingUiView::OnCountdown(ecs::GameEntity&, float seconds) {
  if (!TryShow()) return;
  claimBtn->Owner().SetActive(false);
  const float whole = _upgradeInfo.Upgrade.durationS;
  // The seconds are those left, while the timer wants the share done: 30 left of 120 gives 1 - 30
  // / 120 = 0.75. A duration of zero counts as finished instead of being divided by.
  timer->Refresh(seconds, whole > 0 ? 1 - seconds / whole : 1);
}

void WeaponUpgradeTimerFloatingUiView::OnComplete(ecs::GameEntity&) {
  // The building may be complete without this panel having seen a countdown, so it may have to
  // come up here first.
  if (!TryShow()) return;
  timer->Hide();
  claimBtn->Owner().SetActive(true);
}

void WeaponUpgradeTimerFloatingUiView::Claim() {
  if (!OwnerEntity().IsComplete()) return;
  // A copy, so that the window tells of the upgrade just claimed, whatever the events set off by
  // UpgradeWeapon do to _upgradeInfo.
  const combat::WeaponUpgradeInfo upgraded = _upgradeInfo;
  _weaponUpgradeService->UpgradeWeapon(OwnerEntity(), upgraded);
  Report(ECraftAction::claimed);
  if (!_windows) return;
  _windows->Open<ui::WeaponUpdateInfoWindow>(ui::WeaponUpdateInfoWindowArgs{
      _weaponsBase->GetWeapon(upgraded.WeaponId), upgraded.Upgrade.level, upgraded.WeaponId});
}

void WeaponUpgradeTimerFloatingUiView::SkipTime(float seconds) {
  ecs::GameEntity& building = OwnerEntity();
  // It may have ended during the advertisement.
  const auto countdown = building.Countdown();
  // Never below zero: with 20 seconds left and 30 skipped, the countdown becomes 0, not -10.
  if (countdown) building.ReplaceCountdown(std::max(countdown->Seconds - seconds, 0.0f));
}

}  // namespace presentation
