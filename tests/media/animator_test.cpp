/*
 * Plays clips through KelmAnimator inside a stepped application and checks when nodes are updated,
 * when callbacks run and what ends a clip. A test fills the shared clip list, gets the animator,
 * plays a key and steps time; recorder and counter nodes and a text log show what happened. Later
 * tests cover animators that are disabled or never woke, broken clips, events that act on their
 * own animator, and memory use during play.
 */
#include "benchmarks/allocations.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/transform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "media/animator/event_nodes.h"
#include "media/animator/kelm_animator.h"
#include "media/animator/kelm_animator_clips.h"

namespace media {
namespace {

using engine::LogCapture;
using engine::SceneObject;
using testing::ElementsAre;

// Writes down what its clip tells it.
struct Recorder : KANode {
  // Writes straight into its node's list, so the node has to outlive it. Each begin clears the
  // list, which therefore holds the times of the latest play only.
  struct Animation : IKelmAnimation {
    explicit Animation(std::vector<float>& times) : times(times) {}
    void OnBegin(engine::Transform&) override { times.clear(); }
    void OnUpdate(float time, engine::Transform&) override { times.push_back(time); }
    std::vector<float>& times;
  };
  std::shared_ptr<IKelmAnimation> Create() const override {
    return std::make_shared<Animation>(times);
  }
  // Mutable because Create is const but gives the animation a writable reference.
  mutable std::vector<float> times;
};

// Counts how often a clip begins, not how often it is updated.
struct Counter : KANode {
  struct Animation : IKelmAnimation {
    explicit Animation(int& plays) : plays(plays) {}
    void OnBegin(engine::Transform&) override { ++plays; }
    void OnUpdate(float, engine::Transform&) override {}
    int& plays;
  };
  std::shared_ptr<IKelmAnimation> Create() const override {
    return std::make_shared<Animation>(plays);
  }
  mutable int plays = 0;
};

struct AnimatorTest : testing::Test {
  // The reference stays valid while the list grows, since the list holds the clip by shared
  // pointer.
  KelmAnimationClip& AddClip(const std::string& key, float duration, const std::string& next = "") {
    auto clip = std::make_shared<KelmAnimationClip>();
    clip->assetName = key;
    clip->duration = duration;
    clips->array.push_back({key, clip, {next}});
    return *clip;
  }
  // Made on first use, so that a test can add clips and set playOnEnable before the animator
  // starts.
  KelmAnimator& Animator() {
    if (!animator) animator = &engine::NewObject("Panel").AddComponent<KelmAnimator>(clips);
    return *animator;
  }
  // Appends to the log, so both the order of callbacks and a repeated call can be seen.
  std::function<void()> Note(const char* text) {
    return [this, text] { log += text; };
  }
  void Run(float seconds, float step = 0.1f) {
    // Rounded, because the quotient may fall just below a whole number and cutting it would lose a
    // frame.
    for (int i = engine::ToInt32(std::round(seconds / step)); i > 0; --i) app.Step(step);
  }

