// Levels and what they bring, which is paid once whoever comes first.
#include "config/blueprint_base.h"
#include "config/game_settings_base.h"
#include "config/player_level_base.h"
#include "economy/blueprints.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "media/animator/kelm_animator.h"
#include "persistence/states/general_state.h"
#include "persistence/states/state_daos.h"
#include "presentation/effects/ui_service.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/di/container_builder.h"
#include "tests/economy/economy_fixture.h"
#include "tests/ui/fakes.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/levels/level_marker_ui_controller.h"
#include "ui/levels/level_up_popups.h"
#include "ui/levels/player_level_window.h"
#include "world/player/player_systems.h"

namespace ui {
namespace {

using config::CurrencyAmount;
using engine::NewElement;

ItemLevelRewardView& BuildReward() {
  engine::SceneObject& item = NewElement("Reward");
  auto& view = item.AddComponent<ItemLevelRewardView>();
  view.iconImg = AddPart<engine::Image>(item);
  view.captionAmount = AddPart<engine::Label>(item);
  view.isReadyGo = NewElement("Ready", &item);
  view.animator = item.AddComponent<media::KelmAnimator>();
  return view;
}

// Makes one row of the level list, with a reward collection of its own that puts its views under
// the row itself.
ItemLevelRewardGroupView& BuildRow() {
  engine::SceneObject& row = NewElement("Row");
  engine::RectOf(row).Size({100, 100});
  auto& view = row.AddComponent<ItemLevelRewardGroupView>();
  view.progressFillImg = AddPart<engine::Image>(row);
  view.captionRequirementsLevelTxt = AddPart<engine::Label>(row);
  for (auto* part : {&view.frameMainGo, &view.isGrantedGo, &view.isNextGo}) {
    *part = NewElement("Part", &row);
  }
  view.rewardCollection = AddPart<ItemLevelRewardCollection>(row);
  view.rewardCollection->viewTemplate = engine::Template<ItemLevelRewardView>("TestReward");
  view.rewardCollection->collectionRoot = row;
  return view;
}

PlayerLevelUiView& BuildView() {
  // Templates are found by name, and the collection inside a row asks for "TestReward", so both
  // names are registered before a row is made.
  engine::RegisterTemplate("TestReward", BuildReward);
  engine::RegisterTemplate("TestRow", BuildRow);
  engine::SceneObject& root = NewElement("View");
  auto& view = root.AddComponent<PlayerLevelUiView>();
  view.buttonBgTint = AddPart<engine::Button>(root);
  view.buttonClose = AddPart<engine::Button>(root);
  view.scrollRect = AddPart<engine::ScrollView>(root);
  engine::SceneObject& column = NewElement("Column", &view.scrollRect->Owner());
  view.scrollRect->Content(engine::RectOf(column));
  view.itemLevelRewardGroupCollection = column.AddComponent<ItemLevelRewardGroupCollection>();
  view.itemLevelRewardGroupCollection->viewTemplate =
      engine::Template<ItemLevelRewardGroupView>("TestRow");
  view.itemLevelRewardGroupCollection->collectionRoot = column;
  return view;
}

PlayerLevelUpView& BuildPopup() {
  engine::SceneObject& root = NewElement("Popup");
  auto& view = root.AddComponent<PlayerLevelUpView>();
  view.rootCanvasGroup = root.AddComponent<engine::CanvasGroup>();
  view.backgroundBtn = AddPart<engine::Button>(root);
  view.getDoubleRewardBtn = AddPart<engine::Button>(root);
  view.levelText = AddPart<engine::Label>(root);
  view.moneyBonusText = AddPart<engine::Label>(root);
  view.priceUiView = AddPart<PriceUiView>(root);
  view.priceUiView->priceIconImg = AddPart<engine::Image>(root);
  view.priceUiView->priceAmountTxt = AddPart<engine::Label>(root);
  view.featureCollection = root.AddComponent<FeatureCollection>();
  return view;
}

// Every point is the origin and the money effect does nothing, so the popup can pay out without
// anything to draw.
struct NoEffects : presentation::IUiService {
  engine::Vector3 GetUiFxStartPoint(const economy::OperationVars&) const override { return {}; }
  engine::Vector3 WorldSpaceToUi(const engine::RectTransform&, engine::Vector3) const override {
    return {};
  }
  void PlayMoneyFx(engine::Vector3) override {}
};

// Puts both level controllers, the window and the popup, over one player, one purse and one set of
// level data. The tests set the player's level and waiting level-up, click the buttons of the
// views and look at the money, which shows whether a level was paid once, twice or not at all.
struct LevelWindowTest : economy::EconomyTest {
  // The one design that blueprintBase knows; 78, named beside it in the rewards, is left out of
  // it.
  static constexpr foundation::GlobalId Chair = 77;

