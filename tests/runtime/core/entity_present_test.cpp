/*
 * Checks how a presenter is bound to an entity, and what happens to both when either one ends. The
 * view, the values and the behavior defined here log their callbacks into one shared list, so a
 * test can compare the whole order. The fixture builds a scene object with its link and presenter,
 * and the tests bind it with core::Initialize. Destroyed objects go away only in app.Step(), so
 * tests step the application before looking at the result.
 */
#include "runtime/core/entity_present.h"

#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/log.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/entity_view.h"

namespace {
std::vector<std::string>& Events() {
  static std::vector<std::string> events;
  return events;
}
// Declared ahead because FactoryValues names the view as a template argument, while the view's
// body needs the finished values to read their speed.
class FactoryView;
}  // namespace

namespace world {
class FactoryValues : public core::CpViewHolder<FactoryView>, public di::IInitializable {
 public:
  void Initialize() override { Events().push_back("values"); }
  int speed = 3;
};
class IncomePointValues {};
class LockedVisualValues {};
}  // namespace world

namespace {

using testing::ElementsAre;

class FactoryView : public core::GameCpView<ecs::FactoryComponent> {
  void OnAwake() override { Events().push_back("awake"); }
  void OnSubscribe(ecs::GameEntity&) override {
    Events().push_back("view " + std::to_string(Value().speed));
  }
  void OnUnsubscribe() override { Events().push_back("view ends"); }
};

struct Behavior : core::IViewBehavior, di::IDisposable {
  void Initialize(engine::SceneObject& object) override { Events().push_back(object.Name()); }
  void Dispose() override { Events().push_back("behavior ends"); }
};

// Each part receives the presenter it belongs to. The one built with false must leave its
// component off the entity, which OnSubscribe checks.
struct Present : core::EntityPresent {
  core::CpInit<ecs::IncomePointComponent> disabled{*this, false};
  core::CpInit<ecs::FactoryComponent> factory{*this};
  core::CpInit<ecs::LockedVisualComponent> last{*this};
  core::ViewBehavior<Behavior> behavior{*this};

  // Called before the parts have added their components, so the factory is not there yet.
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet&) override {
    EXPECT_FALSE(entity.HasFactory());
  }
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet&) override {
    // By now every enabled part has added its component, including the one declared last. The
    // presenter counts as configured only after this callback.
    EXPECT_TRUE(entity.HasFactory() && entity.HasLockedVisual() && !entity.HasIncomePoint());
    EXPECT_FALSE(IsConfigured());
  }
};

class EntityPresentTest : public testing::Test {
 protected:
  void SetUp() override { Events().clear(); }
  // The link is added before the presenter. Values and view are new for each presenter, so two of
  // them never share state.
  Present& NewPresent(const std::string& name = "Present") {
    engine::SceneObject& object = engine::NewObject(name);
    object.AddComponent<core::EntityLink>();
    Present& present = object.AddComponent<Present>();
    present.factory.values = std::make_shared<world::FactoryValues>();
    present.factory.values->view = std::make_shared<FactoryView>();
    return present;
  }
  ecs::GameEntity& NewEntity(uint32_t uid) {
    ecs::GameEntity& entity = contexts.Game().CreateEntity();
    entity.AddUid(core::Uid(uid));
    return entity;
  }
  std::vector<std::string> Take() { return std::exchange(Events(), {}); }

  ecs::Contexts contexts;
  engine::Application app;
};

TEST_F(EntityPresentTest, CanBeBoundAgainWhenItOutlivesItsEntity) {
  Present& present = NewPresent();
  // Without this the scene object would go with its entity, as the next test shows, and could not
  // be bound again.
  present.autoDestroy = false;
  ecs::GameEntity& entity = NewEntity(1);
  core::Initialize(present, entity, contexts.Game());
  // "awake" and the object's name belong to the first binding only. The rebinding below logs just
  // "values" and "view 3".
  EXPECT_THAT(Take(), ElementsAre("awake", "Present", "values", "view 3"));
  EXPECT_TRUE(present.IsConfigured());
  EXPECT_EQ(present.GetBehavior<Behavior>(), &present.behavior);

  entity.Destroy();
  EXPECT_THAT(Take(), ElementsAre("view ends"));
  EXPECT_FALSE(present.Entity() || present.IsConfigured());
  app.Step(0.1f);
  core::Initialize(present, NewEntity(2), contexts.Game());
  EXPECT_THAT(Take(), ElementsAre("values", "view 3"));

  present.Entity()->RemoveFactory();
  EXPECT_THAT(Take(), ElementsAre("view ends")) << "a view ends with its component";
  engine::Destroy(present.Owner());
  app.Step(0.1f);
  // The view already ended with its component, so destroying the object ends only the behavior and
  // does not report the view twice.
  EXPECT_THAT(Take(), ElementsAre("behavior ends"));
}

TEST_F(EntityPresentTest, GoesWithItsEntity) {
  const engine::Ref<Present> present(NewPresent());
  ecs::GameEntity& entity = NewEntity(1);
  core::Initialize(*present, entity, contexts.Game());
  entity.Destroy();
  // Destruction is deferred: the reference still holds after the entity has ended, and turns empty
  // in the next step.
  EXPECT_TRUE(present);
  app.Step(0.1f);
  EXPECT_FALSE(present);
}

TEST_F(EntityPresentTest, OwnedPresentersGetEntitiesOfTheirOwn) {
  Present& parent = NewPresent();
  Present& child = NewPresent("Child");
  Present& gone = NewPresent("Gone");
  // One entry is destroyed before the binding and one is null. Both must be skipped, which leaves
  // two entities: the parent's and the child's.
  parent.ownedPresents = {gone, nullptr, child};
  engine::Destroy(gone.Owner());
  app.Step(0.1f);
  // As the game does for every new entity.
  uint32_t uid = 10;
  // The presenters create their entities themselves here, so NewEntity() cannot supply the uid.
  // The child's owner is stored as the parent's uid, so that uid is needed.
  const ecs::ContextEntityChanged addUid = [&](ecs::ContextBase&, ecs::Entity& entity) {
    static_cast<ecs::GameEntity&>(entity).AddUid(core::Uid(uid++));
  };
  contexts.Game().OnEntityCreated().AddListener(addUid);
  ecs::GameEntity& entity = core::Initialize(parent, contexts.Game());
  ASSERT_TRUE(child.Entity());
  EXPECT_EQ(child.Entity()->Owner()->Uid, entity.Uid()->Value);
  EXPECT_EQ(contexts.Game().GetEntities().size(), 2u);
  EXPECT_THAT(parent.FindPresents<Present>(), ElementsAre(&child));
}

struct PlainView : core::EntityView {};

TEST_F(EntityPresentTest, AnEntityViewTakesItsEntityAlong) {
  engine::SceneObject& object = engine::NewObject("View");
  object.AddComponent<core::EntityLink>();
  ecs::GameEntity& entity = NewEntity(1);
  object.AddComponent<PlainView>().Link(entity);
  engine::Destroy(object);
  app.Step(0.1f);
  // The entity is only flagged, not removed, so it can still be read here.
  EXPECT_TRUE(entity.IsDestroyed());
}

}  // namespace
