/*
 * Checks two building blocks of the interface: how a dotted path splits into window and element,
 * and which element under the middle of the screen receives a touch while a filter is set, blocked
 * or dropped.
 */
#include "engine/application.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "ui/framework/touch_filter.h"
#include "ui/framework/ui_elements.h"

namespace ui {
namespace {

TEST(PathTest, HasAWindowAndAnElement) {
  // Empty pieces are skipped, so stray dots do no harm, but exactly two names must remain.
  const Path path(".Hud..Settings");
  EXPECT_EQ(path.Window, "Hud");
  EXPECT_EQ(path.Element, "Settings");
  for (const char* wrong : {"", "Hud", "Hud.", "Hud.Settings.Icon"}) {
    EXPECT_THROW(Path{wrong}, std::invalid_argument) << wrong;
  }
}

TEST(TouchFilterTest, OnlyChosenElementsAreTouched) {
  engine::Application app;
  engine::SceneObject& canvas = engine::NewElement("Canvas");
  canvas.AddComponent<engine::Canvas>();
  auto& filter = canvas.AddComponent<CustomGraphicRaycaster>();
  engine::SceneObject& below = engine::NewElement("Below", &canvas);
  engine::SceneObject& above = engine::NewElement("Above", &canvas);
  for (engine::SceneObject* element : {&below, &above})
    element->AddComponent<engine::Image>().IsTouchable(true);
  const auto touched = [&] { return engine::ElementAt(app.ScreenSize() / 2); };

  // Both images cover the middle, and the later child wins until the filter leaves it out.
  EXPECT_EQ(touched(), &above.Transform());
  filter.SetFilter(std::array{below.InstanceId()});
  EXPECT_EQ(touched(), &below.Transform());
  filter.BlockAll(true);
  EXPECT_EQ(touched(), nullptr);
  filter.BlockAll(false);
  filter.DropFilter();
  EXPECT_EQ(touched(), &above.Transform());
}

}  // namespace
}  // namespace ui
