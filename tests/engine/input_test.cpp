/*
 * Feeds made-up events into the input and checks what a game would read from it in each frame. The
 * fixture installs itself as the source of events; Step lays a list ready and runs one frame of
 * 0.1 seconds, which fetches it. Pressed and released hold for a single frame, held lasts until
 * the release. Another part plays actions from a text with times and checks the messages for
 * faulty lines.
 */
#include "engine/input.h"

#include <gtest/gtest.h>

#include "engine/application.h"
#include "engine/input_file.h"

namespace engine {
namespace {

using Type = InputEvent::Type;

class InputTest : public testing::Test {
 protected:
  InputTest() {
    // The exchange empties the list as it is fetched, so an event is delivered in one frame only.
    Input::Source([this](std::vector<InputEvent>& events) { events = std::exchange(next, {}); });
  }
  void Step(std::vector<InputEvent> events = {}) {
    next = std::move(events);
    app.Step(0.1f);
  }
  // "held pressed released" of the pointer.
  static std::string Pointer() {
    return std::string(Input::PointerHeld() ? "h" : "") + (Input::PointerPressed() ? "p" : "") +
           (Input::PointerReleased() ? "r" : "");
  }

  Application app;
  std::vector<InputEvent> next;
};

TEST_F(InputTest, ThePointerIsTheMouseOrTheFirstFinger) {
  Step({{Type::MouseDown, {10, 20}}});
  EXPECT_EQ(Pointer(), "hp");
  EXPECT_EQ(Input::PointerPosition(), Vector2(10, 20));
  Step();
  EXPECT_EQ(Pointer(), "h");
  Step({{Type::MouseUp, {11, 20}}});
  EXPECT_EQ(Pointer(), "r");

  Step({{Type::TouchDown, {1, 1}, 7}, {Type::TouchDown, {50, 50}, 8}});
  EXPECT_EQ(Pointer(), "hp");
  EXPECT_EQ(Input::PointerPosition(), Vector2(1, 1));
  ASSERT_EQ(Input::Touches().size(), 2u);
  Step({{Type::TouchUp, {50, 50}, 8}, {Type::TouchMove, {3, 1}, 7}});
  // The finger 8 that goes up was the second; the pointer follows finger 7 and stays held.
  EXPECT_EQ(Pointer(), "h");
  // The finger moved from 1, 1 to 3, 1. The lifted one remains in the list for this frame so that
  // its end can be seen.
  EXPECT_EQ(Input::Touches()[0].delta, Vector2(2, 0));
  EXPECT_EQ(Input::Touches()[1].phase, TouchPhase::Ended);
  Step({{Type::TouchUp, {3, 1}, 7}});
  EXPECT_EQ(Pointer(), "r");
  Step();
  EXPECT_EQ(Pointer(), "");
  EXPECT_TRUE(Input::Touches().empty());
}

TEST_F(InputTest, ATapWithinOneFrameIsNotLost) {
  Step({{Type::MouseDown, {1, 1}}, {Type::MouseUp, {1, 1}}});
  // Both ends of the tap are reported in the same frame, though the pointer counts as not held
  // when the frame is read.
  EXPECT_EQ(Pointer(), "pr");
}

TEST_F(InputTest, KeysBelongToTheTextInputThatHasTheFocus) {
  Step({{Type::KeyDown, {}, 0, Key::W}});
  EXPECT_TRUE(Input::KeyHeld(Key::W) && Input::KeyPressed(Key::W));
  Input::TextFocus(true);
  // The key is hidden from the game but not forgotten: the text input still sees it, and once the
  // focus is gone it is held again without a new event.
  EXPECT_FALSE(Input::KeyHeld(Key::W) || Input::KeyPressed(Key::W));
  EXPECT_TRUE(Input::EditKeyPressed(Key::W));
  Step({{Type::Text, {}, 0, Key::None, "é"}});
  EXPECT_EQ(Input::TypedText(), "é");
  Input::TextFocus(false);
  EXPECT_TRUE(Input::KeyHeld(Key::W));
}

TEST_F(InputTest, AFilePlaysItsActionsAtTheirTimes) {
  app.ScreenSize({200, 100});
  // Takes the text itself, not a path. Line ends of both kinds, empty lines and remarks are
  // accepted. The times lie between the steps, so rounding can't move an action into another
  // frame.
  PlayInputFile(
      "# a drag, then a key\r\n"
      "0.15 drag 10% 10% 50% 50% 0.2\n\n"
      "0.65 key Space 0.18\n"
      "0.95 text Hello you\n");
  std::string seen;
  for (int i = 0; i < 10; ++i) {
    Step();
    seen += "[" + Pointer() + (Input::KeyPressed(Key::Space) ? "K" : "") +
            (Input::KeyHeld(Key::Space) ? "k" : "") + Input::TypedText() + "]";
    if (i == 1) {
      // Percentages refer to the screen of 200 by 100: 10% is 20, 10 and the end at 50% is 100,
      // 50.
      EXPECT_EQ(Input::PointerPosition(), Vector2(20, 10));
    }
  }
  // Frame n ends at n * 0.1 seconds. The drag from 0.15 to 0.35 is pressed in the 2nd and released
  // in the 4th, the key from 0.65 to 0.83 goes down in the 7th and is up by the 9th, and the text
  // comes in the 10th.
  EXPECT_EQ(seen, "[][hp][h][r][][][Kk][k][][Hello you]");
  EXPECT_EQ(Input::PointerPosition(), Vector2(100, 50));
}

TEST_F(InputTest, AWrongLineIsNamed) {
  const std::pair<const char*, const char*> cases[] = {
      {"1 tap 5", "line 1: a number is missing"},
      {"1 tap 5 5\n2 jump 5 5", "line 2: unknown action \"jump\""},
      {"x tap 5 5", "line 1: x is no number"},
      {"1 key Warp", "line 1: no key Warp"},
      {"1 tap 5 5 9", "line 1: something is left over"},
      {"-1 tap 5 5", "line 1: seconds can't be negative"},
      {"1 hold 5 5 inf", "line 1: inf is no number"},
  };
  for (const auto& [text, message] : cases) {
    try {
      PlayInputFile(text);
      // Reached only if the faulty text was accepted.
      ADD_FAILURE() << text;
    } catch (const std::runtime_error& error) {
      EXPECT_STREQ(error.what(), message);
    }
  }
}

TEST_F(InputTest, NothingStaysHeldWhenTheFocusGoes) {
  Step({{Type::MouseDown, {1, 1}}, {Type::TouchDown, {5, 5}, 7}, {Type::KeyDown, {}, 0, Key::W}});
  Step({{Type::FocusLost}});
  EXPECT_TRUE(Input::FocusLost());
  // Losing the focus ends mouse, touch and keys together, because their real ends may happen where
  // no event is received. A touch is canceled rather than ended, so it need not count as a tap.
  EXPECT_EQ(Pointer(), "r");
  EXPECT_TRUE(Input::MouseReleased(0));
  EXPECT_FALSE(Input::KeyHeld(Key::W));
  ASSERT_EQ(Input::Touches().size(), 1u);
  EXPECT_EQ(Input::Touches()[0].phase, TouchPhase::Canceled);
  // Let go elsewhere, and back.
  Step({{Type::MouseMove, {9, 9}}, {Type::TouchUp, {9, 9}, 7}});
  EXPECT_FALSE(Input::FocusLost());
  // The late end of finger 7 belongs to no known touch and must not cause a second release.
  EXPECT_EQ(Pointer(), "");
  EXPECT_TRUE(Input::Touches().empty());
}

}  // namespace
}  // namespace engine
