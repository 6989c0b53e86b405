/*
 * Drives a real Application frame by frame and checks in which order scene objects, components,
 * templates, scene loads, timers and tasks do their work. Witness components and the coroutines
 * write marks into one shared string, which the tests compare and empty again. Time passes when a
 * test calls Step with a length in seconds, so what is recorded between two steps shows which
 * effects are immediate and which wait for a frame.
 */
#include "engine/scene.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/moves.h"
#include "engine/task.h"
#include "engine/template.h"
#include "engine/time.h"
#include "engine/timers.h"
#include "engine/transform.h"

namespace engine {
namespace {

// Global, since components and coroutines have no way to the fixture. It outlives each test and
// has to be cleared at the start of the next.
std::string calls;

// Writes down its hooks: "+a" created, "<a" enabled, "*a" started, ".a" updated, ">a" disabled,
// "-a" destroyed.
struct Witness : Component {
  explicit Witness(std::string name) : name(std::move(name)) {}
  void OnCreated() override { calls += "+" + name; }
  void OnEnabled() override { calls += "<" + name; }
  void OnStarted() override { calls += "*" + name; }
  void OnUpdate() override { calls += "." + name; }
  void OnDisabled() override { calls += ">" + name; }
  void OnDestroyed() override { calls += "-" + name; }
  std::string name;
};

class SceneTest : public testing::Test {
 protected:
  SceneTest() { calls.clear(); }
  // Empties the record while returning it, so that the next check sees just what has happened
  // since.
  static std::string Take() { return std::exchange(calls, {}); }

