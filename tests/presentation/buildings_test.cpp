// Buildings that earn: what they take and give, and that nothing is lost on the way.
#include "economy/crafting/craft_service.h"
#include "tests/presentation/buildings_fixture.h"

namespace presentation {
namespace {

// Each cycle brings 10 Food until the stock nears its limit of 25: 10, 20, and then the 5 that
// still fit. The first run of 2.2 goes a little past a payout, so the checks don't fall on the
// very moment of one.
TEST_F(BuildingsTest, AGeneratorFillsItsStockToTheLastUnit) {
  yard->Run(5);
  EXPECT_EQ(yard->Held(Tree, Food), 0) << "not bought";
  yard->Pay(Tree, {Money, 30});
  yard->Run(2.2f);
  EXPECT_EQ(yard->Held(Tree, Money), 0);
  EXPECT_EQ(yard->Held(Tree, Food), 10);
  yard->Run(2);
  EXPECT_EQ(yard->Held(Tree, Food), 20);
  yard->Run(9);
  EXPECT_EQ(yard->Held(Tree, Food), 25);
  EXPECT_TRUE(yard->Get(Tree).IsComplete());
  EXPECT_FALSE(yard->Get(Tree).IsProducing());
  // 21 are left, so the work starts again and its next cycle adds 4, not 10.
  yard->Take(Tree, {Food, 4});
  yard->Run(3);
  EXPECT_EQ(yard->Held(Tree, Food), 25);
}

TEST_F(BuildingsTest, AGeneratorWithASmallerStockThanOnceIsFull) {
  yard->Pay(Tree, {Money, 30});
  yard->Run(2.5f);
  // The first 10 Food are already in stock, so the stock now exceeds its limit. It counts as full
  // and keeps the surplus; once the 10 are taken, the next cycle brings 5, the new limit.
  tables.generators.Data.dict.Find(Tree)->maxAmount = 5;
  yard->Run(3);
  EXPECT_EQ(yard->Held(Tree, Food), 10);
  EXPECT_TRUE(yard->Get(Tree).IsComplete());
  yard->Take(Tree, {Food, 10});
  yard->Run(3);
  EXPECT_EQ(yard->Held(Tree, Food), 5);
}

// A cycle turns 3 Food into 5 Planks, and there is room for 10 Planks. The Food goes 11, 8, 5
// until the stock is full, and 5, 2 after the Planks are taken. The runs of 9 leave time for more
// cycles, so it is room or Food that stops the work, not the clock.
TEST_F(BuildingsTest, AFactoryWorksWhileItIsFedAndHasRoom) {
  yard->Pay(Stand, {Money, 60});
  yard->Run(0.5f);
  const GameEntity& stand = yard->Get(Stand);
  EXPECT_FALSE(stand.IsLocked());
  EXPECT_TRUE(stand.IsComplete()) << "idle";
  EXPECT_EQ(yard->Held(Stand, Money), 0);
  EXPECT_TRUE(yard->currencyService.Add(stand, CurrencyAmount{Food, 11}));
  yard->Run(2.4f);
  EXPECT_EQ(yard->Held(Stand, Planks), 5);
  EXPECT_EQ(yard->Held(Stand, Food), 8);
  yard->Run(9);
  EXPECT_EQ(yard->Held(Stand, Planks), 10) << "no room for more";
  EXPECT_EQ(yard->Held(Stand, Food), 5);
  EXPECT_TRUE(stand.IsComplete());
  yard->Take(Stand, {Planks, 10});
  yard->Run(9);
  EXPECT_EQ(yard->Held(Stand, Planks), 5);
  EXPECT_EQ(yard->Held(Stand, Food), 2) << "too little for another cycle";
}

TEST_F(BuildingsTest, ZonesOfAFactoryTakeWhatTheyAreFor) {
  const auto* view = dynamic_cast<FactoryEp*>(yard->Get(Stand).Linkable()->Value.Get());
  const auto& filter = view->InputZone()->CurrencyDropPlace()->Value->CurrencyFilter();
  EXPECT_TRUE(filter.Match(Food));
  EXPECT_FALSE(filter.Match(Money));
  // Opened by hand, so that the false below shows that the purchase closed it. The input zone
  // isn't open yet at that moment and follows within the next second.
  view->BuyZone()->IsCurrencyDropActive(true);
  EXPECT_TRUE(yard->currencyService.Add(yard->Get(Stand), CurrencyAmount{Money, 60}));
  yard->Run(0.5f);
  EXPECT_FALSE(view->BuyZone()->IsCurrencyDropActive());
  EXPECT_FALSE(view->InputZone()->IsCurrencyDropActive());
  yard->Run(1);
  EXPECT_TRUE(view->InputZone()->IsCurrencyDropActive());
}

TEST_F(BuildingsTest, WorkGoesOnAfterARestart) {
  yard->Pay(Tree, {Money, 30});
  yard->Pay(Stand, {Money, 60});
  yard->Run(0.3f);
  EXPECT_TRUE(yard->currencyService.Add(yard->Get(Stand), CurrencyAmount{Food, 4}));
  yard->Run(1.3f);
  Restart();
  // The tree has worked 1.6 seconds before the restart and works 1.2 after it; it takes both
  // together to fill a cycle. The stand goes from 4 Food to 1, so its cycle is paid for once
  // across the restart.
  EXPECT_TRUE(yard->Get(Tree).IsProducing());
  yard->Run(1.2f);
  EXPECT_EQ(yard->Held(Tree, Food), 10);
  EXPECT_EQ(yard->Held(Stand, Planks), 5);
  EXPECT_EQ(yard->Held(Stand, Food), 1);
}

TEST_F(BuildingsTest, AFullStockTakesNoInputAtTheStart) {
  yard->Pay(Stand, {Money, 60});
  yard->Run(0.3f);
  // Put in directly, so the stock is full without any work. A cycle begun after the restart would
  // have no room for its Planks, and would show as 3 Food instead of 6.
  EXPECT_TRUE(yard->currencyService.Add(yard->Get(Stand), CurrencyAmount{Planks, 10}));
  EXPECT_TRUE(yard->currencyService.Add(yard->Get(Stand), CurrencyAmount{Food, 6}));
  Restart();
  yard->Run(1);
  EXPECT_EQ(yard->Held(Stand, Planks), 10);
  EXPECT_EQ(yard->Held(Stand, Food), 6);
  EXPECT_TRUE(yard->Get(Stand).IsComplete());
}

TEST_F(BuildingsTest, OrdersAtTheBenchGoOnWhereTheyWereAndWaitToBeClaimed) {
  yard->Pay(Bench, {Money, 20});
  yard->Pay(Bench, {Planks, 2});
  yard->Run(0.3f);
  EXPECT_TRUE(yard->Get(Bench).IsComplete());
  EXPECT_FALSE(yard->Get(Bench).IsIgnoreInteracting());
  economy::CreateCraft(yard->crafts, PlanksRecipe, 8);
  yard->Run(4);
  economy::CreateCraft(yard->crafts, FruitRecipe, 2);
  yard->Run(1);
  EXPECT_TRUE(GetEntityWithPrimaryGlobalId(yard->crafts, PlanksRecipe)->IsFastest());
  Restart();
  yard->Run(0.1f);
  EXPECT_TRUE(yard->Get(Bench).IsProducing());
  const auto& planks = *GetEntityWithPrimaryGlobalId(yard->crafts, PlanksRecipe);
  // 8 seconds less 4, 1 and 0.1 leaves 2.9. An order begun afresh by the restart would show about
  // 7.9.
  EXPECT_NEAR(planks.Countdown()->Seconds, 2.9f, 0.15f);
  EXPECT_TRUE(planks.IsFastest());
  yard->Run(3.2f);
  EXPECT_TRUE(planks.IsComplete());
  EXPECT_FALSE(yard->Get(Bench).IsProducing());
  Restart();
  yard->Run(0.2f);
  // Fetched again, since the planks reference is from before this restart. A finished order
  // outlives the restart and goes in the run after it is claimed.
  auto* waiting = GetEntityWithPrimaryGlobalId(yard->crafts, PlanksRecipe);
  ASSERT_TRUE(waiting && waiting->IsComplete());
  economy::ClaimEntity(*waiting);
  yard->Run(0.1f);
  EXPECT_FALSE(GetEntityWithPrimaryGlobalId(yard->crafts, PlanksRecipe));
}

TEST_F(BuildingsTest, ARecipeIsOfferedAsLongAsAnybodyAsksForIt) {
  economy::CraftService service(yard->crafts, tables.crafts);
  const CurrencyAmount planks[] = {{Planks, 5}, {Money, 9}};
  // Taking away what nobody asked for must not count below zero. The count then goes 0, 1, 2, 1
  // and the recipe is still offered; from -1 it would be 0 by that check.
  service.RemoveAllowedCraft(planks);
  service.AddAllowedCraft(planks);
  service.AddAllowedCraft(planks);
  service.RemoveAllowedCraft(planks);
  EXPECT_TRUE(economy::IsAllowed(yard->crafts, PlanksRecipe));
  service.RemoveAllowedCraft(planks);
  EXPECT_FALSE(economy::IsAllowed(yard->crafts, PlanksRecipe));
}

TEST_F(BuildingsTest, AToolIsTakenOnceAndNeverGetsWorseNorLost) {
  GameEntity& player = *yard->game.PlayerEntity();
  GameEntity& loot = yard->Get(CrowbarLoot);
  const auto take = [&] {
    loot.IsIgnoreInteracting(false);
    yard->takeTool.Process(loot, player);
    yard->Run(0.1f);
  };
  const auto level = [&] {
    return yard->weaponService.GetWeapon(player.Uid()->Value, Crowbar)->Level()->Value;
  };
  take();
  EXPECT_EQ(level(), 1);
  EXPECT_TRUE(loot.IsComplete());
  tables.weaponLoot.Data.weaponLootById.Find(CrowbarLoot)->level = 3;
  take();
  EXPECT_EQ(level(), 1) << "taken before";
  // IsComplete is what marks the loot as taken, so the level 3 in the table reaches the player
  // once it is cleared. The later try with level 2 leaves his 3 alone.
  loot.IsComplete(false);
  take();
  EXPECT_EQ(level(), 3);
  tables.weaponLoot.Data.weaponLootById.Find(CrowbarLoot)->level = 2;
  loot.IsComplete(false);
  take();
  EXPECT_EQ(level(), 3);

  // Older versions could lose it. This restart brings only what the location has saved.
  Restart();
  // The weapon is back at 2, the level the table now has for this loot, and not at the 3 the
  // player had reached. It follows from the taken loot, not from the weapon he carried.
  const ecs::WeaponEntity* again =
      yard->weaponService.GetWeapon(yard->game.PlayerEntity()->Uid()->Value, Crowbar);
  ASSERT_TRUE(again);
  EXPECT_EQ(again->Level()->Value, 2);
}

}  // namespace
}  // namespace presentation
