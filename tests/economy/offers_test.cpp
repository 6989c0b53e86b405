/*
 * Runs the offer systems on a clock moved by hand and follows offers through their life: requested
 * by a command, created in a frame, shown in a window, and ended by expiry, purchase or, for a
 * single chance, the closing of the window. Their traces lie in three places: the entity in the
 * offer context, the saved state, which also remembers purchases, and the analytics events caught
 * by a sink. Offers that share a category compete, with one active at a time. Flags set on an
 * entity take effect only when the next frame runs the systems.
 */
#include "config/design_text.h"
#include "economy/offers/accrue_offer_service.h"
#include "economy/offers/offer_events.h"
#include "economy/offers/offer_systems.h"
#include "economy/offers/offer_utils.h"
#include "economy/offers/offers_database.h"
#include "economy/offers/offers_state.h"
#include "persistence/states/general_state.h"
#include "persistence/states/state_daos.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/offer_context.h"
#include "services/analytics.h"
#include "tests/economy/economy_fixture.h"
#include "tests/persistence/temporary_data_folder.h"
#include "tests/runtime/core/fake_time.h"

namespace economy {
namespace {

struct Sink : services::IAnalyticWrapper {
  void Event(const std::string& key, const services::EventParametersHandle& parameters) override {
    told.push_back(key + engine::Json(*parameters).Write());
  }
  std::vector<std::string> told;
};

TEST(OfferEvents, TellsTheStartedMinutesThatAreLeft) {
  Sink sink;
  services::Analytics analytics({&sink});
  ecs::Contexts contexts;
  ecs::OfferEntity& offer = contexts.Offer().CreateEntity();
  auto settings = std::make_shared<OfferVo>();
  settings->id = "starter";
  settings->productId = "pack1";
  offer.AddSettings(settings);
  // No time reminder has been added yet, which is told as 0 minutes; the 119 seconds further down
  // are told as 2, since a started minute counts whole.
  OfferEvents::PurchaseAttemptShop(&offer);
  offer.AddTimeReminder(119);
  OfferEvents::PurchaseFailForce(&offer);
  offer.Destroy();
  OfferEvents::PurchaseSuccessButton(&offer);
  OfferEvents::PurchaseSuccessButton(nullptr);
  const std::string names = R"("offer_name":"starter","product_id":"pack1","time_remainder_m":)";
  EXPECT_THAT(sink.told, testing::ElementsAre(
                             R"(offer_purchase_attempt{"source":"shop",)" + names + "0}",
                             R"(offer_purchase_fail{"source":"force_popup",)" + names + "2}"));
}

// Content 1 is the id of Money, and Skin has no strategy in these tests. In the category tools,
// large and same share the top priority, which brings out how a tie is settled.
constexpr const char* TABLE = R"({"offers": [
  {"enabled": true, "id": "gold", "productId": "pack1", "durationType": "Temporary",
   "duration": 60, "categories": [{"type": "Currency", "products": [{"content": "1", "value": 50}]},
                                  {"type": "Skin"}]},
  {"enabled": true, "id": "late", "durationType": "Temporary", "duration": 60},
  {"enabled": true, "id": "once", "durationType": "OneShot"},
  {"enabled": true, "id": "small", "categoryId": "tools", "priority": 1,
   "durationType": "Permanent"},
  {"enabled": true, "id": "large", "categoryId": "tools", "priority": 5,
   "durationType": "Permanent"},
  {"enabled": true, "id": "same", "categoryId": "tools", "priority": 5,
   "durationType": "Permanent"},
  {"enabled": false, "id": "later"}]})";

struct MoneyStrategy final : AOfferProductAccrueStrategy {
  explicit MoneyStrategy(ICurrencyService& currencyService) : currencyService(currencyService) {}
  EItemCategoryType CategoryType() const override { return EItemCategoryType::Currency; }
  // Content is not read: whatever product is handed over counts as Money, so gold is worth 50
  // coins.
  void Accrue(const std::vector<OfferProductVo>& products) override {
    for (const OfferProductVo& product : products) {
      currencyService.PlayerAdd({EconomyTest::Money, product.value});
    }
  }
  ICurrencyService& currencyService;
};