  Application app;
};

TEST_F(SceneTest, HooksRunInTheirOrder) {
  SceneObject& parent = NewObject("Parent");
  SceneObject& child = NewObject("Child", &parent);
  parent.SetActive(false);
  parent.AddComponent<Witness>("a");
  child.AddComponent<Witness>("b");
  // Under an inactive parent even OnCreated is held back.
  EXPECT_EQ(Take(), "");
  parent.SetActive(true);
  // Waking goes in two passes: both components are created before the first is enabled, so
  // OnEnabled may rely on the other one.
  EXPECT_EQ(Take(), "+a+b<a<b");
  app.Step(0.01f);
  EXPECT_EQ(Take(), "*a*b.a.b");
  child.SetActive(false);
  app.Step(0.01f);
  // The ">b" comes from SetActive itself, before the step; the step then updates the parent alone.
  EXPECT_EQ(Take(), ">b.a");
  child.SetActive(true);
  const Ref<SceneObject> ref = parent;
  Destroy(parent);
  // Destroying twice must not run the closing hooks twice.
  Destroy(parent);
  EXPECT_TRUE(ref);
  EXPECT_TRUE(child.IsDestroyPending());
  app.Step(0.01f);
  EXPECT_FALSE(ref);
  // "<b" is from switching the child on again, without a second "*b". The objects marked for
  // destruction still get one update, then both are disabled before the first is destroyed.
  EXPECT_EQ(Take(), "<b.a.b>a>b-a-b");
}

TEST_F(SceneTest, SingleComponentsCanBeSwitchedAndDestroyed) {
  SceneObject& object = NewObject("Object");
  Witness& a = object.AddComponent<Witness>("a");
  app.Step(0.01f);
  Take();
  a.Enabled(false);
  app.Step(0.01f);
  a.Enabled(true);
  int ended = 0;
  a.Lifetime().Add(Subscription::Of([&] { ++ended; }));
  Destroy(a);
  // A component marked for destruction is no longer found, though its hooks run until the end of
  // the next step.
  EXPECT_EQ(object.GetComponent<Witness>(), nullptr);
  app.Step(0.01f);
  EXPECT_EQ(Take(), ">a<a.a>a-a");
  EXPECT_EQ(ended, 1);
}

TEST_F(SceneTest, TemplateCopiesWakeOnlyWhenTheyArePlaced) {
  struct Teller : Component {
    void OnCreated() override { calls += Transform().Position().ToString(); }
  };
  RegisterTemplate("Teller", []() -> Teller& { return NewObject("x").AddComponent<Teller>(); });
  const Template<Teller> source("Teller");
  SceneObject& parent = NewObject("Parent");
  parent.Transform().Position({0, 0, 5});
  Teller& copy = Instantiate(source, {.parent = &parent, .position = Vector3{1, 2, 3}});
  // The hook sees the final place in the world, not shifted by the parent's 5 along z. A single
  // entry also shows that the specimen, built by the same factory, did not wake.
  EXPECT_EQ(Take(), "(1.00, 2.00, 3.00)");
  EXPECT_EQ(copy.ScenePath(), "/Parent/Teller");
  // The specimen is built once and kept; asking again neither makes another nor wakes it.
  EXPECT_EQ(&source.Specimen(), &source.Specimen());
  EXPECT_EQ(Take(), "");
  EXPECT_THROW(Instantiate(Template<Teller>("Nobody")), std::invalid_argument);
}

TEST_F(SceneTest, TransformsKeepTheirPlaceUnderAnotherParent) {
  SceneObject& parent = NewObject("Parent");
  parent.Transform().Place({10, 0, 0}, Quaternion::Euler(0, 90, 0));
  parent.Transform().LocalScale({2, 2, 2});
  SceneObject& object = NewObject("Object");
  object.Transform().Position({1, 2, 3});
  object.SetParent(&parent);
  EXPECT_LT(Distance(object.Transform().Position(), {1, 2, 3}), 1e-4f);
  // Going out to the world and back must cancel the parent's turn and scale as well as the
  // object's own place.
  EXPECT_LT(Distance(object.Transform().ToLocal(object.Transform().ToWorld({4, 5, 6})), {4, 5, 6}),
            1e-4f);
  // The object is already below the parent, so this would close a circle.
  EXPECT_THROW(parent.SetParent(&object), std::invalid_argument);
}

TEST_F(SceneTest, ScenesComeAndGoBetweenFrames) {
  RegisterScene("Home", [] { NewObject("Root").AddComponent<Witness>("h"); });
  RegisterScene("Shop", [] { NewObject("Root").AddComponent<Witness>("s"); });
  SceneObject& lasting = NewObject("Lasting");
  lasting.SurviveSceneLoads();
  const auto home = LoadScene("Home", SceneLoadMode::Single);
  EXPECT_FALSE(home->IsDone());
  app.Step(0.01f);
  app.Step(0.01f);
  EXPECT_TRUE(home->IsDone());
  EXPECT_EQ(Take(), "+h<h*h.h");
  (void)OnSceneUnloaded().Subscribe([](Scene& scene) { calls += "unloaded " + scene.Name(); });
  LoadScene("Shop", SceneLoadMode::Single, [] { calls += "|"; });
  app.Step(0.01f);
  Take();
  app.Step(0.01f);
  // In a single load the old scene is taken down first, then its unloading is announced, then the
  // load's callback runs, and after that the new components wake. The step before, whose record is
  // thrown away, still belonged to Home.
  EXPECT_EQ(Take(), ">h-hunloaded Home|+s<s*s.s");
  EXPECT_EQ(ActiveScene().Name(), "Shop");
  LogCapture log;
  const auto missing = LoadScene("Nowhere", SceneLoadMode::Additive);
  app.Step(0.01f);
  app.Step(0.01f);
  EXPECT_TRUE(missing->IsDone());
  // An unknown scene still ends its load, so that waiting code goes on, and leaves one error in
  // the log.
  EXPECT_EQ(log.Errors("Nowhere"), 1);
}

// Three houses, one in each step.
void RegisterTown() {
  RegisterSceneInSteps("Town", [] {
    // The counter lives in the returned lambda, so each load starts again at house 1. The steps
    // report 1/3, 2/3 and 1, and the last value ends the building.
    return [built = 0]() mutable {
      NewObject("House").AddComponent<Witness>(ToText(++built));
      return static_cast<float>(built) / 3;
    };
  });
}

TEST(SceneInSteps, WakesAfterTheLastOne) {
  calls.clear();
  // A slice this short is used up by a single building step, which spreads the three houses over
  // three frames.
  Application app({.loadingSlice = 1e-9});
  RegisterTown();
  RegisterScene("Home", [] { NewObject("Root").AddComponent<Witness>("h"); });
  const auto town = LoadScene("Town", SceneLoadMode::Additive);
  const auto home = LoadScene("Home", SceneLoadMode::Additive);
  float progress = 0;
  for (int frame = 0; frame < 3; ++frame) {
    app.Step(0.01f);
    EXPECT_GT(town->Progress(), progress);
    progress = town->Progress();
    EXPECT_FALSE(town->IsDone() || home->IsDone());
    EXPECT_FALSE(FindScene("Town"));
    // What is made meanwhile belongs elsewhere, and wakes at once.
    NewObject("Cloud").AddComponent<Witness>("c");
  }
  // Each cloud wakes when it is made and starts in the following step: "+c<c", then "*c.c" and the
  // next "+c<c", then "*c.c.c" and the last. No house shows up yet.
  EXPECT_EQ(std::exchange(calls, {}), "+c<c*c.c+c<c*c.c.c+c<c");
  app.Step(0.01f);
  EXPECT_TRUE(town->IsDone() && home->IsDone());
  // The fourth step wakes the houses in the order they were built, then Home, which had to queue
  // behind Town. Other hooks follow, so just the beginning is compared.
  EXPECT_TRUE(calls.starts_with("+1<1+2<2+3<3+h<h")) << calls;
  EXPECT_EQ(FindScene("Town")->Roots().size(), 3u);
}

TEST(SceneInSteps, MayBeInterruptedByTheEnd) {
  calls.clear();
  {
    Application app({.loadingSlice = 1e-9});
    RegisterTown();
    LoadScene("Town", SceneLoadMode::Single);
    for (int frame = 0; frame < 3; ++frame) app.Step(0.01f);
    // After three steps the houses are built but asleep. Since they never woke, the closing
    // application owes them no hooks either.
    app.Quit();
  }
  EXPECT_EQ(calls, "");
}

TEST(Templates, ANameGivenTwiceIsAMistake) {
  // The second run shows that registrations end with their application: its first "Twin" is no
  // mistake.
  for (int run = 0; run < 2; ++run) {
    Application app;
    LogCapture log;
    RegisterTemplate("Twin", []() -> SceneObject& { return NewObject("x"); });
    EXPECT_EQ(log.Errors(), 0);
    RegisterTemplate("Twin", []() -> SceneObject& { return NewObject("y"); });
    EXPECT_EQ(log.Errors("\"Twin\" is registered twice"), 1);
  }
}

TEST_F(SceneTest, WatchersHearOfEveryMoveOnce) {
  MoveList moves;
  SceneObject& parent = NewObject("Parent");
  SceneObject& child = NewObject("Child", &parent);
  SceneObject& leaf = NewObject("Leaf", &child);
  SceneObject& other = NewObject("Other");
  other.Transform().Position({1, 0, 0});
  MoveWatcher watcher(moves);
  watcher.Watch(&leaf.Transform());
  // Takes the waiting moves off the list and counts them, so a second call right after it gives 0.
  const auto moved = [&] {
    int count = 0;
    moves.Take<MoveWatcher>([&](MoveWatcher&) { ++count; });
    return count;
  };
  EXPECT_EQ(moved(), 1);
  EXPECT_EQ(moved(), 0);
  // The cases build on one another: "that parent" counts because the case before has put the child
  // under it.
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"itself",
       [&] {
         leaf.Transform().LocalPosition({0, 1, 0});
       }},
      {"twice",
       [&] {
         leaf.Transform().Place({0, 2, 0}, Quaternion::Euler(0, 90, 0));
       }},
      {"a parent", [&] { parent.Transform().Rotation(Quaternion::Euler(0, 10, 0)); }},
      {"a parent after the child",
       [&] {
         child.Transform().LocalScale({2, 2, 2});
         parent.Transform().LocalEulerAngles({0, 20, 0});
       }},
      {"another parent", [&] { child.SetParent(&other, false); }},
      {"that parent",
       [&] {
         other.Transform().Position({5, 0, 0});
       }},
      {"barely",
       [&] {
         // A difference of about a millionth is still a move; there is no tolerance.
         leaf.Transform().LocalPosition({0, 2.000001f, 0});
       }},
  };
  for (const auto& [name, move] : cases) {
    move();
    EXPECT_EQ(moved(), 1) << name;
  }
  // The leaf has left this parent, and setting a position to its present value is no change.
  parent.Transform().Position({9, 9, 9});
  other.Transform().Position(other.Transform().Position());
  EXPECT_EQ(moved(), 0);
  Destroy(leaf);
  app.Step(0.01f);
  EXPECT_EQ(watcher.Watched(), nullptr);
}

