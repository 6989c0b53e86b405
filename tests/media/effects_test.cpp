/*
 * Follows pooled effects and delayed events through simulated time. An effect is spawned from a
 * template, played, and returned to the pool by its life time or by Dispose(), after which a later
 * spawn may hand out the same object. The tests therefore compare addresses to see what was
 * reused, and place their checks shortly before and after the moment at which a delay runs out.
 */
#include "engine/application.h"
#include "engine/log.h"
#include "engine/transform.h"
#include "media/effects/delayed_events_behavior.h"
#include "media/effects/game_object_extensions.h"
#include "media/effects/vfx_play_behavior.h"
#include "media/effects/vfx_pool.h"

namespace media {
namespace {

using engine::NewObject;
using engine::SceneObject;

struct EffectsTest : testing::Test {
  engine::Application app;
  // The lambda is called on the spot, after app has been built, and registers the template before
  // the handle to it is made.
  engine::Template<VfxObject> dust = [] {
    engine::RegisterTemplate("Dust", []() -> VfxObject& {
      auto& effect = NewObject("Dust").AddComponent<VfxObject>();
      effect.lifeTime = 1;
      return effect;
    });
    return engine::Template<VfxObject>("Dust");
  }();

  void Run(float seconds, float step = 0.1f) {
    for (int i = engine::ToInt32(std::round(seconds / step)); i > 0; --i) app.Step(step);
  }
  static VfxObject& Spawn(const engine::Template<VfxObject>& source) {
    // The pool is looked up on each call, so spawning still works after a test has destroyed it.
    return VfxPool::Instance().Spawn(source);
  }
};

TEST_F(EffectsTest, EffectsAreRecycledOldestFirst) {
  VfxObject& first = Spawn(dust);
  VfxObject& second = Spawn(dust);
  EXPECT_NE(&first, &second);
  int stops = 0;
  second.stop.Bind([&] { ++stops; });
  second.Play();
  // The second effect plays from 0 to 1 s and the first from 0.5 to 1.5 s, so at 1.2 s just one of
  // them is over.
  Run(0.5f);
  first.Play();
  Run(0.7f);
  EXPECT_FALSE(second.Owner().ActiveSelf());
  EXPECT_TRUE(first.Owner().ActiveSelf());
  Run(0.5f);
  // Twice does no harm.
  second.Dispose();
  EXPECT_EQ(stops, 1);
  // The second came back first and is handed out first. Had the extra Dispose() entered it twice,
  // the next spawn would return it again instead of the first.
  EXPECT_EQ(&Spawn(dust), &second);
  EXPECT_EQ(&Spawn(dust), &first);
  EXPECT_TRUE(first.Owner().ActiveSelf());
}

TEST_F(EffectsTest, AnOldLifeTimeDoesntEndTheNextPlay) {
  VfxObject& effect = Spawn(dust);
  effect.Play();
  Run(0.5f);
  effect.Dispose();
  ASSERT_EQ(&Spawn(dust), &effect);
  effect.Play();
  // At 1.3 s the life time of the first play, due at 1 s, has passed. The second began at 0.5 s
  // and must last until 1.5 s.
  Run(0.8f);
  EXPECT_TRUE(effect.Owner().ActiveSelf());
  Run(0.4f);
  EXPECT_FALSE(effect.Owner().ActiveSelf());
}

TEST_F(EffectsTest, OnlyLivingOnesAreHandedOut) {
  VfxObject& kept = Spawn(dust);
  SceneObject& parent = NewObject("Parent");
  kept.Owner().SetParent(&parent);
  VfxObject& lost = Spawn(dust);
  lost.Dispose();
  // Returning to the pool has to take the effect away from its parent, or it would be destroyed
  // with it below.
  kept.Dispose();
  engine::Destroy(parent);
  // This one was returned first and would be next in turn, so the pool has to notice that it is
  // gone.
  engine::Destroy(lost.Owner());
  EXPECT_EQ(&Spawn(dust), &kept);
  Run(0.1f);
  EXPECT_TRUE(kept.Owner().ActiveSelf());
}

TEST_F(EffectsTest, AnEffectMayOutliveItsPool) {
  VfxObject& effect = Spawn(dust);
  engine::Destroy(VfxPool::Instance().Owner());
  Run(0.1f);
  // With no pool to return to, the effect is still switched off.
  effect.Dispose();
  EXPECT_FALSE(effect.Owner().ActiveSelf());
  EXPECT_NE(&Spawn(dust), &effect);
}

TEST_F(EffectsTest, ABehaviorPlaysItOnceAfterItsDelay) {
  std::vector<VfxObject*> played;
  engine::RegisterTemplate("Spark", [&]() -> VfxObject& {
    auto& effect = NewObject("Spark").AddComponent<VfxObject>();
    // Keeps the effect from ending by itself while the test looks at it.
    effect.killByTime = false;
    effect.play.Bind([&] { played.push_back(&effect); });
    return effect;
  });
  SceneObject& object = NewObject("Object");
  object.Transform().Position({1, 2, 3});
  auto& behavior = object.AddComponent<KVfxPlayBehavior>();
  {
    engine::LogCapture log;
    behavior.Play();
    EXPECT_EQ(log.Errors("[KVfxPlayBehavior] No vfx prefab /Object"), 1);
  }
  behavior.prefab = engine::Template<VfxObject>("Spark");
  behavior.playDelay = 0.5f;
  behavior.attachToParent = true;
  behavior.Play();
  Run(0.3f);
  // Playing again at 0.3 s moves the start from 0.5 to 0.8 s: nothing at 0.7 s, one effect at 1 s.
  behavior.Play();
  Run(0.4f);
  EXPECT_TRUE(played.empty());
  Run(0.3f);
  ASSERT_EQ(played.size(), 1u);
  EXPECT_EQ(played[0]->Owner().Parent(), &object);
  EXPECT_EQ(played[0]->Transform().Position(), engine::Vector3(1, 2, 3));
  behavior.Play();
  // Disabling the object drops the start that is still waiting.
  object.SetActive(false);
  Run(1);
  EXPECT_EQ(played.size(), 1u);
}

TEST_F(EffectsTest, EventsComeAfterTheirDelay) {
  struct Case {
    bool resetTimer, allowParallelEvents;
    const char* calls;  // one each 0.3 s; '-' disables the object
    const char* expected;
  };
  // Both events take half a second.
  const Case cases[] = {
      {true, false, "aa", "a"},   {true, false, "ab", "b"},   {false, false, "aa", "a"},
      {false, false, "aba", "a"}, {true, true, "aab", "aab"}, {true, true, "aa-", "a"},
      {true, false, "a-", ""},
  };
  for (const Case& tested : cases) {
    SceneObject& object = NewObject("Object");
    auto& behavior = object.AddComponent<KDelayedEventsBehavior>();
    behavior.resetTimer = tested.resetTimer;
    behavior.allowParallelEvents = tested.allowParallelEvents;
    std::string fired;
    for (const char* name : {"a", "b"}) {
      auto& event = behavior.events.emplace_back();
      event.eventName = name;
      event.delay = 0.5f;
      // The name is copied because the loop variable is gone by the time the event fires.
      event.onEvent.Bind([&fired, name] { fired += name; });
    }
    for (const char call : std::string(tested.calls)) {
      call == '-' ? object.SetActive(false) : behavior.Invoke(std::string(1, call));
      Run(0.3f);
    }
    Run(1);
    EXPECT_EQ(fired, tested.expected) << tested.calls << tested.resetTimer;
  }
  engine::LogCapture log;
  NewObject("Gong").AddComponent<KDelayedEventsBehavior>().Invoke("x");
  EXPECT_EQ(log.Errors("[KDelayedEventsBehavior] No event 'x' on /Gong"), 1);
}

TEST_F(EffectsTest, AScenePathIsGivenForDeadObjectsToo) {
  SceneObject& root = NewObject("Pool");
  // The reference stays usable after its object is destroyed, which the last check relies on.
  const engine::Ref<SceneObject> leaf = NewObject("Leaf", &root);
  EXPECT_EQ(GameObjectExtensions::GetScenePath(leaf), "/Pool/Leaf");
  EXPECT_EQ(GameObjectExtensions::GetScenePath(leaf->Transform()), "/Pool/Leaf");
  // Takes the leaf along, as it is a child.
  engine::Destroy(root);
  Run(0.1f);
  EXPECT_EQ(GameObjectExtensions::GetScenePath(leaf), "Cannot extract path from destroyed object");
}

}  // namespace
}  // namespace media
