/*
 * Tests the user interface without a window: elements are placed on a canvas of 720 by 1280,
 * touches come from small scripts, and the application is stepped by hand. Box makes a touchable
 * rectangle, and Play runs a script for some time, after which the tests read positions, counters
 * and directions. Elements made later lie above earlier ones and get the touches first, so the
 * order in which a test builds its boxes matters. Some joystick tests send pointer events straight
 * to the component and need no frames.
 */
#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/input.h"
#include "engine/input_file.h"
#include "engine/texture.h"
#include "engine/ui/backdrop.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/font.h"
#include "engine/ui/image.h"
#include "engine/ui/joystick.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"

namespace engine {
namespace {

class UiTest : public testing::Test {
 protected:
  UiTest() : canvas(NewElement("Canvas")) {
    app.ScreenSize({720, 1280});
    canvas.AddComponent<Canvas>();
  }

  // With anchor and pivot in the lower left corner, place is the distance from the parent's
  // corner, and on the canvas itself the same numbers serve as touch positions.
  SceneObject& Box(SceneObject& parent, Vector2 place, Vector2 size) {
    SceneObject& box = NewElement("Box", &parent);
    RectOf(box).Anchor({0, 0});
    RectOf(box).Pivot({0, 0});
    RectOf(box).AnchoredPosition(place);
    RectOf(box).Size(size);
    box.AddComponent<Image>().IsTouchable(true);
    return box;
  }

  // Times in the script count from this call. The steps are 0.02 seconds long, and with 0 seconds
  // no step is taken at all.
  void Play(std::string_view actions, float seconds) {
    PlayInputFile(actions);
    for (float time = 0; time < seconds; time += 0.02f) app.Step(0.02f);
  }

