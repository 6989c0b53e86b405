/*
 * Runs the bootstrap by hand through start, frames, pause, reset and disposal, and checks what ran
 * and in which order. The systems defined here append words to one shared list, which a test
 * empties with Take() and compares with the expected sequence. Build() makes a parent container
 * and a child scope, lets the test add its own systems, and resolves the bootstrap from the scope.
 * A test therefore calls Build() first, then Initialize(), and only then the phases of a frame.
 */
#include "runtime/core/bootstrap.h"

#include <gmock/gmock.h>

#include "engine/application.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/floating_ui_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/input_context.h"
#include "runtime/core/build_setting.h"
#include "runtime/core/game_ecs_installer.h"
#include "runtime/core/input_provider.h"
#include "runtime/core/input_systems.h"
#include "runtime/core/system_category_service.h"
#include "runtime/core/time_provider.h"
#include "runtime/di/container_builder.h"
#include "runtime/ecs/exceptions.h"

namespace {

using testing::ElementsAre;

// A function-local static, so systems made by the container and the test bodies reach the same
// list without passing it around. It outlives a test, which is why Build() clears it.
std::vector<std::string>& Events() {
  static std::vector<std::string> events;
  return events;
}

struct BuildSetting : core::IBuildSetting {
  core::EBuildType BuildType() const override { return core::EBuildType::Debug; }
  core::EStoreType StoreType() const override { return core::EStoreType::Editor; }
};

// Every phase, and an entity that is flagged late in the frame.
struct Recorder : ecs::IInitializeSystem,
                  ecs::IUpdateSystem,
                  ecs::IFixedUpdateSystem,
                  ecs::ILateUpdateSystem,
                  ecs::ICleanupSystem,
                  ecs::ITearDownSystem {
  explicit Recorder(ecs::GameContext& game) : game(game) {}
  void Initialize() override {
    Events().push_back("initialize");
    // Gives LateUpdate something to flag. The entity count then tells whether a frame, a reset or
    // a disposal really removed it.
    game.CreateEntity();
  }
  void Update() override { Events().push_back("update"); }
  void FixedUpdate() override { Events().push_back("fixed"); }
  void LateUpdate() override {
    Events().push_back("late");
    // Only sets the flag. The entity is expected to be gone by the time the bootstrap's own
    // LateUpdate returns.
    for (ecs::GameEntity& entity : game.GetEntities()) entity.IsDestroyed(true);
  }
  void Cleanup() override { Events().push_back("cleanup"); }
  void TearDown() override { Events().push_back("tear down"); }
  ecs::GameContext& game;
};

struct CategorySystem : core::ICategorySystem {
  core::ESystemCategory Category() const override { return core::ESystemCategory::GrantDistrictXp; }
  void Activate() override { Events().push_back("activate"); }
  void Deactivate() override { Events().push_back("deactivate"); }
};

// The velocity never changes, so a zero seen by a test cannot have come from the input.
struct Joystick : core::IInputProvider {
  engine::Vector2 Velocity() const override { return {1, 2}; }
  bool IsPushed() const override { return false; }
  bool IsBlockInput() const override { return false; }
  void IsBlockInput(bool) override {}
};

// Registered in the parent container only. The exact event lists below leave no room for its word,
// so the bootstrap must not run systems inherited from the parent.
struct ParentSystem : ecs::IUpdateSystem {
  void Update() override { Events().push_back("of the parent"); }
};

class BootstrapTest : public testing::Test {
 protected:
  // The lambdas capture the local installer and the install argument by reference, so this relies
  // on Scope() calling them before it returns.
  void Build(std::function<void(di::ContainerBuilder&)> install) {
    Events().clear();
    di::ContainerBuilder project;
    project.AddSingleton<BuildSetting, core::IBuildSetting>();
    project.AddSingleton<ParentSystem, ecs::ISystem>();
    parent = project.Build();
    core::GameEcsInstaller installer([&](di::ContainerBuilder& builder, bool isDebug) {
      EXPECT_TRUE(isDebug);
      install(builder);
    });
    container = parent->Scope([&](auto& builder) { installer.InstallBindings(builder); });
    // Borrowed from the container: the pointer is valid only as long as that container lives, and
    // the next Build() replaces it.
    bootstrap = &container->Resolve<core::Bootstrap>();
  }
  // Hands over the list and leaves an empty one, so a check sees only what happened since the
  // previous one.
  std::vector<std::string> Take() { return std::exchange(Events(), {}); }
  size_t GameEntities() { return container->Resolve<ecs::GameContext>().GetEntities().size(); }

