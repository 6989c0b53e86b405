// The tutorials of the yard, led through by a player who knows nothing and presses what the finger
// points at, and by players who do anything else.
#include <functional>
#include <gmock/gmock.h>

#include "combat/weapons/weapon_operations.h"
#include "config/design_text.h"
#include "config/missions_base.h"
#include "economy/crafting/crafting.h"
#include "economy/currency_service.h"
#include "engine/application.h"
#include "engine/input_file.h"
#include "engine/log.h"
#include "engine/navigation.h"
#include "engine/scene.h"
#include "engine/ui/button.h"
#include "engine/ui/rect_transform.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/core/bootstrap.h"
#include "runtime/core/input_provider.h"
#include "runtime/di/container.h"
#include "runtime/di/scene_containers.h"
#include "tests/engine/temporary_folder.h"
#include "tests/shell/start_game.h"
#include "ui/crafting/craft_window.h"
#include "ui/decor/decor_ui_view.h"
#include "ui/decor/decor_window.h"
#include "ui/game/game_window_controller.h"
#include "ui/missions/mission_view_controller.h"
#include "ui/tutorials/joystick_tutorial_controller.h"
#include "ui/tutorials/tutorial_window.h"
#include "ui/widgets/hurried_timer.h"

namespace {

using config::ETutorialId;
using config::IdNamed;
using engine::Vector3;

// One run of the game on a data folder, so a second Yard on the same folder continues what the
// first one saved. The destructor turns each logged error or exception into a test failure, so a
// test can fail here although its own expectations hold.
struct Yard {
  explicit Yard(const TemporaryFolder& folder) : app({.dataFolder = folder.path}) {
    StartGameIn("Yard");
    // Waits for both the logged start and the end of the splash scene, for at most 600 steps of
    // 0.05, which is 30 seconds of game time.
    for (int i = 0; i < 600 && !(log.Has("game_start") && !engine::FindScene("Splash")); ++i) {
      Run(0.05f);
    }
    Run(1);
  }
  ~Yard() {
    for (const engine::LogMessage& line : log.Messages()) {
      EXPECT_NE(line.type, engine::LogType::Error) << line.message;
      EXPECT_NE(line.type, engine::LogType::Exception) << line.message;
    }
    app.Quit();
  }

  void Run(float seconds) {
    // Compares with 0.001 instead of 0 because repeated subtraction of 0.05 leaves a rounding
    // remainder that would cost an extra step. Run(1) makes 20 steps.
    for (; seconds > 0.001f; seconds -= 0.05f) app.Step(0.05f);
  }
  template <class T>
  T& Get() {
    // Looks up the scene and its container anew on each call and keeps neither, so it can be used
    // again after Bootstrap::Reset. The scene "Game" has to be loaded, as the result is
    // dereferenced unchecked.
    return di::GetSceneContainer(*engine::FindScene("Game")).Resolve<T>();
  }
  ecs::Contexts& Contexts() { return Get<ecs::Contexts>(); }
  ecs::MissionContext& Missions() { return Contexts().Mission(); }
  ecs::MissionEntity& Mission() { return *Missions().CurrentEntity(); }
  // The name must belong to an entity that exists in the current game, because the lookup result
  // is dereferenced at once.
  ecs::GameEntity& Thing(const char* name) {
    return *GetEntityWithPrimaryGlobalId(Contexts().Game(), IdNamed(name));
  }

  void Stand(const char* name) {
    // One unit off along z, so that he stands before the thing and not in its middle.
    const Vector3 place = Thing(name).Transform()->Value->Position();
    Contexts().Game().PlayerEntity()->NavMeshAgent()->Value->Warp(place - Vector3{0, 0, 1});
  }
  // Returns the first mission of the yard with this tutorial. The search ends at the first index
  // without data and throws with the tutorial's name, so a tutorial missing from the design fails
  // its test instead of looping on.
  int MissionWith(ETutorialId tutorial) {
    const auto& missions = Get<config::IMissionsBase>();
    for (int index = 0;; ++index) {
      const config::MissionVo* mission = missions.TryGetDataByIndex("Yard", index);
      if (!mission) throw std::out_of_range(engine::ToText(tutorial));
      if (mission->tutorialId == tutorial) return index;
    }
  }
  // As if the one before were done.
  void Begin(int mission) {
    // The mission is not set directly: its predecessor is made current and complete, and the game
    // itself moves on during the two seconds. For mission 5 the index becomes 4 first. Mission 0
    // has no predecessor and must not be passed.
    Mission().ReplaceIndex(mission - 1);
    Mission().IsComplete(true);
    Run(2);
  }