  LevelWindowTest() {
    // Entry i belongs to level i + 1 and is paid for leaving that level: reaching level 2 brings
    // entry 0, which is 1, and reaching level 5 brings entry 3, which is 101.
    levels.Data.levelById = std::vector<config::PlayerLevelVo>{
        {.reward = {Money, 1}},
        {.reward = {Money, 10}, .blueprintRewardID = {{Chair, foundation::GlobalId(78)}}},
        {.reward = {Money, 0}},
        {.reward = {Money, 101}},
        {.reward = {Money, 1000}}};
    blueprintBase.Data.dict.Add(Chair, {});
    settings.Data.Common.DistrictRewardBonusMul = 1.5f;
    blueprints.SetGlobalIdSet(std::make_shared<foundation::OrderedSet<foundation::GlobalId>>());
    di::ContainerBuilder builder;
    builder.AddInstance(view);
    builder.AddInstance(popupView);
    container = builder.Build();
    // Injection hands the controllers their views, so it has to come before Initialize.
    container->Inject(window);
    container->Inject(popup);
    window.Initialize();
    popup.Initialize();
    // A close asked of the fake has to reach the window as Hide, since the tests go on to click it
    // or show it again.
    windows.onClose = [this] { window.Hide(); };
  }
  void Run(float seconds) {
    // Stopping at half a step keeps float rounding from adding a step: Run(1) makes ten, even if a
    // tiny rest is left over.
    for (; seconds > 0.05f; seconds -= 0.1f) app.Step(0.1f);
  }
  // For each level how far its way is filled, and whether it is reached.
  std::string Rows() const {
    std::string rows;
    for (const auto& row : *view.itemLevelRewardGroupCollection) {
      // A row that is not reached gets no plus, so "0.5+ 0 " is a reached level half way on,
      // followed by one still ahead.
      rows += engine::Format("{0}{1} ", row->progressFillImg->FillAmount(),
                             row->isGrantedGo->ActiveSelf() ? "+" : "");
    }
    return rows;
  }
  int64_t MoneyNow() { return currencyService.PlayerGet(Money); }

