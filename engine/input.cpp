/*
 * Turns a stream of device events into a state that can be asked at any time during a frame.
 * Update first clears what belonged to the last frame, then fetches new events from the source and
 * passes them in order to Apply, which changes the one InputState of the application. The static
 * getters just read that state, so they give the same answers until the next Update. Mouse and
 * first finger feed a common pointer, with pointerTouch deciding which of them drives it.
 */
#include "engine/input.h"

#include <array>

#include "engine/application.h"

namespace engine {

namespace {

constexpr int MouseButtons = 3;
// Relies on Slash being the last key of the enum. Apply ignores keys beyond it, and the getters
// report them as not pressed.
constexpr size_t KeyCount = static_cast<size_t>(Key::Slash) + 1;

struct Button {
  bool held = false, pressed = false, released = false;

  // A repeated press while held sets no new edge. Down and up within one frame leave pressed and
  // released both true and held false, so a short tap isn't lost.
  void Press() {
    if (!held) pressed = true;
    held = true;
  }
  void Release() {
    if (held) released = true;
    held = false;
  }
  void NextFrame() { pressed = released = false; }
};

struct InputState {
  InputSource source;
  std::vector<InputEvent> events;

  Button pointer;
  Vector2 pointerPosition, pressPosition;
  // Below 0 means that no finger is the pointer, so touch ids have to be 0 or more.
  int64_t pointerTouch = -1;  // the finger that is the pointer
  std::array<Button, MouseButtons> mouse;
  std::vector<Touch> touches;
  Vector2 wheel;
  std::array<Button, KeyCount> keys;
  std::array<bool, KeyCount> keyTyped{};  // repeats included
  std::string typed;
  bool textFocus = false;
  bool focusLost = false;