  bool SeesFinger() { return Get<ui::TutorialView>().rootFinger->Owner().ActiveInHierarchy(); }
  void Press(const engine::Component& place) {
    // Taps the middle of the element through played input, as a player would, instead of calling
    // the button's handler.
    const Vector3 at = engine::RectOf(place).WorldBounds().center;
    engine::PlayInputFile(engine::Format("0 tap {0} {1}", at.x, at.y));
  }
  // Presses what the finger points at, once a second.
  void Follow(float seconds) {
    // The seconds are an upper limit, since the loop ends as soon as the tutorial is over. A
    // second in which the finger is hidden passes without a press, which leaves time for walks and
    // animations.
    for (; seconds > 0 && Missions().IsTutorialActive(); --seconds) {
      if (SeesFinger()) Press(*Get<ui::TutorialView>().rootFinger);
      Run(1);
    }
  }
  // A tutorial touches more than its own view: it may block input, darken the mission view and
  // offer free speed-ups on timers. All of these have to be back to normal, whichever way the
  // lesson ended.
  void ExpectNothingLeft() {
    EXPECT_FALSE(Missions().IsTutorialActive());
    EXPECT_FALSE(SeesFinger());
    EXPECT_FALSE(Get<ui::TutorialView>().Owner().ActiveInHierarchy());
    EXPECT_FALSE(Get<core::IInputProvider>().IsBlockInput());
    EXPECT_FALSE(Get<ui::MissionView>().tutorialBackgroundGo->ActiveSelf());
    for (engine::SceneObject* root : engine::FindScene("Game")->Roots()) {
      for (auto* timer : root->GetComponentsInChildren<ui::HurriedTimer>()) {
        EXPECT_FALSE(timer->speedUpFreeBtn->IsActive());
      }
    }
  }

