/*
 * Checks how containers follow the life of an application and its scenes. A project scope makes
 * the root container, and scene scopes make containers below it from the installers they find. The
 * application's steps then drive the services, and unloading or quitting disposes them. Services
 * and views write to a shared event list, so the tests can compare order across containers and
 * scene objects.
 */
#include "runtime/di/scope.h"

#include <gmock/gmock.h>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "runtime/di/scene_containers.h"
#include "runtime/di/scene_injection.h"

namespace {

using di::Container;
using di::ContainerBuilder;
using engine::SceneObject;
using testing::ElementsAre;

std::vector<std::string>& Events() {
  static std::vector<std::string> events;
  return events;
}

// Implements the whole set of driven interfaces and logs under its name, so one list shows which
// service was called and when.
struct Driven : di::IInitializable,
                di::IUpdatable,
                di::ILateUpdatable,
                di::IFixedUpdatable,
                di::IDisposable {
  explicit Driven(std::string name) : name(std::move(name)) {}
  ~Driven() override { Add("free"); }
  void Initialize() override { Add("initialize"); }
  void Update() override { Add("update"); }
  void LateUpdate() override { Add("late"); }
  // Logs nothing, so the expected lists do not depend on how many fixed steps a frame holds.
  void FixedUpdate() override {}
  void Dispose() override { Add("dispose"); }
  void Add(std::string what) { Events().push_back(name + " " + what); }
  std::string name;
};
struct ProjectService : Driven {
  ProjectService() : Driven("project") {}
};
struct SceneService : Driven {
  SceneService() : Driven("scene") {}
};
struct LazyService : Driven {
  LazyService() : Driven("lazy") {}
};

// Touches its services until it is freed, as views do.
struct View : engine::Component, di::IInjectable {
  // Uses the service while the view is being destroyed, which is valid only if services are freed
  // after the scene objects.
  ~View() override {
    if (service) service->Add("still there");
  }
  void InjectMembers(Container& container) override {
    service = &container.Resolve<SceneService>();
  }
  SceneService* service = nullptr;
};

// Carries its bindings as a function, so a scene or template can state them where it is put
// together.
struct Install : engine::Component, di::IInstaller {
  explicit Install(std::function<void(ContainerBuilder&)> install) : install(std::move(install)) {}
  void InstallBindings(ContainerBuilder& builder) override { install(builder); }
  std::function<void(ContainerBuilder&)> install;
};

class ScopeTest : public testing::Test {
 protected:
  void SetUp() override {
    Events().clear();
    engine::RegisterTemplate("ProjectScope", []() -> SceneObject& {
      SceneObject& object = engine::NewObject("ProjectScope");
      object.AddComponent<di::ProjectScope>();
      object.AddComponent<Install>([](auto& b) { b.template AddSingleton<ProjectService>(); });
      return object;
    });
    engine::RegisterTemplate("SleepingScope", []() -> SceneObject& {
      SceneObject& object = engine::NewObject("SleepingScope");
      object.AddComponent<di::ProjectScope>();
      // Makes this candidate inactive. It comes first in the list given to CreateProjectContainer,
      // yet ProjectService is bound only by the second one, so it must be passed over.
      object.SetActive(false);
      return object;
    });
    engine::RegisterScene("Yard", [] {
      SceneObject& object = engine::NewObject("Scope");
      object.AddComponent<di::SceneScope>();
      // The installer sits on a child of the scope, which has to look below its own object to find
      // it.
      SceneObject& child = engine::NewObject("Installer", &object);
      child.AddComponent<Install>([](auto& b) {
        b.template AddSingleton<SceneService>();
        b.template AddSingleton<LazyService>();
      });
    });
    di::CreateProjectContainer({engine::Template<di::ProjectScope>("SleepingScope"),
                                engine::Template<di::ProjectScope>("ProjectScope")});
  }

  // Loading takes several frames, so the application is stepped until it is done. Events of those
  // frames are cleared, and a test starts with an empty list.
  engine::Scene& Load(const std::string& name) {
    const auto loading = engine::LoadScene(name, engine::SceneLoadMode::Additive);
    while (!loading->IsDone()) app.Step(0.001f);
    Events().clear();
    return *engine::FindScene(name);
  }
  engine::Scene& LoadYard() { return Load("Yard"); }