struct OffersTest : EconomyTest {
  struct Clock : core::FakeTime {
    // Only Frame moves it. The tests' start times build on it: an offer made in the first frame,
    // at 1000.1, is saved with second 1000.
    engine::UtcTime now{std::chrono::seconds(1000)};
    engine::UtcTime UtcNow() const override { return now; }
  };

  // Without a player entity, PlayerAdd would refuse the coins that an offer pays.
  OffersTest() { AddPlayer(); }
  static OfferConfig Config() {
    OfferConfig config;
    config::ReadDesign(engine::Json::Parse(TABLE), config);
    return config;
  }
  ecs::OfferEntity* Find(const char* id) { return GetEntityWithGuid(offers, id); }
  // Sends its command and gives it a frame.
  ecs::OfferEntity* Offer(const char* id) {
    // The command is only buffered here; the systems carry it out in the frame. Null comes back
    // when they created no offer.
    CreateNewOffer(buffer, id);
    Frame();
    return Find(id);
  }
  void Frame(float seconds = 0.1f) {
    time.delta = seconds;
    time.now += std::chrono::milliseconds(static_cast<int>(seconds * 1000));
    systems.Update();
    systems.Cleanup();
  }
  std::string Active() {
    std::string active;
    for (const ecs::OfferEntity& offer : offers.GetEntities()) {
      if (offer.IsActive()) active += offer.Guid()->Value + " ";
    }
    return active;
  }

  // Declared before the state objects, so the folder is there when they are built and goes after
  // them.
  TemporaryDataFolder folder;
  Sink sink;
  services::Analytics analytics{{&sink}};
  Clock time;
  ecs::OfferContext& offers = contexts.Offer();
  persistence::AppVersionService version;
  persistence::GeneralStateDao dao{version};
  persistence::GeneralState generalState{dao, "Yard"};
  OffersDatabase database{Config()};
  OffersState state{generalState};
  MoneyStrategy money{currencyService};
  AccrueOfferService accrue{{&money}};
  OfferSystems systems{offers, buffer, time, database, state, accrue};
};

TEST_F(OffersTest, OneAppearsCountsDownAndIsBoughtOnce) {
  ecs::OfferEntity* gold = Offer("gold");
  ASSERT_TRUE(gold);
  EXPECT_FALSE(gold->IsOpen());
  Frame();
  EXPECT_TRUE(gold->IsOpen());
  gold->IsOpen(false);
  // The clock has gone 0.1 + 0.1 + 1 seconds from 1000 to 1001.2; in whole seconds 1 of 60 has
  // passed, which leaves 59.
  Frame(1);
  EXPECT_FALSE(gold->IsNew());
  EXPECT_EQ(gold->TimeReminder()->Seconds, 59);
  EXPECT_EQ(state.Offers().at(0).StartTimeS, 1000);
  EXPECT_EQ(currencyService.PlayerGet(Money), 0);

  // The store's word comes at the very moment in which it would expire.
  gold->IsPurchased(true);
  // 100 seconds exceed the 60, yet the purchase wins: the coins are paid and the reason told is 2,
  // where expiry gives 1.
  Frame(100);
  EXPECT_EQ(currencyService.PlayerGet(Money), 50);
  EXPECT_EQ(log.Errors("[AccrueOfferService] Nobody gives products of type Skin"), 1);
  EXPECT_FALSE(Find("gold"));
  EXPECT_TRUE(state.Offers().empty());
  EXPECT_THAT(sink.told,
              testing::ElementsAre(
                  R"(offer_available{"offer_name":"gold","product_id":"pack1"})",
                  R"(offer_unavailable{"offer_name":"gold","product_id":"pack1","reason":2})"));
  // A bought offer is remembered, so asking again creates nothing and pays nothing.
  EXPECT_FALSE(Offer("gold"));
  EXPECT_EQ(currencyService.PlayerGet(Money), 50);
}