  void Apply(const InputEvent& event);
  // Skips touches that ended in this frame. They stay in the list until the next Update, and the
  // same id may already be down again.
  Touch* FindTouch(int64_t id) {
    for (Touch& touch : touches) {
      const bool over = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
      if (touch.id == id && !over) return &touch;
    }
    return nullptr;
  }
};

void InputState::Apply(const InputEvent& event) {
  using Type = InputEvent::Type;
  const auto key = static_cast<size_t>(event.key);
  switch (event.type) {
    case Type::MouseMove:
    case Type::MouseDown:
    case Type::MouseUp:
      // While a finger is the pointer, the mouse doesn't move it.
      if (pointerTouch < 0) pointerPosition = event.position;
      if (event.type == Type::MouseMove || event.id < 0 || event.id >= MouseButtons) break;
      if (event.type == Type::MouseDown) {
        mouse[event.id].Press();
        // The mouse button counts as pressed either way, but it becomes the pointer only if it is
        // the left one and no finger has that part.
        if (event.id != 0 || pointerTouch >= 0) break;
        pointer.Press();
        pressPosition = event.position;
      } else {
        mouse[event.id].Release();
        if (event.id == 0 && pointerTouch < 0) pointer.Release();
      }
      break;
    case Type::Wheel:
      wheel += event.position;
      break;
    case Type::TouchDown:
      if (FindTouch(event.id)) break;
      touches.push_back({event.id, event.position, {}, TouchPhase::Began});
      // With the left mouse button held as the pointer, a finger is just a touch. Later fingers
      // don't take over either.
      if (pointerTouch < 0 && !pointer.held) {
        pointerTouch = event.id;
        pointerPosition = pressPosition = event.position;
        pointer.Press();
      }
      break;
    case Type::TouchMove:
    case Type::TouchUp:
    case Type::TouchCancel: {
      Touch* touch = FindTouch(event.id);
      if (!touch) {
        // It stayed down while another window had the focus. That is no new press.
        if (event.type == Type::TouchMove) {
          touches.push_back({event.id, event.position, {}, TouchPhase::Moved});
        }
        break;
      }
      // Adds up over the frame's moves and needs the old position, so it comes before the next
      // line: moves from 10 to 14 to 15 give a delta of 5.
      touch->delta += event.position - touch->position;
      touch->position = event.position;
      // A touch that began in this frame stays Began when it moves, so readers don't miss its
      // start. An end does replace Began.
      if (event.type != Type::TouchMove) {
        touch->phase = event.type == Type::TouchUp ? TouchPhase::Ended : TouchPhase::Canceled;
      } else if (touch->phase == TouchPhase::Stationary) {
        touch->phase = TouchPhase::Moved;
      }
      if (event.id != pointerTouch) break;
      pointerPosition = event.position;
      if (event.type == Type::TouchMove) break;
      pointer.Release();
      pointerTouch = -1;
      break;
    }
    case Type::KeyDown:
      if (key >= KeyCount) break;
      keys[key].Press();
      keyTyped[key] = true;
      break;
    case Type::KeyUp:
      if (key < KeyCount) keys[key].Release();
      break;
    case Type::Text:
      typed += event.text;
      break;
    case Type::FocusLost:
      focusLost = true;
      // The releases may never be reported here, so everything held is let go now. A release that
      // still comes later finds held false and sets no edge.
      pointer.Release();
      pointerTouch = -1;
      for (Button& button : mouse) button.Release();
      for (Button& held : keys) held.Release();
      for (Touch& touch : touches) {
        if (touch.phase != TouchPhase::Ended) touch.phase = TouchPhase::Canceled;
      }
      break;
  }
}

InputState& State() {
  return Application::Current().Module<InputState>();
}

// A button number out of range gets a button that is never pressed, so callers needn't check.
const Button& ButtonOf(int button) {
  static const Button none;
  return button >= 0 && button < MouseButtons ? State().mouse[button] : none;
}

// Text focus hides keys only from readers. Apply goes on tracking them, so a key still held when
// the focus ends reads as held again.
const Button& ButtonOf(Key key) {
  static const Button none;
  const InputState& state = State();
  const auto index = static_cast<size_t>(key);
  return state.textFocus || index >= KeyCount ? none : state.keys[index];
}

}  // namespace

// Clears the edges, typed text and wheel but keeps held. Touches that ended are removed here, one
// frame after they were reported, and the others start out Stationary until an event moves them.
void Input::Update() {
  InputState& state = State();
  state.pointer.NextFrame();
  for (Button& button : state.mouse) button.NextFrame();
  for (Button& key : state.keys) key.NextFrame();
  state.keyTyped.fill(false);
  state.typed.clear();
  state.focusLost = false;
  state.wheel = {};
  std::erase_if(state.touches, [](const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
  });
  for (Touch& touch : state.touches) {
    touch.delta = {};
    touch.phase = TouchPhase::Stationary;
  }
  if (!state.source) return;
  state.events.clear();
  // A source may replace itself.
  const InputSource source = state.source;
  source(state.events);
  for (const InputEvent& event : state.events) state.Apply(event);
}

bool Input::PointerHeld() {
  return State().pointer.held;
}
bool Input::PointerPressed() {
  return State().pointer.pressed;
}
bool Input::PointerReleased() {
  return State().pointer.released;
}
Vector2 Input::PointerPosition() {
  return State().pointerPosition;
}
Vector2 Input::PointerPressPosition() {
  return State().pressPosition;
}
Vector2 Input::Wheel() {
  return State().wheel;
}
bool Input::MouseHeld(int button) {
  return ButtonOf(button).held;
}
bool Input::MousePressed(int button) {
  return ButtonOf(button).pressed;
}
bool Input::FocusLost() {
  return State().focusLost;
}
bool Input::MouseReleased(int button) {
  return ButtonOf(button).released;
}
const std::vector<Touch>& Input::Touches() {
  return State().touches;
}
bool Input::KeyHeld(Key key) {
  return ButtonOf(key).held;
}
bool Input::KeyPressed(Key key) {
  return ButtonOf(key).pressed;
}

void Input::TextFocus(bool focused) {
  State().textFocus = focused;
}
const std::string& Input::TypedText() {
  return State().typed;
}
// Reads keyTyped and not the button, so it sees repeats and works despite the text focus.
bool Input::EditKeyPressed(Key key) {
  const auto index = static_cast<size_t>(key);
  return index < KeyCount && State().keyTyped[index];
}

void Input::Source(InputSource source) {
  State().source = std::move(source);
}
const InputSource& Input::Source() {
  return State().source;
}

}  // namespace engine
