// Who pays what, and that no coin is lost or paid twice.
#include "economy/stackable_currency_view.h"
#include "tests/world/standing_fixture.h"
#include "world/payment/currency_drop_place_values.h"
#include "world/payment/currency_drop_place_view.h"
#include "world/stackable_currency_values.h"

namespace world {
namespace {

using config::CurrencyAmount;
using ecs::GameEntity;
using engine::Vector3;
using testing::ElementsAre;

// The player stands in a zone whose owner, the building, costs 10, and has 100 to spend. The three
// entities at the end are made by member initializers, before the constructor's body runs, so the
// body may already set them up.
struct PaymentTest : StandingTest {
  PaymentTest() {
    building.AddPrice(std::vector<CurrencyAmount>{{Money, 10}});
    building.IsCurrencyDropActive(true);
    zone.AddOwner(building.Uid()->Value);
    zone.AddCurrencyDropPlace(std::make_shared<CurrencyDropPlaceValues>());
    zone.CurrencyDropPlace()->Value->currencyFilter = ECurrencyDropFilter::OwnerPrice;
    currencyService.Add(player, CurrencyAmount{Money, 100});
  }

  int64_t MoneyOf(const GameEntity& entity) { return currencyService.Get(entity, Money); }
  int64_t OnGround() {
    int64_t sum = 0;
    for (const GameEntity& pile : groups.GetCurrencyLoot()) sum += pile.CurrencyLoot()->Value.value;
    return sum;
  }
  // What lay in the building's wallet, change by change.
  std::vector<int64_t> Pay(float seconds) {
    std::vector<int64_t> paid;
    int64_t last = MoneyOf(building);
    // The 0.001 takes up the rounding of the summed steps: 0.25 seconds are meant to be 5 frames,
    // without a sixth one for a sum that ends just short of it.
    for (float passed = 0; passed < seconds - 0.001f; passed += 0.05f) {
      Frame();
      // Each sale takes 10 out of the world, so together with what player, building and ground
      // hold the sum stays at 100 in every frame, not just at the end.
      EXPECT_EQ(MoneyOf(player) + MoneyOf(building) + OnGround() + 10 * sell.sold, 100);
      // These are balances, not payments: 4, 6 means that 4 came first and then 2 more. Frames
      // without a change leave no entry.
      if (MoneyOf(building) != last) paid.push_back(last = MoneyOf(building));
    }
    return paid;
  }

