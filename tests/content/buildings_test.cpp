// What the player does at the panels of buildings, and that money and goods add up.
#include "content/buildings/buildings.h"

#include <random>

#include "content/ui/ui_templates.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "presentation/converters/converter_panels.h"
#include "presentation/factories/factory_panel.h"
#include "presentation/generators/generator_panel.h"
#include "presentation/upgrades/weapon_upgrade_panels.h"
#include "runtime/contexts/floating_ui_systems.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/di/container_builder.h"
#include "runtime/di/scene_injection.h"
#include "tests/presentation/buildings_fixture.h"

namespace presentation {
namespace {

struct PanelsTest : BuildingsTest {
  // The templates must be registered before Enter, which builds panels from them. Enter runs again
  // after a restart, the registration doesn't.
  PanelsTest() {
    content::RegisterUiTemplates();
    Enter();
  }

  // New panels, as every start makes them.
  void Enter() {
    // Everything is taken from yard as it is now, so after Restart this has to run again, or the
    // panels would go on with the former yard.
    di::ContainerBuilder builder;
    builder.AddInstance(yard->game).AddInstance(yard->weapons).AddInstance(yard->crafts);
    builder.AddInstance(yard->contexts.Mission());
    builder.AddInstance<economy::ICurrencyService>(yard->implementation);
    builder.AddInstance<combat::IWeaponUpgradeService>(yard->upgradeService);
    builder.AddInstance<services::IAdsService>(yard->ads);
    builder.AddInstance<config::IFactoriesBase>(tables.factories);
    builder.AddInstance<config::IGeneratorsBase>(tables.generators);
    builder.AddInstance<config::IConvertersBase>(tables.converters);
    builder.AddInstance<config::IWeaponsBase>(tables.weapons);
    builder.AddInstance<config::IWeaponUpgradesBase>(tables.upgrades);
    container = builder.Build();
    panelEvents.emplace(yard->contexts.FloatingUi());
    // Trader and Shed have two panels each, and the state of the building decides which of the two
    // is showing.
    convert = &Hang<ConverterFloatingUiView>(Trader);
    conversion = &Hang<ConverterTimerFloatingUiView>(Trader);
    upgrade = &Hang<WeaponUpgradeFloatingUiView>(Shed);
    upgrading = &Hang<WeaponUpgradeTimerFloatingUiView>(Shed);
    generator = &Hang<GeneratorFloatingUiView>(Tree);
    factory = &Hang<FactoryFloatingUiView>(Stand);
  }
  template <class TPanel>
  TPanel& Hang(GlobalId building) {
    TPanel& panel = di::InstantiateViewOf<TPanel>(*container);
    ecs::FloatingUiEntity& entity = yard->contexts.FloatingUi().CreateEntity();
    entity.IsVisible(true);
    panel.Initialize(entity, yard->Get(building));
    return panel;
  }
  // Goes on in steps of 0.1 and lets the panels hear of each step after the yard has made it. The
  // margin of 0.01 absorbs rounding: 0.2 gives two steps, at 0 and 0.1, and not a third. Zero
  // seconds give no step at all.
  void Run(float seconds) {
    for (float passed = 0; passed < seconds - 0.01f; passed += 0.1f) {
      yard->Run(0.1f);
      panelEvents->Update();
    }
  }
  // Must come before Restart, while the contexts that the panels and their events were built on
  // are still there.
  void Leave() {
    container->Dispose();
    panelEvents.reset();
  }

  GameEntity& Player() { return *yard->game.PlayerEntity(); }
  int64_t Own(GlobalId currency) { return yard->currencyService.Get(Player(), currency); }
  void Give(const CurrencyAmount& amount) {
    EXPECT_TRUE(yard->currencyService.Add(Player(), amount));
  }
  // Ends any visit to Trader or Shed first, so that the player stands at one of them at a time.
  // The step at the end lets the panels show or hide before the test looks at them.
  void StandAt(GlobalId building) {
    for (const GlobalId each : {Trader, Shed}) yard->Get(each).TryRemoveBeginInteract();
    yard->Get(building).AddBeginInteract(Player().Uid()->Value);
    Run(0.1f);
  }
  void Buy(GlobalId building, int64_t money) {
    yard->Pay(building, {Money, money});
    Run(0.2f);
  }

