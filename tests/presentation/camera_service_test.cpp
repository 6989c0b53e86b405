// What the camera shows, and when its callers hear of it.
#include "presentation/camera/camera_service.h"

#include <gmock/gmock.h>
#include <limits>

#include "config/camera_prefabs_base.h"
#include "engine/application.h"
#include "engine/transform.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "tests/ui/fakes.h"
#include "world/camera/camera_action.h"

namespace presentation {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using world::CameraOperation;
using Operation = std::shared_ptr<CameraOperation>;

// The tests set isPushed to steer. The service writes isBlocked, and the tests read it back to see
// whether a look holds the input.
struct InputProvider : core::IInputProvider {
  engine::Vector2 Velocity() const override { return {}; }
  bool IsPushed() const override { return isPushed; }
  bool IsBlockInput() const override { return isBlocked; }
  void IsBlockInput(bool block) override { isBlocked = block; }
  bool isBlocked = false, isPushed = false;
};

struct CameraServiceTest : testing::Test {
  // The service is handed its parts while they are still empty; prefabs, brain and player follow
  // in the body. So its first call is ResetPlayerCamera below, when the player entity has its
  // transform.
  CameraServiceTest() : service(contexts.Game(), cameras, brainHolder, input, windows, messages) {
    for (const char* name : {"player", "preview", "focus"}) {
      // An instance carries the name of its template, which is how Shown tells the cameras apart.
      engine::RegisterTemplate(name, [name]() -> engine::VirtualCamera& {
        return engine::NewObject(name).AddComponent<engine::VirtualCamera>();
      });
      cameras.cameraById.Add(name, engine::Template<engine::VirtualCamera>(name));
    }
    cameras.settings = {"player", "preview", "focus"};
    brain = engine::NewObject("Camera").AddComponent<engine::CameraBrain>();
    // Longer than two frames of 0.1 and shorter than three, so a look is still on its way after
    // Frames(2).
    brain->BlendSeconds(0.25f);
    brainHolder.Value(brain);

    player = engine::NewObject("Player").Transform();
    thing = engine::NewObject("Thing").Transform();
    ecs::GameEntity& entity = contexts.Game().CreateEntity();
    entity.IsPlayer(true);
    entity.AddTransform(player);
    service.ResetPlayerCamera();
    Frames(1);
  }

  void Frames(int count) {
    for (int i = 0; i < count; ++i) {
      // Time goes first, then the service makes its choice, and the brain comes last so that it
      // shows this choice in the same frame.
      app.Step(0.1f);
      service.Update();
      brain->ManualUpdate();
    }
  }
  Operation Watched(const std::string& name, const Operation& operation) {
    // The handler keeps its own copy of the text, as the name passed in may be gone when the
    // signal fires.
    const auto note = [&](engine::Signal<>& signal, const char* what) {
      (void)signal.Subscribe([this, text = name + what] { heard.push_back(text); });
    };
    note(operation->Focus(), " focus");
    note(operation->Interrupted(), " interrupted");
    note(operation->Complete(), " complete");
    note(operation->Disposed(), " disposed");
    return operation;
  }
  Operation Preview(const std::string& name, float duration) {
    return Watched(name, service.CreatePreview(thing, duration, ""));
  }
  // Empties the list as well, so a check sees just what came since the one before.
  std::vector<std::string> Heard() { return std::exchange(heard, {}); }
  std::string Shown() const { return brain->ActiveVirtualCamera()->Owner().Name(); }

