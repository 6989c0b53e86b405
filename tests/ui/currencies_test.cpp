// What the player sees of his money.
#include "config/currency_data.h"
#include "economy/sources/currency_source_service.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "runtime/di/container_builder.h"
#include "tests/economy/economy_fixture.h"
#include "ui/currencies/currencies_controller.h"
#include "ui/currencies/currency_source_detector.h"
#include "ui/currencies/required_currencies_view.h"
#include "ui/framework/closable_views.h"
#include "ui/widgets/smooth_value_text.h"

namespace ui {
namespace {

using economy::EWalletOperation;
using engine::NewElement;

// Works for any view with these two price fields. The word "template" before AddComponent is
// needed because the type of view depends on the parameter.
template <class TPriceView>
TPriceView& NewPrice() {
  auto& view = NewElement("Price").AddComponent<TPriceView>();
  view.priceIconImg = view.Owner().template AddComponent<engine::Image>();
  view.priceAmountTxt = view.Owner().template AddComponent<engine::Label>();
  return view;
}

// Adds the button to the same object as the price, so a tap on the price is a tap on its button.
RequiredPriceUiView& BuildRequiredPrice() {
  auto& view = NewPrice<RequiredPriceUiView>();
  view.pingCurrencyBtn = view.Owner().AddComponent<engine::Button>();
  return view;
}

CurrencyItemView& BuildItem() {
  engine::SceneObject& object = NewElement("Item");
  auto& view = object.AddComponent<CurrencyItemView>();
  view.iconImg = object.AddComponent<engine::Image>();
  // The amount goes through a counter that runs smoothly. Shown() reads the counter's current
  // value and not the label.
  auto& counter = object.AddComponent<SmoothValueTmpText>();
  counter.text = object.AddComponent<engine::Label>();
  view.amountText = counter;
  // The limit has an object of its own, so it can be hidden while the amount stays.
  view.limitText = NewElement("Limit", &object).AddComponent<engine::Label>();
  view.animationEndPoint = engine::RectOf(object);
  return view;
}

// The builder returns a reference, so the reference is stripped to get the view's type. The
// template is then looked up by that type's name, as it was registered without another.
template <class TCollection, class Builder>
TCollection& NewCollection(Builder builder) {
  engine::RegisterTemplate(builder);
  engine::SceneObject& root = NewElement("Root");
  auto& collection = root.AddComponent<TCollection>();
  collection.viewTemplate = engine::Template<std::remove_reference_t<decltype(builder())>>(
      engine::TypeName<std::remove_reference_t<decltype(builder())>>());
  collection.collectionRoot = root;
  return collection;
}

// Joins the counters with a wallet economy. A test drives the controller directly and compares the
// whole text of the panel.
struct CurrenciesTest : economy::EconomyTest {
  // As the player reads it, from top to bottom: "Planks 12 / 20".
  std::string Shown() const {
    // Walks the child objects and not the collection, so the result also proves the order on the
    // screen. Every child has to be a CurrencyItemView, as the pointer is used unchecked.
    std::string text;
    for (size_t i = 0; i < items.Owner().ChildCount(); ++i) {
      const auto& item = *items.Owner().Child(i).GetComponent<CurrencyItemView>();
      text += engine::Format("{0} {1} ", config::GetName({item.CurrencyId(), 0}),
                             item.amountText->CurrentValue());
      // A hidden limit is left out, even if its label still holds text.
      if (item.limitText->Owner().ActiveSelf()) text += item.limitText->Text() + " ";
    }
    return text;
  }

