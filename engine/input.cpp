#include "engine/input.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <optional>
#include <stdexcept>

#include "engine/application.h"
#include "engine/json.h"
#include "engine/text.h"
#include "engine/time.h"

namespace engine {

namespace {

constexpr int MouseButtons = 3;
constexpr size_t KeyCount = static_cast<size_t>(Key::Slash) + 1;

struct Button {
  bool held = false, pressed = false, released = false;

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
      if (pointerTouch < 0) pointerPosition = event.position;
      if (event.type == Type::MouseMove || event.id < 0 || event.id >= MouseButtons) break;
      if (event.type == Type::MouseDown) {
        mouse[event.id].Press();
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
      touch->delta += event.position - touch->position;
      touch->position = event.position;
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

const Button& ButtonOf(int button) {
  static const Button none;
  return button >= 0 && button < MouseButtons ? State().mouse[button] : none;
}

const Button& ButtonOf(Key key) {
  static const Button none;
  const InputState& state = State();
  const auto index = static_cast<size_t>(key);
  return state.textFocus || index >= KeyCount ? none : state.keys[index];
}

}  // namespace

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
bool Input::AnyKeyPressed() {
  const InputState& state = State();
  return !state.textFocus && std::any_of(state.keys.begin(), state.keys.end(),
                                         [](const Button& key) { return key.pressed; });
}

void Input::TextFocus(bool focused) {
  State().textFocus = focused;
}
bool Input::HasTextFocus() {
  return State().textFocus;
}
const std::string& Input::TypedText() {
  return State().typed;
}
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

namespace {

constexpr std::string_view KeyNames[] = {
    "None",    "A",         "B",          "C",           "D",
    "E",       "F",         "G",          "H",           "I",
    "J",       "K",         "L",          "M",           "N",
    "O",       "P",         "Q",          "R",           "S",
    "T",       "U",         "V",          "W",           "X",
    "Y",       "Z",         "0",          "1",           "2",
    "3",       "4",         "5",          "6",           "7",
    "8",       "9",         "F1",         "F2",          "F3",
    "F4",      "F5",        "F6",         "F7",          "F8",
    "F9",      "F10",       "F11",        "F12",         "Space",
    "Enter",   "Escape",    "Tab",        "Backspace",   "Delete",
    "Home",    "End",       "Left",       "Right",       "Up",
    "Down",    "LeftShift", "RightShift", "LeftControl", "RightControl",
    "LeftAlt", "RightAlt",  "BackQuote",  "Minus",       "Equals",
    "Comma",   "Period",    "Slash"};
static_assert(std::size(KeyNames) == KeyCount);

std::optional<Key> KeyNamed(std::string_view name) {
  const auto* found = std::find(std::begin(KeyNames) + 1, std::end(KeyNames), name);
  if (found == std::end(KeyNames)) return std::nullopt;
  return static_cast<Key>(found - std::begin(KeyNames));
}

// A place on the screen, in pixels or in parts of its size.
struct ScreenPlace {
  Vector2 value;
  bool partOfWidth = false, partOfHeight = false;

  Vector2 Pixels() const {
    const Vector2 screen = Application::Current().ScreenSize();
    return {partOfWidth ? value.x * screen.x / 100 : value.x,
            partOfHeight ? value.y * screen.y / 100 : value.y};
  }
};

struct TimedAction {
  enum class Kind : uint8_t { Touch, Key, Text };
  Kind kind = Kind::Touch;
  double start = 0, length = 0;
  ScreenPlace from, to;
  Key key = Key::None;
  std::string text;
  int64_t id = 0;
  bool begun = false, ended = false;
};

class LineReader {
 public:
  explicit LineReader(std::string_view line) : _rest(line) {}

  std::string_view Word() {
    SkipSpace();
    const size_t end = std::min(_rest.find_first_of(" \t\r"), _rest.size());
    const std::string_view word = _rest.substr(0, end);
    _rest.remove_prefix(end);
    return word;
  }
  std::string_view Rest() {
    SkipSpace();
    while (!_rest.empty() && _rest.back() == '\r') _rest.remove_suffix(1);
    return std::exchange(_rest, {});
  }
  bool AtEnd() {
    SkipSpace();
    return _rest.empty();
  }
  float Number(bool* percent = nullptr) {
    std::string_view word = Word();
    if (percent && word.ends_with('%')) {
      *percent = true;
      word.remove_suffix(1);
    }
    float value = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    if (error != std::errc{} || end != word.data() + word.size() || !std::isfinite(value)) {
      throw std::runtime_error(word.empty() ? std::string("a number is missing")
                                            : Format("{0} is no number", word));
    }
    return value;
  }
  // How long, or how late: the past has no input.
  float Seconds() {
    const float seconds = Number();
    if (seconds < 0) throw std::runtime_error("seconds can't be negative");
    return seconds;
  }
  ScreenPlace Place() {
    ScreenPlace place;
    place.value.x = Number(&place.partOfWidth);
    place.value.y = Number(&place.partOfHeight);
    return place;
  }