  GameEntity& building = NewEntity({5, 0, 5});
  GameEntity& zone = NewInteractable({});
  GameEntity& player = NewCharacter({});
};

TEST_F(PaymentTest, APriceIsPaidLittleByLittleAndOnce) {
  EXPECT_THAT(Pay(0.25f), ElementsAre());
  // 10 is seen before 0 because the sale runs ahead of the payment within a frame: the last coin
  // comes in one frame and the price is taken in the next.
  EXPECT_THAT(Pay(1.75f), ElementsAre(4, 6, 7, 8, 9, 10, 0));
  EXPECT_EQ(sell.sold, 1);
  EXPECT_THAT(ads.places, ElementsAre("ad_interstitial_trigger_zone_purchase_complete"));
  EXPECT_THAT(Pay(0.25f), ElementsAre()) << "the next price begins slowly again";
}

TEST_F(PaymentTest, WhoLeavesGoesOnWithTheRest) {
  EXPECT_THAT(Pay(1), ElementsAre(4, 6, 7));
  Walk(player, {9, 0, 0});
  // Nothing comes in and nothing goes out: the building keeps its 7, from which the last line goes
  // on to 9.
  EXPECT_THAT(Pay(2), ElementsAre());
  Walk(player, {});
  EXPECT_THAT(Pay(0.25f), ElementsAre());
  EXPECT_THAT(Pay(0.6f), ElementsAre(9, 10, 0));
}

TEST_F(PaymentTest, WhoHasTooLittlePaysThat) {
  currencyService.Sub(player, CurrencyAmount{Money, 97});
  for (int i = 0; i < 60; ++i) Frame();
  EXPECT_EQ(MoneyOf(building), 3);
  EXPECT_EQ(MoneyOf(player), 0);
  EXPECT_EQ(sell.sold, 0);
}

TEST_F(PaymentTest, WhatWasPaidForAThingThatGoesLiesOnTheGround) {
  EXPECT_THAT(Pay(0.5f), ElementsAre(4));
  building.IsDestroyed(true);
  // Without a model the piles wouldn't stay.
  loot.Deactivate();
  Frame();
  EXPECT_EQ(OnGround(), 4);
  Frames(3);
  // 100 less the 4 that were paid: they don't go back to the payer's wallet by themselves.
  EXPECT_EQ(MoneyOf(player), 96);
  EXPECT_GT(log.Errors("already destroyed"), 0);
}

TEST_F(PaymentTest, AZoneMayTakeGoodsOfAKind) {
  auto& values = *zone.CurrencyDropPlace()->Value;
  // Takes the place of the fixture's OwnerPrice, so the building's price in Money no longer draws
  // anything from the player.
  values.SetFilter(std::make_shared<economy::SingleCurrencyFilter>(Planks));
  currencyService.Add(player, CurrencyAmount{Planks, 40});
  economy::SetLimit(currencyService.GetOrCreateWallet(building), Planks, 17);
  Frame();
  EXPECT_EQ(currencyService.Get(building, Planks), 1);
  Frames(2);
  EXPECT_EQ(currencyService.Get(building, Planks), 17) << "full to the last unit";
  EXPECT_EQ(currencyService.Get(player, Planks), 23);
  EXPECT_EQ(MoneyOf(player), 100);
}

// The test needs only the filter that the base class takes, so nothing is shown.
struct Shelf final : economy::AStackableCurrencyView {
  void Add(const CurrencyAmount&, std::optional<Vector3>) override {}
  void Remove(const CurrencyAmount&, const engine::Ref<engine::Transform>&) override {}
};

TEST_F(PaymentTest, AStockGivesWhatFits) {
  auto& shelf = engine::NewObject("Shelf").AddComponent<Shelf>();
  shelf.SetFilter(std::make_shared<economy::SingleCurrencyFilter>(Planks));
  GameEntity& stock = NewInteractable({20, 0, 0});
  stock.AddOwner(building.Uid()->Value);
  stock.IsStockPresent(true);
  stock.AddStackableCurrency(std::make_shared<StackableCurrencyValues>());
  stock.StackableCurrency()->Value->view = shelf;
  currencyService.Add(building, CurrencyAmount{Planks, 30});
  // Lies in the same wallet as the planks but doesn't pass the shelf's filter, so it must stay
  // there.
  currencyService.Add(building, CurrencyAmount{Stone, 5});
  economy::SetLimit(currencyService.GetOrCreateWallet(player), Planks, 12);
  Walk(player, {20, 0, 0});
  Frames(0.2f);
  EXPECT_EQ(currencyService.Get(player, Planks), 12);
  EXPECT_EQ(currencyService.Get(building, Planks), 18);
  EXPECT_EQ(currencyService.Get(player, Stone), 0);
  currencyService.Sub(player, CurrencyAmount{Planks, 12});
  Frame();
  EXPECT_EQ(currencyService.Get(player, Planks), 12) << "served again in the same visit";
}

struct ZonePresent final : core::EntityPresent, ICurrencyDropPlaceView {
  void ShowLockedByDistrictLevel(int level) override { lock = level; }
  void HideLockedByDistrictLevel() override { lock = 0; }
  // Neither 0 nor a level, so that a call to hide can be told from no call at all.
  int lock = -1;
};

TEST_F(PaymentTest, ZonesOpenWithTheirOwnerAndTheDistrict) {
  LockedByDistrictLevelSystem lockZones(game);
  UpdateCurrencyDropStateSystem updateState(game);
  ActiveCurrencyDropCountdownSystem countdown(game, time);
  auto& present = engine::NewObject("Zone").AddComponent<ZonePresent>();
  zone.AddLinkable(present);
  // Each call runs the systems once and so also lets a countdown run on by time.delta; asking
  // twice isn't the same as asking once.
  const auto isOpen = [&] {
    dropActive.Update();
    lockZones.Update();
    updateState.Update();
    countdown.Update();
    return !zone.IsIgnoreInteracting();
  };
  building.AddLockedByDistrictLevel(3);
  EXPECT_FALSE(isOpen());
  EXPECT_EQ(present.lock, 3);
  zone.RemoveLockedByDistrictLevel();
  EXPECT_TRUE(isOpen());
  EXPECT_EQ(present.lock, 0);
  building.IsCurrencyDropActive(false);
  EXPECT_FALSE(isOpen());

  zone.AddActiveCurrencyDropCountdown(1);
  time.delta = 0.6f;
  // 1 falls to 0.4, then below zero; the zone is open only at the third asking.
  EXPECT_FALSE(isOpen());
  EXPECT_FALSE(isOpen());
  EXPECT_TRUE(isOpen());
}

TEST_F(PaymentTest, StocksOfLockedOwnersAreClosed) {
  ActiveStackableWhenParentUnlockedSystem follow(game);
  StackableIgnoreInteractingSystem start(game);
  GameEntity& stock = NewInteractable({20, 0, 0});
  stock.AddOwner(building.Uid()->Value);
  // Locked before the stock gets its values, so that start has to close it; follow then has to
  // open it when the lock goes.
  building.IsLocked(true);
  stock.AddStackableCurrency(std::make_shared<StackableCurrencyValues>());
  stock.StackableCurrency()->Value->ignoreInteractingIfParentLocked = true;
  start.Update();
  EXPECT_TRUE(stock.IsIgnoreInteracting());
  building.IsLocked(false);
  follow.Update();
  EXPECT_FALSE(stock.IsIgnoreInteracting());
}

}  // namespace
}  // namespace world