  // Must stay before canvas: members are made in the order of declaration, and the canvas element
  // needs a living application.
  Application app;
  SceneObject& canvas;
};

TEST_F(UiTest, ElementsFollowTheirAnchorsAndTheScreen) {
  SceneObject& corner = NewElement("Corner", &canvas);
  RectOf(corner).Anchor({1, 1});
  RectOf(corner).AnchoredPosition({-50, -60});
  SceneObject& bar = NewElement("Bar", &canvas);
  RectOf(bar).Stretch(10, 20, 30, 40);
  // 720 - 50 and 1280 - 60, as y grows upwards. The bar loses 10 and 30 of its width, 20 and 40 of
  // its height.
  EXPECT_EQ(RectOf(corner).Position(), (Vector3{670, 1220, 0}));
  EXPECT_EQ(RectOf(bar).Size(), (Vector2{680, 1220}));
  EXPECT_EQ(RectOf(bar).WorldBounds().Min(), (Vector3{10, 20, 0}));
  // Twice the pixels: everything is twice as large.
  app.ScreenSize({1440, 2560});
  canvas.GetComponent<Canvas>()->FitScreen();
  EXPECT_EQ(RectOf(corner).Position(), (Vector3{1340, 2440, 0}));
}

TEST_F(UiTest, LettersKeepTheirShapeInTheAtlas) {
  const Font& font = *Font::Default();
  const Texture& atlas = *font.Atlas();
  // Both directions are measured by the width, which holds for a square atlas.
  const auto toTexels = [&](float part) {
    return static_cast<int>(std::lround(part * static_cast<float>(atlas.Width())));
  };
  const Glyph& letter = font.Letter('H');
  const int x = toTexels(letter.uv.x), y = toTexels(letter.uv.y);
  const int width = toTexels(letter.uv.width), height = toTexels(letter.uv.height);
  // Starts outside the glyph, so the first row with ink sets both values.
  int top = height, bottom = -1;
  for (int row = 0; row < height; ++row) {
    for (int column = 0; column < width; ++column) {
      // The atlas holds distances, with the letter's edge at 128; lower values lie outside.
      if (atlas.Pixels()[(y + row) * atlas.Width() + x + column] < 128) continue;
      top = std::min(top, row);
      bottom = row;
    }
  }
  const float unit = letter.place.height / static_cast<float>(height);
  // Rows count downwards from the top of the glyph while heights grow upwards from the baseline,
  // hence the subtraction.
  const auto heightOf = [&](int row) {
    return letter.place.y + letter.place.height - static_cast<float>(row) * unit;
  };
  EXPECT_NEAR(heightOf(top), font.CapitalHeight(), unit);
  // The lower edge of the last inked row is the upper edge of the one after it, so one is added.
  EXPECT_NEAR(heightOf(bottom + 1), 0, unit);
  // Outlines need all distances around it.
  EXPECT_EQ(atlas.Pixels()[y * atlas.Width() + x], 0);
  // Four texels above the letter the value has halved from 128, a fall of about 16 per texel.
  EXPECT_NEAR(atlas.Pixels()[(y + top - 4) * atlas.Width() + x + 12], 64, 12);
}

TEST_F(UiTest, AMissingLetterIsAQuestionMarkAndTakesNoRoom) {
  const Font& font = *Font::Default();
  const Glyph& question = font.Letter('?');
  // The version must stay the same, as 1024 missing letters would otherwise fill the atlas with
  // copies of the question mark.
  const uint32_t version = font.Atlas()->Version();
  for (char32_t letter = 0x4E00; letter < 0x5200; ++letter) {
    ASSERT_EQ(font.Letter(letter).uv, question.uv);
  }
  EXPECT_EQ(font.Atlas()->Version(), version);
}

TEST_F(UiTest, ALayoutIsRightAsSoonAsItIsRead) {
  SceneObject& column = Box(canvas, {100, 100}, {200, 400});
  LayoutGroup& layout = column.AddComponent<LayoutGroup>(LayoutAxis::Vertical, 10.0f);
  layout.alignment = {0, 1};
  std::vector<SceneObject*> rows;
  for (int i = 0; i < 3; ++i) rows.push_back(&Box(column, {}, {100, 50}));
  const auto top = [&](int i) {
    return RectOf(*rows[static_cast<size_t>(i)]).WorldBounds().Max().y;
  };
  EXPECT_FLOAT_EQ(top(0), 500);
  // The column ends at 500, and each row above takes 50 plus a gap of 10: 500 - 2 * 60. No step is
  // taken in this test, so reading a place has to bring the layout up to date.
  EXPECT_FLOAT_EQ(top(2), 380);
  rows[0]->SetActive(false);
  EXPECT_FLOAT_EQ(top(2), 440);
  Destroy(*rows[1]);
  // A row marked for destruction gives up its room at once, not with the next frame.
  EXPECT_FLOAT_EQ(top(2), 500);
  RectOf(column).FitContent(true, true);
  EXPECT_EQ(RectOf(column).Size(), (Vector2{100, 50}));
}

TEST_F(UiTest, AButtonIsClickedOnlyWhereAndWhenItCanBe) {
  SceneObject& panel = Box(canvas, {0, 0}, {720, 640});
  Button& button = Box(panel, {100, 100}, {100, 100}).AddComponent<Button>();
  int clicks = 0;
  (void)button.OnClick().Subscribe([&] { ++clicks; });
  Play("0 tap 150 150\n0.2 tap 350 150\n0.4 drag 150 150 400 400 0.2", 1);
  // Of the three touches the first counts: the second misses the button, and the third begins on
  // it but is let go outside.
  EXPECT_EQ(clicks, 1);
  CanvasGroup& group = panel.AddComponent<CanvasGroup>();
  group.Interactable(false);
  Play("0 tap 150 150", 0.2f);
  // The group's ban holds for a click from code as well as for a touch.
  button.Click();
  EXPECT_EQ(clicks, 1);
  group.Interactable(true);
  Box(canvas, {0, 0}, {720, 1280});  // lies over it
  Play("0 tap 150 150", 0.2f);
  EXPECT_EQ(clicks, 1);
}

TEST_F(UiTest, AListTakesDragsFromItsButtons) {
  SceneObject& window = Box(canvas, {0, 0}, {200, 200});
  window.AddComponent<ClipArea>();
  SceneObject& content = Box(window, {0, 0}, {200, 500});
  ScrollView& scroll = window.AddComponent<ScrollView>();
  scroll.Content(RectOf(content));
  scroll.NormalizedPosition({0, 1});
  Button& button = Box(content, {0, 300}, {200, 200}).AddComponent<Button>();
  int clicks = 0;
  (void)button.OnClick().Subscribe([&] { ++clicks; });
  Play("0 drag 100 50 100 180 0.2", 0.4f);
  EXPECT_EQ(clicks, 0);
  // The content is 300 higher than the window, so 130 upwards leads from 1 to about 0.57. The
  // finger began on the button, yet the list has taken it and no click follows.
  EXPECT_LT(scroll.NormalizedPosition().y, 0.7f);
  // Far beyond the end: it comes back.
  Play("0 drag 100 50 100 1000 0.1", 3);
  EXPECT_NEAR(scroll.NormalizedPosition().y, 0, 0.01f);
}

TEST_F(UiTest, ADragSteersWhereverItBeginsButOnAWindow) {
  Joystick& joystick = Box(canvas, {0, 0}, {720, 1280}).AddComponent<Joystick>();
  Button& button = Box(canvas, {100, 100}, {200, 200}).AddComponent<Button>();
  Box(canvas, {0, 640}, {720, 640}).AddComponent<Backdrop>();
  int clicks = 0;
  (void)button.OnClick().Subscribe([&] { ++clicks; });
  // Reads the direction after 0.16 seconds, while a drag of 0.2 is still going on, and then steps
  // on until the finger is up.
  const auto drag = [&](const char* action) {
    PlayInputFile(action);
    for (int i = 0; i < 8; ++i) app.Step(0.02f);
    const Vector2 direction = joystick.Direction();
    for (int i = 0; i < 10; ++i) app.Step(0.02f);
    return direction;
  };
  // The drag begins on the button above the pad; the joystick takes it over and the button loses
  // its click.
  EXPECT_GT(drag("0 drag 200 200 320 200 0.2").x, 0.5f);
  EXPECT_EQ(clicks, 0);
  // This one begins on the backdrop, which keeps the touch from the joystick.
  EXPECT_EQ(drag("0 drag 200 800 320 800 0.2"), Vector2());
  EXPECT_EQ(drag("0 drag 200 200 208 200 0.2"), Vector2()) << "a trembling tap";
  // Eight pixels are too few to steer, so the touch remains a tap for the button.
  EXPECT_EQ(clicks, 1);
}

TEST_F(UiTest, CanvasesKeepClearOfWhatTheDeviceCovers) {
  ScreenInsets({40, 20, 0, 100});
  SceneObject& whole = NewElement("Whole", &canvas);
  RectOf(whole).Stretch();
  SceneObject& shade = NewElement("Shade", &canvas);
  RectOf(shade).FillScreen();
  FitCanvases();
  // The insets are left, bottom, right and top: the stretched element gives way to them, the one
  // that fills the screen ignores them.
  EXPECT_EQ(RectOf(whole).WorldBounds().Min(), (Vector3{40, 20, 0}));
  EXPECT_EQ(RectOf(whole).WorldBounds().Max(), (Vector3{720, 1180, 0}));
  EXPECT_EQ(RectOf(shade).WorldBounds().Min(), (Vector3{0, 0, 0}));
  EXPECT_EQ(RectOf(shade).WorldBounds().Max(), (Vector3{720, 1280, 0}));
}

TEST_F(UiTest, TogglesOfAGroupExcludeEachOther) {
  ToggleGroup& group = canvas.AddComponent<ToggleGroup>();
  std::string seen;
  Toggle* toggles[2];
  for (int i = 0; i < 2; ++i) {
    toggles[i] = &Box(canvas, {i * 100.0f, 0}, {100, 100}).AddComponent<Toggle>();
    toggles[i]->Group(group);
    (void)toggles[i]->State().Subscribe(
        [&seen, i](bool on) { seen += ToText(i) + (on ? "+" : "-"); });
  }
  Play("0 tap 50 50\n0.2 tap 150 50\n0.4 tap 150 50", 0.6f);
  // Subscribing reports the present state, hence "0-1-". The newly chosen toggle goes on before
  // the old one goes off, and the third tap, on the one already chosen, changes nothing.
  EXPECT_EQ(seen, "0-1-0+1+0-");
}

TEST_F(UiTest, ASliderKeepsItsValueWithinItsRange) {
  Slider& slider = Box(canvas, {100, 0}, {200, 50}).AddComponent<Slider>();
  slider.Max(10);
  slider.WholeNumbers(true);
  std::vector<float> seen;
  (void)slider.OnChanged().Subscribe([&](float value) { seen.push_back(value); });
  Play("0 tap 242 25", 0.2f);
  slider.Max(5);
  slider.Max(8);
  // The tap lies at 142 of 200, so 7.1 of 10, rounded to 7. Lowering the maximum pushes the value
  // to 5 and reports it; raising it again changes no value and stays silent.
  EXPECT_EQ(seen, (std::vector<float>{7, 5}));
}

TEST_F(UiTest, ASlidersHandleFollowsTheFingerAndStaysInside) {
  SceneObject& area = Box(canvas, {100, 0}, {200, 50});
  SceneObject& handle = Box(area, {}, {40, 40});
  Slider& slider = area.AddComponent<Slider>();
  slider.Handle(RectOf(handle));
  // The handle is 40 wide and the area reaches from 100 to 300, so its middle can move between 120
  // and 280. Fingers nearer to the ends than that leave it at the limit.
  for (const auto& [finger, middle] : {std::pair{101, 120}, {160, 160}, {290, 280}}) {
    Play(Format("0 tap {0} 25", finger), 0.2f);
    EXPECT_NEAR(RectOf(handle).WorldBounds().center.x - RectOf(area).WorldBounds().center.x,
                middle - 200, 0.1f);
  }
  // At the far end of its travel the handle stands for the full value, although the finger is 10
  // short of the edge.
  EXPECT_EQ(slider.Value(), 1);
}

TEST_F(UiTest, TheJoystickFollowsTheFingerAndLetsGo) {
  Joystick& joystick = Box(canvas, {0, 0}, {720, 640}).AddComponent<Joystick>();
  joystick.Radius(100);
  Play("0 drag 300 300 350 300 0.1\n0.1 hold 350 300 1", 0);
  PlayInputFile("0 drag 300 300 350 300 0.1");
  for (int i = 0; i < 4; ++i) app.Step(0.02f);
  EXPECT_GT(joystick.Direction().x, 0.2f);
  // The finger ends 50 from its start, half of the radius, so the direction can't exceed one half
  // by more than rounding.
  EXPECT_LE(joystick.Direction().x, 0.51f);
  for (int i = 0; i < 10; ++i) app.Step(0.02f);
  EXPECT_EQ(joystick.Direction(), Vector2{});
}

TEST_F(UiTest, TheJoystickForgivesATremblingThumbAndTurnsAtOnce) {
  Joystick& joystick = Box(canvas, {0, 0}, {720, 640}).AddComponent<Joystick>();
  joystick.Radius(100);
  const auto drag = [&](float x) {
    PointerEvent event;
    event.position = {x, 300};
    joystick.OnPointerDrag(event);
  };
  PointerEvent down;
  down.position = {300, 300};
  joystick.OnPointerDown(down);
  drag(305);
  // Five pixels of a radius of 100 count as trembling.
  EXPECT_EQ(joystick.Direction(), Vector2{});
  drag(600);
  EXPECT_EQ(joystick.Direction(), (Vector2{1, 0}));
  drag(440);  // still far from where the thumb began
  // At 600 the finger had pulled the stick's centre along, to within a radius of it. Going back to
  // 440 therefore steers left, though it is still 140 to the right of the first touch.
  EXPECT_LT(joystick.Direction().x, -0.4f);
}

TEST_F(UiTest, TextsKnowTheirSizeAndBreakIntoLines) {
  Label& label = NewElement("Label", &canvas).AddComponent<Label>("Hello you", 50.0f);
  const Vector2 one = label.PreferredSize();
  label.Text("Hello you\nand you");
  EXPECT_FLOAT_EQ(label.PreferredSize().y, one.y * 2);
  EXPECT_GT(one.x, 150);
  EXPECT_LT(one.x, 300);
  DrawList list;
  // Narrower than the 150 the text needs at least, so painting has to break the lines.
  label.Paint(list, {0, 0, 120, 300});
  EXPECT_FALSE(list.IsEmpty());
  // One letter each of one, two, three and four bytes.
  EXPECT_EQ(ToUtf8(FromUtf8("a\xC3\xA9\xE2\x82\xAC\xF0\x9F\x98\x80")),
            "a\xC3\xA9\xE2\x82\xAC\xF0\x9F\x98\x80");
  // A byte that can't begin a letter and a start without its continuation become one replacement
  // sign each; the bracket after it is kept.
  EXPECT_EQ(FromUtf8("\xFF\xC3("), U"\uFFFD\uFFFD(");
}

TEST_F(UiTest, TheJoystickIsWholeBesideTheScreensEdge) {
  Joystick& joystick = Box(canvas, {0, 0}, {720, 1280}).AddComponent<Joystick>();
  SceneObject& base = Box(joystick.Owner(), {0, 0}, {220, 220});
  RectOf(base).Pivot({0.5f, 0.5f});
  joystick.ShownBy(base, nullptr);
  const struct {
    // Touches 36 from the left or 40 from the bottom leave little room outwards, yet 34 or 38
    // pixels must already give full deflection. Inwards 44 pixels give no more than a third.
    Vector2 from, to, direction;
  } cases[] = {{{36, 300}, {2, 300}, {-1, 0}},
               {{36, 300}, {36, 420}, {0, 1}},
               {{690, 40}, {690, 2}, {0, -1}},
               {{36, 300}, {80, 300}, {0.33f, 0}}};
  for (const auto& [from, to, direction] : cases) {
    joystick.OnPointerDown({1, from, from, {}, nullptr});
    joystick.OnPointerDrag({1, to, from, {}, nullptr});
    EXPECT_LT(Distance(joystick.Direction(), direction), 0.01f) << joystick.Direction().ToString();
    const Bounds shown = RectOf(base).WorldBounds();
    // The base is 220 wide, so around the touch itself it would stick out; it has to move in.
    EXPECT_GE(std::min(shown.Min().x, shown.Min().y), 0);
    EXPECT_LE(shown.Max().x, 720);
    joystick.OnPointerUp({1, to, from, {}, nullptr});
  }
}

TEST_F(UiTest, AFingerThatWaitedSteersWithoutANewTouch) {
  SceneObject& pad = Box(canvas, {0, 0}, {720, 1280});
  Joystick& joystick = pad.AddComponent<Joystick>();
  SceneObject& loading = Box(canvas, {0, 0}, {720, 1280});
  Play("0 drag 300 300 300 600 1", 0.5f);
  EXPECT_FALSE(joystick.IsHeld());
  Destroy(loading);
  for (int i = 0; i < 15; ++i) app.Step(0.02f);
  // The loading screen is gone and the same finger, still on its way, is taken over without
  // lifting.
  EXPECT_GT(joystick.Direction().y, 0.3f);
  for (int i = 0; i < 15; ++i) app.Step(0.02f);
  // By now 1.1 seconds of the script have passed and the finger is up.
  EXPECT_FALSE(joystick.IsHeld());
  // What lies on the pad keeps its fingers.
  Box(canvas, {0, 0}, {720, 320});
  Play("0 drag 300 300 300 600 0.4", 0.3f);
  // After 0.3 of 0.4 seconds the finger is at 525, far above the box's top at 320, but it still
  // belongs to the box it began on.
  EXPECT_FALSE(joystick.IsHeld());
}

TEST_F(UiTest, NobodySteersBehindAWindow) {
  Joystick& joystick = Box(canvas, {0, 0}, {720, 1280}).AddComponent<Joystick>();
  // Steps the given number of frames and tells where the stick points afterwards.
  const auto run = [&](int frames) {
    for (int i = 0; i < frames; ++i) app.Step(0.02f);
    return joystick.Direction();
  };
  PlayInputFile("0 drag 300 300 300 500 1");
  EXPECT_GT(run(20).y, 0.5f);
  Box(canvas, {200, 200}, {200, 200}).AddComponent<Button>();
  EXPECT_GT(run(2).y, 0.5f) << "a button is no window";
  Backdrop& window = Box(canvas, {0, 0}, {720, 1280}).AddComponent<Backdrop>();
  // An open window stops the stick even for a finger that was already steering.
  EXPECT_EQ(run(2), Vector2());
  window.Owner().SetActive(false);
  EXPECT_GT(run(2).y, 0.5f) << "with the same touch";
  window.Owner().SetActive(true);
  // Together 66 frames or 1.32 seconds have passed, so the drag of one second ended behind the
  // window, and closing it must not revive the old direction.
  EXPECT_EQ(run(40), Vector2());
  window.Owner().SetActive(false);
  EXPECT_EQ(run(2), Vector2()) << "let go meanwhile";
}

TEST_F(UiTest, AThumbThatASystemsDialogTookSteersAgainButPressesNothing) {
  Joystick& joystick = Box(canvas, {0, 0}, {720, 1280}).AddComponent<Joystick>();
  Button& button = Box(canvas, {0, 640}, {720, 640}).AddComponent<Button>();
  int clicks = 0;
  (void)button.OnClick().Subscribe([&] { ++clicks; });
  std::vector<InputEvent> next;
  // Replaces the device's events. Exchanging hands them out once, so a frame without new ones gets
  // an empty list.
  Input::Source([&](std::vector<InputEvent>& events) { events = std::exchange(next, {}); });
  const auto step = [&](InputEvent::Type type, Vector2 place) {
    // The same number 7 throughout makes it one finger for the input code.
    next = {{type, place, 7, Key::None, ""}};
    app.Step(0.02f);
  };
  using Type = InputEvent::Type;
  step(Type::TouchDown, {300, 300});
  step(Type::TouchMove, {300, 400});
  EXPECT_GT(joystick.Direction().y, 0.5f);
  step(Type::FocusLost, {});
  // Losing the focus lets go of the stick without a TouchUp.
  EXPECT_EQ(joystick.Direction(), Vector2());
  step(Type::TouchMove, {300, 400});
  step(Type::TouchMove, {400, 400});
  // The finger never sent a new TouchDown; its first move after the loss serves as the new start,
  // and the second steers to the right from there.
  EXPECT_GT(joystick.Direction().x, 0.5f);
  step(Type::TouchUp, {400, 400});
  EXPECT_FALSE(joystick.IsHeld());

  step(Type::TouchDown, {300, 800});
  step(Type::FocusLost, {});
  step(Type::TouchMove, {301, 800});
  step(Type::TouchUp, {301, 800});
  // The button was pressed before the focus went, and neither the later move nor the lifting over
  // it may complete the click.
  EXPECT_EQ(clicks, 0);
}

}  // namespace
}  // namespace engine
