/*
 * Lets the player pick furniture for a decor slot, shows it standing there and orders it. OnShow
 * finds the slot, puts away the HUD and the player, moves the camera and fills the list; turning
 * an item's toggle on selects it, which places the preview and updates the order buttons. Changes
 * in the player's goods repeat the price and order checks. Order takes the cost, starts the slot's
 * countdown and closes the window. OnHide ends what OnShow began, while CloseWindow brings back
 * the HUD windows.
 */
#include "ui/decor/decor_ui_controller.h"

#include "config/assets_base.h"
#include "config/blueprint_base.h"
#include "config/decor_slot_base.h"
#include "config/player_level_base.h"
#include "economy/blueprints.h"
#include "economy/currency_service.h"
#include "economy/player_goods.h"
#include "engine/log.h"
#include "engine/transform.h"
#include "engine/ui/button.h"
#include "engine/ui/toggle.h"
#include "media/animator/kelm_animator.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "presentation/presenters/model_view.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/contexts/floating_ui_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/binding.h"
#include "services/ads_service.h"
#include "services/analytic_events.h"
#include "ui/decor/decor_window.h"
#include "ui/game/always_on_screen_window.h"
#include "ui/game/game_window_controller.h"
#include "ui/game/hud_window.h"
#include "ui/widgets/audio_extensions.h"
#include "world/camera/camera_action.h"
#include "world/camera/camera_service.h"
#include "world/decor/decor_slot_view.h"

