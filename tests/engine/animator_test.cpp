/*
 * Plays small animations in a running application and checks where a bone ends up, which state is
 * current and what the state's behaviour was told. The controller is read from one JSON text that
 * the animator tests share, and time passes only through Application::Step, so positions can be
 * worked out from the number of steps. Parameters set between steps take effect in the next one.
 * The last test does the same for a timeline, with its signals and its end.
 */
#include "engine/animator.h"

#include <limits>

#include "engine/application.h"
#include "engine/log.h"
#include "engine/time.h"
#include "engine/timeline.h"
#include "engine/transform.h"

namespace animator_test {

// Shared by the behaviours because they are created from JSON, which leaves a test no handle on
// them. The fixture has to clear it, as it outlives a single test.
std::string& Log() {
  static std::string log;
  return log;
}

// Notes "+" and "-" with its own text on entering and leaving. A "~" is added if the last time it
// was told went past 1, which proves that this time runs on while a clip repeats.
struct Noting : engine::AnimatorStateBehaviour {
  std::string note;
  float last = 0;
  template <class V>
  void Fields(V& v) {
    v("note", note);
  }
  void OnStateEnter(engine::Animator&) override { Log() += "+" + note; }
  void OnStateUpdate(engine::Animator&, float time) override { last = time; }
  void OnStateExit(engine::Animator&) override { Log() += "-" + note + (last > 1 ? "~" : ""); }
};

}  // namespace animator_test

namespace engine {
namespace {

// Idle moves nothing and so shows the rest pose. Walk carries the spine from x 0 to 10 in one
// second, which makes x ten times the clip's time. Jump does not loop, and its way back to Idle
// has no condition. The Wave layer starts at weight 0 so that it stays out of the other tests.
constexpr const char* Character = R"({
  "parameters": [{"name": "walking", "type": "bool"}, {"name": "pace", "value": 1},
                 {"name": "jump", "type": "trigger"}],
  "layers": [
    {"name": "Base",
     "states": [
       {"name": "Idle", "clip": "Idle", "behaviours": [{"type": "Noting", "note": "i"}],
        "transitions": [{"to": "Walk", "duration": 0, "conditions": [{"parameter": "walking"}]}]},
       {"name": "Walk", "clip": "Walk", "speedParameter": "pace",
        "transitions": [{"to": "Idle", "duration": 0.2,
                         "conditions": [{"parameter": "walking", "is": false}]}]},
       {"name": "Jump", "clip": "Jump", "transitions": [{"to": "Idle", "duration": 0}]}],
     "anyTransitions": [{"to": "Jump", "duration": 0, "conditions": [{"parameter": "jump"}]}]},
    {"name": "Wave", "weight": 0, "states": [{"name": "Wave", "clip": "Wave"}]}],
  "clips": [
    {"name": "Idle", "length": 1},
    {"name": "Walk", "length": 1, "tracks": [
      {"path": "Spine", "position": [[0, 0, 0, 0], [1, 10, 0, 0]]}]},
    {"name": "Jump", "length": 0.5, "loop": false},
    {"name": "Wave", "length": 1, "tracks": [
      {"path": "Spine", "position": [[0, 0, 4, 0]], "rotation": [[0, 0, 90, 0]]}]}]})";

struct AnimatorTest : testing::Test {
  Application application;
  Transform* spine;
  Animator* animator;

  // The behaviour has to be registered before the JSON is read, since that names it by type. The
  // spine's y of 1 is its rest pose, set before the animator exists.
  AnimatorTest() {
    RegisterStateBehaviour<animator_test::Noting>();
    animator_test::Log().clear();
    SceneObject& object = NewObject("Character");
    spine = &NewObject("Spine", &object).Transform();
    spine->LocalPosition({0, 1, 0});
    animator = &object.AddComponent<Animator>(
        std::make_shared<AnimatorController>(FromJson<AnimatorController>(Character)));
  }
  void Run(int steps, float seconds = 0.1f) {
    for (int i = 0; i < steps; ++i) application.Step(seconds);
  }
};

// The step that switches to Walk leaves it at time 0. At pace 2 the next two steps bring it to
// 0.4, so x is 4; four more make 1.2, which wraps to 0.2, so x is 2.
TEST_F(AnimatorTest, ParametersSteerStatesAndTheirSpeed) {
  Run(1);
  EXPECT_EQ(animator->CurrentState(), "Idle");
  EXPECT_EQ(spine->LocalPosition(), (Vector3{0, 1, 0}));
  animator->SetBool("walking", true);
  animator->SetFloat(AnimatorParameter::StringToHash("pace"), 2);
  // An unknown parameter is ignored and must not disturb the ones around it.
  animator->SetTrigger("no such parameter");
  Run(1);
  EXPECT_EQ(animator->CurrentState(), "Walk");
  Run(2);
  EXPECT_NEAR(spine->LocalPosition().x, 4, 1e-3f);
  Run(4);  // round again
  EXPECT_NEAR(spine->LocalPosition().x, 2, 1e-3f);

  // Speeds may come from a calculation gone wrong. None of these may put a non-finite number into
  // the pose, from which it would not recover.
  for (const float speed : {std::numeric_limits<float>::infinity(), std::nanf(""), 0.0f, -1.0f}) {
    animator->SetFloat("pace", speed);
    Run(3);
    EXPECT_TRUE(std::isfinite(spine->LocalPosition().x)) << speed;
  }
  animator->SetFloat("pace", 0);
  const Vector3 still = spine->LocalPosition();
  Run(1);
  EXPECT_EQ(spine->LocalPosition(), still);

  // Blends back to the place that no clip moves it from.
  animator->SetBool("walking", false);
  // The blend lasts 0.2 s. The first step starts it and the second brings it to 0.1, exactly half;
  // two more carry it past the end, where the rest pose must be met exactly.
  Run(2);
  EXPECT_LT(Distance(spine->LocalPosition(), Lerp(still, {0, 1, 0}, 0.5f)), 1e-3f);
  Run(2);
  EXPECT_EQ(spine->LocalPosition(), (Vector3{0, 1, 0}));
}

