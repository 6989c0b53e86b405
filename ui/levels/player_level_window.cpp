/*
 * Builds one row per level and, at each showing, paints how far the player has come. Initialize
 * makes the rows and wires the closing buttons. OnShow reads the rewarded level and hands it to
 * ShowProgress, ScrollTo and AnimateLevelUp in that order, as the animation starts from the fills
 * that ShowProgress has set. A pending level-up is paid out in CloseWindow, so the player sees the
 * reward before he gets it. Two fields tie this together: _isOpen stops a second close, and
 * _levelUp holds the window while the animation runs.
 */
#include "ui/levels/player_level_window.h"

#include "config/assets_base.h"
#include "config/blueprint_base.h"
#include "config/currency_assets.h"
#include "config/player_level_base.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "foundation/number_text.h"
#include "media/animator/kelm_animator.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "services/ads_service.h"
#include "ui/game/game_window_controller.h"
#include "ui/widgets/audio_extensions.h"
#include "world/player/level_rewards.h"

namespace ui {

// The animation doesn't depend on isGranted: ShowProgress switches rows silently, and only the end
// of the level-up asks for it.
void ItemLevelRewardGroupView::SetGranted(bool isGranted, bool isAnimationNeed) {
  isGrantedGo->SetActive(isGranted);
  isNextGo->SetActive(!isGranted);
  for (const auto& reward : *rewardCollection) {
    reward->isReadyGo->SetActive(!isGranted);
    if (isAnimationNeed) reward->animator->Play("pop");
  }
}

void ItemLevelRewardGroupCollection::OnViewCreated(ItemLevelRewardGroupView& view) {
  UiListCollection::OnViewCreated(view);
  view.Owner().SetSiblingIndex(0);  // above the one before
}

// Meant to run once: a second call would append all the rows again and subscribe the buttons
// twice.
void PlayerLevelUiController::Initialize() {
  CreateRows();
  AddAudioEvents(View());
  for (const auto& button : {View().buttonClose, View().buttonBgTint}) {
    (void)button->OnClick().Subscribe([this] { CloseWindow(); });
  }
}

// A row shows what the level before it brings, so passed trails one step behind the loop. With
// three levels, row 1 has no frame and no rewards, row 2 carries those of the first entry and row
// 3 those of the second.
void PlayerLevelUiController::CreateRows() {
  const config::PlayerLevelVo* passed = nullptr;
  for (const config::PlayerLevelVo& level : _playerLevelBase.GetAllLevelsData()) {
    ItemLevelRewardGroupCollection& rows = *View().itemLevelRewardGroupCollection;
    ItemLevelRewardGroupView& row = rows.Create();
    // Count already includes the new row, so the numbers start at 1.
    row.captionRequirementsLevelTxt->Text(engine::ToText(rows.Count()));
    row.frameMainGo->SetActive(passed != nullptr);
    if (passed) AddRewards(row, *passed);
    passed = &level;
  }
}

void PlayerLevelUiController::AddRewards(ItemLevelRewardGroupView& row,
                                         const config::PlayerLevelVo& level) {
  if (level.reward.value > 0) {
    ItemLevelRewardView& item = row.rewardCollection->Create();
    item.iconImg->Sprite(config::GetIcon(level.reward));
    item.captionAmount->Text(foundation::ToFormatNumber(level.reward.value));
  }
  for (const foundation::GlobalId id : level.blueprintRewardID) {
    const config::BlueprintVo* blueprint = _blueprintBase.TryGet(id);
    // Checked before Create, so an unknown id leaves no empty item in the row.
    if (!blueprint) continue;
    row.rewardCollection->Create().iconImg->Sprite(config::IconAssets::Get(blueprint->icon));
  }
}

void PlayerLevelUiController::OnShow() {
  _isOpen = true;
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player) return;
  const int32_t level = world::GetRewardedLevel(*player);
  ShowProgress(level);
  ScrollTo(level);
  if (player->HasLevelUp()) AnimateLevelUp(level);
}

void PlayerLevelUiController::OnHide() {
  _isOpen = false;
  _levelUp.Kill();
}

// At level 3, rows 1 and 2 are full, row 3 is half full and row 4 is empty; rows 1 to 3 count as
// granted.
void PlayerLevelUiController::ShowProgress(int32_t level) {
  int32_t number = 0;
  for (const auto& row : *View().itemLevelRewardGroupCollection) {
    ++number;
    row->progressFillImg->FillAmount(number < level ? 1 : number == level ? 0.5f : 0);
    row->SetGranted(number <= level);
  }
}

// The level before stays in sight.
void PlayerLevelUiController::ScrollTo(int32_t level) {
  const ItemLevelRewardGroupCollection& rows = *View().itemLevelRewardGroupCollection;
  if (rows.Count() == 0) return;
  const float content = engine::RectOf(*View().scrollRect->Content()).LocalRect().height;
  const float excess = content - engine::RectOf(*View().scrollRect).LocalRect().height;
  // With 10 rows, a content height of 2000, a viewport of 800 and level 5, below is 2000 * 3 / 10
  // = 600 and excess is 1200, so the position is 0.5. Levels up to 2 give 0, and so does content
  // that fits without scrolling.
  const float below =
      content * static_cast<float>(std::max(level - 2, 0)) / static_cast<float>(rows.Count());
  View().scrollRect->NormalizedPosition({0, excess > 0 ? engine::Clamp01(below / excess) : 0});
}

void PlayerLevelUiController::AnimateLevelUp(int32_t level) {
  const ItemLevelRewardGroupCollection& rows = *View().itemLevelRewardGroupCollection;
  const auto next = static_cast<size_t>(level);
  // Rows are indexed from 0, so rows[level] is the row after the current one. On the last row
  // there is none: nothing plays, and closing isn't held up.
  if (level < 1 || next >= rows.Count()) return;
  _levelUp = engine::Sequence()
                 .Append(engine::FillTo(*rows[next - 1].progressFillImg, 1, 1))
                 .Append(engine::FillTo(*rows[next].progressFillImg, 0.5f, 1))
                 .AppendCallback([&row = rows[next]] { row.SetGranted(true, true); })
                 .TiedTo(View());
}

// A level-up still pending is paid before the window closes. Hiding it in another way pays nothing
// here.
void PlayerLevelUiController::CloseWindow() {
  if (!_isOpen) return;
  ecs::GameEntity* player = _game.PlayerEntity();
  if (player && player->HasLevelUp()) {
    if (_levelUp.IsActive()) return;  // first the player sees what he gets
    world::TakeLevelReward(*player, _playerLevelBase.Get(world::GetRewardedLevel(*player)),
                           _currencyService, _blueprints);
  }
  _windows.Close<PlayerLevelWindow>();
  _adsService.ShowInterstitial(services::AdPlaces::UI_CLOSE_INTER);
}

BOUND_AS(PlayerLevelUiController)
BOUND_AS(PlayerLevelWindow)
BOUND_VIEW(PlayerLevelUiView)

}  // namespace ui