  // Being a member, the application exists before SetUp registers templates and outlives the test
  // body.
  engine::Application app;
};

TEST_F(ScopeTest, ServicesAreDrivenByTheScopeThatMadeThem) {
  engine::Scene& yard = LoadYard();
  Container& container = di::GetSceneContainer(yard);
  EXPECT_EQ(container.Parent().get(), &di::ProjectContainer());
  container.Resolve<SceneService>();
  container.Resolve<ProjectService>();
  // Both were asked for through the scene's container, but ProjectService is made and driven by
  // its parent.
  EXPECT_THAT(Events(), ElementsAre("scene initialize", "project initialize"))
      << "services made after the first frame are initialized at once";
  Events().clear();
  app.Step(0.001f);
  // Updates run from the project down to the scene, although the scene's service was made first.
  // Late updates begin only after both updates.
  EXPECT_THAT(Events(),
              ElementsAre("project update", "scene update", "project late", "scene late"));
}

TEST_F(ScopeTest, ServicesMadeBeforeTheFirstFrameWaitForIt) {
  di::ProjectContainer().Resolve<ProjectService>();
  // No step has been taken yet, so Initialize is held back until the first one, where it still
  // comes before Update.
  EXPECT_TRUE(Events().empty());
  app.Step(0.001f);
  EXPECT_THAT(Events(), ElementsAre("project initialize", "project update", "project late"));
}

TEST_F(ScopeTest, UnloadingDisposesAtOnceAndFreesAfterTheObjects) {
  engine::Scene& yard = LoadYard();
  Container& container = di::GetSceneContainer(yard);
  container.Resolve<ProjectService>();
  // New objects go to the active scene, so the view must be created after this to be unloaded with
  // the yard.
  engine::ActiveScene(yard);
  engine::NewObject("View").AddComponent<View>();
  di::SelfInject(*yard.FindComponent<View>());
  // Resolved after SceneService, which the view's injection has made, and therefore disposed
  // before it.
  container.Resolve<LazyService>();
  Events().clear();
  engine::UnloadScene(yard);
  // In one step the services are disposed, the view is destroyed while its disposed service still
  // exists, and then the services are freed. The project's service is not touched and gets its
  // update in the same step.
  app.Step(0.001f);
  EXPECT_THAT(Events(), ElementsAre("lazy dispose", "scene dispose", "scene still there",
                                    "lazy free", "scene free", "project update", "project late"));
}

TEST_F(ScopeTest, QuittingDisposesTheWholeTree) {
  engine::Scene& yard = LoadYard();
  di::GetSceneContainer(yard).Resolve<ProjectService>();
  engine::ActiveScene(yard);
  di::SelfInject(engine::NewObject("View").AddComponent<View>());
  Events().clear();
  app.Quit();
  // Disposal runs from the scene up to the project, then the objects go, and only then are
  // services freed in the same order.
  EXPECT_THAT(Events(), ElementsAre("scene dispose", "project dispose", "scene still there",
                                    "scene free", "project free"));
  EXPECT_THROW(di::ProjectContainer(), std::logic_error);
}

TEST_F(ScopeTest, LevelsCanStandBelowAnotherScene) {
  Container& game = di::GetSceneContainer(LoadYard());
  engine::RegisterScene("Level", [] {
    SceneObject& scope = engine::NewObject("Scope");
    scope.AddComponent<di::SceneScope>();
    scope.AddComponent<Install>([](auto&) {});
    // An inactive scope does not build its container on loading, which leaves time to choose
    // another parent.
    scope.SetActive(false);
  });
  engine::Scene& level = Load("Level");
  EXPECT_THROW(di::GetSceneContainer(level), std::out_of_range);
  di::OverrideSceneParentContainer(level, game);
  // The parent can be set once; a second attempt is refused even with the same container.
  EXPECT_THROW(di::OverrideSceneParentContainer(level, game), std::logic_error);
  // Activating the scope builds the container below the parent chosen above.
  level.Roots().front()->SetActive(true);
  EXPECT_EQ(di::GetSceneContainer(level).Parent().get(), &game);

  // The parent's scene goes first: the level's container is disposed with it, and once more later.
  engine::UnloadScene(*engine::FindScene("Yard"));
  app.Step(0.001f);
  // Disposal reached the level through its parent, but the scene is still loaded, so its container
  // can still be looked up.
  EXPECT_TRUE(di::GetSceneContainer(level).IsDisposed());
  // Unloading disposes the container a second time, which must do no harm.
  engine::UnloadScene(level);
  app.Step(0.001f);
}

TEST_F(ScopeTest, CopiesOfTemplatesGetTheirServices) {
  Container& container = di::GetSceneContainer(LoadYard());
  engine::RegisterTemplate("Family", []() -> SceneObject& {
    SceneObject& parent = engine::NewObject("Parent");
    parent.AddComponent<View>();
    SceneObject& child = engine::NewObject("Child", &parent);
    child.AddComponent<View>();
    // The child is inactive, so recursive injection has to reach sleeping objects as well.
    child.SetActive(false);
    return parent;
  });
  const engine::Template<View> source("Family");
  const View& shallow = di::InstantiateTemplate(container, source);
  EXPECT_TRUE(shallow.service);
  // The default strategy injects the copied object itself and leaves its children alone.
  EXPECT_FALSE(shallow.Owner().Child(0).GetComponent<View>()->service);
  const View& deep =
      di::InstantiateTemplate(container, source, {}, di::InjectionStrategy::Recursive);
  EXPECT_TRUE(deep.Owner().Child(0).GetComponent<View>()->service);
}

}  // namespace