// After 1.5 s in Idle the trigger leads to Jump and is used up by it, or it would fire again at
// once. Six steps outlast the 0.5 s clip, so Idle is entered a second time.
TEST_F(AnimatorTest, TriggersAreUsedUpAndBehavioursTold) {
  Run(15);
  animator->SetTrigger("jump");
  Run(1);
  EXPECT_EQ(animator->CurrentState(), "Jump");
  EXPECT_FALSE(animator->GetBool("jump"));
  Run(6);
  EXPECT_EQ(animator->CurrentState(), "Idle");
  EXPECT_EQ(animator_test::Log(), "+i-i~+i");
}

TEST_F(AnimatorTest, LayersMixByWeight) {
  EXPECT_EQ(animator->LayerCount(), 2);
  // Half of the upper layer is mixed over the base: y goes from 1 towards 4 and ends at 2.5, the
  // turn from 0 towards 90 at 45.
  animator->LayerWeight(1, 0.5f);
  // There is no layer 7, and setting its weight does nothing.
  animator->LayerWeight(7, 1);
  Run(1);
  EXPECT_EQ(spine->LocalPosition(), (Vector3{0, 2.5f, 0}));
  EXPECT_NEAR(spine->LocalEulerAngles().y, 45, 0.01f);
  animator->LayerWeight(1, 0);
  Run(1);
  EXPECT_EQ(spine->LocalPosition(), (Vector3{0, 1, 0}));
}

// Bends the spine by hand in each frame. The callback reads the rotation before changing it:
// finding none in the third frame shows that the bend of the second was undone, so bends do not
// pile up. The head has no bone here, and bending it is harmless.
TEST_F(AnimatorTest, BonesBentAfterThePoseGoBackNextFrame) {
  Quaternion before;
  Subscription bending = animator->OnAnimatorIK().Subscribe([&](int32_t) {
    before = animator->BoneTransform(HumanBodyBone::Spine)->LocalRotation();
    animator->SetBoneLocalRotation(HumanBodyBone::Spine, Quaternion::Euler(30, 0, 0));
    animator->SetBoneLocalRotation(HumanBodyBone::Head, Quaternion::Euler(30, 0, 0));
  });
  Run(3);
  EXPECT_EQ(spine->LocalRotation(), Quaternion::Euler(30, 0, 0));
  EXPECT_EQ(before, Quaternion::Identity());
  bending.Dispose();
  Run(1);
  EXPECT_EQ(spine->LocalRotation(), Quaternion::Identity());
}

// Neither the inactive object nor a time scale of 0 moves the animation on, and waking up
// continues Walk at the same place instead of starting anew.
TEST_F(AnimatorTest, RestsWhileInactiveAndWhilePaused) {
  animator->SetBool("walking", true);
  Run(5);
  const Vector3 place = spine->LocalPosition();
  animator->Owner().SetActive(false);
  Run(3);
  animator->Owner().SetActive(true);
  Time::Scale(0);
  Run(3);
  EXPECT_EQ(animator->CurrentState(), "Walk");
  EXPECT_EQ(spine->LocalPosition(), place);
}

// Signals fire by time, not in the order they were added. One set beyond the duration of 0.5 s is
// still given at the end, before the stop is told. Later steps add no second "!".
TEST(Timeline, SignalsInTimeAndTellsItsEndOnce) {
  Application application;
  std::string log;
  auto& timeline = NewObject("Intro").AddComponent<TimelinePlayer>();
  timeline.duration = 0.5f;
  timeline.AddSignal(0.4f, [&] { log += "b"; });
  timeline.AddSignal(0.2f, [&] { log += "a"; });
  timeline.AddSignal(9, [&] { log += "c"; });
  (void)timeline.OnStopped().Subscribe([&] { log += "!"; });
  timeline.Play();
  for (int i = 0; i < 3; ++i) application.Step(0.1f);
  EXPECT_EQ(log, "a");
  for (int i = 0; i < 5; ++i) application.Step(0.1f);
  EXPECT_EQ(log, "abc!");
  EXPECT_FALSE(timeline.IsPlaying());
  timeline.Play();
  // Switching the object off ends the playback: listeners hear the stop once more, but none of the
  // signals.
  timeline.Owner().SetActive(false);
  for (int i = 0; i < 8; ++i) application.Step(0.1f);
  EXPECT_EQ(log, "abc!!");
}

}  // namespace
}  // namespace engine
