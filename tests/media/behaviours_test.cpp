/*
 * Steps small scenes through time and compares what the behaviours leave behind: places, scales,
 * child objects, animator values and sounds. Components are attached to the fixture's object and
 * advance with the application, while the state machines are plain objects whose enter and update
 * calls the tests make themselves. Where a component starts on being enabled, the object is
 * switched off until its fields are filled.
 */
#include "engine/animator.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/render.h"
#include "engine/transform.h"
#include "engine/ui/canvas.h"
#include "media/audio/kelm_audio.h"
#include "media/behaviours/audio_event_state_machine.h"
#include "media/behaviours/counter_state_machine.h"
#include "media/behaviours/k_event.h"
#include "media/behaviours/renderer_set_material_tool.h"
#include "media/behaviours/show_hide_tweens.h"
#include "media/behaviours/tween_shortcuts.h"
#include "media/behaviours/visual_state_behaviour.h"

namespace media {
namespace {

using engine::NewObject;
using engine::SceneObject;
using engine::Vector3;

struct BehavioursTest : testing::Test {
  engine::Application app;
  SceneObject& object = NewObject("Object");

  void Run(float seconds, float step = 0.1f) {
    for (int i = engine::ToInt32(std::round(seconds / step)); i > 0; --i) app.Step(step);
  }
};

TEST_F(BehavioursTest, AMoveFollowsItsTarget) {
  SceneObject& target = NewObject("Target");
  target.Transform().Position({10, 0, 0});
  engine::Tween move = TweenShortcuts::DoMove(object.Transform(), target.Transform(), 1);
  Run(0.5f);
  EXPECT_NEAR(object.Transform().Position().x, 5, 1e-4);
  // The move keeps its start and aims at the target's present place: after 0.6 of the second y is
  // 0.6 * 8 = 4.8, and the x gained so far is given up.
  target.Transform().Position({0, 8, 0});
  Run(0.1f);
  EXPECT_NEAR(object.Transform().Position().y, 4.8, 1e-4);
  // The tween must cope with a target that disappears before it is finished.
  engine::Destroy(target);
  Run(1);
  EXPECT_FALSE(move.IsActive());
}

struct ShowHideTest : BehavioursTest {
  engine::CanvasGroup& group = object.AddComponent<engine::CanvasGroup>();
  // Has to stay below group, since members are initialised in order and Add() uses it.
  FadeInFadeOutTween& fade = Add();

