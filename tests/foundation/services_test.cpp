/*
 * Checks the services that live alongside a running application: pooled and queued objects,
 * visible billboards, singletons, tweens, random numbers, settings and saved data. Much of their
 * state is static or global, so tests that change it put it back before they end. Destruction and
 * queued creation are observed only after stepping the application, because they need a frame to
 * take effect. The fixture supplies an application and a registered template, and the tests below
 * it that need other conditions set up their own.
 */
#include <fstream>
#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/storage.h"
#include "engine/transform.h"
#include "foundation/application_state.h"
#include "foundation/billboard.h"
#include "foundation/data_helper.h"
#include "foundation/object_pool.h"
#include "foundation/object_utils.h"
#include "foundation/queued_instantiate.h"
#include "foundation/random_provider.h"
#include "foundation/scriptable_singleton.h"
#include "foundation/single_tween.h"
#include "foundation/singleton_behaviour.h"
#include "tests/engine/temporary_folder.h"

namespace foundation {
namespace {

using testing::ElementsAre;

struct Coin : engine::Component, IPoolable {
  // The pool hands in this action, and calling it sends the coin back without the caller knowing
  // the pool.
  std::function<void()> release;
  int resets = 0;
  void SetRelease(std::function<void()> action) override { release = std::move(action); }
  void Reset() override { ++resets; }
  void Dispose() override {}
};

struct ServicesTest : testing::Test {
  engine::Application application;
  engine::Template<Coin> coin;