  ecs::Contexts contexts;
  engine::Application app;
  config::CameraPrefabsBase cameras;
  foundation::CameraBrainHolder brainHolder;
  InputProvider input;
  // The looks below wait behind shop but not behind hint; the flag is what sets the two apart.
  ui::FakeWindow shop{true}, hint{false};
  ui::FakeWindows windows;
  ui::FakeProjectWindows messages;
  CameraService service;
  engine::Ref<engine::CameraBrain> brain;
  engine::Ref<engine::Transform> player, thing;
  std::vector<std::string> heard;
};

TEST_F(CameraServiceTest, PreviewGoesThereStaysAndReturns) {
  EXPECT_EQ(Shown(), "player");
  const Operation preview = Preview("A", 1);
  EXPECT_FALSE(input.isBlocked);
  Frames(2);
  EXPECT_TRUE(input.isBlocked);
  EXPECT_EQ(Shown(), "preview");
  EXPECT_EQ(brain->ActiveVirtualCamera()->Follow(), thing);
  EXPECT_THAT(Heard(), IsEmpty()) << "still on its way";
  Frames(5);
  EXPECT_THAT(Heard(), ElementsAre("A focus"));
  Frames(10);
  EXPECT_THAT(Heard(), ElementsAre("A complete"));
  // Complete ends the stay, not the look. The input stays blocked on the way back, until the
  // operation is disposed.
  EXPECT_TRUE(preview->IsCompleted() && input.isBlocked);
  Frames(5);
  EXPECT_THAT(Heard(), ElementsAre("A disposed"));
  EXPECT_FALSE(input.isBlocked);
  EXPECT_EQ(Shown(), "player");
  EXPECT_EQ(brain->ActiveVirtualCamera()->Follow(), player);
}

TEST_F(CameraServiceTest, OperationsTakeTurns) {
  Preview("A", 0);
  Preview("B", 0);
  // No look is chosen before the first Update, so a priority set after creation still counts: C
  // goes first, then A and B in the order they were made.
  Preview("C", 0)->Priority = world::CameraVariables::PRIORITY_HIGH;
  const Operation dropped = Preview("D", 0);
  Frames(1);
  // D is still waiting, so ending it must take neither the shared camera nor the input block from
  // C.
  dropped->Dispose();  // uses the camera that now shows C
  EXPECT_TRUE(input.isBlocked);
  Frames(40);
  EXPECT_THAT(Heard(),
              ElementsAre("D disposed", "C complete", "C focus", "C disposed", "A complete",
                          "A focus", "A disposed", "B complete", "B focus", "B disposed"));
  EXPECT_FALSE(input.isBlocked);
}

TEST_F(CameraServiceTest, GoesStraightFromOneLookToTheNext) {
  const Operation first = Preview("A", 0.1f);
  const Operation second = Watched("B", service.CreatePreview(thing, 0.1f, "focus"));
  // Bounded at 4 seconds, so a look that doesn't end fails the check after the loop instead of
  // hanging. Once B is complete the way back to the player is allowed, and the inner checks stop.
  for (int i = 0; i < 40 && !second->IsDisposed(); ++i) {
    Frames(1);
    if (!second->IsCompleted()) {
      EXPECT_NE(Shown(), "player");
      EXPECT_TRUE(input.isBlocked);
    }
  }
  EXPECT_THAT(Heard(), ElementsAre("A focus", "A complete", "A disposed", "B focus", "B complete",
                                   "B disposed"));
  EXPECT_EQ(Shown(), "player");
}

TEST_F(CameraServiceTest, LooksEndWhenThePlayerSteers) {
  Preview("A", 10);
  Frames(5);
  EXPECT_TRUE(input.isBlocked);
  // Steering cuts the 10 seconds short. Complete and disposed both come in this one frame, without
  // waiting for the blend back.
  input.isPushed = true;
  Frames(1);
  EXPECT_FALSE(input.isBlocked);
  EXPECT_EQ(Shown(), "player");
  EXPECT_THAT(Heard(), ElementsAre("A focus", "A complete", "A disposed"));

  // One waits until he rests, but not for long.
  Preview("B", 0);
  Frames(10);
  EXPECT_EQ(Shown(), "player");
  input.isPushed = false;
  Frames(2);
  EXPECT_EQ(Shown(), "preview");
  input.isPushed = true;
  Frames(1);
  Heard();
  // Created while he steers, it runs out of patience within these 3 seconds and ends without a
  // focus signal. A caller that must hear of the end can't rely on focus.
  Preview("C", 0);
  Frames(30);
  EXPECT_THAT(Heard(), ElementsAre("C complete", "C disposed"));

  // What a window shows stays.
  service.CreateFocusOn(thing, "");
  Frames(5);
  EXPECT_EQ(Shown(), "focus");
}

TEST_F(CameraServiceTest, LooksWaitUntilTheWorldCanBeSeen) {
  windows.opened = {&hint, &shop};
  const Operation look = Preview("A", 1);
  input.isPushed = true;  // by a second thumb
  // 5 seconds of steering, more than the 3 within which a look gives up in the test above.
  // Patience isn't used up while the shop hides the world.
  Frames(50);
  input.isPushed = false;
  EXPECT_THAT(Heard(), IsEmpty());
  EXPECT_EQ(Shown(), "player");
  // What a window shows itself doesn't wait.
  const Operation slot = service.CreateFocusOn(thing, "");
  Frames(5);
  EXPECT_EQ(Shown(), "focus");
  slot->Dispose();
  windows.opened = {&hint};
  Frames(5);
  EXPECT_EQ(Shown(), "preview");
  EXPECT_THAT(Heard(), ElementsAre("A focus"));

  // One that is opened meanwhile only delays it.
  windows.opened = {&hint, &shop};
  // Interrupted isn't the end: camera and input go back to the player, and after the shop closes
  // the look is shown again, so focus is heard a second time.
  Frames(20);
  EXPECT_FALSE(input.isBlocked);
  EXPECT_EQ(Shown(), "player");
  EXPECT_THAT(Heard(), ElementsAre("A interrupted"));
  windows.opened = {&hint};
  Frames(20);
  EXPECT_THAT(Heard(), ElementsAre("A focus", "A complete", "A disposed"));

  // What has been seen is over.
  Preview("B", 0);
  Frames(5);
  EXPECT_THAT(Heard(), ElementsAre("B complete", "B focus"));
  // B has already completed, so there is nothing to come back for and it is disposed, not
  // interrupted.
  windows.opened = {&shop};
  Frames(1);
  EXPECT_THAT(Heard(), ElementsAre("B disposed"));
}

TEST_F(CameraServiceTest, SomeLooksWaitForAsLongAsThePlayerSteers) {
  input.isPushed = true;
  Preview("A", 0)->Patience = std::numeric_limits<float>::infinity();
  // 100 seconds of steering, far beyond the point where a look with the usual patience gives up.
  Frames(1000);
  EXPECT_THAT(Heard(), IsEmpty());
  input.isPushed = false;
  Frames(5);
  EXPECT_THAT(Heard(), ElementsAre("A complete", "A focus"));
}

TEST_F(CameraServiceTest, FocusLastsUntilItsOwnerEndsIt) {
  const Operation focus = Watched("A", service.CreateFocusOn(thing, ""));
  Frames(50);
  EXPECT_THAT(Heard(), ElementsAre("A focus"));
  EXPECT_EQ(Shown(), "focus");
  // Disposed is heard at once, without a frame, and once for two calls. No complete is signalled,
  // though IsCompleted turns true. The camera itself changes with the next frame.
  focus->Dispose();
  focus->Dispose();
  EXPECT_THAT(Heard(), ElementsAre("A disposed"));
  EXPECT_TRUE(focus->IsCompleted());
  Frames(1);
  EXPECT_EQ(Shown(), "player");
}

TEST_F(CameraServiceTest, EndedFromItsOwnCallbackItTouchesNothingMore) {
  const Operation first = Preview("A", 0.1f);
  (void)first->Complete().Subscribe([&] { first->Dispose(); });
  // By the time B is shown, A has ended inside its own complete signal. Whatever is still done for
  // A after that callback must leave the camera and the input block to B.
  const Operation second = Watched("B", service.CreateFocusOn(thing, ""));
  Frames(50);
  EXPECT_TRUE(input.isBlocked);
  EXPECT_EQ(Shown(), "focus");
  // Ends what is still running and gives the input back, without needing another Update.
  service.Dispose();
  EXPECT_TRUE(second->IsDisposed());
  EXPECT_FALSE(input.isBlocked);
}

TEST_F(CameraServiceTest, ObjectsOfTheLevelSayWhatTheyWantShown) {
  world::CameraAction action;
  action.target = thing;
  action.cameraId = "focus";
  action.preview.duration = 0.1f;
  action.view = std::make_shared<world::CameraActionCv>();
  action.view->onFocus.Bind([&] { heard.push_back("focus"); });
  action.view->onComplete.Bind([&] { heard.push_back("complete"); });
  action.view->onDisposed.Bind([&] { heard.push_back("disposed"); });
  service.CreateAction(action);
  Frames(20);
  EXPECT_THAT(Heard(), ElementsAre("focus", "complete", "disposed"));

  // A value with no known operation throws instead of falling back to some default look.
  action.operation = world::ECameraOperation(7);
  EXPECT_THROW(service.CreateAction(action), std::out_of_range);
}

TEST_F(CameraServiceTest, PlayerCameraCanBeReplaced) {
  service.SetPlayerCamera("focus");
  Frames(1);
  EXPECT_EQ(Shown(), "focus");
  // Setting the camera that is already in use must leave it following the player, with its
  // priority still at 10.
  service.SetPlayerCamera("focus");
  EXPECT_EQ(brain->ActiveVirtualCamera()->Follow(), player);
  EXPECT_EQ(brain->ActiveVirtualCamera()->Priority(), 10);
  service.ResetPlayerCamera();
  Frames(1);
  EXPECT_EQ(Shown(), "player");
}

}  // namespace
}  // namespace presentation