  CurrenciesItemCollection& items = NewCollection<CurrenciesItemCollection>(BuildItem);
  // Stands between items and scope on purpose: the initializer of scope uses both, and members are
  // built in the order they are declared.
  CurrenciesController controller{currenciesBase};
  std::shared_ptr<di::Container> scope = [this] {
    auto& view = items.Owner().AddComponent<CurrenciesView>();
    view.currenciesCollection = items;
    di::ContainerBuilder builder;
    builder.AddInstance(view);
    auto container = builder.Build();
    container->Inject(controller);
    return container;
  }();
};

TEST_F(CurrenciesTest, CountersStandInTheirOrderWithTheirLimits) {
  // Marks Stone as hidden before the controller hears of it. It must then get neither a counter
  // nor a rectangle.
  config::CurrencyAssets::Get(Stone)->hideInUi = true;
  ecs::WalletEntity& wallet = currencyService.GetOrCreateWallet(AddPlayer());
  controller.Configure(wallet);
  // Money comes first here, yet Planks stands above it: the order of the counters is not that of
  // arrival.
  controller.Set(EWalletOperation::Add, Money, 120);
  controller.Set(EWalletOperation::Add, Planks, 12);
  controller.Set(EWalletOperation::Add, Stone, 3);
  // The limits are set on the wallet alone, so the controller must follow the one it was
  // configured with.
  economy::SetLimit(wallet, Planks, 20);
  economy::SetLimit(wallet, Stone, 20);
  EXPECT_EQ(Shown(), "Planks 12 / 20 Money 120 ");
  EXPECT_EQ(controller.GetCurrencyRect(Stone), nullptr);
  // A limit of zero means none, and its text goes away.
  economy::SetLimit(wallet, Planks, 0);
  EXPECT_EQ(Shown(), "Planks 12 Money 120 ");
}

TEST_F(CurrenciesTest, MoneySpentBeforeItsIconsLandIsNotShownAgain) {
  controller.Set(EWalletOperation::Add, Money, 40);
  // 100 are on their way.
  controller.Change(EWalletOperation::Sub, Money, 140);
  // 40 - 140 leaves 100 owed, and the counter shows 0 rather than a negative number.
  EXPECT_EQ(Shown(), "Money 0 ");
  // Landing icons pay off what is owed first: 60 leave 40 owed, the next 40 leave none, and only
  // the last 5 are seen.
  controller.Change(EWalletOperation::Add, Money, 60);
  EXPECT_EQ(Shown(), "Money 0 ");
  controller.Change(EWalletOperation::Add, Money, 40);
  controller.Change(EWalletOperation::Add, Money, 5);
  EXPECT_EQ(Shown(), "Money 5 ");
}

TEST_F(CurrenciesTest, ACounterStopsWhereTheWalletDoes) {
  controller.Set(EWalletOperation::Add, Money, 40);
  // 40 more than the largest int64_t would overflow. The sum stays at that maximum, and adding 1
  // through Set does not move it either.
  controller.Change(EWalletOperation::Add, Money, std::numeric_limits<int64_t>::max());
  controller.Set(EWalletOperation::Add, Money, 1);
  EXPECT_EQ(Shown(), "Money 9223372036854775807 ");
}

// Each string lists the calls in order. For 5, 3, 0, 0, 2 only the changes are told: "+" at 5, "0"
// at the first zero, "+" at 2. A first amount of -1 counts as nothing, but after a 5 it is not
// told, nor is the 2 that follows.
TEST_F(CurrenciesTest, APriceTellsWhenItBecomesSomethingOrNothing) {
  struct Case {
    std::vector<int64_t> amounts;
    const char* told;
  };
  for (const auto& [amounts, told] :
       {Case{{0}, "0"}, {{5, 3, 0, 0, 2}, "+0+"}, {{-1}, "0"}, {{5, -1, 2}, "+"}}) {
    // Each case gets a fresh price, since a price remembers what it told last.
    auto& price = NewPrice<PriceUiView>();
    std::string heard;
    price.onZero.Bind([&] { heard += "0"; });
    price.onGreaterZero.Bind([&] { heard += "+"; });
    for (const int64_t amount : amounts) price.Set({Money, amount});
    EXPECT_EQ(heard, told);
  }
}

// Notes what was asked for and keeps the callback without running it, so the test decides both the
// answer and the moment a ping ends.
struct Sources : economy::ICurrencySourceService {
  bool PingNearestSource(foundation::GlobalId id, std::function<void()> onComplete,
                         int64_t) override {
    // The id is stored even when the answer is no, so a refused request can be checked as well.
    pinged = id;
    complete = std::move(onComplete);
    return hasSource;
  }
  ecs::GameEntity* GetNearestSourceEntity(const ecs::GameEntity&, foundation::GlobalId) override {
    return nullptr;
  }