  // Declared before the application, so it is already listening when the application is
  // constructed and is destroyed only after it.
  engine::LogCapture log;
  engine::Application app;
};

// One row of the table below. Parts left empty decide which suites a lesson takes part in, and a
// missing place also changes what ExpectEnd expects. Only prepare has a default, because the
// fixture calls it for all lessons.
struct Lesson {
  ETutorialId tutorial;
  // Makes the yard what it is when the mission comes.
  std::function<void(Yard&)> prepare = [](Yard&) {};
  // Where he has to stand for it. Then the finger leads through the whole mission.
  const char* place = nullptr;
  // How he closes its window, and opens it again.
  std::function<const engine::Component&(Yard&)> close;
  // Whoever sets this must set close too: the window suite is chosen by open alone but calls both,
  // and calling an empty std::function throws.
  std::function<void(Yard&)> open;
  // What he may have ordered before anybody asked for it.
  std::function<void(Yard&)> order;
};

void GiveGoods(Yard& yard) {
  for (const char* name : {"money", "wood", "stone"}) {
    yard.Get<economy::ICurrencyService>().PlayerAdd({IdNamed(name), 100});
  }
}

std::string NameOf(const Lesson& lesson) {
  return engine::ToText(lesson.tutorial);
}
// GoogleTest finds this by argument lookup and prints the tutorial's name for a failed parameter
// instead of its raw bytes.
void PrintTo(const Lesson& lesson, std::ostream* out) {
  *out << NameOf(lesson);
}

const std::vector<Lesson> Lessons = {
    {.tutorial = ETutorialId::TutorialFirst},
    {.tutorial = ETutorialId::TutorialMission},
    {.tutorial = ETutorialId::TutorialCraft,
     .prepare =
         [](Yard& yard) {
           // Without a price and complete, the workbench is ready for use, and the allowed recipe
           // gives him something to make there.
           yard.Thing("workbench").RemovePrice();
           yard.Thing("workbench").IsComplete(true);
           yard.Contexts().Craft().Allowed()->Set->Add(IdNamed("planksRecipe"));
           GiveGoods(yard);
         },
     .place = "workbench",
     .close = [](Yard& yard) -> const engine::Component& {
       return *yard.Get<ui::CraftUiView>().buttonClose;
     },
     .open = [](Yard& yard) { yard.Get<ui::IGameWindowController>().Open<ui::CraftWindow>(); },
     .order =
         [](Yard& yard) {
           economy::CreateCraft(yard.Contexts().Craft(), IdNamed("planksRecipe"), 20);
         }},
    {.tutorial = ETutorialId::TutorialDecor,
     .prepare =
         [](Yard& yard) {
           yard.Thing("porchChair").IsLocked(false);
           GiveGoods(yard);
         },
     .place = "porchChair",
     .close = [](Yard& yard) -> const engine::Component& {
       return *yard.Get<ui::DecorUiView>().buttonBackgroundClose;
     },
     .open =
         [](Yard& yard) {
           yard.Get<ui::IGameWindowController>().Open<ui::DecorWindow>(
               ui::DecorWindowContext{IdNamed("porchChair")});
         },
     .order =
         [](Yard& yard) {
           // Writes the running order straight into the slot's components, without opening the
           // decor window, so it is there before the lesson begins.
           ecs::GameEntity& slot = yard.Thing("porchChair");
           slot.ReplaceProgress(0);
           slot.ReplaceCountdown(20);
           slot.AddBlueprintId(IdNamed("gardenChair"));
         }},
    {.tutorial = ETutorialId::TutorialWeaponUpgradeClaim,
     .prepare =
         [](Yard& yard) {
           yard.Thing("toolShed").IsLocked(false);
           yard.Thing("toolShed").IsIgnoreInteracting(false);
           ecs::Contexts& contexts = yard.Contexts();
           // The weapon is tied to its owner by the player's Uid, so the player entity must exist
           // by now.
           combat::CreateWeapon(contexts.Weapon(), IdNamed("crowbar"), 1,
                                contexts.Game().PlayerEntity()->Uid()->Value);
           GiveGoods(yard);
         },
     .place = "toolShed",
     .order =
         [](Yard& yard) {
           yard.Thing("toolShed").ReplaceCountdown(20);
           yard.Thing("toolShed").IsProducing(true);
         }},
    {.tutorial = ETutorialId::TutorialMissionResource,
     .prepare =
         [](Yard& yard) {
           // GiveGoods hands out no planks and this lesson does not call it, so the new price is
           // not paid by the preparation.
           yard.Thing("hallFloor").ReplacePrice({{IdNamed("planks"), 8}});
         }},
};

// Keeps the lessons in which the given member is set; an empty function counts as false.
// LessonsWith(&Lesson::order), for example, keeps craft, decor and weapon upgrade, while
// &Lesson::open keeps only craft and decor.
template <class T>
std::vector<Lesson> LessonsWith(T Lesson::*part) {
  std::vector<Lesson> lessons = Lessons;
  std::erase_if(lessons, [part](const Lesson& lesson) { return !(lesson.*part); });
  return lessons;
}

// Tests call Prepare first and then Begin; what should happen before the mission comes goes
// between the two. The yard is optional so that a test can end the game and start another on the
// same folder.
struct TutorialsTest : testing::TestWithParam<Lesson> {
  void Prepare() {
    yard.emplace(folder);
    // Until he has walked, the joystick hint is shown and the finger stays away, as the last test
    // of this file checks.
    engine::PlayInputFile("0 drag 50% 30% 50% 25% 0.5");  // he knows how to walk
    yard->Run(1);
    GetParam().prepare(*yard);
  }
  void Begin() {
    index = yard->MissionWith(GetParam().tutorial);
    // A new game already starts with mission 0, so only later ones have to be brought about.
    if (index > 0) yard->Begin(index);
    yard->Run(4);  // the camera shows the way first
    if (GetParam().place) yard->Stand(GetParam().place);
    yard->Run(1);
    mission = yard->Mission().Uid()->Value;
  }
  // Follows the finger to the end, then allows seven seconds for the change of missions. With a
  // place, the mission itself must be done, so the current Uid differs. Without one, only the
  // tutorial ends and the same mission must still be current.
  void ExpectEnd() {
    yard->Follow(60);
    yard->Run(7);
    yard->ExpectNothingLeft();
    EXPECT_EQ(yard->Mission().Uid()->Value != mission, GetParam().place != nullptr);
  }