  ecs::GameEntity& player = AddPlayer();
  ecs::BlueprintContext& blueprints = contexts.Blueprint();
  config::PlayerLevelBase levels{appConfig};
  config::BlueprintBase blueprintBase{appConfig};
  config::GameSettingsBase settings{appConfig};
  FakeWindows windows;
  FakeAds ads;
  NoEffects effects;
  // Both views are members declared before the controllers, so they are complete when the
  // constructor body gives them to the container.
  PlayerLevelUiView& view = BuildView();
  PlayerLevelUpView& popupView = BuildPopup();
  PlayerLevelUiController window{windows,    levels, blueprintBase, currencyService, game,
                                 blueprints, ads};
  PlayerLevelUpController popup{windows,    ads,     settings, currencyService, game,
                                blueprints, effects, levels,   blueprintBase};
  // Declared last and so released first, while the views and controllers still stand.
  std::shared_ptr<di::Container> container;
};

TEST_F(LevelWindowTest, ShowsHowFarThePlayerIsAndWhatComes) {
  player.AddLevel(4);
  window.Show();
  // Level 4 with no level-up waiting: three ways are full, the fourth is reached and half filled,
  // and the fifth is empty.
  EXPECT_EQ(Rows(), "1+ 1+ 1+ 0.5+ 0 ");
  // Each row after the first shows the entry before its own, that is, what reaching it brings. The
  // third row therefore has 10 money and the chair, while 78 is dropped.
  std::vector<size_t> rewards;
  for (const auto& row : *view.itemLevelRewardGroupCollection) {
    rewards.push_back(row->rewardCollection->Count());
  }
  // Nothing for the first level, for no money, and for a design that is gone.
  EXPECT_THAT(rewards, testing::ElementsAre(0, 1, 2, 0, 1));
  // Either button closes, but the second click comes when the window is already hidden, so one
  // close and one interstitial are counted. With no level waiting nothing is paid.
  view.buttonClose->Click();
  view.buttonBgTint->Click();
  EXPECT_EQ(windows.closed, 1);
  EXPECT_EQ(ads.interstitials, 1);
  EXPECT_EQ(MoneyNow(), 0);
}

TEST_F(LevelWindowTest, ANewLevelIsCheeredWhenItCanBeSeen) {
  engine::SceneObject& root = NewElement("Marker");
  auto& markerView = root.AddComponent<LevelMarkerUiView>();
  markerView.progressBarImg = AddPart<engine::Image>(root);
  markerView.captionXpTxt = AddPart<engine::Label>(root);
  markerView.captionLevelTxt = AddPart<engine::Label>(root);
  int cheers = 0;
  markerView.onLevelUp.Bind([&cheers] { ++cheers; });
  const FakeProjectWindows messages;
  const persistence::AppVersionService versions;
  persistence::GeneralStateDao dao(versions);
  persistence::GeneralState progress(dao, "Yard");
  // Two controllers over the same progress act as two sessions of one game; what the first has
  // cheered is known to the second only through that state.
  LevelMarkerUiController marker{windows, messages, currencyService, levels, progress};
  LevelMarkerUiController later{windows, messages, currencyService, levels, progress};
  di::ContainerBuilder builder;
  builder.AddInstance(markerView);
  const auto ofMarker = builder.Build();
  ofMarker->Inject(marker);
  ofMarker->Inject(later);

  marker.UpdateLevelXpInfo(2, 30, 50);
  marker.Update();
  EXPECT_EQ(cheers, 0) << "no news";
  // While a window is open the label follows the level at once, but the cheer is held back. It
  // comes after the window has gone, and only once in two updates.
  FakeWindow shop{true};
  windows.opened = {&shop};
  marker.UpdateLevelXpInfo(3, 50, 90);
  marker.Update();
  EXPECT_EQ(markerView.captionLevelTxt->Text(), "3");
  EXPECT_EQ(cheers, 0);
  windows.opened.clear();
  for (int i = 0; i < 2; ++i) marker.Update();
  EXPECT_EQ(cheers, 1);
  // He left while its stars were flying.
  later.UpdateLevelXpInfo(4, 90, 140);
  // This controller was not told of level 3, so it can know that 4 is new only from what the first
  // one left in progress.
  for (int i = 0; i < 2; ++i) later.Update();
  EXPECT_EQ(cheers, 2);
}

TEST_F(LevelWindowTest, AWaitingLevelIsShownFirstAndThenPaidOnce) {
  player.AddLevel(5);
  player.AddLevelUp(1);
  window.Show();
  // The player is at 5 already, yet the rows begin as they stood at level 4, so that the step up
  // can be seen.
  EXPECT_EQ(Rows(), "1+ 1+ 1+ 0.5+ 0 ");
  Run(1);
  // One second in, the change is still playing and the click is ignored. At 2.3 seconds the rows
  // stand at level 5 and the same button works.
  view.buttonClose->Click();
  EXPECT_EQ(windows.closed, 0);
  Run(1.3f);
  EXPECT_EQ(Rows(), "1+ 1+ 1+ 1+ 0.5+ ");
  view.buttonClose->Click();
  // Entry 3 is paid and the level-up is taken from the player, which is why opening and closing
  // once more adds nothing.
  EXPECT_EQ(MoneyNow(), 101);
  EXPECT_FALSE(player.HasLevelUp());
  window.Show();
  view.buttonClose->Click();
  EXPECT_EQ(MoneyNow(), 101);
  EXPECT_EQ(windows.closed, 2);
}

// The window was opened in the one frame before the game pays by itself.
TEST_F(LevelWindowTest, WhatTheGameHasPaidIsNotPaidAgain) {
  world::PlayerLeveUpOpenWindowSystem system(game, blueprints, levels, currencyService);
  player.AddLevel(2);
  player.AddLevelUp(1);
  window.Show();
  // The system pays entry 0 while the window is already open. Closing must go by what is still
  // waiting at that moment and not by what Show found, or the money would become 2.
  system.Update();
  EXPECT_EQ(MoneyNow(), 1);
  Run(3);
  view.buttonClose->Click();
  EXPECT_EQ(windows.closed, 1);
  EXPECT_EQ(MoneyNow(), 1);
}

TEST_F(LevelWindowTest, TheLargerRewardTakesThePlaceOfThePlainOne) {
  player.AddLevel(5);
  player.AddLevelUp(1);
  popup.Show();
  EXPECT_EQ(popupView.levelText->Text(), "5");
  // 101 * 1.5 = 151.5, cut to 151. This sum replaces the plain 101 and is not added to it.
  EXPECT_EQ(popupView.moneyBonusText->Text(), "+151");
  popupView.getDoubleRewardBtn->Click();
  // While the advertisement is awaited, the background must not pay the plain reward.
  popupView.backgroundBtn->Click();
  EXPECT_EQ(MoneyNow(), 0);
  ads.onFail();  // none was there: one can choose again
  popupView.getDoubleRewardBtn->Click();
  ads.onRewarded();
  Run(0.8f);
  EXPECT_EQ(MoneyNow(), 151);
  EXPECT_FALSE(player.HasLevelUp());
  // The level has been paid by now, so this way out must not add the plain 101.
  popupView.backgroundBtn->Click();
  EXPECT_EQ(MoneyNow(), 151);
}

TEST_F(LevelWindowTest, AnAdvertisementMayOutlastTheGame) {
  player.AddLevel(5);
  player.AddLevelUp(1);
  popup.Show();
  popupView.getDoubleRewardBtn->Click();
  // The view goes while the advertisement is still awaited, and one step lets the destruction take
  // effect. Both answers then come too late and must neither touch the view nor pay.
  engine::Destroy(popupView.Owner());
  Run(0.1f);
  ads.onFail();
  ads.onRewarded();
  Run(0.8f);
  EXPECT_EQ(MoneyNow(), 0);
}

}  // namespace
}  // namespace ui