  FadeInFadeOutTween& Add() {
    // Off while the fields are set, so that switching on at the end starts the tween with all of
    // them in place.
    object.SetActive(false);
    // A size other than 1 shows whether the original scale is restored or merely reset.
    object.Transform().LocalScale({2, 2, 2});
    auto& added = object.AddComponent<FadeInFadeOutTween>();
    added.canvasGroup = group;
    added.animatedTransform = object.Transform();
    added.fadeInDuration = added.fadeOutDuration = added.duration = 1;
    added.scaleCurve = engine::Curve::Constant(3);
    object.SetActive(true);
    return added;
  }
};

TEST_F(ShowHideTest, PulsesOnceItHasFadedIn) {
  EXPECT_EQ(group.Alpha(), 0);
  Run(0.5f);
  EXPECT_NEAR(group.Alpha(), 0.5f, 1e-4);
  // Fading in takes one second, and the pulse waits for it.
  EXPECT_EQ(object.Transform().LocalScale(), Vector3(2, 2, 2));
  Run(3);
  // The curve drives x and y, while z becomes 1.
  EXPECT_EQ(object.Transform().LocalScale(), Vector3(3, 3, 1));
  fade.Hide();
  // The scale returns at once; the fade then needs its own second.
  EXPECT_EQ(object.Transform().LocalScale(), Vector3(2, 2, 2));
  Run(1.1f);
  EXPECT_EQ(group.Alpha(), 0);
}

TEST_F(ShowHideTest, HiddenBeforeTheFirstFrameItKeepsItsSize) {
  // No frame has passed, so the pulse has not begun. Hiding must neither start it nor restore a
  // scale that was not stored yet.
  fade.Hide();
  Run(2);
  EXPECT_EQ(group.Alpha(), 0);
  EXPECT_EQ(object.Transform().LocalScale(), Vector3(2, 2, 2));
}

TEST_F(BehavioursTest, AScaleCurvePlaysWhileEnabled) {
  object.SetActive(false);
  auto& tween = object.AddComponent<ScaleCurveXYTween>();
  tween.animatedTransform = object.Transform();
  tween.duration = 1;
  tween.loopEnabled = false;
  // Runs from 1 at time 0 to 5 at time 1, so half-way it gives 3.
  tween.scaleCurve = engine::Curve::Line(0, 1, 1, 5);
  // Restarting on a disabled object must not move it, as the unchanged scale below shows.
  tween.Restart();
  Run(0.2f);
  EXPECT_EQ(object.Transform().LocalScale(), Vector3(1, 1, 1));
  object.SetActive(true);
  Run(0.5f);
  EXPECT_EQ(object.Transform().LocalScale(), Vector3(3, 3, 1));
  Run(2);
  // Without looping it rests at the curve's end until it is disabled, which brings back the
  // original scale.
  EXPECT_EQ(object.Transform().LocalScale(), Vector3(5, 5, 1));
  object.SetActive(false);
  EXPECT_EQ(object.Transform().LocalScale(), Vector3(1, 1, 1));
}

TEST_F(BehavioursTest, AVisualStateShowsTheObjectsOfItsLevel) {
  engine::RegisterTemplate("Full", []() -> SceneObject& { return NewObject("Full"); });
  engine::RegisterTemplate("Half", []() -> SceneObject& { return NewObject("Half"); });
  auto& visual = object.AddComponent<VisualStateBehaviour>();
  // The second template of the first state is empty and has to be passed over.
  visual.states = {{1, {engine::Template<>("Full"), {}}}, {0.5f, {engine::Template<>("Half")}}};
  const auto shown = [&] {
    std::string names;
    for (size_t i = 0; i < object.ChildCount(); ++i) names += object.Child(i).Name() + " ";
    return names;
  };
  // A value belongs to the lowest level that isn't below it: 0.2 and 0.5 to 0.5, 0.6 to 1. Above
  // both levels nothing changes, so 2 shows nothing at the start and 1.5 leaves "Full" standing.
  const std::pair<float, const char*> steps[] = {
      {2, ""}, {0.2f, "Half "}, {0.5f, "Half "}, {0.6f, "Full "}, {1.5f, "Full "}};
  for (const auto& [value, names] : steps) {
    const SceneObject* before = object.ChildCount() ? &object.Child(0) : nullptr;
    const std::string old = shown();
    visual.Set(value);
    app.Step(0.1f);
    EXPECT_EQ(shown(), names) << value;
    // Staying in the same state must keep the very same object instead of building it again.
    if (old == names && before) {
      EXPECT_EQ(&object.Child(0), before);
    }
  }
}

TEST_F(BehavioursTest, EntriesInQuickSuccessionAreCounted) {
  engine::AnimatorController controller;
  controller.parameters = {{"combo", "int"}};
  auto& animator = object.AddComponent<engine::Animator>(
      std::make_shared<engine::AnimatorController>(controller));
  CounterStateMachine counter;
  counter.valueKey = "combo";
  counter.maxCount = 3;
  std::vector<int> counts;
  // Pauses of 1 s continue the count, which returns to 1 after the maximum of 3. The pause of 2.2
  // s is too long and starts again at 1.
  for (const float pause : {1.0f, 1.0f, 1.0f, 1.0f, 1.0f, 2.2f, 1.0f}) {
    Run(pause);
    counter.OnStateEnter(animator);
    counts.push_back(animator.GetInteger("combo"));
  }
  EXPECT_EQ(counts, (std::vector<int>{1, 2, 3, 1, 2, 1, 2}));
}

TEST_F(BehavioursTest, AStateSoundsOncePerEntryAtEachMoment) {
  auto beep = std::make_shared<AudioData>();
  beep->clip = std::make_shared<engine::AudioClip>("Beep", std::vector<float>(2000, 1.0f));
  int beeps = 0;
  float last = 0;
  engine::ListenToAudio([&](std::span<const float> samples) {
    for (const float sample : samples) {
      // Counts the change from silence to sound. As last outlives the call, a beep split over two
      // blocks counts once.
      beeps += last == 0 && sample != 0;
      last = sample;
    }
  });
  KelmAudio::Init();
  Run(1);
  auto& animator = object.AddComponent<engine::Animator>();
  AudioEventStateMachine steps;
  for (const float time : {0.0f, 0.5f, 1.0f}) steps.events.push_back({time, "Sfx", beep});
  for (int entry = 1; entry <= 2; ++entry) {
    steps.OnStateEnter(animator);
    // 0, 0.5 and 1 each bring a beep, 0.9 brings none, and 1.5 and 2 lie in the second round of
    // the same entry, where nothing may sound again. Entering anew makes all three ready once
    // more.
    for (const float time : {0.0f, 0.5f, 0.9f, 1.0f, 1.5f, 2.0f}) {
      steps.OnStateUpdate(animator, time);
      // Leaves silence between beeps; without it two would run together and count as one.
      Run(0.2f);
    }
    EXPECT_EQ(beeps, 3 * entry);
  }
}

TEST_F(BehavioursTest, AnEventRunsItsNodesThatHaveATarget) {
  SceneObject& lamp = NewObject("Lamp");
  // The only node with a target comes last, so stopping at an unset or null one would leave the
  // lamp on.
  KEvent event{{std::make_shared<GameObjectSetActive>(), nullptr,
                std::make_shared<AnimatorSetBool>(),
                std::make_shared<GameObjectSetActive>(&lamp, false)}};
  event.Invoke();
  EXPECT_FALSE(lamp.ActiveSelf());
}

TEST_F(BehavioursTest, OneMaterialForAllSlots) {
  auto& renderer = object.AddComponent<engine::MeshRenderer>();
  renderer.SharedMaterials({nullptr, nullptr, nullptr});
  auto& tool = object.AddComponent<RendererSetMaterialTool>();
  // The null renderer is skipped, and the other keeps its number of slots.
  tool.renderers = {nullptr, &renderer};
  const auto material = std::make_shared<engine::Material>();
  tool.SetMaterial(material);
  EXPECT_THAT(renderer.SharedMaterials(), testing::ElementsAre(material, material, material));
}

}  // namespace
}  // namespace media
