/*
 * Places a camera by hand or through virtual cameras and checks what it then shows, mostly by
 * converting points between world and screen. The brain sits on the same object as the camera and
 * moves it towards the virtual camera it has chosen. Changes to priorities, targets or screen size
 * are seen after the next Step, which moves the application first and then updates the brain.
 */
#include "engine/camera.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/transform.h"

namespace engine {
namespace {

class CameraTest : public testing::Test {
 protected:
  // The members are made first, so the view already has its Camera when the brain is added. With
  // 800 by 600 the middle of the screen is 400, 300.
  CameraTest() {
    app.ScreenSize({800, 600});
    view.AddComponent<CameraBrain>();
  }
  VirtualCamera& Wish(const char* name, int priority, Vector3 place) {
    auto& wish = NewObject(name).AddComponent<VirtualCamera>();
    wish.Priority(priority);
    wish.Transform().Position(place);
    return wish;
  }
  void Step(float seconds) {
    app.Step(seconds);
    view.GetComponent<CameraBrain>()->ManualUpdate();
  }

  Application app;
  SceneObject& view = NewObject("Camera");
  Camera& camera = view.AddComponent<Camera>();
  CameraBrain& Brain() { return *view.GetComponent<CameraBrain>(); }
};

TEST_F(CameraTest, PointsGoToTheScreenAndBack) {
  view.Transform().Place({1, 2, -3}, Quaternion::Euler(20, 30, 0));
  // Size 0 means perspective, another size an orthographic view; both must convert there and back.
  // The z of a screen point is its distance in front of the camera.
  for (const float size : {0.0f, 5.0f}) {
    camera.OrthographicSize(size);
    for (const Vector3 point : {Vector3{400, 300, 5}, {10, 590, 40}, {790, 20, 1}}) {
      const Vector3 back = camera.WorldToScreen(camera.ScreenToWorld(point));
      EXPECT_NEAR(Distance(back, point), 0, 0.01f) << point.ToString() << back.ToString();
    }
  }
}

TEST_F(CameraTest, BehindTheCameraThePlaceIsMirrored) {
  const Vector3 before = camera.WorldToScreen({1, 2, 10});
  const Vector3 behind = camera.WorldToScreen({1, 2, -10});
  EXPECT_GT(before.x, 400);
  EXPECT_GT(before.y, 300);
  // Dividing by a negative depth turns the signs round, so a point as far right of the middle as
  // before appears as far left. The negative z is what tells a caller that the point is behind.
  EXPECT_NEAR(behind.x, 800 - before.x, 0.01f);
  EXPECT_NEAR(behind.y, 600 - before.y, 0.01f);
  EXPECT_FLOAT_EQ(behind.z, -10);
}

TEST_F(CameraTest, FrustumHoldsExactlyWhatIsOnTheScreen) {
  view.Transform().Place({1, 2, -3}, Quaternion::Euler(20, 30, 0));
  const auto isSeen = [&](Vector3 point) {
    for (const Plane& plane : camera.FrustumPlanes()) {
      if (!plane.IsInside(point)) return false;
    }
    return true;
  };
  EXPECT_TRUE(isSeen(camera.ScreenToWorld({1, 1, 20})));
  EXPECT_TRUE(isSeen(camera.ScreenToWorld({799, 599, 20})));
  // One point just beyond each screen edge, then one too near, one too far and one behind. The
  // planes must therefore lie between depth 0.1 and 20 in front and between 20 and 301 at the
  // back.
  for (const Vector3 outside : {Vector3{-1, 300, 20},
                                {801, 300, 20},
                                {400, -1, 20},
                                {400, 601, 20},
                                {400, 300, 0.1f},
                                {400, 300, 301},
                                {400, 300, -20}}) {
    EXPECT_FALSE(isSeen(camera.ScreenToWorld(outside))) << outside.ToString();
  }
}

TEST_F(CameraTest, HighestPriorityWinsAndTheViewBlendsToIt) {
  VirtualCamera& first = Wish("First", 10, {0, 0, 0});
  VirtualCamera& second = Wish("Second", 10, {8, 0, 0});
  Step(0.1f);
  // At equal priority with no camera active yet, the first one made is taken, and the view goes
  // there without a blend.
  EXPECT_EQ(Brain().ActiveVirtualCamera(), &first);
  EXPECT_FALSE(Brain().IsBlending());

  second.Priority(11);
  // The new priority alone changes nothing; the brain looks at it in its next update.
  EXPECT_FALSE(Brain().IsBlending());
  Step(0.1f);
  EXPECT_EQ(Brain().ActiveVirtualCamera(), &second);
  EXPECT_TRUE(Brain().IsBlending());
  // The step that starts the blend still shows the old place, so the picture doesn't jump.
  EXPECT_EQ(view.Transform().Position(), Vector3::Zero());

  float last = 0;
  for (int i = 0; i < 9; ++i) {
    Step(0.1f);
    EXPECT_TRUE(Brain().IsBlending());
    EXPECT_GT(view.Transform().Position().x, last);
    last = view.Transform().Position().x;
  }
  // After nine steps of 0.1 the blend still runs, and this step must carry it past its end to
  // exactly 8, not beyond.
  Step(0.2f);
  EXPECT_FALSE(Brain().IsBlending());
  EXPECT_EQ(view.Transform().Position(), Vector3(8, 0, 0));

  // Equal again: the present one stays.
  first.Priority(11);
  Step(0.1f);
  EXPECT_EQ(Brain().ActiveVirtualCamera(), &second);
}

TEST_F(CameraTest, FollowsUntilItsTargetIsGone) {
  VirtualCamera& wish = Wish("Wish", 0, {});
  SceneObject& target = NewObject("Target");
  wish.Follow(target.Transform());
  wish.LookFrom(45, 0, 10, {});
  target.Transform().Position({5, 0, 0});
  Step(0.1f);
  const Vector3 seen = view.Transform().Position();
  // The view looks down at 45 degrees from 10 units away, so it keeps that distance and has the
  // target in the middle column, x = 400.
  EXPECT_NEAR(Distance(seen, {5, 0, 0}), 10, 0.001f);
  EXPECT_NEAR(camera.WorldToScreen({5, 0, 0}).x, 400, 0.1f);
  Destroy(target);
  Step(0.1f);
  Step(0.1f);
  // With the target destroyed the view keeps its last place rather than falling back to the
  // origin.
  EXPECT_EQ(view.Transform().Position(), seen);
}

TEST_F(CameraTest, StaysWhenEveryWishIsGone) {
  VirtualCamera& wish = Wish("Wish", 0, {3, 0, 0});
  Step(0.1f);
  // The whole object goes, not just its component, so the brain must notice that its active camera
  // no longer exists.
  Destroy(wish.Owner());
  Step(0.1f);
  Step(0.1f);
  EXPECT_EQ(Brain().ActiveVirtualCamera(), nullptr);
  EXPECT_EQ(view.Transform().Position(), Vector3(3, 0, 0));
}

TEST_F(CameraTest, SeesTheSameWidthOnEveryScreen) {
  VirtualCamera& wish = Wish("Wish", 0, {});
  wish.Follow(NewObject("Target").Transform());
  wish.LookFrom(46, 0, 17, {});
  wish.FieldOfView(36);
  wish.LeastWidth(8);
  for (const Vector2 screen : {Vector2{720, 1680}, {720, 1280}, {800, 800}, {2400, 1080}}) {
    app.ScreenSize(screen);
    Step(0.1f);
    // A least width of 8 reaches 4 to either side of the target, so on tall screens this point
    // lies exactly on the right edge. Taken as a vertical angle, 36 degrees at distance 17 show 17
    // * tan(18) = 5.5 up and down; at 720 by 1280 that would be only 3.1 to the side, so the view
    // must widen. On wide screens the point is simply inside.
    const float right = camera.WorldToScreen({4, 0, 0}).x;
    EXPECT_LE(right, screen.x + 0.1f) << screen.ToString();
    if (screen.x < screen.y) {
      EXPECT_NEAR(right, screen.x, 0.1f) << screen.ToString();
    }
  }
}

}  // namespace
}  // namespace engine