namespace ui {

using config::BlueprintVo;
using ecs::GameEntity;

void DecorUiController::Initialize() {
  AddAudioEvents(View());
  (void)View().buttonBackgroundClose->OnClick().Subscribe([this] { CloseWindow(); });
  (void)View().buttonClose->OnClick().Subscribe([this] { CloseWindow(); });
  (void)View().buttonOrder->OnClick().Subscribe([this] { Order(); });
  (void)View().buttonBuyOrder->OnClick().Subscribe([this] { Order(); });
}

// Looked up at each use instead of being kept. An entity with this id that is no decor slot or has
// no transform counts as missing, so callers can use the transform without a check.
GameEntity* DecorUiController::FindSlot() const {
  GameEntity* slot = GetEntityWithPrimaryGlobalId(_game, _currentDecorSlotId);
  return slot && slot->IsDecorSlotPresent() && slot->HasTransform() ? slot : nullptr;
}

void DecorUiController::OnShow() {
  const GameEntity* slot = FindSlot();
  if (!slot) {
    engine::LogError(engine::Format("[{0}] No decor slot with id: {1}", "DecorUiController",
                                    _currentDecorSlotId));
    // _isOpen is still false here, so OnHide returns at once and undoes nothing that wasn't done.
    return _gameWindowController.Close<DecorWindow>();
  }
  // Set before UpdateItems, which selects the first item: CanOrder refuses while this is false.
  _isOpen = true;
  _gameWindowController.Close<HudWindow>();
  _gameWindowController.Close<AlwaysOnScreenWindow>();
  ShowPlayer(false);
  if (const auto look = slot->CameraAction()) {
    _cameraOperation = _cameraService.CreateAction(*look->Value);
  }
  View().PlacePanel();
  UpdateItems();
  _playerGoods.Add(economy::WatchPlayerGoods(_game, _currencyService, [this] { UpdatePrices(); }));
  SetChooseDecorFloatingUiActive(false);
}

void DecorUiController::OnHide() {
  // Makes the cleanup run once for each successful OnShow.
  if (!std::exchange(_isOpen, false)) return;
  if (_cameraOperation) std::exchange(_cameraOperation, nullptr)->Dispose();
  _selection.Clear();
  _playerGoods.Clear();
  HidePreview();
  SetChooseDecorFloatingUiActive(true);
  ShowPlayer(true);
}

// Buttons can still be tapped while the window goes.
void DecorUiController::CloseWindow() {
  if (!_isOpen) return;
  _gameWindowController.Close<DecorWindow>();
  _adsService.ShowInterstitial(services::AdPlaces::UI_CLOSE_INTER);
  _gameWindowController.Open<HudWindow>();
  _gameWindowController.Open<AlwaysOnScreenWindow>();
}

void DecorUiController::UpdateItems() {
  _selected = nullptr;
  // The subscriptions go before the items, so that no toggle can call Select while the list is
  // emptied.
  _selection.Clear();
  DecorItemCollection& items = *View().decorItemCollection;
  items.Clear();
  // Until something is selected the buy-now button stands there unavailable; it stays so when the
  // slot has no data or no blueprints.
  View().ShowOrder(0, false);
  const config::DecorSlotVo* slot = _decorSlotBase.TryGet(_currentDecorSlotId);
  if (!slot) return;
  for (const foundation::GlobalId id : _blueprintBase.GetByBlueprintType(slot->blueprintType)) {
    const BlueprintVo& blueprint = _blueprintBase.Get(id);
    DecorItemView& item = items.Create();
    item.SetData(blueprint);
    item.SetReward(FindReward(blueprint));
    item.SetLockedState(!economy::HasLearned(_blueprints, id));
    item.SetLockedLevel(FindLevel(id));
    item.toggle->Group(View().toggleGroup);
    // An item from the pool may still be on; it is turned off before subscribing, so that this
    // doesn't select anything.
    item.toggle->IsOn(false);
    // The blueprint is captured by reference and Select keeps its address, so it has to stay in
    // place while the list is in use.
    _selection.Add(item.toggle->State().Subscribe([this, &blueprint](bool isOn) {
      if (isOn) Select(blueprint);
    }));
  }
  UpdatePrices();
  // Needs the subscriptions made above: through them the first item gets selected, with its
  // preview and order state.
  if (items.Count() > 0) items[0].toggle->IsOn(true);
}

void DecorUiController::UpdatePrices() {
  for (const auto& item : *View().decorItemCollection) {
    for (const auto& price : *item->prices) {
      price->SetExist(_currencyService.PlayerHas(price->Amount()));
    }
  }
  // The goods can change without a new selection, and the order may become possible or impossible
  // by that.
  if (_selected) View().ShowOrder(_selected->orderTimeS, CanOrder());
}

int32_t DecorUiController::FindLevel(foundation::GlobalId blueprintId) const {
  if (!_playerLevelBase) return 0;
  // The first entry holds what passing level 1 gives, so a blueprint in it is learned at level 2,
  // and one in the third entry at level 4.
  int32_t level = 1;
  for (const config::PlayerLevelVo& passed : _playerLevelBase->GetAllLevelsData()) {
    ++level;
    if (std::ranges::count(passed.blueprintRewardID, blueprintId)) return level;
  }
  return 0;
}

// Takes the first reward that counts. With experience first and coins second it returns the
// experience below the last level and the coins at it; with experience alone it returns null
// there. Without a player or a level nothing is skipped.
const config::CurrencyAmount* DecorUiController::FindReward(const BlueprintVo& blueprint) const {
  const GameEntity* player = _game.PlayerEntity();
  const int32_t level = player && player->HasLevel() ? player->Level()->Value : 0;
  const bool isAtTop = level > 0 && _playerLevelBase &&
                       !_playerLevelBase->GetAllLevelsData().empty() &&
                       _playerLevelBase->IsLastLevel(level);
  for (const config::CurrencyAmount& reward : blueprint.rewardAmounts) {
    if (!isAtTop || reward.id != _playerLevelBase->Get(level).xpCurrency) return &reward;
  }
  return nullptr;
}

void DecorUiController::Select(const BlueprintVo& blueprint) {
  _selected = &blueprint;
  ShowPreview(blueprint);
  View().ShowOrder(blueprint.orderTimeS, CanOrder());
}

void DecorUiController::ShowPreview(const BlueprintVo& blueprint) {
  // Goes first, so that no more than one preview stands in the slot, and none when the new one has
  // no model.
  HidePreview();
  const auto& furniture = config::FurnitureAssets::Get(blueprint.visualId);
  const GameEntity* slot = FindSlot();
  if (!furniture || !slot) return;
  _preview = engine::Instantiate(furniture, {.parent = &slot->Transform()->Value->Owner()});
  if (_preview->animator) _preview->animator->Play("build");
}

void DecorUiController::HidePreview() {
  if (_preview) engine::Destroy(_preview->Owner());
  _preview = nullptr;
}

bool DecorUiController::CanOrder() const {
  const GameEntity* slot = FindSlot();
  // The order of the tests matters: _selected and slot are known to be set before they are used. A
  // slot that is complete or already has a blueprint takes no order.
  return _isOpen && _selected && slot && !slot->IsComplete() && !slot->HasBlueprintId() &&
         economy::HasLearned(_blueprints, _selected->id) &&
         _currencyService.PlayerHas(_selected->costAmounts);
}

void DecorUiController::Order() {
  // Proves that there are a slot and a selection, which the lines below use without checks. It
  // also turns down a second tap, as the slot has a blueprint by then.
  if (!CanOrder()) return;
  GameEntity& slot = *FindSlot();
  _currencyService.PlayerSub(_selected->costAmounts);
  // During a tutorial the countdown starts at 0, whatever the blueprint's order time.
  slot.ReplaceCountdown(_missions.IsTutorialActive() ? 0 : _selected->orderTimeS);
  slot.ReplaceProgress(0);
  slot.AddBlueprintId(_selected->id);
  CloseWindow();
  world::ReportDecor(slot, services::ECraftAction::started, _decorSlotBase, _blueprintBase);
}

void DecorUiController::ShowPlayer(bool isVisible) {
  if (GameEntity* player = _game.PlayerEntity()) player->IsVisible(isVisible);
}

void DecorUiController::SetChooseDecorFloatingUiActive(bool isActive) {
  for (ecs::FloatingUiEntity& panel :
       GetEntitiesWithViewType(_floatingUi, presentation::EFloatingUiType::DecorChoose)) {
    GameEntity* slot = GetEntityWithUid(_game, panel.Owner()->Uid);
    // Locked slots and those with a blueprint are left as they are, both on showing and on hiding.
    if (!slot || slot->IsLocked() || slot->HasBlueprintId()) continue;
    slot->IsIgnoreInteracting(!isActive);
    // The panels are only put away here; afterwards the slots answer again, but this doesn't show
    // the panels.
    if (!isActive) panel.IsShowed(false);
  }
}

BOUND_AS(DecorUiController)

}  // namespace ui