  engine::Application app;
  // Members are destroyed in reverse order, so the scope is released before its parent and the
  // application goes last.
  std::shared_ptr<di::Container> parent, container;
  core::Bootstrap* bootstrap = nullptr;
};

TEST_F(BootstrapTest, RunsPhasesUnlessPaused) {
  Build([](auto& builder) { builder.template AddSingleton<Recorder, ecs::ISystem>(); });
  bootstrap->Initialize();
  // The second call must fail without running the systems again: the list below holds a single
  // "initialize".
  EXPECT_THROW(bootstrap->Initialize(), std::logic_error);
  EXPECT_THAT(Take(), ElementsAre("initialize"));
  const auto frame = [&] {
    bootstrap->FixedUpdate();
    bootstrap->Update();
    bootstrap->LateUpdate();
  };
  bootstrap->Pause(true);
  frame();
  EXPECT_TRUE(Take().empty());
  // The paused LateUpdate never reached the recorder, so the entity from Initialize is still there
  // and not flagged.
  EXPECT_EQ(GameEntities(), 1u);
  bootstrap->Pause(false);
  frame();
  // No separate cleanup call is made by the frame lambda: "cleanup" comes from within the
  // bootstrap's LateUpdate, after all late updates.
  EXPECT_THAT(Take(), ElementsAre("fixed", "update", "late", "cleanup"));
  EXPECT_EQ(GameEntities(), 0u) << "flagged in this frame, gone in this frame";
}

TEST_F(BootstrapTest, ResetStartsOver) {
  Build([](auto& builder) { builder.template AddSingleton<Recorder, ecs::ISystem>(); });
  bootstrap->Initialize();
  auto& game = container->Resolve<ecs::GameContext>();
  // A second entity beside the recorder's own, so a reset that kept old entities would leave more
  // than one.
  game.CreateEntity();
  bootstrap->Pause(true);
  Take();
  bootstrap->Reset();
  EXPECT_THAT(Take(), ElementsAre("tear down", "initialize"));
  EXPECT_EQ(GameEntities(), 1u);
  // Numbering restarts with the reset: the entity made by the second "initialize" took index 0, so
  // this one gets 1.
  EXPECT_EQ(game.CreateEntity().CreationIndex(), 1);
  // The game was paused before Reset(), yet the update runs, so a reset also lifts the pause.
  bootstrap->Update();
  EXPECT_THAT(Take(), ElementsAre("update"));
}

struct BadStart : ecs::IInitializeSystem {
  void Initialize() override { throw std::runtime_error("no player"); }
};

TEST_F(BootstrapTest, AHalfStartedGameDoesNotRun) {
  Build([](auto& builder) {
    builder.template AddSingleton<Recorder, ecs::ISystem>();
    builder.template AddSingleton<BadStart, ecs::ISystem>();
  });
  // The runtime_error thrown by the system reaches the caller as a SystemException.
  EXPECT_THROW(bootstrap->Initialize(), ecs::SystemException);
  Take();
  // Lifting the pause must not be a way to start a game whose initialization failed.
  bootstrap->Pause(false);
  bootstrap->FixedUpdate();
  bootstrap->Update();
  bootstrap->LateUpdate();
  EXPECT_TRUE(Take().empty());
}

TEST_F(BootstrapTest, DisposeEmptiesTheContextsUnlessQuitting) {
  // The order matters: both passes share one application and nothing here undoes Quit(), so the
  // quitting case has to come last.
  for (const bool quitting : {false, true}) {
    Build([](auto& builder) { builder.template AddSingleton<Recorder, ecs::ISystem>(); });
    bootstrap->Initialize();
    auto& game = container->Resolve<ecs::GameContext>();
    Take();
    if (quitting) app.Quit();
    container->Dispose();
    // Without quitting, disposal runs one recorded step and empties the context. When quitting, it
    // does neither, and the recorder's entity stays.
    EXPECT_EQ(game.GetEntities().size(), quitting ? 1u : 0u);
    EXPECT_EQ(Take().size(), quitting ? 0u : 1u);
  }
}

// No system is added by the test, so the removal comes from what the installer itself sets up.
// LateUpdate alone is enough, with no Update before it.
TEST_F(BootstrapTest, FloatingUiEntitiesAreCleanedUpToo) {
  Build([](auto&) {});
  auto& floatingUi = container->Resolve<ecs::FloatingUiContext>();
  bootstrap->Initialize();
  floatingUi.CreateEntity().IsDestroyed(true);
  bootstrap->LateUpdate();
  EXPECT_TRUE(floatingUi.GetEntities().empty());
}

TEST_F(BootstrapTest, CategoriesAreSwitchedTogether) {
  Build([](auto& builder) {
    // Registered under both types because the test needs one object: the bootstrap runs it as a
    // system, and the test resolves it as the service.
    builder.template AddSingleton<core::SystemCategoryService, core::ISystemCategoryService,
                                  ecs::ISystem>();
    builder.template AddSingleton<CategorySystem, ecs::ISystem>();
  });
  auto& service = container->Resolve<core::ISystemCategoryService>();
  // Before Initialize() the call is allowed but reaches no system.
  service.Deactivate(core::ESystemCategory::GrantDistrictXp);
  EXPECT_TRUE(Take().empty());
  bootstrap->Initialize();
  service.Deactivate(core::ESystemCategory::GrantDistrictXp);
  service.Activate(core::ESystemCategory::GrantDistrictXp);
  EXPECT_THAT(Take(), ElementsAre("deactivate", "activate"));
}

TEST_F(BootstrapTest, MoveVelocityLastsOneFrame) {
  Build([](auto& builder) {
    builder.template AddSingleton<Joystick, core::IInputProvider>();
    builder.template AddSingleton<core::InitializeInputSystem, ecs::ISystem>();
    builder.template AddSingleton<core::MoveVelocitySystem, ecs::ISystem>();
  });
  bootstrap->Initialize();
  auto& input = container->Resolve<ecs::InputContext>();
  // The second round shows that the velocity is set afresh after LateUpdate has put it back to
  // zero.
  for (int frame = 0; frame < 2; ++frame) {
    bootstrap->Update();
    EXPECT_EQ(input.SingletonEntity()->MoveVelocity()->Value, (engine::Vector2{1, 2}));
    bootstrap->LateUpdate();
    EXPECT_EQ(input.SingletonEntity()->MoveVelocity()->Value, engine::Vector2());
  }
}

}  // namespace