  engine::Application app;
  std::shared_ptr<KelmAnimatorClips> clips = std::make_shared<KelmAnimatorClips>();
  KelmAnimator* animator = nullptr;
  std::string log;
};

TEST_F(AnimatorTest, AClipRunsAfterItsDelayAndCompletesOnce) {
  KelmAnimationClip& clip = AddClip("show", 1.5f);
  clip.delay = 0.5f;
  const auto recorder = std::make_shared<Recorder>();
  clip.nodes = {recorder};
  EXPECT_FLOAT_EQ(Animator().GetClipDuration("show"), 2);
  EXPECT_EQ(Animator().GetClipDuration("other"), 0);

  Animator().Play("show", Note("done"));
  // Play itself makes the first update, at time 0, without waiting for a frame or for the delay.
  EXPECT_THAT(recorder->times, ElementsAre(0));
  Run(0.4f);
  EXPECT_EQ(recorder->times.back(), 0);
  Run(0.6f);
  // One second in, less the delay of 0.5, is a third of 1.5. The elapsed time checked next does
  // include the delay.
  EXPECT_NEAR(recorder->times.back(), 1.0f / 3, 1e-5);
  EXPECT_NEAR(Animator().CurrentClipElapsedTimeS(), 1, 1e-5);
  Run(0.9f);
  EXPECT_EQ(log, "");
  Run(0.3f);
  EXPECT_EQ(recorder->times.back(), 1);
  EXPECT_EQ(log, "done");
  const size_t updates = recorder->times.size();
  Run(1);
  EXPECT_EQ(recorder->times.size(), updates);
}

TEST_F(AnimatorTest, LoopsNeverEndByThemselves) {
  KelmAnimationClip& clip = AddClip("idle", 0.0001f);
  clip.loop = true;
  const auto recorder = std::make_shared<Recorder>();
  clip.nodes = {recorder};
  Animator().Play("idle", Note("done"));
  Run(900, 0.3f);
  EXPECT_EQ(log, "");
  // One update from Play and one for each of the 3000 frames. Thousands of turns fit into a frame
  // of 0.3, but they aren't made up for one by one.
  EXPECT_EQ(recorder->times.size(), 3001u);
}

TEST_F(AnimatorTest, AClipOfNoLengthShowsItsEnd) {
  for (const bool loop : {false, true}) {
    KelmAnimationClip& clip = AddClip(loop ? "loop" : "once", 0);
    clip.loop = loop;
    clip.nodes = {std::make_shared<Recorder>()};
  }
  const auto times = [&](size_t i) {
    return static_cast<Recorder&>(*clips->array[i].value.Get()->nodes[0]).times;
  };
  Animator().Play("once", Note("done"));
  Run(0.2f);
  EXPECT_EQ(log, "done");
  // The first frame shows the end and completes the clip, so the second adds nothing. The loop
  // below goes on showing its end on each frame.
  EXPECT_THAT(times(0), ElementsAre(0, 1));
  Animator().Play("loop", Note("never"));
  Run(0.2f);
  EXPECT_THAT(times(1), ElementsAre(0, 1, 1));
  EXPECT_EQ(log, "done");
}

TEST_F(AnimatorTest, TheNextClipIsPlayedBeforeTheCallerIsTold) {
  AddClip("open", 0.2f, "idle");
  AddClip("idle", 1).loop = true;
  // Reads the elapsed time inside the callback: 0 means that the next clip has already begun.
  Animator().Play("open", [&] { log = std::to_string(animator->CurrentClipElapsedTimeS()); });
  Run(0.3f);
  EXPECT_EQ(log, std::to_string(0.0f));
  Run(0.2f);
  // The next clip began at 0 on the third frame, and the two frames since then make 0.2.
  EXPECT_NEAR(Animator().CurrentClipElapsedTimeS(), 0.2f, 1e-5);
}

TEST_F(AnimatorTest, APlayEndsTheRunningClip) {
  AddClip("silent", 1);
  AddClip("loud", 1).completeOnKill = true;
  Animator().Play("silent", Note("silent "));
  Animator().Play("loud", Note("loud "));
  EXPECT_EQ(log, "");
  // Killing a clip calls its callback only if completeOnKill is set, so "loud " appears here while
  // "silent " was dropped above.
  Animator().Play("loud", Note("again "));
  EXPECT_EQ(log, "loud ");
  // An unknown key still ends the running clip first, and its own callback is then called at once.
  Animator().Play("unknown", Note("unknown "));
  EXPECT_EQ(log, "loud again unknown ");
  Run(2);
  EXPECT_EQ(log, "loud again unknown ");
}

TEST_F(AnimatorTest, ClipsThatStartEachOtherWhenKilledComeToAnEnd) {
  AddClip("a", 1, "b").completeOnKill = true;
  AddClip("b", 1, "a").completeOnKill = true;
  AddClip("c", 1);
  int begun = 0;
  // Unlike the Counter above, it shares one number between both clips, so the total length of the
  // chain can be read.
  struct Counter : KANode {
    explicit Counter(int& begun) : begun(begun) {}
    struct Animation : IKelmAnimation {
      explicit Animation(int& begun) : begun(begun) {}
      void OnBegin(engine::Transform&) override { ++begun; }
      void OnUpdate(float, engine::Transform&) override {}
      int& begun;
    };
    std::shared_ptr<IKelmAnimation> Create() const override {
      return std::make_shared<Animation>(begun);
    }
    int& begun;
  };
  for (int i : {0, 1}) clips->array[i].value.Get()->nodes = {std::make_shared<Counter>(begun)};
  for (int i = 0; i < 2; ++i) {  // the depth is forgotten in between
    Animator().Play("a");
    // Set after the first play, to count only the begins caused by killing that clip.
    begun = 0;
    Animator().Play("c", Note("c"));
    // Killing a starts b, which is killed in turn and starts a, and so on; the chain is cut off
    // after 16 begins.
    EXPECT_EQ(begun, 16);
    Run(1.2f);
  }
  EXPECT_EQ(log, "cc");
}

TEST_F(AnimatorTest, DisablingStopsItSilentlyAndRefusesPlays) {
  AddClip("show", 1).completeOnKill = true;
  // Set before Animator() is first called, so the clip runs without any call to Play.
  clips->playOnEnable = true;
  clips->animationKey = "show";
  SceneObject& object = Animator().Owner();
  Run(0.5f);
  EXPECT_NEAR(Animator().CurrentClipElapsedTimeS(), 0.5f, 1e-5);
  Animator().Play("show", Note("done"));
  // Stops the clip without its callback, although completeOnKill is set.
  object.SetActive(false);
  {
    LogCapture capture;
    // PlayEvent is ignored without a message when disabled, whereas Play logs an error. Neither
    // calls back.
    Animator().PlayEvent("show");
    EXPECT_EQ(capture.Messages().size(), 0u);
    Animator().Play("show", Note("done"));
    EXPECT_TRUE(capture.Has(
        "[KelmAnimator] Execute method Play(string key, Action onComplete) with args 'show'. "
        "Method invoked on disabled object '/Panel'"));
    EXPECT_EQ(Animator().GetClipDuration("show"), 1);
    EXPECT_EQ(capture.Errors(), 1);
  }
  Run(2);
  object.SetActive(true);
  Run(0.3f);
  // Enabling plays the clip from its start again; the two seconds spent disabled don't count.
  EXPECT_NEAR(Animator().CurrentClipElapsedTimeS(), 0.3f, 1e-5);
  EXPECT_EQ(log, "");
}

TEST_F(AnimatorTest, AnAnimatorThatNeverWokeRefuses) {
  SceneObject& closed = engine::NewObject("Closed");
  // Switched off before the component is added, so the animator never wakes.
  closed.SetActive(false);
  auto& sleeping = closed.AddComponent<KelmAnimator>(clips);
  LogCapture capture;
  sleeping.Play("show", Note("done"));
  EXPECT_EQ(sleeping.GetClipDuration("show"), 0);
  // Play and GetClipDuration each log this error.
  EXPECT_EQ(capture.Errors("Method invoked but object '/Closed' is not initialized"), 2);
  EXPECT_EQ(log, "");
}

TEST_F(AnimatorTest, MissingPartsDontKeepTheCallerWaiting) {
  clips->array.push_back({"lost", std::string("Animations/Nowhere"), {}});
  clips->array.push_back({"empty", {}, {}});
  KelmAnimationClip& clip = AddClip("broken", 0.2f);
  const auto recorder = std::make_shared<Recorder>();
  const auto lostChild = std::make_shared<GameObjectSetActiveNode>();
  lostChild->gameObjectPaths = {"Nobody"};
  clip.nodes = {nullptr, lostChild, recorder};
  LogCapture capture;
  Animator().Play("lost", Note("lost "));
  Animator().Play("empty", Note("empty "));
  // With no clip to wait for, both callbacks have run before any frame. The key without a clip
  // logs nothing.
  EXPECT_EQ(log, "lost empty ");
  EXPECT_EQ(capture.Errors("Animations/Nowhere"), 1);
  Animator().Play("broken", Note("broken "));
  EXPECT_EQ(capture.Errors("[KelmAnimationClip] Node is NULL in clip 'broken'. Stub used for avoid "
                           "exceptions."),
            1);
  Run(0.3f);
  EXPECT_EQ(log, "lost empty broken ");
  // The recorder comes last in the list, so neither the empty entry nor the path to nobody stopped
  // the nodes after them.
  EXPECT_EQ(recorder->times.back(), 1);
  EXPECT_EQ(capture.Errors(), 2);
}

TEST_F(AnimatorTest, LoopsRunTheirEventsOnceATurn) {
  KelmAnimationClip& clip = AddClip("idle", 1);
  clip.loop = true;
  const auto step = std::make_shared<KelmAnimatorEventNode>();
  step->kelmAnimatorPaths = {"Foot"};
  step->clipName = "step";
  clip.nodes = {step};
  auto counted = std::make_shared<KelmAnimationClip>();
  const auto counter = std::make_shared<Counter>();
  counted->nodes = {counter};
  auto footClips = std::make_shared<KelmAnimatorClips>();
  footClips->array.push_back({"step", counted, {}});
  engine::NewObject("Foot", &Animator().Owner()).AddComponent<KelmAnimator>(footClips);

  // Frames of 0.07 step over some marks: 1.96 is followed by 2.03, past 1.98, and the event must
  // still run in that turn. After 142 frames the time is 9.94, so the tenth turn has passed all
  // marks except 0.98.
  for (const float mark : {0.0f, 0.02f, 0.05f, 0.5f, 0.98f}) {
    step->normalizedSpawnTime = mark;
    counter->plays = 0;
    Animator().Play("idle");
    Run(9.94f, 0.07f);
    EXPECT_EQ(counter->plays, mark == 0.98f ? 9 : 10) << mark;
  }
}

// Events that reach back to the animator that runs them.
TEST_F(AnimatorTest, AnEventMayReplayItsOwnClipInItsLastUpdate) {
  // The second frame takes the time from 0.1 to 0.2, past the end, so the event at 0.9 runs in the
  // final update. Replaying kills the clip, which calls back once; the old play must then neither
  // call back again nor end the new one.
  KelmAnimationClip& clip = AddClip("again", 0.15f);
  clip.completeOnKill = true;
  const auto replay = std::make_shared<KelmAnimatorEventNode>();
  replay->normalizedSpawnTime = 0.9f;
  replay->clipName = "again";
  clip.nodes = {replay};
  Animator().Play("again", Note("done "));
  Run(0.2f);
  EXPECT_EQ(log, "done ");
  EXPECT_EQ(Animator().CurrentClipElapsedTimeS(), 0);
  Run(0.1f);
  EXPECT_NEAR(Animator().CurrentClipElapsedTimeS(), 0.1f, 1e-5);
}

TEST_F(AnimatorTest, AnEventMaySwitchItsOwnObjectOff) {
  KelmAnimationClip& clip = AddClip("hide", 0.25f, "next");
  AddClip("next", 1);
  const auto off = std::make_shared<GameObjectSetActiveNode>();
  // No paths are given, so the node acts on the animator's own object.
  off->normalizedSpawnTime = 0.9f;
  off->setActive = false;
  clip.nodes = {off};
  Animator().Play("hide", Note("done"));
  Run(0.3f);
  EXPECT_FALSE(Animator().Owner().ActiveSelf());
  // Disabling stops a clip silently, but this one had reached its end in the same update, so the
  // caller is still told.
  EXPECT_EQ(log, "done");
}

TEST_F(AnimatorTest, AllSharedClipsPlayWithoutAllocating) {
  for (const char* name : {"Panel", "Building", "StockItem", "Toggle"}) {
    SceneObject& object = engine::NewElement(name);
    object.AddComponent<engine::Image>();
    object.AddComponent<engine::CanvasGroup>();
    engine::NewElement("Knob", &object);
    auto& tested = object.AddComponent<KelmAnimator>(std::string("Animations/") + name);
    ASSERT_TRUE(tested.clips) << name;
    for (const auto& entry : tested.clips.Get()->array) {
      ASSERT_TRUE(entry.value) << entry.key;
      bool done = false;
      tested.Play(entry.key, [&] { done = true; });
      // Two frames pass before counting starts, so what Play and the first updates allocate is
      // left out.
      Run(0.04f, 0.02f);
      const uint64_t before = bench::Allocations();
      // Skipped if the clip is already over, so that only frames of a running clip are measured.
      if (!done) Run(0.06f, 0.02f);
      EXPECT_EQ(bench::Allocations(), before) << name << " " << entry.key;
      Run(1);
      // Every clip has to end within about 1.1 seconds. A looping one would fail, as it never
      // calls back.
      EXPECT_TRUE(done) << name << " " << entry.key;
    }
  }
}

}  // namespace
}  // namespace media
