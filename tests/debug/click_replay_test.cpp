// A tester's clicks are found again by name.
#include <gmock/gmock.h>

#include "debug/auto_save/auto_save_graphic_raycaster.h"
#include "engine/application.h"
#include "engine/input_file.h"
#include "engine/log.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace {

TEST(ClickReplay, ClicksOneAFrameWhatIsStillThere) {
  const engine::LogCapture log;
  engine::Application app;
  app.ScreenSize({720, 1280});
  engine::SceneObject& canvas = engine::NewElement("Canvas");
  canvas.AddComponent<engine::Canvas>();
  auto& raycaster = canvas.AddComponent<debug::AutoSaveGraphicRaycaster>();
  std::string clicked;
  // The name is captured by value because the parameter ends with this call, while the click
  // handler runs later.
  const auto addButton = [&](const char* name, float x) -> engine::SceneObject& {
    engine::SceneObject& object = engine::NewElement(name, &canvas);
    engine::RectOf(object).Size({100, 100});
    engine::RectOf(object).AnchoredPosition({x, 0});
    object.AddComponent<engine::Image>().IsTouchable(true);
    (void)object.AddComponent<engine::Button>().OnClick().Subscribe([&, name] { clicked += name; });
    return object;
  };
  addButton("a", -200);
  engine::SceneObject& leaving = addButton("b", 0);
  addButton("c", 200);
  // The screen is 720 wide and the buttons are placed from its centre, so x 160 is 360 - 200 and
  // hits a, 360 hits b and 560 hits c.
  engine::PlayInputFile("0.1 tap 160 640\n0.4 tap 160 640\n0.7 tap 360 640\n1 tap 560 640\n");
  for (int i = 0; i < 30; ++i) app.Step(0.05f);
  ASSERT_EQ(std::exchange(clicked, ""), "aabc");

  leaving.SetActive(false);
  // Lies over c at the same place, so a replay by position would press this one instead.
  addButton("cover", 200);
  raycaster.Replay();
  EXPECT_EQ(clicked, "a");
  app.Step(0.05f);
  // Four taps come back as two clicks: the repeated tap on a counts once, and the inactive b is
  // logged and passed over without using up a frame.
  EXPECT_EQ(clicked, "ac");
  EXPECT_EQ(log.Errors("not found. PointerEnterName: b"), 1);
  app.Step(0.05f);
  raycaster.Replay();
  EXPECT_EQ(clicked, "ac") << "they are forgotten";
}

}  // namespace
