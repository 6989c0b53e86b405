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

#include "engine/key.h"
#include "engine/math.h"

namespace engine {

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

  // For the text input that has the focus.
  static void TextFocus(bool focused);
  static const std::string& TypedText();
  // Also again and again while it is held.
  static bool EditKeyPressed(Key key);

  // Replaces where events come from, such as by a recording; none means no input.
  static void Source(InputSource source);
  static const InputSource& Source();
  // The frame loop's part, before anybody reads.
  static void Update();
};

}  // namespace engine