TEST_F(SceneTest, TimersKeepGameTimeAndRealTimeApart) {
  int game = 0, real = 0, stream = 0;
  (void)After(0.1, [&] { ++game; });
  Subscription every = Every(
      0.1, [&] { ++real; }, TimeBase::Real);
  (void)EveryUpdate([&] { ++stream; });
  Time::Scale(0);
  for (int i = 0; i < 10; ++i) app.Step(0.05f);
  EXPECT_EQ(game, 0);
  // Ten steps of 0.05 make 0.5 real seconds, so about five ticks of 0.1; rounding may shift one.
  // The game timer stands still at scale 0, while EveryUpdate counts frames whatever the scale.
  EXPECT_NEAR(real, 5, 1);
  EXPECT_EQ(stream, 10);
  Time::Scale(1);
  every.Dispose();
  for (int i = 0; i < 10; ++i) app.Step(0.05f);
  EXPECT_EQ(game, 1);
  EXPECT_NEAR(real, 5, 1);
}

TEST_F(SceneTest, NoFrameTakesLessThanNothingOrAllNight) {
  for (const float seconds : {-1e38f, std::nanf(""), 1e9f}) app.Step(seconds);
  // Negative and NaN lengths count as 0, and the huge one is cut to 60 seconds.
  EXPECT_EQ(Time::SinceStartup(), 60);
}