 private:
  void SkipSpace() {
    _rest.remove_prefix(std::min(_rest.find_first_not_of(" \t\r"), _rest.size()));
  }
  std::string_view _rest;
};

TimedAction ParseAction(std::string_view line) {
  constexpr float TapSeconds = 0.05f;
  LineReader reader(line);
  TimedAction action;
  action.start = reader.Seconds();
  action.length = TapSeconds;
  const std::string_view what = reader.Word();
  if (what == "tap") {
    action.from = action.to = reader.Place();
  } else if (what == "hold") {
    action.from = action.to = reader.Place();
    action.length = reader.Seconds();
  } else if (what == "drag") {
    action.from = reader.Place();
    action.to = reader.Place();
    action.length = reader.Seconds();
  } else if (what == "key") {
    action.kind = TimedAction::Kind::Key;
    const std::string_view name = reader.Word();
    const std::optional<Key> key = KeyNamed(name);
    if (!key) throw std::runtime_error(Format("no key {0}", name));
    action.key = *key;
    if (!reader.AtEnd()) action.length = reader.Seconds();
  } else if (what == "text") {
    action.kind = TimedAction::Kind::Text;
    action.text = reader.Rest();
  } else {
    throw std::runtime_error(Format("unknown action \"{0}\"", what));
  }
  if (!reader.AtEnd()) throw std::runtime_error("something is left over");
  return action;
}

// Each action shows itself for at least one whole frame, whatever the frame rate.
void PlayAction(TimedAction& action, double now, std::vector<InputEvent>& events) {
  using Type = InputEvent::Type;
  if (action.ended || now < action.start) return;
  const double time = now - action.start;
  const bool ends = action.begun && time >= action.length;
  InputEvent event;
  event.id = action.id;
  event.key = action.key;
  event.text = action.text;
  switch (action.kind) {
    case TimedAction::Kind::Touch: {
      const double part = !action.begun ? 0 : ends ? 1 : time / action.length;
      event.position = Lerp(action.from.Pixels(), action.to.Pixels(), static_cast<float>(part));
      event.type = !action.begun ? Type::TouchDown : ends ? Type::TouchUp : Type::TouchMove;
      events.push_back(event);
      break;
    }
    case TimedAction::Kind::Key:
      if (action.begun && !ends) return;
      event.type = ends ? Type::KeyUp : Type::KeyDown;
      events.push_back(event);
      break;
    case TimedAction::Kind::Text:
      event.type = Type::Text;
      events.push_back(event);
      action.ended = true;
      return;
  }
  action.begun = true;
  action.ended = ends;
}

}  // namespace

void ReadJson(const Json& json, Key& key) {
  const std::optional<Key> named = KeyNamed(json.AsText());
  if (!named) throw JsonException(Format("no key {0}", json.AsText()));
  key = *named;
}
Json WriteJson(const Key& key) {
  return KeyNames[static_cast<size_t>(key)];
}

void PlayInputFile(std::string_view content) {
  // Beyond the numbers that a touch screen gives its fingers.
  int64_t id = 1'000'000;
  std::vector<TimedAction> actions;
  for (int number = 1; !content.empty(); ++number) {
    const size_t end = std::min(content.find('\n'), content.size());
    const std::string_view line = content.substr(0, end);
    content.remove_prefix(std::min(end + 1, content.size()));
    const size_t first = line.find_first_not_of(" \t\r");
    if (first == std::string_view::npos || line[first] == '#') continue;
    try {
      actions.push_back(ParseAction(line));
      actions.back().id = id++;
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(Format("line {0}: {1}", number, error.what()));
    }
  }
  auto shared = std::make_shared<std::vector<TimedAction>>(std::move(actions));
  // Not game time, which stands still in a paused game.
  const double start = Time::SinceStartup();
  Input::Source([device = Input::Source(), shared, start](std::vector<InputEvent>& events) {
    if (device) device(events);
    for (TimedAction& action : *shared) PlayAction(action, Time::SinceStartup() - start, events);
  });
}

}  // namespace engine
