/*
 * Checks what the currency service answers and what it queues in the command buffer, both for
 * wallets named by uid and for the player's own. Balances change at once, while the news of them
 * waits in the buffer until the fixture's TakeOperations reads and clears it, so a check of the
 * queue covers the calls since the one before. The last test leaves balances aside and looks at
 * the screen places kept per currency.
 */
#include "economy/currency_service.h"

#include "engine/ui/rect_transform.h"
#include "tests/economy/economy_fixture.h"

namespace economy {
namespace {

using testing::ElementsAre;

struct CurrencyServiceTest : EconomyTest {};

TEST_F(CurrencyServiceTest, ChangesAreTold) {
  EXPECT_TRUE(currencyService.Add(HouseUid, {Planks, 5}));
  EXPECT_THAT(TakeOperations(), ElementsAre("+5 #2 for 20, 5 in all", "price of 20"));
  // A move queues the gain before the loss, and only the receiver, 10, gets a price update.
  EXPECT_TRUE(currencyService.Move(HouseUid, PlayerUid, {Planks, 2}));
  EXPECT_THAT(TakeOperations(),
              ElementsAre("+2 #2 for 10, 2 in all", "-2 #2 for 20, 3 in all", "price of 10"));
  EXPECT_TRUE(currencyService.Sub(HouseUid, {Planks, 3}));
  EXPECT_THAT(TakeOperations(), ElementsAre("-3 #2 for 20, 0 in all", "price of 20"));
}

TEST_F(CurrencyServiceTest, RefusalsAndEmptyAmountsAreNot) {
  SetLimit(currencyService.GetOrCreateWallet(PlayerUid, {}), Planks, 1);
  currencyService.Add(HouseUid, {Planks, 5});
  // Clears the news of the 5 planks, or the empty list expected below would fail.
  TakeOperations();
  EXPECT_FALSE(currencyService.Add(PlayerUid, {Planks, 2}));
  EXPECT_FALSE(currencyService.Sub(HouseUid, {Planks, 6}));
  // The house has the 2 planks, but the player's limit is 1; nothing leaves the house, which keeps
  // its 5.
  EXPECT_FALSE(currencyService.Move(HouseUid, PlayerUid, {Planks, 2}));
  EXPECT_TRUE(currencyService.Add(PlayerUid, {Planks, 0}));
  EXPECT_TRUE(currencyService.Sub(PlayerUid, {Money, 0}));
  EXPECT_TRUE(currencyService.Move(HouseUid, PlayerUid, {Money, 0}));
  EXPECT_THAT(TakeOperations(), ElementsAre());
  EXPECT_EQ(currencyService.Get(HouseUid, Planks), 5);
}

TEST_F(CurrencyServiceTest, ThePlayersMoney) {
  const std::vector<CurrencyAmount> price{{Money, 5}, {Planks, 2}};
  EXPECT_EQ(currencyService.PlayerGet(Money), 0);
  EXPECT_FALSE(currencyService.PlayerAdd({Money, 7}));
  EXPECT_FALSE(currencyService.PlayerHas(CurrencyAmount{}));
  EXPECT_TRUE(currencyService.PlayerHas(std::vector<CurrencyAmount>{}));

  AddPlayer().IsGeneralScope(true);
  currencyService.PlayerHas({Money, 1});
  EXPECT_TRUE(currencyService.GetOrCreateWallet(PlayerUid, {}).IsGeneralScope());
  currencyService.PlayerAdd(std::vector<CurrencyAmount>{{Money, 7}, {Planks, 1}});
  EXPECT_FALSE(currencyService.PlayerHas(price));
  // What can be taken is taken.
  currencyService.PlayerSub(price);
  // 7 - 5 leaves 2 coins, while the single plank does not cover 2 and stays, not taken in part.
  EXPECT_EQ(currencyService.PlayerGet(Money), 2);
  EXPECT_EQ(currencyService.PlayerGet(Planks), 1);
}

TEST_F(CurrencyServiceTest, PlacesWhereIconsEnd) {
  EXPECT_EQ(currencyService.GetCurrencyUiTransform(Money), nullptr);
  auto& place = engine::NewObject("Marker").AddComponent<engine::RectTransform>();
  currencyService.SetCurrencyUiTransform(Money, place);
  EXPECT_EQ(currencyService.GetCurrencyUiTransform(Money), &place);
  engine::Destroy(place.Owner());
  app.Step(0.1f);
  EXPECT_EQ(currencyService.GetCurrencyUiTransform(Money), nullptr);
}

}  // namespace
}  // namespace economy
