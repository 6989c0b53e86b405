/*
 * Checks how an animated view is shown and hidden, on a popup whose two clips last half a second
 * each. Time passes only through Run, so a test can stop in the middle of a clip. The active state
 * of the object and IsShow are compared, because they change at different moments.
 */
#include "ui/framework/animated_ui_view.h"

#include "engine/application.h"
#include "engine/log.h"
#include "media/animator/kelm_animator.h"
#include "media/animator/kelm_animator_clips.h"

namespace ui {
namespace {

struct AnimatedUiViewTest : testing::Test {
  AnimatedUiViewTest()
      : parent(engine::NewObject("Canvas")), object(engine::NewObject("Popup", &parent)) {
    auto clips = std::make_shared<media::KelmAnimatorClips>();
    for (const char* key : {"show", "hide"}) {
      auto clip = std::make_shared<media::KelmAnimationClip>();
      clip->duration = 0.5f;
      clip->completeOnKill = true;
      clips->array.push_back({key, clip, {}});
    }
    // Inactive before the view is added, so each test starts with a closed popup.
    object.SetActive(false);
    object.AddComponent<media::KelmAnimator>(clips);
    view = &object.AddComponent<AnimatedUiView>();
  }
  void Run(float seconds) {
    for (; seconds > 0.01f; seconds -= 0.1f) app.Step(0.1f);
  }

  engine::Application app;
  engine::SceneObject& parent;
  engine::SceneObject& object;
  AnimatedUiView* view;
  engine::LogCapture log;
};

TEST_F(AnimatedUiViewTest, IsThereWhileItsClipsPlay) {
  int shown = 0, hidden = 0;
  view->Show([&] { ++shown; });
  EXPECT_TRUE(object.ActiveSelf());
  EXPECT_FALSE(view->IsShow());
  Run(0.7f);
  EXPECT_TRUE(view->IsShow());
  view->Hide([&] { ++hidden; });
  // Only 0.2 of the 0.5 seconds have passed, so the view still counts as shown.
  Run(0.2f);
  EXPECT_TRUE(object.ActiveSelf());
  EXPECT_TRUE(view->IsShow());
  Run(0.5f);
  EXPECT_FALSE(object.ActiveSelf());
  EXPECT_FALSE(view->IsShow());
  EXPECT_EQ(shown, 1);
  EXPECT_EQ(hidden, 1);
}

TEST_F(AnimatedUiViewTest, StaysVisibleWhenReopenedWhileItHides) {
  view->Show();
  Run(0.7f);
  view->Hide();
  Run(0.2f);
  // Interrupts the hide clip; its end must not switch off the reopened popup.
  view->Show();
  Run(0.7f);
  EXPECT_TRUE(object.ActiveInHierarchy());
  EXPECT_TRUE(view->IsShow());
}

TEST_F(AnimatedUiViewTest, HidesUnderAHiddenParentAtOnce) {
  for (const bool parentFirst : {true, false}) {
    SCOPED_TRACE(parentFirst);
    int hidden = 0;
    view->Show();
    Run(0.7f);
    // The parent disappears either before Hide or right after it; no step runs in between, yet the
    // callback must come exactly once.
    if (parentFirst) parent.SetActive(false);
    view->Hide([&] { ++hidden; });
    parent.SetActive(false);
    EXPECT_EQ(hidden, 1);
    parent.SetActive(true);
    EXPECT_FALSE(object.ActiveSelf());
    EXPECT_FALSE(view->IsShow());
  }
  EXPECT_EQ(engine::LoggedErrors(), 0);
}

}  // namespace
}  // namespace ui
