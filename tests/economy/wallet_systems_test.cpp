#include "config/blueprint_base.h"
#include "config/game_settings_base.h"
#include "config/player_level_base.h"
#include "economy/blueprints.h"
#include "economy/player_views.h"
#include "economy/stackable_currency_view.h"
#include "economy/wallet_operation_systems.h"
#include "economy/wallet_start_systems.h"
#include "engine/transform.h"
#include "engine/ui/rect_transform.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/core/entity_present.h"
#include "tests/economy/economy_fixture.h"
#include "world/remaining_price_view.h"
#include "world/stackable_currency_values.h"

namespace economy {
namespace {

using testing::ElementsAre;

// Plays all three views that UpdateCurrenciesSystem is given. They write into one list, so a test
// also pins down the order between counters and level display, not just the content of each.
struct Screen : ICurrenciesView, ILevelView, ICurrencyFlight {
  void Configure(ecs::WalletEntity&) override {}
  void Set(EWalletOperation operation, GlobalId id, int64_t amount) override {
    Note("set", operation, id, amount);
  }
  void Change(EWalletOperation operation, GlobalId id, int64_t amount) override {
    Note("count", operation, id, amount);
  }
  // Gives the same target for any currency. While counter is null there is no place for icons to
  // fly to, which is how the tests begin.
  engine::RectTransform* GetCurrencyRect(GlobalId) override { return counter; }
  void UpdateLevelXpInfo(int32_t level, int64_t xp, int64_t next) override {
    shown.push_back(engine::Format("level {0}: {1}/{2}", level, xp, next));
  }
  // Lets each part arrive at once and in order, inside the call. The effects of a flight are
  // therefore recorded before Frame returns, with no time to be simulated.
  void Fly(std::span<const int64_t> parts, const std::shared_ptr<engine::Sprite>&,
           const OperationVars&, const engine::RectTransform&,
           std::function<void(int64_t)> onArrived) override {
    for (const int64_t part : parts) onArrived(part);
  }
  // Writes for example "count +50 #1": the kind of call, the sign, the amount and the currency id.
  // Whatever is not Add gets a minus sign.
  void Note(std::string_view how, EWalletOperation operation, GlobalId id, int64_t amount) {
    shown.push_back(engine::Format("{0} {1}{2} #{3}", how,
                                   operation == EWalletOperation::Add ? "+" : "-", amount, id));
  }
  // Empties the list as it returns it, so an expectation sees just what came since the last Take.
  std::vector<std::string> Take() { return std::exchange(shown, {}); }

  engine::RectTransform* counter = nullptr;
  std::vector<std::string> shown;
};

struct PlayerPresent : core::EntityPresent, IWalletFullView {
  void ShowWalletFull(bool value) override { isFull = value; }
  bool isFull = false;
};

// Holds one player at level 1 together with the systems under test. Members are built in the order
// they are declared, so the screen and the config bases have to stay above the systems that
// receive them.
struct WalletSystemsTest : EconomyTest {
  WalletSystemsTest() {
    player.AddLevel(1);
    // The amounts are compared with the total experience, not with what was gained since the last
    // level. With 260 the player passes 100 and 250 but not 500, and so goes from level 1 to 3.
    playerLevelBase.Data.levelById = {{Xp, 100}, {Xp, 250}, {Xp, 500}, {Xp, 900}};
    settings.Data.Common.StartCurrencyId = Money;
    settings.Data.Common.StartCurrencyAmount = 50;
    Define(Xp, {"Experience"});
  }

  // As the player's set-up does it.
  void FlagPlayerWallet() { currencyService.GetOrCreateWallet(player).IsPlayer(true); }
  // Updates run first, then late updates, then the clean-up. levelUp has to precede
  // updateCurrencies, or the level display would still show the old level in that frame. clear has
  // to be last: it ends the operations that the others read from the buffer, and without it the
  // next frame would show them again.
  void Frame() {
    initializeWallets.Update();
    updateRemainingPrice.Update();
    capacityChanged.Update();
    levelUp.LateUpdate();
    updateStacks.LateUpdate();
    updateCurrencies.LateUpdate();
    clear.Cleanup();
  }

