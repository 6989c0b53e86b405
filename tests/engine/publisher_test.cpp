#include "engine/publisher.h"

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/storage.h"
#include "tests/engine/temporary_folder.h"

namespace engine {
namespace {

TEST(PublisherStandIn, StartsLateAndClosesAdvertisementsOnALaterFrame) {
  Application application;
  LogCapture log;
  auto standIn = std::make_shared<PublisherStandIn>();
  Publisher(standIn);
  EXPECT_FALSE(Publisher().isInitialized());
  application.Step(0.5f);
  EXPECT_TRUE(Publisher().isInitialized());

  std::string calls;
  // With interstitials switched off, the return value is the whole answer: the callback is dropped
  // and must not run later.
  EXPECT_FALSE(Publisher().showInterstitial(
      "pause", [&] { calls += "never"; }, 0));
  standIn->showsInterstitials = true;
  EXPECT_TRUE(Publisher().showInterstitial(
      "pause", [&] { calls += "closed "; }, 0));
  Publisher().showRewarded("double", [&](bool earned) { calls += earned ? "earned " : "lost "; });
  // Changed while the first rewarded advertisement is still open. That one keeps the outcome it
  // was shown with, so the calls end in "earned lost".
  standIn->earnsReward = false;
  Publisher().showRewarded("double", [&](bool earned) { calls += earned ? "earned " : "lost "; });
  // No callback may run inside the call that shows the advertisement.
  EXPECT_EQ(calls, "");
  application.Step(0.02f);
  application.Step(0.02f);
  EXPECT_EQ(calls, "closed earned lost ");
  Publisher().trackEvent("weapon_upgrade", 1, 2, "broom", "");
  EXPECT_TRUE(log.Has("weapon_upgrade 1 2 broom"));
}

TEST(PublisherStandIn, TakesRemoteTextsFromAnAsset) {
  Application application;
  TemporaryFolder folder;
  AssetsFolder(folder.path);
  EXPECT_EQ(Publisher().gameConfig("weapons_data"), "");
  // One value is an object and comes back as compact JSON text, the other is already a string and
  // comes back as it is. The file appears after the first question, so its absence may not be
  // remembered.
  ReplaceFile(folder.path / "Publisher.json",
              R"({"weapons_data": {"a": [1]}, "buffs_data": "{}"})");
  EXPECT_EQ(Publisher().gameConfig("weapons_data"), R"({"a":[1]})");
  EXPECT_EQ(Publisher().gameConfig("buffs_data"), "{}");
  EXPECT_EQ(Publisher().gameConfig("missing"), "");
  AssetsFolder({});
}

}  // namespace
}  // namespace engine
