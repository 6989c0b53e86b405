/*
 * Checks the functions that change and query a single wallet: adding, taking, setting and moving
 * amounts under per-currency limits and a total weight, and finding currencies by filter. Most
 * tests start with the empty wallet of the house and look at both the return value and what is in
 * the wallet afterwards, since a refused change must leave no trace. Several expectations depend
 * on the order of entries, which follows from how the wallet reuses freed places. The tests on
 * loaded wallets and on filters need no earlier changes.
 */
#include "economy/wallet.h"

#include "config/currency_trait.h"
#include "persistence/states/property_accesses.h"
#include "persistence/states/wallet_state_vo.h"
#include "tests/economy/economy_fixture.h"

namespace economy {
namespace {

using testing::ElementsAre;

// Writes the wallet's four kinds of events into one list, so that their order is tested along with
// their amounts.
struct WalletTest : EconomyTest {
  ecs::WalletEntity& wallet = walletService.GetOrCreate(HouseUid, core::EEntityScopeType::General);

  void OnAdded(ecs::WalletEntity&, const CurrencyAmount& amount) { Note("added", amount); }
  void OnSubtract(ecs::WalletEntity&, const CurrencyAmount& amount) { Note("subtracted", amount); }
  // Gets the new total, whereas OnAdded and OnSubtract get the difference: adding 5 and taking 2
  // ends in "subtracted 2", "now 3".
  void OnChanged(ecs::WalletEntity&, const CurrencyAmount& amount) { Note("now", amount); }
  void OnLimit(ecs::WalletEntity&, const CurrencyAmount& amount) { Note("limit", amount); }
  void Note(std::string_view what, const CurrencyAmount& amount) {
    heard.push_back(engine::Format("{0} {1}", what, amount.value));
  }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }

  std::vector<std::string> heard;
};

TEST_F(WalletTest, ListenersHearOfEveryChange) {
  using engine::Bind;
  (void)wallet.SubscribeCurrencyAdded(Bind<&WalletTest::OnAdded>(this), true);
  (void)wallet.SubscribeCurrencySubtract(Bind<&WalletTest::OnSubtract>(this), true);
  (void)wallet.SubscribeCurrencyChanged(Bind<&WalletTest::OnChanged>(this), true);
  (void)wallet.SubscribeCurrencyLimitChanged(Bind<&WalletTest::OnLimit>(this), true);

  EXPECT_TRUE(Add(wallet, {Planks, 5}));
  EXPECT_TRUE(Sub(wallet, {Planks, 2}));
  EXPECT_THAT(Heard(), ElementsAre("added 5", "now 5", "subtracted 2", "now 3"));
  EXPECT_EQ(wallet.UsedCapacity()->Value, 3);

  // Taking more than there is fails silently. Taking zero succeeds even for a currency the wallet
  // does not hold, and nobody is told.
  EXPECT_FALSE(Sub(wallet, {Planks, 4}));
  EXPECT_TRUE(Sub(wallet, {Stone, 0}));
  EXPECT_THAT(Heard(), ElementsAre());

  // Taking the last planks removes their entry, while adding zero stones creates one. So a single
  // entry remains, and unlike a zero subtraction the zero addition is announced.
  EXPECT_TRUE(Sub(wallet, {Planks, 3}));
  EXPECT_TRUE(Add(wallet, {Stone, 0}));
  EXPECT_THAT(Heard(), ElementsAre("subtracted 3", "now 0", "added 0", "now 0"));
  EXPECT_EQ(wallet.Currencies()->Value.Count(), 1);

  // Zero or less means no limit. Lifting a limit that was not there is not announced, setting the
  // same one again is, and -1 reaches the listeners as 0.
  SetLimit(wallet, Stone, 0);
  SetLimit(wallet, Stone, 5);
  SetLimit(wallet, Stone, 5);
  SetLimit(wallet, Stone, -1);
  EXPECT_THAT(Heard(), ElementsAre("limit 5", "limit 5", "limit 0"));
}

// With 8 held and a limit of 10 there is room for 2. An addition over the limit is refused as a
// whole; cutting it down is a separate step, ClampByLimit, that the caller has to choose.
TEST_F(WalletTest, LimitsRefuseAndClampAdditions) {
  const auto clamped = [&](int64_t value) {
    CurrencyAmount amount{Money, value};
    ClampByLimit(wallet, amount);
    return amount.value;
  };
  Add(wallet, {Money, 8});
  SetLimit(wallet, Money, 10);
  EXPECT_TRUE(IsFitInWallet(wallet, {Money, 2}));
  EXPECT_FALSE(Add(wallet, {Money, 3}));
  // 8 plus the largest int64 would overflow. The check must not wrap round to a negative sum,
  // which would look as if it fitted.
  EXPECT_FALSE(Add(wallet, {Money, INT64_MAX}));
  EXPECT_EQ(clamped(5), 2);
  EXPECT_EQ(clamped(INT64_MAX), 2);
  // A limit below what is already held takes nothing away. The room is then 0 and not 4 - 8 = -4,
  // so clamping cannot turn an addition into a negative amount.
  SetLimit(wallet, Money, 4);
  EXPECT_EQ(clamped(5), 0);
  EXPECT_EQ(Get(wallet, Money), 8);

  SetLimit(wallet, Money, 0);
  // Without a limit the sum stops at the largest value instead of overflowing, and the addition
  // still counts as done.
  EXPECT_TRUE(Add(wallet, {Money, INT64_MAX}));
  EXPECT_EQ(Get(wallet, Money), INT64_MAX);
}

// A stone weighs 2, a plank 1 and money nothing. Two stones use 4 of 10, so the 6 left hold three
// more; of four offered, three fit. Money fits in any amount as it uses no room.
TEST_F(WalletTest, CapacityCountsWeight) {
  const auto fitting = [&](const CurrencyAmount& amount) {
    CurrencyAmount result;
    TryFitInWallet(wallet, amount, result);
    return result.value;
  };
  wallet.ReplaceCapacity(10);
  Add(wallet, {Stone, 2});
  EXPECT_TRUE(IsFitInWallet(wallet, {Stone, 3}));
  EXPECT_FALSE(IsFitInWallet(wallet, {Stone, 4}));
  EXPECT_EQ(fitting({Stone, 3}), 3);
  EXPECT_EQ(fitting({Stone, 4}), 3);
  EXPECT_EQ(fitting({Money, 1000}), 1000);
  // Nothing fits into one that is too full; least of all a negative amount.
  wallet.ReplaceCapacity(1);
  EXPECT_EQ(fitting({Stone, 4}), 0);

  wallet.ReplaceCapacity(100);
  // Set replaces the amount and does not add to it: 5 stones and 1 plank weigh 5 * 2 + 1 = 11. Had
  // the earlier two stones stayed, it would be 15.
  EXPECT_TRUE(Set(wallet, {Stone, 5}));
  EXPECT_TRUE(Set(wallet, {Planks, 1}));
  EXPECT_EQ(wallet.UsedCapacity()->Value, 11);
}

// Money is at its limit and drops out of the list. The last element moves into the gap, hence
// stones before planks: callers must not count on the order being kept.
TEST_F(WalletTest, ListsKeepWhatFits) {
  Add(wallet, {Money, 1});
  SetLimit(wallet, Money, 1);
  std::vector<CurrencyAmount> amounts{{Money, 5}, {Planks, 2}, {Stone, 3}};
  FitInWallet(wallet, amounts);
  EXPECT_THAT(amounts, ElementsAre(CurrencyAmount{Stone, 3}, CurrencyAmount{Planks, 2}));
}

// One move fails on the receiver's limit, one on the sender's lack of stones. The final amounts, 5
// - 3 = 2 and 3, prove that neither refusal took or gave anything.
TEST_F(WalletTest, MovesAllOrNothing) {
  ecs::WalletEntity& other = walletService.GetOrCreate(PlayerUid, core::EEntityScopeType::General);
  Add(wallet, {Planks, 5});
  SetLimit(other, Planks, 3);
  EXPECT_FALSE(Move(wallet, other, {Planks, 4}));
  EXPECT_FALSE(Move(wallet, other, {Stone, 1}));
  EXPECT_TRUE(Move(wallet, other, {Planks, 3}));
  EXPECT_EQ(Get(wallet, Planks), 2);
  EXPECT_EQ(Get(other, Planks), 3);
}

// Money leaves the first place, stone takes it over, and the money added later goes to the end.
// The wallet's order is thus stone, planks, money, and filtered lists follow it.
TEST_F(WalletTest, FiltersInTheWalletsOrder) {
  Add(wallet, {Money, 1}), Add(wallet, {Planks, 2}), Sub(wallet, {Money, 1});
  Add(wallet, {Stone, 3}), Add(wallet, {Money, 4});
  CurrencyFilter materials;
  materials.type = EFilterType::Traits;
  materials.traits = config::ECurrencyTrait::Material;
  auto matching = GetAllCurrencyByFilter(wallet, materials);
  EXPECT_THAT(*matching, ElementsAre(CurrencyAmount{Stone, 3}, CurrencyAmount{Planks, 2}));
  EXPECT_EQ(GetFirstCurrencyByFilter(wallet, SingleCurrencyFilter(Money)).value, 4);
  EXPECT_FALSE(AnyCurrencyByFilter(wallet, *ICurrencyFilter::Empty()));
}

// A currency the game no longer knows is held apart from the rest: it is neither listed nor
// weighed, so 4 stones and 1 plank make 9. Writing puts it back, behind the known ones, so that
// saving does not destroy it.
TEST_F(WalletTest, CurrenciesThatAreGoneAreOnlyKept) {
  ecs::WalletEntity& loaded = AddLoadedWallet(PlayerUid, {{Stone, 4}, {Gone, 7}, {Planks, 1}});
  // The wallet is found by its owner alone. Asking with another scope returns the loaded one and
  // leaves its scope as it was.
  EXPECT_EQ(&walletService.GetOrCreate(PlayerUid, core::EEntityScopeType::General), &loaded);
  EXPECT_FALSE(loaded.IsGeneralScope());
  EXPECT_EQ(loaded.Capacity()->Value, 2147483647.0);
  EXPECT_EQ(loaded.UsedCapacity()->Value, 9);
  EXPECT_FALSE(loaded.Currencies()->Value.ContainsKey(Gone));
  persistence::WalletStateVo record;
  persistence::CurrenciesPropertyAccess::Write(record, loaded);
  EXPECT_EQ(record.CurrencyIds, (std::vector<int64_t>{Stone.value, Planks.value, Gone.value}));
  EXPECT_EQ(record.CurrencyAmounts, (std::vector<int64_t>{4, 1, 7}));
}

TEST_F(EconomyTest, CurrencyFilters) {
  using enum EFilterEqualityType;
  using config::ECurrencyTrait;
  // Returns the ids that the filter lets through, run together: "13" means money and stone.
  const auto matches = [](EFilterType type, EFilterEqualityType equality, std::vector<GlobalId> ids,
                          ECurrencyTrait traits = {}) {
    CurrencyFilter filter;
    filter.type = type, filter.equality = equality, filter.filter = ids, filter.traits = traits;
    std::string matching;
    for (const GlobalId id : {Money, Planks, Stone}) {
      if (filter.Match(id)) matching += id.ToString();
    }
    return matching;
  };
  const auto both = ECurrencyTrait::Garbage | ECurrencyTrait::Money;
  // An empty list matches nothing when including and everything when excluding.
  EXPECT_EQ(matches(EFilterType::List, Include, {}), "");
  EXPECT_EQ(matches(EFilterType::List, Exclude, {}), "123");
  EXPECT_EQ(matches(EFilterType::List, Include, {Money, Stone}), "13");
  EXPECT_EQ(matches(EFilterType::Traits, Include, {}, both), "1");
  EXPECT_EQ(matches(EFilterType::Traits, Exclude, {}, both), "23");
  // A type outside the enum, as damaged data could hold, must throw and not quietly count as a
  // match or a miss.
  EXPECT_THROW(matches(EFilterType{7}, Include, {}), std::out_of_range);

  const auto& carried = CurrencyFilterAssets::Get("Carried");
  ASSERT_TRUE(carried);
  EXPECT_TRUE(carried->Match(Planks));
  EXPECT_FALSE(carried->Match(Money));
}

}  // namespace
}  // namespace economy