TEST_F(OffersTest, OneExpiresUnlessThePlayerLooksAtIt) {
  ecs::OfferEntity& gold = *Offer("gold");
  // At 1100.1 its 60 seconds are over, but the open window holds it at 0 until it is closed.
  Frame(100);
  EXPECT_TRUE(gold.IsOpen());
  EXPECT_EQ(gold.TimeReminder()->Seconds, 0);
  gold.IsOpen(false);
  Frame(1);
  EXPECT_FALSE(Find("gold"));
  EXPECT_TRUE(sink.told.back().ends_with(R"("reason":1})"));

  // After a restart, it goes on with the time it had.
  CreateRestoreOffer(buffer, "gold", 1070);
  Frame(1);
  ASSERT_TRUE(Find("gold"));
  // The clock reads 1102.1 by now, which leaves 28 seconds counted from the restored start and not
  // from the moment of restoring.
  EXPECT_EQ(Find("gold")->TimeReminder()->Seconds, 1070 + 60 - 1102);
  EXPECT_FALSE(Find("gold")->IsWaitShow());

  // It began while the clock was years ahead.
  constexpr int64_t Ahead = 100'000'000;
  CreateRestoreOffer(buffer, "late", Ahead);
  state.Add("late", Ahead);
  // A start that lies in the future is replaced by the present, in the entity and in the saved
  // record; kept, it would leave the offer running for years.
  Frame(1);
  EXPECT_EQ(Find("late")->TimeReminder()->Seconds, 60);
  EXPECT_EQ(state.Offers().back().StartTimeS, Find("late")->StartTime()->Seconds);
  Frame(61);
  EXPECT_FALSE(Find("late"));
}

TEST_F(OffersTest, ASingleChanceEndsWithItsWindow) {
  ecs::OfferEntity& once = *Offer("once");
  Offer("small");
  EXPECT_TRUE(once.IsOpen());
  EXPECT_TRUE(Find("small")->IsWaitShow()) << "one window after the other";
  once.IsOpen(false);
  Frame();
  EXPECT_FALSE(Find("once"));
  EXPECT_TRUE(Find("small")->IsOpen());
}

TEST_F(OffersTest, OfACategoryTheMostImportantIsActive) {
  // Each offer gets a frame of its own, so large is active before same arrives, and a tie does not
  // unseat it.
  for (const char* id : {"small", "large", "same", "later", "unknown"}) Offer(id);
  EXPECT_EQ(log.Errors("No offer with id: unknown"), 1);
  EXPECT_FALSE(Find("later"));
  EXPECT_EQ(Active(), "large ");
  Find("small")->IsDestroyed(true);
  Frame();
  Frame();
  EXPECT_EQ(Active(), "large ") << "it was none of the active ones that went";
  Find("large")->IsDestroyed(true);
  Frame();
  EXPECT_EQ(Active(), "same ");
  // small is back as a rival, but buying same removes it too: one purchase closes the whole
  // category until ClearPurchased.
  Offer("small");
  Find("same")->IsPurchased(true);
  Frame();
  EXPECT_TRUE(offers.GetEntities().empty());
  EXPECT_FALSE(Offer("large")) << "one of them was bought";
  EXPECT_TRUE(database.TryGetOfferWithProductId("pack1"));
  EXPECT_FALSE(database.TryGetOfferWithProductId("pack2"));
  state.ClearPurchased();
  EXPECT_TRUE(Offer("large"));
  EXPECT_FALSE(state.Offers().empty());
  state.ClearOffers();
  EXPECT_TRUE(state.Offers().empty());
}

TEST_F(OffersTest, AreFoundByWhatTheyAre) {
  const OfferUtils found(offers);
  EXPECT_FALSE(GetMostPriorityOfferInCategory(offers, "tools"));
  for (const char* id : {"small", "large", "same", "once"}) Offer(id);
  EXPECT_THAT(found.GetActiveOffers(), testing::UnorderedElementsAre(Find("large"), Find("once")));
  // The two lookups settle a tie differently: the active one is large, which came first, while
  // this one returns same.
  EXPECT_EQ(GetMostPriorityOfferInCategory(offers, "tools"), Find("same")) << "the later of equals";

  // Until it is gone, only the context still knows it.
  Find("large")->IsDestroyed(true);
  Find("same")->IsDestroyed(true);
  EXPECT_THAT(found.GetActiveOffers(), testing::ElementsAre(Find("once")));
  EXPECT_EQ(GetMostPriorityOfferInCategory(offers, "tools"), Find("same"));
}

}  // namespace
}  // namespace economy
