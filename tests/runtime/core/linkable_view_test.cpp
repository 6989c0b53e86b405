/*
 * Checks how views are linked to entities, and that each way of ending a link releases the entity
 * and calls the right callbacks in order. Two views, a plain one and one for the UI, log their
 * callbacks into a shared list. The fixture places them on scene objects with a link component,
 * and a context that tracks owners makes retain counts checkable. The last tests cover the helpers
 * around a link: end-of-entity notices, shared hashes and pooled behaviours.
 */
#include "runtime/core/linkable_view.h"

#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/log.h"
#include "runtime/core/entity_behaviour.h"
#include "runtime/core/entity_destruction.h"
#include "runtime/core/entity_hash_holder.h"
#include "runtime/core/linkable_ui_view.h"
#include "tests/runtime/ecs/test_context.h"

namespace {

using ecs::test::TestEntity;
using testing::ElementsAre;

std::vector<std::string>& Events() {
  static std::vector<std::string> events;
  return events;
}

struct View : core::TypedLinkableView<TestEntity> {
  void Subscribe(TestEntity&, engine::SubscriptionSet& unsubscribe) override {
    Events().push_back("subscribe");
    // Logs when the subscription set is disposed, which shows that this comes before the other
    // callbacks.
    unsubscribe.Add(engine::Subscription::Of([] { Events().push_back("dispose"); }));
  }
  void OnUnsubscribe() override { Events().push_back("unsubscribe"); }
  void OnClear() override { Events().push_back("clear"); }
  void OnViewDestroyed() override { Events().push_back("destroyed"); }
};

struct UiView : core::LinkableUiView<engine::Component, TestEntity> {
  void Subscribe(TestEntity&, engine::SubscriptionSet& unsubscribe) override {
    Events().push_back("subscribe");
    unsubscribe.Add(engine::Subscription::Of([] { Events().push_back("dispose"); }));
  }
  // Unlike the plain view's callback, this one takes the entity. It is not called when the entity
  // itself ends, so that case expects only "dispose" and "clear".
  void OnUnsubscribe(TestEntity&) override { Events().push_back("unsubscribe"); }
  void OnClear() override { Events().push_back("clear"); }
  void OnViewDestroyed() override { Events().push_back("destroyed"); }
};

class LinkableViewTest : public testing::Test {
 protected:
  void SetUp() override { Events().clear(); }

  template <class TView>
  TView& NewView(bool active = true) {
    engine::SceneObject& object = engine::NewObject("View");
    // Set before the components are added, so a sleeping view has never been on an active object.
    object.SetActive(active);
    auto& link = object.AddComponent<core::EntityLink>();
    TView& view = object.AddComponent<TView>();
    view.entityLink = link;
    return view;
  }
  std::vector<std::string> Take() { return std::exchange(Events(), {}); }