  static constexpr GlobalId Xp = 5;
  ecs::GameEntity& player = AddPlayer();
  Screen screen;
  config::PlayerLevelBase playerLevelBase{appConfig};
  config::GameSettingsBase settings{appConfig};
  WalletInitializeSystem initializeWallets{wallets, walletService, buffer};
  PlayerWalletInitializeSystem initializePlayerWallet{wallets, settings, currencyService};
  PlayerLevelXpInitializeSystem initializeLevel{game, currencyService, playerLevelBase, screen};
  PlayerWalletCapacityChangedSystem capacityChanged{game, wallets};
  PlayerLevelUpXpSystem levelUp{buffer, playerLevelBase, game, currencyService};
  StackableWalletOperationsSystem updateStacks{game, buffer};
  UpdateCurrenciesSystem updateCurrencies{game,   screen,          currencyService, buffer,
                                          screen, playerLevelBase, screen};
  UpdateRemainingPriceSystem updateRemainingPrice{game, walletService, buffer};
  WalletOperationCmdClearSystem clear{buffer};
};

// The wallet must be flagged as the player's before Initialize. The 50 come from the settings and
// are counted up like a gain; the second, empty frame proves that an operation is shown for one
// frame only.
TEST_F(WalletSystemsTest, ANewPlayerGetsStartMoney) {
  FlagPlayerWallet();
  initializePlayerWallet.Initialize();
  Frame();
  EXPECT_THAT(screen.Take(), ElementsAre("count +50 #1"));
  Frame();
  EXPECT_THAT(screen.Take(), ElementsAre());
}

// A loaded wallet gets "set" instead of "count" and no start money on top: 120 stays 120. The Gone
// entry and the planks in the house's wallet do not reach the screen. Level 2 with 400 experience
// becomes 3, since 400 is past 250 but short of 500, and that one step is left in LevelUp.
TEST_F(WalletSystemsTest, ASavedPlayerSeesWhatWasSaved) {
  AddLoadedWallet(PlayerUid, {{Money, 120}, {Gone, 3}, {Xp, 400}});
  AddLoadedWallet(HouseUid, {{Planks, 3}});
  FlagPlayerWallet();
  player.ReplaceLevel(2);
  initializeLevel.Initialize();
  initializePlayerWallet.Initialize();
  Frame();
  EXPECT_THAT(screen.Take(), ElementsAre("level 3: 400/900", "set +120 #1", "set +400 #5"));
  EXPECT_EQ(player.LevelUp()->Value, 1) << "its experience lay about when he left";
}

// Both additions fall into one frame, so the level is raised with their sum, 260, before either is
// shown. That is why the level text is the same after +60 and after +200.
TEST_F(WalletSystemsTest, ExperienceRaisesTheLevel) {
  currencyService.PlayerAdd({Xp, 60});
  currencyService.PlayerAdd({Xp, 200});
  Frame();
  EXPECT_EQ(player.Level()->Value, 3);
  EXPECT_EQ(player.LevelUp()->Value, 2);
  EXPECT_THAT(screen.Take(),
              ElementsAre("count +60 #5", "level 3: 260/900", "count +200 #5", "level 3: 260/900"));
  // The last level is the last, whatever comes.
  currencyService.PlayerAdd({Xp, 10000});
  Frame();
  EXPECT_EQ(player.Level()->Value, 4);
  // LevelUp adds up while nobody takes the levels off: two from the first frame and one more now.
  EXPECT_EQ(player.LevelUp()->Value, 3);
  EXPECT_THAT(screen.Take(), ElementsAre("count +10000 #5", "level 4: 10260/900"));
  // From then on it is only counted: no sound, no stars.
  currencyService.PlayerAdd({Xp, 5});
  Frame();
  EXPECT_THAT(screen.Take(), ElementsAre("set +5 #5"));
}

// The 300 travel as three stars of 100, and the level display follows what has arrived: 100, 200,
// 300. The player's own level does not wait for them.
TEST_F(WalletSystemsTest, ALevelShowsWhenItsStarsHaveArrived) {
  screen.counter = &engine::NewObject("Star").AddComponent<engine::RectTransform>();
  config::CurrencyAssets::Get(Xp)->maxFlyCount = 3;
  currencyService.PlayerAdd({Xp, 300}, engine::NewObject("Chest").Transform());
  Frame();
  EXPECT_EQ(player.Level()->Value, 3);
  EXPECT_THAT(screen.Take(), ElementsAre("count +100 #5", "level 2: 100/250", "count +100 #5",
                                         "level 2: 200/250", "count +100 #5", "level 3: 300/900"));
}

// Splits 10 over at most 4 icons: each carries 2, and the remaining 2 go one each to the first
// icons, giving 3, 3, 2, 2. The parts must add up to the whole, or the counter would end on a
// wrong amount.
TEST_F(WalletSystemsTest, CountersGrowAsIconsArrive) {
  engine::Transform& source = engine::NewObject("Chest").Transform();
  config::CurrencyAssets::Get(Money)->maxFlyCount = 4;
  currencyService.PlayerAdd({Money, 10}, source);
  Frame();
  EXPECT_THAT(screen.Take(), ElementsAre());  // nowhere to fly to
  screen.counter = &engine::NewObject("Counter").AddComponent<engine::RectTransform>();
  currencyService.PlayerAdd({Money, 10}, source);
  Frame();
  EXPECT_THAT(screen.Take(),
              ElementsAre("count +3 #1", "count +3 #1", "count +2 #1", "count +2 #1"));
  // With no icons allowed the amount is counted in one go, although a source and a counter are
  // there.
  config::CurrencyAssets::Get(Money)->maxFlyCount = 0;
  currencyService.PlayerAdd({Money, 10}, source);
  Frame();
  EXPECT_THAT(screen.Take(), ElementsAre("count +10 #1"));  // without icons
}

// Two stones weigh 4 and fill the capacity of 4 exactly, which already counts as full. Taking one
// out leaves 2 and must clear the mark again.
TEST_F(WalletSystemsTest, AFullWalletShows) {
  auto& present = engine::NewObject("Player").AddComponent<PlayerPresent>();
  // capacityChanged is handed just the contexts, so the object that shows the mark has to be
  // linked to the player's entity.
  player.AddLinkable(present);
  ecs::WalletEntity& wallet = currencyService.GetOrCreateWallet(player);
  wallet.ReplaceCapacity(4);
  currencyService.PlayerAdd({Stone, 2});
  Frame();
  EXPECT_TRUE(present.isFull);
  currencyService.PlayerSub({Stone, 1});
  Frame();
  EXPECT_FALSE(present.isFull);
}

// Records what a pile is told, with the place goods come from or the object they go to when one is
// given. Of the position just x is written, which is enough to tell the piles apart: 3 for the
// player's, 7 for the stock's.
struct Pile : AStackableCurrencyView {
  void Add(const CurrencyAmount& amount, std::optional<engine::Vector3> fromPosition) override {
    const std::string from = fromPosition ? engine::Format(" from {0}", fromPosition->x) : "";
    heard.push_back(engine::Format("+{0}{1}", amount.value, from));
  }
  void Remove(const CurrencyAmount& amount, const engine::Ref<engine::Transform>& to) override {
    heard.push_back(engine::Format("-{0}{1}", amount.value, to ? " to " + to->Owner().Name() : ""));
  }
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }
  std::vector<std::string> heard;
};

// The house owns the goods but has no pile; its stock, a separate entity with the house as owner,
// shows them. The test covers the start, a move between two piles and goods that simply vanish.
TEST_F(WalletSystemsTest, GoodsGoFromPileToPile) {
  // Gives an entity both the pile and its transform. The x set here is what later appears as "from
  // 3".
  const auto addPile = [](ecs::GameEntity& entity, std::string name, float x) -> Pile& {
    auto& pile = engine::NewObject(std::move(name)).AddComponent<Pile>();
    pile.Transform().Position({x, 0, 0});
    auto values = std::make_shared<world::StackableCurrencyValues>();
    values->view = pile;
    entity.AddStackableCurrency(values);
    entity.AddTransform(pile.Transform());
    return pile;
  };
  ecs::GameEntity& house = AddEntity(HouseUid);
  ecs::GameEntity& stock = AddEntity(core::Uid(21));
  stock.AddOwner(HouseUid);
  Pile& carried = addPile(player, "Player", 3);
  Pile& stored = addPile(stock, "Stock", 7);
  const auto filter = std::make_shared<SingleCurrencyFilter>(Planks);
  stored.SetFilter(filter);
  const auto owned = GetEntitiesWithOwner(game, HouseUid);
  // The stock is found by the filter object itself, not by what it matches: a second filter for
  // the same currency finds nothing. Whoever looks up a stock must therefore pass on the very
  // filter that its view was given.
  EXPECT_EQ(FindStockEntityByFilter(owned, *filter), &stock);
  EXPECT_EQ(FindStockEntityByFilter(owned, SingleCurrencyFilter(Planks)), nullptr);
  // The wallet starts with 5 planks and gives one away before the first frame. The carried pile
  // hears "+4", not "+5" and "-1", while the stock hears of its one plank with the place it came
  // from.
  AddLoadedWallet(PlayerUid, {{Planks, 5}});
  // Already at the start something changes hands; everything is shown once all the same.
  currencyService.Move(PlayerUid, HouseUid, {Planks, 1});
  Frame();
  EXPECT_THAT(carried.Heard(), ElementsAre("+4"));
  EXPECT_THAT(stored.Heard(), ElementsAre("+1 from 3"));

  // Now the house has a transform too, the one of its stock's pile, so goods leaving the player
  // have a destination, named "Stock".
  house.AddTransform(stored.Transform());
  currencyService.Move(PlayerUid, HouseUid, {Planks, 2});
  // The house holds 1 + 2 = 3 planks by now, so this takes all of them. Nobody receives them, and
  // the text names no destination.
  currencyService.Sub(HouseUid, {Planks, 3});
  Frame();
  EXPECT_THAT(carried.Heard(), ElementsAre("-2 to Stock"));
  EXPECT_THAT(stored.Heard(), ElementsAre("+2 from 3", "-3"));
}

// Keeps each value it is told, so the number of entries also shows how often the label was
// updated.
struct PriceLabel : world::ARemainingPriceView {
  void SetRemaining(const CurrencyAmount& amount) override { shown.push_back(amount.value); }
  std::vector<int64_t> shown;
};

// The price is on the house and the label on a pay zone that the house owns. 130 of 100 money
// leaves 0, not -30; 2 of 5 planks leave 3.
TEST_F(WalletSystemsTest, PriceLabelsShowWhatIsMissing) {
  ecs::GameEntity& house = AddEntity(HouseUid);
  house.AddPrice({{Money, 100}, {Planks, 5}});
  ecs::GameEntity& payZone = AddEntity(core::Uid(21));
  payZone.AddOwner(HouseUid);
  auto& label = engine::NewObject("Label").AddComponent<PriceLabel>();
  payZone.AddRemainingPrice(label);
  currencyService.Add(HouseUid, {Money, 130});
  currencyService.Add(HouseUid, {Planks, 2});
  Frame();
  EXPECT_THAT(label.shown, ElementsAre(0, 3));
  // Once the owner is destroyed its labels are left alone: two more planks would have made it 1,
  // yet no third value arrives.
  house.IsDestroyed(true);
  currencyService.Add(HouseUid, {Planks, 2});
  Frame();
  EXPECT_EQ(label.shown.size(), 2u);
}

// Blueprints 7 and 9 are default ones, 8 is not. The second Initialize brings back the 9 that was
// removed, in its old place before 5, and leaves the separately learned 5 alone; running it again
// on existing data must not lose anything.
TEST_F(EconomyTest, EverybodyKnowsTheBlueprintsOfHisLevelAndTheDefaultOnes) {
  config::BlueprintBase blueprintBase(appConfig);
  for (const int64_t id : {7, 8, 9}) {
    config::BlueprintVo blueprint;
    blueprint.id = id;
    blueprint.isDefault = id != 8;
    blueprintBase.Data.dict.Add(id, blueprint);
  }
  config::PlayerLevelBase levels(appConfig);
  std::vector<config::PlayerLevelVo> levelRewards;
  for (const int64_t id : {21, 22, 23, 24}) {
    levelRewards.push_back({.blueprintRewardID = std::vector<GlobalId>{id}});
  }
  levels.Data.levelById = levelRewards;
  ecs::BlueprintContext& blueprints = contexts.Blueprint();
  BlueprintInitializeSystem initialize(game, blueprints, blueprintBase, levels);
  initialize.Initialize();
  AddLearned(blueprints, 5);
  blueprints.GlobalIdSet()->Value->Remove(9);
  initialize.Initialize();
  const auto& learned = *blueprints.GlobalIdSet()->Value;
  EXPECT_THAT(std::vector<int64_t>(learned.begin(), learned.end()), ElementsAre(7, 9, 5));
  EXPECT_FALSE(HasLearned(blueprints, 8));

  // The reward of his last level still waits.
  ecs::GameEntity& player = AddPlayer();
  // Level 4 with one level-up still open counts as level 3. Reaching level 2 gave 21 and level 3
  // gave 22; 23 belongs to the step to level 4 and is not learned until that is taken.
  player.AddLevel(4);
  player.AddLevelUp(1);
  initialize.Initialize();
  EXPECT_TRUE(HasLearned(blueprints, 21));
  EXPECT_TRUE(HasLearned(blueprints, 22));
  EXPECT_FALSE(HasLearned(blueprints, 23));
}

}  // namespace
}  // namespace economy