  std::shared_ptr<di::Container> container;
  std::optional<ecs::FloatingUiEventSystems> panelEvents;
  ConverterFloatingUiView* convert;
  ConverterTimerFloatingUiView* conversion;
  WeaponUpgradeFloatingUiView* upgrade;
  WeaponUpgradeTimerFloatingUiView* upgrading;
  GeneratorFloatingUiView* generator;
  FactoryFloatingUiView* factory;
};

TEST_F(PanelsTest, AConverterTakesWhatWasChosenAndGivesItOnce) {
  Buy(Trader, 40);
  Give({Food, 14});
  StandAt(Trader);
  ASSERT_TRUE(convert->IsShowed());
  // One batch takes 4 food, so 14 are enough for three, with 2 left over.
  EXPECT_EQ(convert->convertSlider->Max(), 3);
  convert->convertSlider->Value(2);
  convert->convertBtn->Click();
  // Clicked again with no step between, when the panel hasn't been hidden yet. Two batches cost 8
  // and 14 - 8 = 6 remain, so the second click took nothing.
  convert->convertBtn->Click();
  EXPECT_EQ(Own(Food), 6);
  Run(0.2f);
  EXPECT_FALSE(convert->IsShowed());
  EXPECT_TRUE(conversion->IsShowed());
  conversion->claimBtn->Click();
  EXPECT_EQ(Own(Planks), 0) << "not ready";
  Run(4);
  // Two batches give 6 planks and the wallet now takes only 5. The claim has to fail as a whole
  // and leave Trader complete, or goods would be lost.
  economy::SetLimit(yard->currencyService.GetOrCreateWallet(Player()), Planks, 5);
  conversion->claimBtn->Click();
  EXPECT_TRUE(yard->Get(Trader).IsComplete()) << "no room";
  // A limit of 0 means no limit, as the 6 planks below show.
  economy::SetLimit(yard->currencyService.GetOrCreateWallet(Player()), Planks, 0);
  conversion->claimBtn->Click();
  // Again two clicks in a row: 6 planks and not 12.
  conversion->claimBtn->Click();
  EXPECT_EQ(Own(Planks), 6);
  Run(0.2f);
  EXPECT_FALSE(conversion->IsShowed());
  EXPECT_TRUE(convert->IsShowed());
}

TEST_F(PanelsTest, ABetterToolIsPaidOnceAndReplacesTheOld) {
  combat::CreateWeapon(yard->weapons, Crowbar, 1, Player().Uid()->Value);
  Buy(Shed, 50);
  Give({Money, 200});
  StandAt(Shed);
  ASSERT_TRUE(upgrade->IsShowed());
  // The panel names the level that can be bought, one above the level 1 in hand.
  EXPECT_EQ(upgrade->levelTxt->Text(), "LVL 2");
  EXPECT_FALSE(upgrade->upgradeBtn->Interactable()) << "planks are missing";
  // Goes away and comes back, so the panel is shown anew with the planks there. Staying at the
  // panel while goods arrive has a test of its own below.
  StandAt(Trader);
  Give({Planks, 7});
  StandAt(Shed);
  upgrade->upgradeBtn->Click();
  // The upgrade costs 70 money and 6 planks, taken once: 200 - 70 = 130 and 7 - 6 = 1.
  upgrade->upgradeBtn->Click();
  EXPECT_EQ(Own(Money), 130);
  EXPECT_EQ(Own(Planks), 1);
  Run(5.2f);
  ASSERT_TRUE(upgrading->IsShowed());
  upgrading->claimBtn->Click();
  Run(0.2f);
  // By now the tool has been handed over, and one more claim mustn't make a second one.
  upgrading->claimBtn->Click();
  Run(0.2f);
  const auto tools = GetEntitiesWithOwner(yard->weapons, Player().Uid()->Value);
  // A single tool of level 2 means that the old one is gone and not kept beside the new.
  ASSERT_EQ(tools.size(), 1u);
  EXPECT_EQ(tools.begin()->Level()->Value, 2);
  EXPECT_FALSE(upgrading->IsShowed());
  EXPECT_TRUE(upgrade->IsShowed());
  EXPECT_EQ(upgrade->levelTxt->Text(), "LVL 3");
}

TEST_F(PanelsTest, WhoWaitsThereSeesWhenHeCanPay) {
  combat::CreateWeapon(yard->weapons, Crowbar, 1, Player().Uid()->Value);
  Buy(Shed, 50);
  Buy(Trader, 40);
  StandAt(Shed);
  EXPECT_FALSE(upgrade->upgradeBtn->Interactable());
  // Exactly the price, given while the player stays where he is. The button has to follow the
  // wallet without a new visit.
  Give({Money, 70});
  Give({Planks, 6});
  Run(0.1f);
  EXPECT_TRUE(upgrade->upgradeBtn->Interactable());

  StandAt(Trader);
  EXPECT_FALSE(convert->convertBtn->Interactable());
  Give({Food, 13});
  Run(0.1f);
  EXPECT_TRUE(convert->convertBtn->Interactable());
  // Until the player moves it, the slider stands at the most he can afford: 13 / 4 = 3.
  EXPECT_EQ(convert->convertSlider->Value(), 3);
  convert->convertSlider->Value(1);
  // Now 17 food are enough for 4 batches. The maximum grows, but the choice of 1 must not be
  // overwritten.
  Give({Food, 4});
  Run(0.1f);
  EXPECT_EQ(convert->convertSlider->Max(), 4);
  EXPECT_EQ(convert->convertSlider->Value(), 1) << "as the player chose";
}

TEST_F(PanelsTest, FullStocksAreTold) {
  bool isTreeFull = false, isStandFull = false;
  generator->onFull.Bind([&](bool isFull) { isTreeFull = isFull; });
  factory->onFull.Bind([&](bool isFull) { isStandFull = isFull; });
  Buy(Tree, 30);
  Buy(Stand, 60);
  EXPECT_TRUE(yard->currencyService.Add(yard->Get(Stand), CurrencyAmount{Food, 9}));
  Run(3);
  EXPECT_FALSE(isTreeFull || isStandFull);
  Run(6);
  EXPECT_TRUE(isTreeFull);
  EXPECT_TRUE(isStandFull) << "10, and no batch is begun that would fill it to the brim";
  // Taking something out must be told too, so both flags have to go back to false.
  yard->Take(Tree, {Food, 10});
  yard->Take(Stand, {Planks, 5});
  Run(0.1f);
  EXPECT_FALSE(isTreeFull || isStandFull);
}

TEST_F(PanelsTest, PanelsTellWhatIsInStock) {
  Buy(Tree, 30);
  Buy(Stand, 60);
  EXPECT_TRUE(yard->currencyService.Add(yard->Get(Stand), CurrencyAmount{Food, 9}));
  Run(2.5f);
  EXPECT_EQ(generator->currentCurrencyTxt->Text(), "10/25");
  EXPECT_EQ(factory->productionQueueTxt->Text(), "6");
  EXPECT_GT(factory->progressBarImg->FillAmount(), 0);
}

// Whatever the player does, in any order: every coin and every fruit can be accounted for.
TEST_F(PanelsTest, MoneyAndGoodsAddUpOverManyRandomActions) {
  // Needed before the first step, because a restart below reads the level of this tool without
  // asking whether there is one.
  combat::CreateWeapon(yard->weapons, Crowbar, 1, Player().Uid()->Value);
  // The seed is fixed, so a step that fails will fail again at the same place.
  std::mt19937 random(20);
  // Both ends are included: upTo(3) gives 0 to 3, an index for each of the four prices.
  const auto upTo = [&](int most) { return static_cast<int64_t>(random() % (most + 1)); };
  int64_t money = 0, spent = 0;
  // Counts coins in the player's wallet and those lying in buildings. Moving them from one to the
  // other therefore leaves the sum as it was.
  const auto allMoney = [&] {
    int64_t sum = Own(Money);
    for (const GlobalId id : {Tree, Stand, Trader, Bench, Shed}) sum += yard->Held(id, Money);
    return sum;
  };
  const std::pair<GlobalId, int64_t> prices[] = {{Tree, 30}, {Stand, 60}, {Trader, 40}, {Shed, 50}};
  const auto isBought = [&](GlobalId id) { return !yard->Get(id).IsLocked(); };
  for (int step = 0; step < 600; ++step) {
    const int64_t before = allMoney();
    // From 0 to 8, and nothing below handles 8: such a step only lets time pass, as does an action
    // whose condition isn't met.
    const int action = static_cast<int>(upTo(8));
    int64_t expected = before;
    // Who was bought before the action. The comparison after Run tells which building was opened
    // during this very step.
    std::vector<GlobalId> bought;
    for (const auto& [id, price] : prices) {
      if (isBought(id)) bought.push_back(id);
    }
    if (action == 0) {
      const int64_t earned = upTo(40);
      Give({Money, earned + 1});
      money += earned + 1;
      expected += earned + 1;
    } else if (action == 1) {
      const auto& [id, price] = prices[upTo(3)];
      // The least of what he has, what is still missing and a random part. With 50 in hand, 20 of
      // 30 paid and 25 drawn, 10 are moved, so nobody overpays.
      const int64_t part = std::min({Own(Money), price - yard->Held(id, Money), upTo(25)});
      if (!isBought(id) && part > 0) {
        yard->Get(id).IsCurrencyDropActive(true);
        EXPECT_TRUE(yard->currencyService.Move(Player().Uid()->Value, yard->Get(id).Uid()->Value,
                                               {Money, part}));
      }
    } else if (action == 2 && yard->Held(Tree, Food) > 0) {
      const CurrencyAmount fruit{Food, yard->Held(Tree, Food)};
      yard->Take(Tree, fruit);
      Give(fruit);
    } else if (action == 3 && Own(Food) > 0) {
      yard->currencyService.Move(Player().Uid()->Value, yard->Get(Stand).Uid()->Value,
                                 {Food, std::min<int64_t>(Own(Food), 5)});
    } else if (action == 4 && yard->Held(Stand, Planks) > 0) {
      const CurrencyAmount planks{Planks, yard->Held(Stand, Planks)};
      yard->Take(Stand, planks);
      Give(planks);
    } else if (action == 5) {
      StandAt(Trader);
      const int64_t food = Own(Food), planks = Own(Planks);
      convert->convertBtn->Click();
      // Whether the click did something or not, food may only go in whole batches of 4 and planks
      // come in threes. No change passes too.
      EXPECT_EQ((food - Own(Food)) % 4, 0);
      conversion->claimBtn->Click();
      EXPECT_EQ((Own(Planks) - planks) % 3, 0);
    } else if (action == 6) {
      StandAt(Shed);
      const int64_t had = Own(Money);
      upgrade->upgradeBtn->Click();
      // The cost is measured, not assumed, so the sum is right whether the upgrade was bought or
      // the click had no effect.
      expected -= had - Own(Money);
      spent += had - Own(Money);
      upgrading->claimBtn->Click();
    } else if (action == 7) {
      // Noted before the restart and compared after it, since what was saved must come back
      // unchanged.
      const int64_t food = Own(Food), planks = Own(Planks), stock = yard->Held(Stand, Food);
      const int level =
          yard->weaponService.GetWeapon(Player().Uid()->Value, Crowbar)->Level()->Value;
      Leave();
      Restart();
      // Tools are saved for all locations together.
      combat::CreateWeapon(yard->weapons, Crowbar, level, Player().Uid()->Value);
      Enter();
      EXPECT_EQ(Own(Food), food);
      EXPECT_EQ(Own(Planks), planks);
      EXPECT_EQ(yard->Held(Stand, Food), stock);
    }
    // Checked before any time passes: money laid down for a building still counts as held there.
    EXPECT_EQ(allMoney(), expected) << "action " << action << " of step " << step;
    Run(0.1f * static_cast<float>(upTo(12)));
    for (const auto& [id, price] : prices) {
      // Opening a building uses up the money held in it. If all held 100 and Tree was opened for
      // 30, 70 are expected from here on.
      if (isBought(id) && !std::ranges::count(bought, id)) {
        expected -= price;
        spent += price;
      }
      // Nothing that was bought is ever for sale again.
      if (std::ranges::count(bought, id)) {
        EXPECT_TRUE(isBought(id)) << id;
      }
    }
    // Stops at the first difference, as each later step would start from a wrong sum.
    ASSERT_EQ(allMoney(), expected) << "after step " << step;
    EXPECT_LE(yard->Held(Tree, Food), 25);
    EXPECT_LT(yard->Held(Stand, Planks), 11);
  }
  EXPECT_EQ(allMoney(), money - spent);
  // The four buildings cost 30 + 60 + 40 + 50 = 180 together, so more can only be reached with an
  // upgrade of the tool as well.
  EXPECT_GT(spent, 180) << "all was bought";
}

}  // namespace
}  // namespace presentation
