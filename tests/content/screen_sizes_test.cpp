// Windows and HUD on all kinds of screens: whole, and large enough for fingers.
#include <gtest/gtest.h>

#include "content/ui/ui_templates.h"
#include "engine/application.h"
#include "engine/safe_area.h"
#include "engine/template.h"
#include "engine/ui/backdrop.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"

namespace content {
namespace {

using engine::Rect;
using engine::SceneObject;

// Puts each of these views on each of the screens and measures it there in pixels. Buttons must be
// large enough to hit and lie clear of the insets; labels must be large enough to read, and their
// text must fit. The screen's size and insets are set before the canvas is made, and FitCanvases
// runs before any view is measured.
constexpr const char* Views[] = {
    "SettingsUiView",    "PlayerLevelUiView",       "CraftUiView",       "DecorUiView",
    "WeaponInfoUiView",  "WeaponUpgradeInfoUiView", "PlayerLevelUpView", "DistrictLevelUpView",
    "OkModalView",       "SettingsButtonUiView",    "LevelMarkerUiView", "MissionView",
    "WeaponPanelUiView",
};

// Size and insets are in pixels, and pointsWide is the same width in points, which links pixels to
// the size of a finger.
struct Screen {
  engine::Vector2 size;
  float pointsWide;  // as its owner holds it
  engine::Margins insets;
};
constexpr Screen Screens[] = {
    {{540, 1170}, 390},
    {{720, 1280}, 360},
    {{900, 1200}, 768},
    {{1280, 720}, 693},
    {{1170, 2532}, 390, {0, 102, 0, 141}},
    {{2532, 1170}, 844, {141, 63, 141, 0}},
};

Rect BoxOf(const engine::Component& part) {
  const engine::Bounds bounds = engine::RectOf(part).WorldBounds();
  return {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y};
}

// What is caught for a button: by itself, or by what lies on it.
Rect TouchedOf(const engine::Button& button) {
  engine::Bounds all = engine::RectOf(button).WorldBounds();
  for (const auto* graphic : button.Owner().GetComponentsInChildren<engine::Graphic>()) {
    // The result is one box around everything touchable, so gaps between the graphics count as
    // touched as well.
    if (graphic->IsTouchable()) all.Encapsulate(engine::RectOf(*graphic).WorldBounds());
  }
  return {all.Min().x, all.Min().y, all.Size().x, all.Size().y};
}

TEST(ScreenSizes, EveryWindowIsWholeAndFitsFingers) {
  for (const Screen& screen : Screens) {
    engine::Application app;
    app.ScreenSize(screen.size);
    engine::ScreenInsets(screen.insets);
    RegisterUiTemplates();
    auto& canvas = engine::Instantiate(engine::Template<engine::Canvas>("GameCanvas"));
    engine::FitCanvases();
    // The screen without its insets, with a pixel to spare on each side: 720 by 1280 without
    // insets gives a box from -1 to 721 across and from -1 to 1281 up.
    const Rect free{screen.insets.left - 1, screen.insets.bottom - 1,
                    screen.size.x - screen.insets.left - screen.insets.right + 2,
                    screen.size.y - screen.insets.bottom - screen.insets.top + 2};
    // Pixels in a point: 1170 / 390 = 3, so a button there needs 43.5 * 3 = 130.5 pixels on its
    // shorter side and text needs 10.9 * 3 = 32.7.
    const float point = screen.size.x / screen.pointsWide;
    for (const char* name : Views) {
      SceneObject& view =
          engine::Instantiate(engine::Template<SceneObject>(name), {.parent = &canvas.Owner()});
      view.SetActive(true);
      const auto where = [&](const engine::Component& part) {
        return engine::Format("{0} at {1}", part.ScenePath(), screen.size.ToString());
      };
      for (const auto* button : view.GetComponentsInChildren<engine::Button>()) {
        if (dynamic_cast<const engine::Backdrop*>(button)) continue;  // the whole screen
        const Rect touched = TouchedOf(*button);
        EXPECT_GE(std::min(touched.width, touched.height), 43.5f * point) << where(*button);
        const Rect seen = BoxOf(*button);
        // Two opposite corners are enough, as both boxes have upright sides. Only the button's own
        // box is held to this; the touched area may reach beyond it.
        EXPECT_TRUE(free.Contains({seen.x, seen.y}) && free.Contains({seen.XMax(), seen.YMax()}))
            << where(*button) << ' ' << seen.ToString();
      }
      for (const auto* label : view.GetComponentsInChildren<engine::Label>()) {
        // An empty label has nothing to read, and one in a scroll view may lie outside the screen
        // until it is scrolled in.
        if (label->Text().empty() || label->Owner().GetComponentInParent<engine::ScrollView>()) {
          continue;
        }
        const float scale = canvas.Transform().LocalScale().x;
        // A label that may shrink is judged at its smallest size; 0 means it has none and keeps
        // its own.
        const float size = label->smallestSize > 0 ? label->smallestSize : label->Size();
        EXPECT_GE(size * scale, 10.9f * point) << where(*label);
        const Rect seen = BoxOf(*label);
        EXPECT_TRUE(free.Contains(seen.Center())) << where(*label);
        // PreferredSize belongs to the full size, so it is brought down to the judged one and then
        // to pixels. Text 300 wide at size 40, with a smallest size of 20 and a canvas scale of
        // 1.5, needs 300 * 0.5 * 1.5 = 225.
        const engine::Vector2 needed = label->PreferredSize() * (size / label->Size() * scale);
        EXPECT_TRUE(label->wraps || needed.x <= seen.width + 1) << where(*label);
      }
      Destroy(view);
      // Lets the destroyed view go before the next one is put on the same canvas.
      app.Step(0.02f);
    }
  }
}

}  // namespace
}  // namespace content