  engine::Application app;
  ecs::test::TestContext context{0, ecs::RetainCounting::TrackOwners};
};

TEST_F(LinkableViewTest, EveryWayOutOfALink) {
  // An ended entity or an unlink leaves the view usable and finishes with "clear". A destroyed
  // object finishes with "destroyed" instead.
  const struct {
    const char* how;
    bool isUi;
    std::vector<std::string> events;
  } cases[] = {
      {"entity", false, {"dispose", "unsubscribe", "clear"}},
      {"unlink", false, {"dispose", "unsubscribe", "clear"}},
      {"object", false, {"dispose", "unsubscribe", "destroyed"}},
      {"sleeping object", false, {"dispose", "unsubscribe", "destroyed"}},
      {"entity", true, {"dispose", "clear"}},
      {"unlink", true, {"dispose", "unsubscribe", "clear"}},
      {"object", true, {"dispose", "unsubscribe", "destroyed"}},
  };
  for (const auto& [how, isUi, events] : cases) {
    SCOPED_TRACE(how);
    const bool active = how != std::string("sleeping object");
    // The cast gives both branches a common type, since the two views are unrelated classes.
    core::ILinkable& view =
        isUi ? static_cast<core::ILinkable&>(NewView<UiView>(active)) : NewView<View>(active);
    auto& object = dynamic_cast<engine::Component&>(view).Owner();
    TestEntity& entity = context.CreateEntity();
    view.Link(entity);
    // Linking the same entity again changes nothing: one "subscribe" is logged and the entity is
    // not retained once more.
    view.Link(entity);
    EXPECT_THAT(Take(), ElementsAre("subscribe"));
    EXPECT_EQ(entity.RetainCount(), 2);

    if (how == std::string("entity")) {
      entity.Destroy();
      EXPECT_EQ(entity.RetainCount(), 0);
    } else if (how == std::string("unlink")) {
      view.Unlink();
      // The link held one of the two retains. The other one stays until the entity is destroyed.
      EXPECT_EQ(entity.RetainCount(), 1);
    } else {
      engine::Destroy(object);
      app.Step(0.1f);
    }
    EXPECT_EQ(Take(), events);
    // Nothing hangs on to the entity or the view.
    if (entity.IsEnabled()) entity.Destroy();
    // Only in these cases does the view still exist. Unlinking it once more must log nothing, and
    // it must accept a new entity afterwards.
    if (how == std::string("entity") || how == std::string("unlink")) {
      view.Unlink();
      view.Link(context.CreateEntity());
      EXPECT_THAT(Take(), ElementsAre("subscribe"));
      view.Unlink();
    }
    // Drops what the last unlink logged, so the next case starts with an empty list.
    Take();
  }
}

TEST_F(LinkableViewTest, WrongLinks) {
  engine::LogCapture log;
  // Built without NewView(), so it has no link component. Linking then logs an error and
  // subscribes nothing, but does not throw.
  View& unlinkable = engine::NewObject("View").AddComponent<View>();
  unlinkable.Link(context.CreateEntity());
  EXPECT_EQ(log.Errors("[LinkableView] Cannot get EntityLink component."), 1);
  EXPECT_TRUE(Take().empty());

  View& view = NewView<View>();
  // The link component itself is strict about unlinking when nothing is linked, while a view's
  // Unlink() tolerates it.
  EXPECT_THROW(view.entityLink->Unlink(), std::logic_error);
  view.Link(context.CreateEntity());
  // A different entity is refused while the first is still linked, in contrast to repeating the
  // same one.
  EXPECT_THROW(view.Link(context.CreateEntity()), std::logic_error);

  engine::SceneObject& plain = engine::NewObject("Plain");
  // There is no view on this object to unlink when it is destroyed, so the link component reports
  // the leftover link.
  core::Link(plain, context.CreateEntity());
  engine::Destroy(plain);
  app.Step(0.1f);
  EXPECT_TRUE(log.Has("EntityLink got destroyed but is still linked to"));
}

TEST_F(LinkableViewTest, EntitiesTellOfTheirEndUntilDisposed) {
  TestEntity& entity = context.CreateEntity();
  int told = 0;
  auto first = core::OnDestroyEntityAsObservable(entity, [&](ecs::Entity&) { ++told; });
  auto second = core::OnDestroyEntityAsObservable(entity, [&](ecs::Entity&) { ++told; });
  second.Dispose();
  entity.Destroy();
  // Disposing after the entity has ended must be harmless. Only this observer was told, because
  // the second one had left before.
  first.Dispose();
  EXPECT_EQ(told, 1);
}

TEST_F(LinkableViewTest, PartsAnswerWithTheHashOfTheirView) {
  View& view = NewView<View>();
  // The part sits on another scene object and is tied to the view only by the transform set below.
  auto& part = engine::NewObject("Part").AddComponent<core::EntityHashHolder>();
  part.EntityTransform = view.Transform();
  EXPECT_EQ(part.Hash(), view.Hash());
  EXPECT_NE(part.Hash(), NewView<UiView>().Hash());
}

TEST_F(LinkableViewTest, ABehaviourIsNamedAfterItsEntity) {
  core::EntityBehaviour::Pool pool;
  // The object starts without a name, so the name checked below must come from Init().
  auto& behaviour = engine::NewObject("").AddComponent<core::EntityBehaviour>();
  TestEntity& entity = context.CreateEntity();
  behaviour.Init(context, entity, pool);
  EXPECT_EQ(behaviour.Owner().Name(), entity.ToString());
  entity.Destroy();
  // When its entity ends, the behaviour is switched off and put into the pool given to Init(), not
  // destroyed.
  EXPECT_FALSE(behaviour.Owner().ActiveSelf());
  EXPECT_EQ(pool.size(), 1u);
}

}  // namespace