  // Declared before the yard, so the folder outlives the game that uses it.
  TemporaryFolder folder;
  std::optional<Yard> yard;
  core::Uid mission;
  int index = 0;
};

TEST_P(TutorialsTest, TheFingerLeadsToTheEnd) {
  Prepare();
  Begin();
  EXPECT_TRUE(yard->Missions().IsTutorialActive());
  EXPECT_TRUE(yard->SeesFinger());
  ExpectEnd();
}

TEST_P(TutorialsTest, NothingIsLeftWhenTheMissionEndsOtherwise) {
  Prepare();
  Begin();
  // Ends the mission from outside in the middle of the lesson, without any press on what the
  // finger points at.
  yard->Mission().IsComplete(true);
  yard->Run(7);
  yard->ExpectNothingLeft();
}

TEST_P(TutorialsTest, HeCanLeaveAndComeBack) {
  Prepare();
  Begin();
  yard->Run(5);
  // First he leaves within the running application, then by ending it. Both times the interrupted
  // tutorial must not leave anything behind or start again.
  yard->Get<core::Bootstrap>().Reset();
  yard->Run(6);
  yard->ExpectNothingLeft();
  yard.reset();
  yard.emplace(folder);
  yard->Run(6);
  // The second game knows the mission only from the folder, so an equal index shows that it was
  // saved.
  EXPECT_EQ(yard->Mission().Index()->Value, index);
  yard->ExpectNothingLeft();
}

// Adds nothing, but a suite of its own can be instantiated with fewer lessons than its base.
struct TutorialWindowsTest : TutorialsTest {};

TEST_P(TutorialWindowsTest, TheFingerWaitsUntilTheWindowIsOpenAgain) {
  Prepare();
  Begin();
  // One second means at most one press, just enough to get into the lesson's window without
  // finishing the lesson.
  yard->Follow(1);
  EXPECT_TRUE(yard->SeesFinger());
  yard->Press(GetParam().close(*yard));
  yard->Run(1);
  EXPECT_FALSE(yard->SeesFinger());
  GetParam().open(*yard);
  yard->Run(1);
  EXPECT_TRUE(yard->SeesFinger());
  ExpectEnd();
}

struct EarlyOrdersTest : TutorialsTest {};

TEST_P(EarlyOrdersTest, AreNoHindrance) {
  Prepare();
  // Before Begin on purpose: the order is already running when the mission that asks for it
  // arrives.
  GetParam().order(*yard);
  Begin();
  EXPECT_TRUE(yard->Missions().IsTutorialActive());
  ExpectEnd();
}

// GoogleTest accepts only letters, digits and underscores in these names and wants them unique
// within a suite, so each tutorial can have just one lesson in the table.
constexpr auto NameOfLesson = [](const auto& info) { return NameOf(info.param); };
INSTANTIATE_TEST_SUITE_P(Yard, TutorialsTest, testing::ValuesIn(Lessons), NameOfLesson);
INSTANTIATE_TEST_SUITE_P(Yard, TutorialWindowsTest, testing::ValuesIn(LessonsWith(&Lesson::open)),
                         NameOfLesson);
INSTANTIATE_TEST_SUITE_P(Yard, EarlyOrdersTest, testing::ValuesIn(LessonsWith(&Lesson::order)),
                         NameOfLesson);

// Uses a bare Yard, because the fixture's Prepare would already have walked.
TEST(JoystickTutorial, StaysUntilHeWalks) {
  const TemporaryFolder folder;
  Yard yard(folder);
  const auto& hint = yard.Get<ui::JoystickTutorialController>();
  yard.Run(5);
  EXPECT_TRUE(hint.IsShown());
  EXPECT_FALSE(yard.SeesFinger()) << "one thing at a time";
  engine::PlayInputFile("0 drag 50% 30% 50% 25% 0.5");
  yard.Run(1);
  EXPECT_FALSE(hint.IsShown());
  EXPECT_TRUE(yard.SeesFinger());
}

}  // namespace
