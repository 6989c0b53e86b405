// Ordering, waiting and taking at the work bench.
#include "ui/crafting/craft_window.h"

#include "config/craft_base.h"
#include "economy/crafting/craft_systems.h"
#include "economy/crafting/crafting.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/container_builder.h"
#include "tests/economy/economy_fixture.h"
#include "tests/runtime/core/fake_time.h"
#include "tests/ui/fakes.h"
#include "ui/widgets/hurried_timer.h"
#include "ui/widgets/ui_smart_button.h"

namespace ui {
namespace {

using config::CurrencyAmount;
using engine::NewElement;

// Builds the "TestPrice" template, used for the recipe's prices, and is also called directly for
// the single result price.
PriceUiView& BuildPrice() {
  engine::SceneObject& object = NewElement("Price");
  auto& price = object.AddComponent<PriceUiView>();
  price.priceIconImg = object.AddComponent<engine::Image>();
  price.priceAmountTxt = object.AddComponent<engine::Label>();
  return price;
}

// Puts together by hand what a scene would supply. The controller reads these fields, so each one
// it touches has to be set before the view is returned.
CraftItemView& BuildItem() {
  engine::SceneObject& item = NewElement("Item");
  auto& view = item.AddComponent<CraftItemView>();
  for (auto* button : {&view.buttonCraft, &view.buttonClaim}) {
    *button = AddPart<engine::Button>(item);
  }
  // The rewarded button shares its object with the plain button it wraps.
  auto& rewarded = AddPart<engine::Button>(item);
  view.timer = AddPart<HurriedTimer>(item);
  view.timer->bar = view.timer->Owner();
  view.timer->fillImg = AddPart<engine::Image>(item);
  view.timer->speedUpBtn = rewarded.Owner().AddComponent<UiRewardedSmartButton>();
  view.timer->speedUpBtn->button = rewarded;
  view.timer->speedUpFreeBtn = AddPart<engine::Button>(item);
  for (auto* text : {&view.textButtonTimeCraft, &view.timer->timeTxt}) {
    *text = AddPart<engine::Label>(item);
  }
  view.rootDone = NewElement("Done", &item);
  view.priceUiViewResult = BuildPrice();
  view.priceUiViewResult->SetParent(item);
  auto& prices = AddPart<PriceUiViewCollection>(item);
  prices.viewTemplate = engine::Template<PriceUiView>("TestPrice");
  prices.collectionRoot = prices.Owner();
  view.collectionPriceUiView = prices;
  // These two bindings make availability readable: the tests look at Interactable() to learn what
  // the view was told. The captured reference names the component itself, so it stays good after
  // this function returns.
  view.onAvailable.Bind([&view] { view.buttonCraft->Interactable(true); });
  view.onUnavailable.Bind([&view] { view.buttonCraft->Interactable(false); });
  return view;
}

CraftUiView& BuildView() {
  // Both templates are registered before a window can fill its list; BuildItem in turn names
  // "TestPrice" for the prices inside each item.
  engine::RegisterTemplate("TestPrice", BuildPrice);
  engine::RegisterTemplate("TestItem", BuildItem);
  engine::SceneObject& root = NewElement("View");
  auto& view = root.AddComponent<CraftUiView>();
  view.rootCanvasGroup = root.AddComponent<engine::CanvasGroup>();
  view.buttonClose = AddPart<engine::Button>(root);
  view.buttonBackgroundClose = AddPart<engine::Button>(root);
  auto& items = root.AddComponent<CraftItemViewCollection>();
  items.viewTemplate = engine::Template<CraftItemView>("TestItem");
  items.collectionRoot = root;
  view.craftItemViewCollection = items;
  return view;
}

struct CraftWindowTest : economy::EconomyTest {
  // The tests rely on this order: Item(0) is Bricks and Item(1) is Statues.
  static constexpr foundation::GlobalId Bricks = 101, Statues = 102;

  CraftWindowTest() {
    // Six stone make four planks, and five stone make nine money. Both recipes draw on stone, so
    // paying for one can put the other out of reach.
    craftBase.Data.craftById.Add(Bricks, Recipe({Stone, 6}, {Planks, 4}));
    craftBase.Data.craftById.Add(Statues, Recipe({Stone, 5}, {Money, 9}));
    economy::CraftInitializeSystem(crafts, craftBase).Initialize();
    // Both recipes are allowed by hand once the initialize system has run. Tests that need a
    // locked recipe take it out of this set again.
    for (const auto id : {Bricks, Statues}) crafts.Allowed()->Set->Add(id);
    // Level 1 is just what Recipe() requires.
    player.AddLevel(1);
    di::ContainerBuilder builder;
    builder.AddInstance(view);
    container = builder.Build();
    // The view reaches the controller by injection, so this must come before Initialize.
    container->Inject(controller);
    controller.Initialize();
  }

