// Hints over things of the world: they follow them, and leave nothing behind.
#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/camera.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/camera_holder.h"
#include "media/animator/kelm_animator.h"
#include "runtime/di/container_builder.h"
#include "ui/game/blink_ui_controller.h"

namespace ui {
namespace {

// Serves as the builder behind the "TestBlink" template, so each hint the collection makes starts
// with its icon, level text and animator already in place.
IgnoreDamageBlinkItemView& BuildItem() {
  engine::SceneObject& item = engine::NewElement("Item");
  auto& view = item.AddComponent<IgnoreDamageBlinkItemView>();
  view.iconImg = item.AddComponent<engine::Image>();
  view.levelTxt = engine::NewElement("Level", &item).AddComponent<engine::Label>();
  view.animator = item.AddComponent<media::KelmAnimator>("Animations/Blink");
  return view;
}

struct BlinkTest : testing::Test {
  BlinkTest() {
    engine::RegisterTemplate("TestBlink", BuildItem);
    view.ignoreDamageCollection = view.Owner().AddComponent<IgnoreDamageCollection>();
    view.ignoreDamageCollection->viewTemplate =
        engine::Template<IgnoreDamageBlinkItemView>("TestBlink");
    view.ignoreDamageCollection->collectionRoot = view.Owner();
    holder.Value(camera);
    di::ContainerBuilder builder;
    builder.AddInstance(view);
    container = builder.Build();
    container->Inject(controller);
  }
  // Goes in steps of 0.1 s, each followed by the controller's LateUpdate. Stopping at half a step
  // keeps rounding from adding one: 0.5 gives exactly five steps.
  void Run(float seconds) {
    for (; seconds > 0.05f; seconds -= 0.1f) {
      app.Step(0.1f);
      controller.LateUpdate();
    }
  }
  size_t Shown() const { return view.ignoreDamageCollection->Count(); }
  // Counts the child objects under the root, whether or not the collection still counts them as
  // shown.
  size_t Made() const { return view.Owner().ChildCount(); }

  engine::Application app;
  engine::Camera& camera = engine::NewObject("Camera").AddComponent<engine::Camera>();
  foundation::GameCameraHolder holder;
  BlinkUiView& view = engine::NewElement("View").AddComponent<BlinkUiView>();
  BlinkUiController controller{holder};
  std::shared_ptr<di::Container> container;
};

// The hints start 0.5 s apart. At 1.5 s the first is gone while the second, 1 s old, stays; at 2 s
// the second has gone too.
TEST_F(BlinkTest, HintsFollowTheirPlaceAndGoOneByOne) {
  controller.ShowIgnoreDamage(nullptr, 2, {0, 0, 10});
  EXPECT_EQ(Shown(), 0u) << "the HUD is hidden";
  controller.Show();
  controller.ShowIgnoreDamage(nullptr, 2, {0, 0, 10});
  Run(0.5f);
  controller.ShowIgnoreDamage(nullptr, 3, {0, 0, 10});
  const IgnoreDamageBlinkItemView& first = (*view.ignoreDamageCollection)[0];
  EXPECT_EQ(first.levelTxt->Text(), "LVL 2");
  const float before = first.Transform().Position().x;
  // The camera moves right, so a hint tied to a fixed place in the world must slide left on the
  // screen.
  camera.Transform().Position({1, 0, 0});
  Run(0.1f);
  EXPECT_LT(first.Transform().Position().x, before - 10);
  Run(0.9f);
  EXPECT_EQ(Shown(), 1u);
  Run(0.5f);
  EXPECT_EQ(Shown(), 0u);
}

TEST_F(BlinkTest, AHiddenHudForgetsThem) {
  controller.Show();
  // The second is fading already.
  for (const float seconds : {0.5f, 1.1f}) {
    controller.ShowIgnoreDamage(nullptr, 2, {0, 0, 10});
    Run(seconds);
    controller.Hide();
    EXPECT_EQ(Shown(), 0u);
    controller.Show();
    // Two seconds outlast a hint's life, so a timer or fade surviving Hide would show its effect
    // here.
    Run(2);
  }
  controller.ShowIgnoreDamage(nullptr, 2, {0, 0, 10});
  controller.ShowIgnoreDamage(nullptr, 2, {0, 0, 10});
  // Equal hints are not merged, and two children in all mean that the earlier rounds left no
  // objects behind.
  EXPECT_EQ(Shown(), 2u);
  EXPECT_EQ(Made(), 2u);
}

}  // namespace
}  // namespace ui
