/*
 * Checks tweens and sequences by stepping an Application and comparing values and a log of
 * callbacks. Note makes a callback that adds its mark to the log, and Run turns seconds into a
 * whole number of steps. Tweens begin with the first step after they are made, so a test can still
 * add callbacks, joins and loops before anything moves.
 */
#include "engine/tween.h"

#include "engine/application.h"
#include "engine/log.h"
#include "engine/time.h"
#include "engine/transform.h"

namespace engine {
namespace {

struct TweenTest : testing::Test {
  Application application;
  std::string log;

  std::function<void()> Note(const char* name) {
    return [this, name] { log += name; };
  }
  void Run(float seconds, float step = 0.1f) {
    // Rounded, because a quotient of floats may lie just below the whole number and would lose a
    // step.
    for (int i = ToInt32(std::round(seconds / step)); i > 0; --i) application.Step(step);
  }
};

TEST_F(TweenTest, RunsFromItsFirstStepInGameTime) {
  float value = 5;
  Tween tween = TweenTo<float>([&] { return value; }, [&](float v) { value = v; }, 10.0f, 1);
  tween.OnComplete(Note("done"));
  EXPECT_EQ(value, 5);
  value = 0;  // read when it starts, not when it is made
  Run(0.2f);
  // From 0 to 10 in one second makes 2 after 0.2. Had the start been read at creation, it would be
  // 6.
  EXPECT_FLOAT_EQ(value, 2);
  Time::Scale(0);
  Run(5);
  EXPECT_FLOAT_EQ(value, 2);
  Time::Scale(2);
  Run(0.5f);
  // At double speed 0.5 seconds count as 1, more than the 0.8 still to go.
  EXPECT_EQ(value, 10);
  EXPECT_EQ(log, "done");
  EXPECT_FALSE(tween.IsActive());
  // Once a tween has ended, both calls do nothing, so "done" is not logged again.
  tween.Kill();
  tween.Complete();
  EXPECT_EQ(log, "done");
}

TEST_F(TweenTest, KillStopsAndCompleteJumps) {
  float killed = 0, completed = 0;
  Tween first = Progress(1, [&](float v) { killed = v; }).OnComplete(Note("killed"));
  Tween second = Progress(1, [&](float v) { completed = v; }).OnComplete(Note("completed"));
  Run(0.5f);
  first.Kill();
  second.Complete();
  Run(1);
  EXPECT_FLOAT_EQ(killed, 0.5f);
  EXPECT_EQ(completed, 1);
  // Kill leaves the value where it is and skips the callback; Complete sets the end value and
  // calls it.
  EXPECT_EQ(log, "completed");
}

TEST_F(TweenTest, RunsAgainWhenRestarted) {
  float value = 0;
  Sequence tween;
  tween.AppendCallback(Note("begin ")).Append(Progress(1, [&](float v) { value = v; }));
  tween.OnComplete(Note("end "));
  Run(1);
  EXPECT_TRUE(tween.Restart());
  Run(0.4f);
  EXPECT_FLOAT_EQ(value, 0.4f);
  tween.Kill();
  Run(1);
  EXPECT_TRUE(tween.Restart());
  tween.Restart();  // must not run twice as fast
  Run(0.2f);
  // Two restarts in a row leave one run: 0.2, not 0.4, and a single "begin ".
  EXPECT_FLOAT_EQ(value, 0.2f);
  Run(0.8f);
  EXPECT_EQ(log, "begin end begin begin end ");
  // An empty handle has nothing to restart.
  EXPECT_FALSE(Tween().Restart());
}

TEST_F(TweenTest, ManualOnesMoveOnlyWhenStepped) {
  float value = 0;
  Progress(1, [&](float v) { value = v; }).Manual();
  Run(1);
  EXPECT_EQ(value, 0);
  StepManualTweens(0.25f, 1);
  EXPECT_FLOAT_EQ(value, 0.25f);
}

TEST_F(TweenTest, SequencesKeepTimeAndOrder) {
  Sequence inner;
  inner.AppendCallback(Note("i")).AppendInterval(0.2f).OnComplete(Note("I"));
  Sequence sequence;
  sequence.AppendCallback(Note("a"))
      .Append(Progress(0.5f, [](float) {}).OnComplete(Note("b")))
      .Join(Progress(0.3f, [](float) {}).OnComplete(Note("c")))
      .AppendCallback(Note("d"))
      .Insert(0.1f, inner)
      .InsertCallback(0.5f, Note("e"))
      .Append(Progress(0.1f, [](float) {}).Delay(0.2f).OnComplete(Note("f")));
  sequence.OnComplete(Note("!"));
  // Append starts at the end so far: 0.5 of the first part, then a delay of 0.2 and 0.1 of
  // movement. Join shares the start of the part before it, and the inserted pieces lie within that
  // time.
  EXPECT_FLOAT_EQ(sequence.Duration(), 0.8f);
  EXPECT_EQ(log, "");
  Run(0.4f, 0.05f);
  // "i" comes at 0.1; "c" and the inner "I" both fall on 0.3 and come in the order they were
  // added. At 0.5 the same holds for "b", "d" and "e".
  EXPECT_EQ(log, "aicI");
  Run(0.5f, 0.05f);
  EXPECT_EQ(log, "aicIbdef!");

  // One long step passes the same way.
  log.clear();
  Sequence again;
  again.AppendCallback(Note("1")).Append(Progress(0.1f, [](float) {}).OnComplete(Note("2")));
  again.AppendCallback(Note("3")).OnComplete(Note("4"));
  Run(0.3f, 0.3f);
  EXPECT_EQ(log, "1234");
}

TEST_F(TweenTest, AnEmptySequenceNeverCallsBack) {
  Sequence sequence;
  sequence.OnComplete(Note("done"));
  Run(1);
  sequence.Complete();
  // With nothing in it a sequence neither finishes by time nor by Complete, and it can still be
  // filled later.
  EXPECT_EQ(log, "");
  sequence.AppendCallback(Note("late"));
  Run(0.1f);
  EXPECT_EQ(log, "latedone");
}

TEST_F(TweenTest, ACallbackMayKillItsSequence) {
  Sequence sequence;
  // Both callbacks fall on the same moment, so the kill has to take effect within the step.
  sequence.AppendCallback([&] { sequence.Kill(); }).AppendCallback(Note("never"));
  sequence.OnComplete(Note("never"));
  Run(0.2f);
  EXPECT_EQ(log, "");
}

TEST_F(TweenTest, EasesShapeTheWholeAndLoopsRepeatIt) {
  std::vector<float> values;
  Sequence sequence;
  sequence.Append(Progress(0.4f, [&](float v) { values.push_back(v); })).AppendCallback(Note("x"));
  sequence.Ease([](float t) { return t * t; }).Loops(2).OnComplete(Note("!"));
  Run(0.8f);
  EXPECT_EQ(log, "xx!");
  ASSERT_GE(values.size(), 8u);
  // After 0.2 of 0.4 seconds the ease turns 0.5 into 0.25 for the sequence as a whole, and the
  // linear part inside shows just that.
  EXPECT_FLOAT_EQ(values[1], 0.25f);

  Tween endless = Progress(0.1f, [](float) {}).Loops(-1).OnComplete(Note("?"));
  Run(2);
  EXPECT_TRUE(endless.IsActive());
  // A loop without end can still be completed, and then calls back.
  endless.Complete();
  EXPECT_EQ(log, "xx!?");
  // Must not hang.
  (void)Progress(1e-7f, [](float) {}).Loops(-1);
  // A step of 0.1 holds about a million rounds of this tween.
  Run(0.1f);
}

TEST_F(TweenTest, DiesWithItsObjectAndWithABrokenStep) {
  SceneObject& object = NewObject("Pile");
  Tween move = MoveTo(object.Transform(), {10, 0, 0}, 1).OnComplete(Note("moved"));
  Tween tied = Progress(1, [](float) {}).TiedTo(Ref<Object>(object)).OnComplete(Note("tied"));
  Run(0.5f);
  EXPECT_FLOAT_EQ(object.Transform().Position().x, 5);
  Destroy(object);
  Run(1);
  // MoveTo is bound to its object without being told; a plain Progress needs TiedTo. Neither calls
  // back.
  EXPECT_FALSE(move.IsActive() || tied.IsActive());

  LogCapture errors;
  Tween broken = Progress(1, [](float) { throw std::runtime_error("broken step"); });
  Run(0.3f);
  EXPECT_FALSE(broken.IsActive());
  // Three steps but one error: the first throw ends the tween.
  EXPECT_EQ(errors.Errors("broken step"), 1);
  EXPECT_EQ(log, "");
}

TEST_F(TweenTest, ReadyFormsEndWhereTheyShould) {
  Transform& target = NewObject("Target").Transform();
  Sequence flight;
  flight.Append(MoveTo(target, {4, 4, 0}, 0.8f));
  flight.Join(RotateLocalTo(target, Quaternion::Euler(0, 90, 0), 0.4f));
  flight.Join(ScaleTo(target, {2, 2, 2}, 0.4f));
  Run(0.6f);
  // 0.6 of 0.8 seconds is three quarters of the way, while turning and scaling ended at 0.4.
  EXPECT_LT(Distance(target.LocalPosition(), {3, 3, 0}), 1e-4f);
  EXPECT_EQ(target.LocalRotation(), Quaternion::Euler(0, 90, 0));
  Run(0.2f);
  ShakePosition(target, 1, {.strength = 10});
  PunchScale(target, {0.1f, 0.1f, 0.1f}, 0.2f);
  Run(0.06f, 0.06f);
  EXPECT_GT(Distance(target.LocalPosition(), {4, 4, 0}), 1);
  EXPECT_GT(Distance(target.LocalScale(), {2, 2, 2}), 0.01f);
  Run(1.1f);
  // Shake and punch swing around the values they found and must give them back at the end.
  EXPECT_EQ(target.LocalPosition(), (Vector3{4, 4, 0}));
  EXPECT_EQ(target.LocalScale(), (Vector3{2, 2, 2}));
}

}  // namespace
}  // namespace engine
