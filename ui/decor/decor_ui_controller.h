/*
 * Runs the choice of furniture for one decor slot at a time. SetDecorSlot has to come before the
 * window is shown, because OnShow looks the slot up. Initialize subscribes to the buttons and is
 * meant to run once, as a second call would subscribe again. The preview, the camera operation and
 * the subscriptions to items and goods last from OnShow to OnHide, and whatever is passed to the
 * constructor by reference has to outlive the controller.
 */
#pragma once

#include "foundation/global_id.h"
#include "ui/decor/decor_ui_view.h"
#include "ui/framework/ui_controller.h"

namespace config {
class IBlueprintBase;
class IDecorSlotBase;
class IPlayerLevelBase;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class BlueprintContext;
class FloatingUiContext;
class GameContext;
class GameEntity;
class MissionContext;
}  // namespace ecs
namespace presentation {
class FurnitureModel;
}
namespace services {
class IAdsService;
}
namespace world {
class CameraOperation;
class ICameraService;
}  // namespace world

namespace ui {

class IGameWindowController;

class DecorUiController final : public UiController<DecorUiView>, public di::IInitializable {
 public:
  DecorUiController(ecs::GameContext& game, ecs::BlueprintContext& blueprints,
                    ecs::FloatingUiContext& floatingUi, ecs::MissionContext& missions,
                    economy::ICurrencyService& currencyService,
                    const config::IBlueprintBase& blueprintBase,
                    const config::IDecorSlotBase& decorSlotBase,
                    IGameWindowController& gameWindowController,
                    world::ICameraService& cameraService, services::IAdsService& adsService,
                    const config::IPlayerLevelBase* playerLevelBase)
      : _game(game),
        _blueprints(blueprints),
        _floatingUi(floatingUi),
        _missions(missions),
        _currencyService(currencyService),
        _blueprintBase(blueprintBase),
        _decorSlotBase(decorSlotBase),
        _gameWindowController(gameWindowController),
        _cameraService(cameraService),
        _adsService(adsService),
        _playerLevelBase(playerLevelBase) {}

  void Initialize() override;
  // Only stores the id; it refreshes nothing by itself.
  void SetDecorSlot(foundation::GlobalId decorSlotId) { _currentDecorSlotId = decorSlotId; }

 protected:
  void OnShow() override;
  void OnHide() override;

 private:
  // Null when the level has none of this id.
  ecs::GameEntity* FindSlot() const;
  // Builds the list anew and with it replaces the selection.
  void UpdateItems();
  // Keeps the items and the selection, so it can run at each change of the player's goods.
  void UpdatePrices();
  // With which a piece of furniture is learned, or 0.
  int32_t FindLevel(foundation::GlobalId blueprintId) const;
  // What it brings, or null. Experience is worth nothing at the last level.
  const config::CurrencyAmount* FindReward(const config::BlueprintVo& blueprint) const;
  void Select(const config::BlueprintVo& blueprint);
  void ShowPreview(const config::BlueprintVo& blueprint);
  void HidePreview();
  bool CanOrder() const;
  void Order();
  void CloseWindow();
  void ShowPlayer(bool isVisible);
  // Meanwhile no other free slot answers the player.
  void SetChooseDecorFloatingUiActive(bool isActive);

  ecs::GameContext& _game;
  ecs::BlueprintContext& _blueprints;
  ecs::FloatingUiContext& _floatingUi;
  ecs::MissionContext& _missions;
  economy::ICurrencyService& _currencyService;
  const config::IBlueprintBase& _blueprintBase;
  const config::IDecorSlotBase& _decorSlotBase;
  IGameWindowController& _gameWindowController;
  world::ICameraService& _cameraService;
  services::IAdsService& _adsService;
  const config::IPlayerLevelBase* _playerLevelBase;  // may be missing

  foundation::GlobalId _currentDecorSlotId;
  // Not owned: it points to the blueprint last given to Select, and is null while the list is
  // rebuilt.
  const config::BlueprintVo* _selected = nullptr;
  // Two sets, because they end at different times: the toggles' subscriptions go at each rebuild
  // of the list, those to the goods only when the window hides.
  engine::SubscriptionSet _selection, _playerGoods;
  // Owned here: HidePreview destroys its object.
  engine::Ref<presentation::FurnitureModel> _preview;
  std::shared_ptr<world::CameraOperation> _cameraOperation;
  bool _isOpen = false;
};

}  // namespace ui