TEST_F(SceneTest, ALongFrameIsNotMadeUpFor) {
  int ticks = 0;
  (void)Every(
      1, [&] { ++ticks; }, TimeBase::Real);
  for (const float seconds : {5.0f, 0.1f, 0.1f}) app.Step(seconds);
  // The frame of 5 seconds gives one tick instead of five, and the next is due a full second
  // later: 0.1 + 0.1 + 0.8.
  EXPECT_EQ(ticks, 1);
  app.Step(0.8f);
  EXPECT_EQ(ticks, 2);
}

Task<int> Answer(int frames) {
  for (int i = 0; i < frames; ++i) co_await NextFrame();
  // Thrown after the waiting, so it reaches the caller through co_await in a later frame, not from
  // the call itself.
  if (frames > 3) throw std::runtime_error("too slow");
  co_return 42;
}
Task<> Ask(int frames) {
  try {
    calls += ToText(co_await Answer(frames));
  } catch (const std::runtime_error& error) {
    calls += error.what();
  }
  // Reached after an answer as well as after a caught error, hence the "!" in both cases.
  co_await Seconds(0.1);
  calls += "!";
}

TEST_F(SceneTest, TasksWaitResumeThrowAndAreCancelled) {
  const Task<> asked = Ask(2);
  EXPECT_EQ(Take(), "");
  app.Step(0.01f);
  app.Step(0.01f);
  EXPECT_EQ(Take(), "42");
  EXPECT_FALSE(asked.IsDone());
  app.Step(0.11f);
  EXPECT_TRUE(asked.IsDone());
  EXPECT_EQ(Take(), "!");
  Task<> cancelled = Ask(2);
  cancelled.Cancel();
  const Task<> slow = Ask(4);
  for (int i = 0; i < 6; ++i) app.Step(0.01f);
  // The cancelled task leaves neither "42" nor "!". The slow one fails in its fourth frame, and
  // the two steps left are too short for its 0.1 seconds.
  EXPECT_EQ(Take(), "too slow");
  LogCapture log;
  { (void)Answer(4); }
  for (int i = 0; i < 6; ++i) app.Step(0.01f);
  // Nobody awaits this task, so its error goes to the log instead of being lost.
  EXPECT_EQ(log.Errors("too slow"), 1);
}

}  // namespace
}  // namespace engine
