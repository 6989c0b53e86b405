/*
 * Drops amounts on the ground and pays into zones, then checks that no unit gets lost or is paid
 * without cover. Each test calls the drop service on the fixture's contexts and reads the outcome
 * from the loot group, the wallet context or the currency service. The helper empties the ground
 * again after reading it, so one test can drop several times.
 */
#include <numeric>

#include "economy/currency_drop_service.h"
#include "economy/currency_pool_service.h"
#include "tests/economy/economy_fixture.h"
#include "world/game_groups.h"

namespace economy {
namespace {

using testing::ElementsAre;

struct CurrencyDropTest : EconomyTest {
  std::vector<int64_t> Drop(int64_t value, int maxInDrop) {
    drops.DropOnGround({Money, value}, {1, 0, 2}, maxInDrop);
    std::vector<int64_t> piles;
    for (ecs::GameEntity& pile : groups.GetCurrencyLoot()) {
      piles.push_back(pile.CurrencyLoot()->Value.value);
      pile.Destroy();
    }
    return piles;
  }

  world::GameGroups groups{game};
  CurrencyPoolService pools;
  CurrencyDropService drops{game, groups, currencyService, pools};
};

TEST_F(CurrencyDropTest, PilesAddUpToTheAmount) {
  EXPECT_THAT(Drop(10, 4), ElementsAre(2, 3, 2, 3));
  EXPECT_THAT(Drop(14, 4), ElementsAre(4, 4, 4, 2));
  EXPECT_THAT(Drop(3, 5), ElementsAre(1, 1, 1));
  EXPECT_THAT(Drop(5, 0), ElementsAre());
  EXPECT_THAT(Drop(-5, 3), ElementsAre());
  // 50331649 has no exact float value; arithmetic in floats would round it to 50331648 and lose
  // one unit.
  constexpr int64_t Large = (int64_t{1} << 24) * 3 + 1;
  const std::vector<int64_t> piles = Drop(Large, 3);
  EXPECT_EQ(std::accumulate(piles.begin(), piles.end(), int64_t{0}), Large);
}

TEST_F(CurrencyDropTest, PilesHaveNoWalletsToSave) {
  Drop(10, 4);
  EXPECT_TRUE(wallets.GetEntities().empty());
}

TEST_F(CurrencyDropTest, WhatIsPaidIntoAZoneIsItsOwners) {
  ecs::GameEntity& player = AddPlayer();
  ecs::GameEntity &house = AddEntity(HouseUid), &zone = AddEntity(core::Uid(30));
  zone.AddCurrencyDropPlace({});
  zone.AddOwner(HouseUid);
  currencyService.Add(player, CurrencyAmount{Money, 5});
  EXPECT_TRUE(drops.Move(player, zone, {Money, 2}));
  EXPECT_EQ(currencyService.Get(house, Money), 2);
  EXPECT_FALSE(drops.Move(player, zone, {Money, 4}));
  // Once the owner is marked destroyed, even 1 is refused, though the player still holds 3.
  house.IsDestroyed(true);
  EXPECT_FALSE(drops.Move(player, zone, {Money, 1}));
  EXPECT_EQ(currencyService.Get(player, Money), 3);
}

}  // namespace
}  // namespace economy