  static config::CraftVo Recipe(CurrencyAmount in, CurrencyAmount out) {
    config::CraftVo recipe;
    recipe.inCurrency = {in};
    recipe.outCurrency = out;
    recipe.requiredPlayerLevel = 1;
    // With these times one advertisement brings a fresh order from 30 s down to 10 s.
    recipe.produceTimeSeconds = 30;
    recipe.adSkipTimeDuration = 20;
    return recipe;
  }
  CraftItemView& Item(size_t index) { return (*view.craftItemViewCollection)[index]; }
  // Gives null when there is no order for the id, which is how a test proves that nothing was
  // ordered.
  ecs::CraftEntity* Order(foundation::GlobalId id) {
    return GetEntityWithPrimaryGlobalId(crafts, id);
  }

  ecs::CraftContext& crafts = contexts.Craft();
  config::CraftBase craftBase{appConfig};
  ecs::GameEntity& player = AddPlayer();
  FakeWindows windows;
  FakeAds ads;
  // Members are built from top to bottom and before the constructor's body, so the view and the
  // fakes exist by the time the controller takes them.
  CraftUiView& view = BuildView();
  CraftUiViewController controller{crafts,  game, contexts.Mission(), craftBase, currencyService,
                                   windows, ads};
  std::shared_ptr<di::Container> container;
};

TEST_F(CraftWindowTest, WhatCannotBePaidCannotBeOrderedAndADoubleTapPaysOnce) {
  currencyService.PlayerAdd(CurrencyAmount{Stone, 10});
  controller.Show();
  EXPECT_TRUE(Item(1).buttonCraft->Interactable());
  // Of 10 stone the order takes 6, once for both taps. The 4 left are fewer than the 5 a statue
  // costs.
  Item(0).buttonCraft->Click();
  Item(0).buttonCraft->Click();
  EXPECT_EQ(currencyService.PlayerGet(Stone), 4);
  // Both need stone.
  EXPECT_FALSE(Item(1).buttonCraft->Interactable());
  // Turning the button on by hand lets the tap through, so the refusal has to come from the
  // controller and not from the button.
  Item(1).buttonCraft->Interactable(true);
  Item(1).buttonCraft->Click();
  EXPECT_EQ(currencyService.PlayerGet(Stone), 4);
  EXPECT_FALSE(Order(Statues));
}

TEST_F(CraftWindowTest, WhatTheMissionLacksIsMarked) {
  ecs::MissionEntity& mission = contexts.Mission().CreateEntity();
  // The mission wants five planks and the player has none. Bricks yield planks and get the mark;
  // Statues yield money and do not.
  mission.IsCurrent(true);
  mission.AddRequiredCurrencies(core::Uid(77), {{Planks, 5}});
  controller.Show();
  EXPECT_TRUE(Item(0).IsRequired());
  EXPECT_FALSE(Item(1).IsRequired());
  currencyService.PlayerAdd(CurrencyAmount{Planks, 5});
  // The mark is checked after a second Show, once the five planks are there.
  controller.Show();
  EXPECT_FALSE(Item(0).IsRequired());
}

// Nothing else may ask for its product, as when what it is for costs nothing.
TEST_F(CraftWindowTest, WhatAMissionAsksForCanBeMade) {
  crafts.Allowed()->Set->Remove(Bricks);
  controller.Show();
  EXPECT_FALSE(Item(0).Owner().ActiveSelf());
  // Being required is enough to show the item, though the recipe is still out of the allowed set.
  economy::AddRequired(crafts, Bricks);
  controller.Show();
  EXPECT_TRUE(Item(0).Owner().ActiveSelf());
}

TEST_F(CraftWindowTest, GoodsThatDoNotFitWaitAndAreTakenOnce) {
  // The order yields 4 planks, and 18 + 4 is over the limit of 20. The claim must then give
  // nothing at all, not the 2 that would fit.
  currencyService.PlayerAdd(CurrencyAmount{Planks, 18});
  ecs::WalletEntity& wallet = currencyService.GetOrCreateWallet(player);
  economy::SetLimit(wallet, Planks, 20);
  ecs::CraftEntity& order = economy::CreateCraft(crafts, Bricks, 30);
  // Puts the order by hand into the state of a finished one: no progress, complete, not yet
  // claimed.
  order.RemoveProgress();
  order.IsComplete(true);
  // A finished order keeps its item visible even when its recipe is no longer allowed.
  crafts.Allowed()->Set->Remove(Bricks);
  controller.Show();
  EXPECT_TRUE(Item(0).Owner().ActiveSelf());
  Item(0).buttonClaim->Click();
  EXPECT_EQ(currencyService.PlayerGet(Planks), 18);
  EXPECT_FALSE(order.IsClaimed());

  // Under a limit of 40 the same order can be taken: 18 + 4 = 22. The second tap must not make it
  // 26.
  economy::SetLimit(wallet, Planks, 40);
  Item(0).buttonClaim->Click();
  Item(0).buttonClaim->Click();
  EXPECT_EQ(currencyService.PlayerGet(Planks), 22);
  EXPECT_TRUE(order.IsClaimed());
}

// As at a start with tables that lack a recipe, and at the next one.
TEST_F(CraftWindowTest, PaidOrdersWaitForTheirRecipe) {
  economy::CreateCraft(crafts, Statues, 30).IsComplete(true);
  economy::CraftProgressCompleteSystem complete(crafts, craftBase);
  core::FakeTime time;
  time.delta = 0.1f;
  economy::CraftCountdownSystem countdown(crafts, time);
  // Plays one start of the game. Countdowns, produce times and both sets are dropped, while the
  // orders and their progress stay. Then the systems run in order: initialize, one tick of the
  // countdown, completion.
  const auto start = [&](const config::CraftBase& recipes) {
    // The removal has to bear a missing countdown: after the start without recipes neither order
    // has one.
    for (const auto id : {Bricks, Statues}) Order(id)->TryRemoveCountdown();
    for (const auto id : {Bricks, Statues}) Order(id)->TryRemoveProduceTime();
    crafts.RemoveRequired();
    crafts.RemoveAllowed();
    economy::CraftInitializeSystem(crafts, recipes).Initialize();
    countdown.Update();
    complete.Update();
  };
  // Half of 30 s is done, so 15 s should remain once the recipe is back.
  economy::CreateCraft(crafts, Bricks, 30).ReplaceProgress(0.5f);
  const config::CraftBase none{appConfig};
  start(none);
  for (const auto id : {Bricks, Statues}) {
    // Without its recipe an order is kept but stands still. Statues was complete before and must
    // not count as complete here; it becomes so again at the next start.
    EXPECT_FALSE(Order(id)->IsDestroyed() || Order(id)->IsComplete() || Order(id)->HasCountdown());
  }
  start(craftBase);
  EXPECT_TRUE(Order(Statues)->IsComplete());
  // The single tick of 0.1 s has already run, hence the tolerance.
  EXPECT_NEAR(Order(Bricks)->Countdown()->Seconds, 15, 1);
}

TEST_F(CraftWindowTest, AnAdvertisementShortensARunningOrderOnly) {
  ecs::CraftEntity& order = economy::CreateCraft(crafts, Bricks, 30);
  controller.Show();
  // Raises the smart button's own event, without a click on the button it wraps.
  Item(0).timer->speedUpBtn->OnClick().Raise();
  // Stops the test here if no advertisement was asked for, since calling an empty std::function
  // throws.
  ASSERT_TRUE(ads.onRewarded);
  ads.onRewarded();
  EXPECT_FLOAT_EQ(order.Countdown()->Seconds, 10);
  order.RemoveCountdown();
  order.RemoveProgress();
  order.IsComplete(true);
  // The reward arrives again when the order is already complete. It must not bring back a
  // countdown.
  ads.onRewarded();
  EXPECT_FALSE(order.HasCountdown());
}

TEST_F(CraftWindowTest, AnAdvertisementMayOutlastTheGame) {
  const ecs::CraftEntity& order = economy::CreateCraft(crafts, Bricks, 30);
  controller.Show();
  Item(0).timer->speedUpBtn->OnClick().Raise();
  // Only the view goes; the controller and the order live on. The late reward must then neither
  // touch the dead view nor shorten the 30 s.
  engine::Destroy(view.Owner());
  app.Step(0.1f);
  ads.onRewarded();
  EXPECT_FLOAT_EQ(order.Countdown()->Seconds, 30);
}

// Two buttons and a direct call all ask to close, yet one closing and one interstitial may come of
// it.
TEST_F(CraftWindowTest, ItClosesOnce) {
  controller.Show();
  view.buttonClose->Click();
  view.buttonBackgroundClose->Click();
  controller.CloseWindow();
  EXPECT_EQ(windows.closed, 1);
  EXPECT_EQ(ads.interstitials, 1);
}

}  // namespace
}  // namespace ui
