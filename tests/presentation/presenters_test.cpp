// Presenters and their entities, also those that come from a pool.
#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/transform.h"
#include "foundation/object_pool.h"
#include "presentation/presenters/object_ep.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/game_systems.h"

namespace presentation {
namespace {

using engine::Ref;
using engine::Vector3;

struct Crate : AObjectEp {};
// Counts its resets, so that a coin returned twice for one use would be noticed.
struct Coin : APoolableGameEp {
  void OnReset() override { ++resets; }
  int resets = 0;
};

// Adds the EntityLink before the presenter, so the link is already on the object when T is added.
template <class T>
T& New() {
  engine::SceneObject& object = engine::NewObject("Thing");
  object.AddComponent<core::EntityLink>();
  return object.AddComponent<T>();
}

struct PresentersTest : testing::Test {
  // Makes any logged error fail the test, so a test that provokes one on purpose has to clear the
  // log before it ends. The check runs before the members are destroyed and doesn't cover errors
  // from their teardown.
  ~PresentersTest() override { EXPECT_EQ(log.Errors(), 0); }

  ecs::GameEntity& NewEntity() {
    ecs::GameEntity& entity = contexts.Game().CreateEntity();
    entity.AddUid(core::Uid(++uid));
    return entity;
  }
  // Gives the presenter a fresh entity that has only a uid, so whatever else is found on it
  // afterwards came from Initialize.
  ecs::GameEntity& Bind(core::EntityPresent& presenter) {
    ecs::GameEntity& entity = NewEntity();
    core::Initialize(presenter, entity, contexts.Game());
    return entity;
  }

  uint32_t uid = 0;
  // Declared ahead of the contexts and the application, so it exists before them and is destroyed
  // after them.
  engine::LogCapture log;
  ecs::Contexts contexts;
  engine::Application app;
};

TEST_F(PresentersTest, StandWhereTheirEntityIs) {
  Crate& crate = New<Crate>();
  crate.Transform().Position({1, 2, 3});
  // The entity has no position yet and takes that of the object. Below it is the other way round:
  // a saved position moves the object.
  ecs::GameEntity& entity = Bind(crate);
  EXPECT_EQ(entity.Position()->Value, Vector3(1, 2, 3));
  EXPECT_EQ(entity.Linkable()->Value, Ref<Crate>(crate));

  Crate& restored = New<Crate>();
  ecs::GameEntity& saved = NewEntity();
  ecs::GameEventSystems events(contexts.Game());
  saved.AddPosition({7, 0, 7});
  core::Initialize(restored, saved, contexts.Game());
  EXPECT_EQ(restored.Transform().Position(), Vector3(7, 0, 7));
  saved.ReplacePosition({8, 0, 8});
  // A replaced position reaches the transform only when the event systems run.
  events.Update();
  EXPECT_EQ(restored.Transform().Position(), Vector3(8, 0, 8));

  // Two things of a level may say that they are the same.
  Crate& second = New<Crate>();
  // The entity already has a presenter. The second one is refused and stays without an entity, the
  // first keeps its link, and one error is logged.
  core::Initialize(second, saved, contexts.Game());
  EXPECT_FALSE(second.Entity());
  EXPECT_EQ(saved.Linkable()->Value, Ref<Crate>(restored));
  EXPECT_EQ(log.Errors("stands for the same thing as"), 1);
  log.Clear();
}

TEST_F(PresentersTest, GoBackToTheirPoolOnceForEachUse) {
  engine::RegisterTemplate("Coin", []() -> Coin& { return New<Coin>(); });
  foundation::ObjectPool<Coin> pool(engine::Template<Coin>("Coin"), 0);

  ecs::GameEventSystems events(contexts.Game());
  const Ref<Coin> coin = pool.Spawn();
  ecs::GameEntity& first = Bind(*coin);
  coin->Dispose();
  // The second call must change nothing: a coin pooled twice could be handed to two users at once.
  coin->Dispose();
  EXPECT_FALSE(first.HasLinkable() || first.HasTransform() || coin->Entity());
  EXPECT_EQ(pool.PooledCount(), 1);
  EXPECT_EQ(coin->resets, 1);

  // Destruction takes effect in a step, so only after one does it show that Dispose kept the
  // object alive.
  app.Step(0.1f);
  ASSERT_TRUE(coin) << "the pool still needs it";
  EXPECT_EQ(pool.Spawn(), coin);
  ecs::GameEntity& second = Bind(*coin);
  // Destroying the entity is enough to send the coin back, without a call to Dispose.
  second.Destroy();
  EXPECT_EQ(pool.PooledCount(), 1);
  EXPECT_FALSE(coin->Entity());

  EXPECT_EQ(pool.Spawn(), coin);
  core::Initialize(*coin, first, contexts.Game());
  // Losing the link ends the use too, and the transform that came with the presenter goes with it.
  first.RemoveLinkable();
  EXPECT_EQ(pool.PooledCount(), 1);
  EXPECT_FALSE(first.HasTransform());

  // The scene may take it away while it is in use.
  EXPECT_EQ(pool.Spawn(), coin);
  core::Initialize(*coin, first, contexts.Game());
  engine::Destroy(coin->Owner());
  app.Step(0.1f);
  EXPECT_FALSE(coin || first.HasLinkable());
  // The entity outlives its coin, so moving it must not reach for the destroyed object. The pool
  // in turn must still be able to supply a coin.
  first.ReplacePosition({1, 0, 0});
  events.Update();
  EXPECT_TRUE(pool.Spawn());
}

}  // namespace
}  // namespace presentation