  bool hasSource = false;
  foundation::GlobalId pinged;
  std::function<void()> complete;
};

// A window with nothing but the background button that closes it.
struct Shop : UiView, IClosableBackgroundView {
  engine::Ref<engine::Button> CloseBackgroundBtn() const override { return background; }
  engine::Ref<engine::Button> background;
};

TEST_F(CurrenciesTest, ATappedPriceLeadsToItsSourceAndClosesTheWindow) {
  auto& shop = NewElement("Shop").AddComponent<Shop>();
  shop.background = NewElement("Background", &shop.Owner()).AddComponent<engine::Button>();
  int closed = 0;
  (void)shop.background->OnClick().Subscribe([&] { ++closed; });
  auto& price = NewPrice<PriceUiView>();
  // The price hangs below the shop. That is its one tie to the window the detector has to close.
  price.SetParent(shop.Owner());
  price.Set({Stone, 3});
  auto& detector = price.Owner().AddComponent<UiCurrencySourceDetector>();
  detector.priceView = price;
  Sources sources;
  di::ContainerBuilder builder;
  builder.AddInstance<economy::ICurrencySourceService>(sources);
  const auto container = builder.Build();
  // The detector gets its source service here and must have it before the first click.
  detector.InjectMembers(*container);

  detector.OnPointerClick({});
  EXPECT_EQ(sources.pinged, Stone);
  EXPECT_EQ(closed, 0) << "there is nothing to see";
  // Only a source that can be shown closes the window, by a click on its background.
  sources.hasSource = true;
  detector.OnPointerClick({});
  EXPECT_EQ(closed, 1);
}

// What is lacking is the need less both wallets. Of 100 planks the house has 50 and the player 30,
// so 20 are missing; 15 more for the player leave 5.
TEST_F(CurrenciesTest, WhatIsLackingFollowsBothWallets) {
  AddPlayer();
  const ecs::GameEntity& house = AddEntity(HouseUid);
  currencyService.PlayerAdd(config::CurrencyAmount{Planks, 30});
  currencyService.Add(house, config::CurrencyAmount{Planks, 50});

  auto& collection = NewCollection<RequiredPriceUiCollection>(BuildRequiredPrice);
  auto& view = collection.Owner().AddComponent<RequiredCurrenciesView>();
  view.collection = collection;
  Sources sources;
  RequiredCurrenciesViewHandler handler(game, wallets, &sources, currencyService);
  foundation::GlobalId asked;
  handler.Initialize(view, [&asked](foundation::GlobalId id) { asked = id; });
  const auto shown = [&] {
    std::string text;
    for (const auto& price : collection) text += price->priceAmountTxt->Text() + " ";
    return text;
  };

  handler.Show(HouseUid, {{Planks, 100}, {Stone, 2}});
  EXPECT_EQ(shown(), "20 2 ");
  currencyService.PlayerAdd(config::CurrencyAmount{Planks, 15});
  EXPECT_EQ(shown(), "5 2 ");
  // Planks only change hands: the house now has 95 and the player none, so 5 are still missing.
  currencyService.Move(PlayerUid, HouseUid, {Planks, 45});
  EXPECT_EQ(shown(), "5 2 ");
  // The house now has 104 of 100. What is left over shows as 0, not as -4.
  currencyService.Add(house, config::CurrencyAmount{Planks, 9});
  EXPECT_EQ(shown(), "0 2 ");

  engine::Button& stoneButton = *collection[1].pingCurrencyBtn;
  stoneButton.Click();
  EXPECT_EQ(sources.pinged, Stone);
  // The callback hears of the tap even when no source is found.
  EXPECT_EQ(asked, Stone);
  EXPECT_TRUE(stoneButton.Interactable()) << "nothing is shown, nothing to wait for";
  sources.hasSource = true;
  stoneButton.Click();
  // Once a ping has started, the button stays off until the ping ends.
  EXPECT_FALSE(stoneButton.Interactable());

  // The next list uses the same buttons, while the old ping still runs.
  handler.Show(core::Uid::Empty, {{Stone, 7}, {Planks, 1}});
  // With no second wallet only the player's counts. He has no stone, and his planks all went to
  // the house, so both amounts are lacking in full.
  EXPECT_EQ(shown(), "7 1 ");
  for (const auto& price : collection) EXPECT_TRUE(price->pingCurrencyBtn->Interactable());
  // A ping from one button turns its neighbour off too. It also replaces the callback kept in
  // sources, so the completion below belongs to this new ping.
  collection[0].pingCurrencyBtn->Click();
  EXPECT_EQ(sources.pinged, Stone);
  EXPECT_FALSE(collection[1].pingCurrencyBtn->Interactable());
  sources.complete();
  EXPECT_TRUE(collection[1].pingCurrencyBtn->Interactable());
}

}  // namespace
}  // namespace ui
