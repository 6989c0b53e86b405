/*
 * Renders a white panel on black into an offscreen picture and measures it before, during and
 * after the panel's hide clip. Brightness shows the fading and the count of bright pixels the
 * shrinking, so the clip, the canvas and the drawing are checked together.
 */
#include "engine/application.h"
#include "engine/camera.h"
#include "engine/display.h"
#include "engine/texture.h"
#include "engine/transform.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "media/animator/kelm_animator.h"

namespace media {
namespace {

using engine::Vector2;

// A real frame from the middle of a shared clip.
TEST(ClipPicture, AHidingPanelIsSeenHalfWay) {
  engine::Application app;
  std::unique_ptr<engine::Display> display;
  try {
    display = engine::Display::Offscreen({100, 100});
  } catch (const engine::DisplayError& error) {
    // A machine that can't create the display skips the test instead of failing it.
    GTEST_SKIP() << error.what();
  }
  engine::NewObject("Camera").AddComponent<engine::Camera>();
  engine::SceneObject& canvas = engine::NewElement("Canvas");
  canvas.AddComponent<engine::Canvas>().ReferenceSize({100, 100});
  const auto box = [](engine::SceneObject& parent, Vector2 size, engine::Color color) {
    engine::SceneObject& element = engine::NewElement("Box", &parent);
    engine::RectOf(element).Size(size);
    element.AddComponent<engine::Image>().Color(color);
  };
  box(canvas, {100, 100}, {0, 0, 0, 1});
  engine::SceneObject& panel = engine::NewElement("Panel", &canvas);
  box(panel, {80, 80}, {1, 1, 1, 1});
  panel.AddComponent<engine::CanvasGroup>();
  auto& animator = panel.AddComponent<KelmAnimator>("Animations/Panel");

  // How bright the picture is in its middle, and how wide the panel.
  const auto look = [&] {
    const auto picture = display->Capture();
    // Row 50 of a picture 100 wide, four bytes per pixel, first channel: x = 50 reads byte 20200.
    const auto at = [&](size_t x) { return picture->Pixels()[(50 * 100 + x) * 4]; };
    int width = 0;
    // The threshold leaves out faint pixels at the edges.
    for (size_t x = 0; x < 100; ++x) width += at(x) > 20;
    return std::pair<int, int>(at(50), width);
  };
  animator.Play("hide");
  // Applies the clip's first frame without moving on in time.
  app.Step(0);
  EXPECT_EQ(look(), std::pair(255, 80));
  // Squared, this is 0.5.
  const float part = std::sqrt(0.5f);  // where the clip's easing is half-way
  app.Step(animator.GetClipDuration("hide") * part);
  const auto [brightness, width] = look();
  EXPECT_GT(brightness, 80);
  EXPECT_LT(brightness, 200);
  // 74 of 80 pixels means a scale of about 0.925 at this moment.
  EXPECT_NEAR(width, 74, 2);
  // Goes past the remaining 0.29 of the clip, after which the panel is invisible.
  app.Step(0.1f);
  EXPECT_EQ(look(), std::pair(0, 0));
}

}  // namespace
}  // namespace media
