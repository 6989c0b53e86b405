// All levels that the player can reach and what each brings, the first one at the bottom.
#pragma once

#include "engine/tween.h"
#include "ui/framework/animated_ui_view.h"
#include "ui/framework/ui_controller.h"
#include "ui/framework/view_collections.h"
#include "ui/game/game_window.h"

namespace config {
// Used here only by reference, so the full headers are needed in the .cpp alone.
class IBlueprintBase;
class IPlayerLevelBase;
struct PlayerLevelVo;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class BlueprintContext;
class GameContext;
}  // namespace ecs
namespace engine {
class Button;
class Image;
class Label;
class ScrollView;
}  // namespace engine
namespace services {
class IAdsService;
}

namespace ui {

class IGameWindowController;

// One thing that a level brings: an amount of currency or a blueprint. AddRewards fills in the
// icon for both.
class ItemLevelRewardView final : public UiView {
 public:
  engine::Ref<engine::Image> iconImg;
  engine::Ref<engine::Label> captionAmount;    // empty for a design
  engine::Ref<engine::SceneObject> isReadyGo;  // still to be had
  engine::Ref<media::KelmAnimator> animator;
};

// Empty in the first row, since no level comes before it.
class ItemLevelRewardCollection final : public UiListCollection<ItemLevelRewardView> {};

class ItemLevelRewardGroupView final : public UiView {
 public:
  // The way through this level: half of it leads here, the rest to the next one.
  engine::Ref<engine::Image> progressFillImg;
  // The row's place counted from 1, not a number read from the config.
  engine::Ref<engine::Label> captionRequirementsLevelTxt;
  engine::Ref<engine::SceneObject> frameMainGo;  // around the rewards
  engine::Ref<ItemLevelRewardCollection> rewardCollection;
  // Opposites: SetGranted turns one on and the other off.
  engine::Ref<engine::SceneObject> isGrantedGo, isNextGo;

  // Switches the row and the ready marks of its rewards together. It leaves progressFillImg alone,
  // so whoever calls it sets the fill too.
  void SetGranted(bool isGranted, bool isAnimationNeed = false);
};

// Holds the rows in level order, lowest first, though on the scene they stand the other way round.
// Code that goes by index or counts along can rely on this order.
class ItemLevelRewardGroupCollection final : public UiListCollection<ItemLevelRewardGroupView> {
 private:
  void OnViewCreated(ItemLevelRewardGroupView& view) override;
};

class PlayerLevelUiView final : public AnimatedUiView {
 public:
  // Both close the window in the same way, and both are held back while a level-up is being shown.
  engine::Ref<engine::Button> buttonBgTint, buttonClose;
  engine::Ref<ItemLevelRewardGroupCollection> itemLevelRewardGroupCollection;
  engine::Ref<engine::ScrollView> scrollRect;
};

// Keeps no level of its own: it asks the player entity at each showing and again at closing, so
// the rows can be repainted but needn't be rebuilt.
class PlayerLevelUiController final : public UiController<PlayerLevelUiView>,
                                      public di::IInitializable {
 public:
  PlayerLevelUiController(IGameWindowController& windows,
                          const config::IPlayerLevelBase& playerLevelBase,
                          const config::IBlueprintBase& blueprintBase,
                          economy::ICurrencyService& currencyService, ecs::GameContext& game,
                          ecs::BlueprintContext& blueprints, services::IAdsService& adsService)
      : _windows(windows),
        _playerLevelBase(playerLevelBase),
        _blueprintBase(blueprintBase),
        _currencyService(currencyService),
        _game(game),
        _blueprints(blueprints),
        _adsService(adsService) {}

  void Initialize() override;

 protected:
  void OnShow() override;
  void OnHide() override;

 private:
  // Needs the view but no player, so it can run before there is one.
  void CreateRows();
  // Adds to what the row already holds and clears nothing, so it is called once for a row.
  void AddRewards(ItemLevelRewardGroupView& row, const config::PlayerLevelVo& level);
  // Works from the number of rows and the height of the content, so the rows must exist and are
  // taken to be equally high.
  void ScrollTo(int32_t level);
  // Up to this level all is done.
  void ShowProgress(int32_t level);
  // Expects ShowProgress to have run for the same level: the current row then fills from a half to
  // full, and the next from empty to a half.
  void AnimateLevelUp(int32_t level);
  void CloseWindow();

  IGameWindowController& _windows;
  const config::IPlayerLevelBase& _playerLevelBase;
  const config::IBlueprintBase& _blueprintBase;
  economy::ICurrencyService& _currencyService;
  ecs::GameContext& _game;
  ecs::BlueprintContext& _blueprints;
  services::IAdsService& _adsService;
  // Active only while a level-up is played. OnHide kills it, so its callback can't grant a row in
  // a hidden window.
  engine::Tween _levelUp;
  // Set between OnShow and OnHide; taps outside that time do nothing.
  bool _isOpen = false;
};

class PlayerLevelWindow final : public AGameWindow {
 public:
  std::string Name() const override { return "PlayerLevel"; }

 protected:
  void AddControllers() override { AddController<PlayerLevelUiController>(); }
};

}  // namespace ui