  ServicesTest() {
    // The template is looked up by name, so the factory is registered before the template is made.
    engine::RegisterTemplate(
        "Coin", []() -> Coin& { return engine::NewObject("Coin").AddComponent<Coin>(); });
    coin = engine::Template<Coin>("Coin");
  }
};

TEST_F(ServicesTest, PooledObjectsReturnByThemselves) {
  // Held by pointer so that the test can destroy the pool while one of its coins is still out.
  auto pool = std::make_unique<ObjectPool<Coin>>(coin, 4);
  const engine::Ref<Coin> first = pool->Spawn();
  first->Owner().SetParent(&engine::NewObject("Chest"));
  first->release();
  EXPECT_EQ(first->resets, 1);
  // Release takes the coin out of the chest, so destroying its former parent would not take it
  // along.
  EXPECT_EQ(first->Owner().Parent(), nullptr);
  EXPECT_TRUE(pool->Spawn() == first);

  // A copy that died while idle is not handed out.
  first->release();
  engine::Destroy(first->Owner());
  // The reference reads as empty once the frame has passed, and Spawn then has to make a new copy.
  application.Step(0.02f);
  const engine::Ref<Coin> second = pool->Spawn();
  ASSERT_TRUE(second);

  pool.reset();
  // The release action must outlive the pool; with nowhere to return to, the coin is destroyed.
  second->release();
  application.Step(0.02f);
  EXPECT_FALSE(second);
}

TEST_F(ServicesTest, QueuedCopiesComeAtTheFramesEnd) {
  std::vector<int> order;
  const auto request = [&](int number) {
    auto info = QueuedInstantiate::Enqueue(coin);
    (void)info->Instantiated().Subscribe([&order, number](Coin&) { order.push_back(number); });
    return info;
  };
  request(1);
  request(2)->Dispose();
  request(3);
  EXPECT_TRUE(order.empty());
  for (int frame = 0; frame < 3; ++frame) application.Step(0.02f);
  // Disposing the second request before its turn cancels it, and the others keep their order.
  EXPECT_THAT(order, ElementsAre(1, 3));

  auto& parent = engine::NewObject("Parent");
  auto orphan = QueuedInstantiate::Enqueue(coin, &parent);
  (void)orphan->Instantiated().Subscribe([&](Coin&) { order.push_back(4); });
  engine::Destroy(parent);
  for (int frame = 0; frame < 3; ++frame) application.Step(0.02f);
  // The queue notices that the parent has died and disposes the request, so 4 is never recorded.
  EXPECT_TRUE(orphan->IsDisposed());
  EXPECT_EQ(order.size(), 2u);
}

TEST_F(ServicesTest, BillboardsAreListedWhileVisible) {
  auto& first = engine::NewObject("First").AddComponent<Billboard>();
  auto& second = engine::NewObject("Second").AddComponent<Billboard>();
  first.OnBecameVisible();
  second.OnBecameVisible();
  engine::Destroy(first.Owner());
  application.Step(0.02f);
  // The first was destroyed while visible and never told that it became invisible, yet it must
  // leave the shared list, which would otherwise hold a dangling pointer.
  EXPECT_THAT(Billboard::Collection(), ElementsAre(&second));
  second.OnBecameInvisible();
  EXPECT_TRUE(Billboard::Collection().empty());
}

class Monitor : public SingletonBehaviour<Monitor> {};

TEST_F(ServicesTest, SingletonBehavioursMakeTheirObject) {
  Monitor& monitor = Monitor::Instance();
  EXPECT_EQ(&Monitor::Instance(), &monitor);
  EXPECT_EQ(monitor.Owner().Name(), "[Monitor]");
  const uint64_t before = monitor.InstanceId();
  engine::Destroy(monitor.Owner());
  application.Step(0.02f);
  // Identifiers are compared instead of addresses, since the new object could be placed where the
  // old one was.
  EXPECT_NE(Monitor::Instance().InstanceId(), before);
}

TEST_F(ServicesTest, FindsComponentsToADepth) {
  auto& root = engine::NewObject("Root");
  root.AddComponent<Coin>();
  auto& child = engine::NewObject("Child", &root);
  auto& first = child.AddComponent<Coin>();
  auto& grandchild = engine::NewObject("Grandchild", &child).AddComponent<Coin>();
  auto& second = engine::NewObject("Child", &root).AddComponent<Coin>();
  // The root's own coin is never part of the result; depth 1 means its direct children.
  EXPECT_TRUE(GetComponentsInChildren<Coin>(root, 0).empty());
  EXPECT_THAT(GetComponentsInChildren<Coin>(root, 1), ElementsAre(&first, &second));
  // The walk goes down before it goes across, so the grandchild comes before the second child.
  EXPECT_THAT(GetComponentsInChildren<Coin>(root, 2), ElementsAre(&first, &grandchild, &second));
}

TEST_F(ServicesTest, ANewTweenEndsTheOldOne) {
  std::string ended;
  SingleTween slot;
  // Killing an empty slot must be harmless.
  slot.Kill();
  slot.Value(engine::Progress(0.1f, [](float) {}).OnComplete([&] { ended += "first"; }));
  const engine::Tween first = slot.Value();
  slot.Value(engine::Progress(0.1f, [](float) {}).OnComplete([&] { ended += "second"; }));
  // Replacing the tween kills the first one at once, without running its completion callback.
  EXPECT_FALSE(first.IsActive());
  for (int frame = 0; frame < 5; ++frame) application.Step(0.1f);
  EXPECT_EQ(ended, "second");
}

TEST(ApplicationState, TellsOfQuitting) {
  engine::Application application;
  ApplicationState::Init();
  EXPECT_FALSE(ApplicationState::IsQuitting());
  application.Quit();
  EXPECT_TRUE(ApplicationState::IsQuitting());
  // The flag is static and would still say quitting in the tests that follow.
  ApplicationState::IsQuitting(false);
}

TEST(RandomProvider, AllShareOneGenerator) {
  RandomProvider first, second;
  first.Seed(42);
  // One number is drawn through each provider, in this order. After reseeding through the second,
  // the same draws give a and b again, which works only with a shared generator.
  const int a = first.NextInt(), b = second.NextInt();
  second.Seed(42);
  EXPECT_EQ(second.Seed(), 42);
  EXPECT_EQ(first.NextInt(), a);
  EXPECT_EQ(second.NextInt(), b);
  // The upper bound is exclusive, so 0 is the sole possible result.
  EXPECT_EQ(first.NextInt(1), 0);
  EXPECT_EQ(first.NextFloat(0), 0);
}

struct YardSettings {
  int32_t size = 0;
  template <class V>
  void Fields(V& v) {
    v("size", size);
  }
};

TEST(ScriptableSingleton, HasDefaultsWithoutOneSoundAsset) {
  const TemporaryFolder folder;
  engine::AssetsFolder(folder.path);
  const auto write = [&](const char* place) {
    std::filesystem::create_directories(folder.path / place);
    // The temporary stream closes at the end of the statement, so the content is on disk before
    // anything loads it.
    std::ofstream(folder.path / place / "YardSettings.json") << R"({"size":5})";
  };
  const auto expectDefaults = [] {
    // Every call runs a new application, so that settings loaded under an earlier one are not
    // reused.
    engine::Application application;
    const engine::LogCapture log;
    EXPECT_EQ(ScriptableSingleton<YardSettings>::Instance()->size, YardSettings().size);
    EXPECT_EQ(log.Errors("[YardSettings] Cannot be load from resources: YardSettings.json"), 1);
  };
  expectDefaults();
  write("a");
  {
    engine::Application application;
    const auto settings = ScriptableSingleton<YardSettings>::Instance();
    EXPECT_EQ(settings->size, 5);
    // Within one application the same instance is handed out again.
    EXPECT_EQ(ScriptableSingleton<YardSettings>::Instance(), settings);
  }
  // Broken JSON counts as no asset: defaults and a single error.
  std::ofstream(folder.path / "a" / "YardSettings.json") << "{";
  engine::AssetsFolder(folder.path);
  expectDefaults();
  // Repairs the first file, so that the only trouble left is two assets with the same name.
  write("a");
  write("b");
  engine::AssetsFolder(folder.path);
  expectDefaults();
  // The folder setting is global and must not go on pointing at a temporary folder.
  engine::AssetsFolder({});
}

TEST(DataHelper, WipesWhatThePlayerSaved) {
  const TemporaryFolder folder;
  engine::DataLocation(folder.path);
  // Lies outside the data folder, so it shows that the wipe stays within its bounds.
  std::ofstream(folder.path / "mine.txt") << "not the game's";
  std::ofstream(engine::DataFolder() / "save.bin") << "save";
  engine::preferences::SetInt("level", 3);
  engine::LogCapture log;
  DataHelper::DeleteAll();
  EXPECT_TRUE(std::filesystem::is_empty(engine::DataFolder()));
  EXPECT_TRUE(std::filesystem::exists(folder.path / "mine.txt"));
  // Preferences are wiped as well, so the fallback 0 comes back instead of 3.
  EXPECT_EQ(engine::preferences::GetInt("level", 0), 0);
  EXPECT_TRUE(log.Has("[DataHelper] Persistent data deleted"));
  engine::DataLocation({});
}

}  // namespace
}  // namespace foundation
