// Pointer, touches and keys, brought up to date at the start of each frame.
//
// Places are pixels from the screen's lower left.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

namespace engine {

class Json;

// clang-format off
enum class Key : uint8_t {
  None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
  Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
  F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
  Space, Enter, Escape, Tab, Backspace, Delete, Home, End, Left, Right, Up, Down,
  LeftShift, RightShift, LeftControl, RightControl, LeftAlt, RightAlt,
  BackQuote, Minus, Equals, Comma, Period, Slash,
};
// clang-format on

// By its name, as in input files: "W", "7", "Space".
void ReadJson(const Json& json, Key& key);
Json WriteJson(const Key& key);

enum class TouchPhase : uint8_t { Began, Moved, Stationary, Ended, Canceled };

struct Touch {
  int64_t id = 0;
  Vector2 position;
  Vector2 delta;
  TouchPhase phase = TouchPhase::Began;
};

// What a device reports.
struct InputEvent {
  enum class Type : uint8_t {
    MouseMove,
    MouseDown,
    MouseUp,
    Wheel,
    TouchDown,
    TouchMove,
    TouchUp,
    TouchCancel,
    KeyDown,
    KeyUp,
    Text,
    FocusLost,  // what is held will be let go elsewhere
  };
  Type type = Type::MouseMove;
  Vector2 position;  // of the wheel: how far it turned
  int64_t id = 0;    // touch, or mouse button: 0 left, 1 right, 2 middle
  Key key = Key::None;
  std::string text;  // typed, UTF-8
};

// Asked for its events once a frame.
using InputSource = std::function<void(std::vector<InputEvent>& events)>;

struct Input {
  // The mouse's left button, or the first finger.
  static bool PointerHeld();
  // In this frame. A very short tap is pressed and released in the same one.
  static bool PointerPressed();
  static bool PointerReleased();
  static Vector2 PointerPosition();
  // Where it was last pressed: it may have moved on in the same frame.
  static Vector2 PointerPressPosition();
  static Vector2 Wheel();

  static bool MouseHeld(int button);
  static bool MousePressed(int button);
  static bool MouseReleased(int button);
  // What ended in this frame was not let go by the player.
  static bool FocusLost();
  // Those that ended stay for one frame.
  static const std::vector<Touch>& Touches();

  // False while a text input has the focus.
  static bool KeyHeld(Key key);
  static bool KeyPressed(Key key);
  static bool AnyKeyPressed();

  // For the text input that has the focus.
  static void TextFocus(bool focused);
  static bool HasTextFocus();
  static const std::string& TypedText();
  // Also again and again while it is held.
  static bool EditKeyPressed(Key key);

  // Replaces where events come from, such as by a recording; none means no input.
  static void Source(InputSource source);
  static const InputSource& Source();
  // The frame loop's part, before anybody reads.
  static void Update();
};

// Plays a text file of timed input on top of the present source. One action a line: the game's
// second at which it begins, what, and where; places in pixels from the lower left, or in percent
// of the screen. A wrong line throws std::runtime_error with its number.
//
//   1.5  tap 640 360
//   2    drag 20% 25% 30% 40% 1.5    held, and moved there within 1.5 seconds
//   4    hold 50% 10% 0.8
//   5    key W 2                     held for 2 seconds; without a number it is just pressed
//   7    text Hello
//   # a comment
void PlayInputFile(std::string_view content);

}  // namespace engine
