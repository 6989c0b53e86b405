/*
 * Plays scripted taps, holds, drags, keys and text as if a device had sent them. PlayInputFile
 * parses the content line by line into TimedActions, with LineReader cutting out words and
 * numbers, and then installs an input source that wraps the present one. Once a frame that source
 * passes on the device's events and lets PlayAction add those that are due. The flags begun and
 * ended in an action carry its progress from frame to frame.
 */
#include "engine/input_file.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/application.h"
#include "engine/input.h"
#include "engine/text.h"
#include "engine/time.h"

namespace engine {
namespace {

// A place on the screen, in pixels or in parts of its size.
struct ScreenPlace {
  Vector2 value;
  bool partOfWidth = false, partOfHeight = false;

  Vector2 Pixels() const {
    // Asked anew at each call, so percentages follow a changed screen size: 20 percent of a width
    // of 1280 is 256.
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
    // Without a further space find_first_of gives npos, and min turns that into the rest of the
    // line. At the line's end the word is empty.
    const size_t end = std::min(_rest.find_first_of(" \t\r"), _rest.size());
    const std::string_view word = _rest.substr(0, end);
    _rest.remove_prefix(end);
    return word;
  }
  // Drops leading blanks and the \r of a Windows line end, but keeps trailing spaces as part of
  // the text. Leaves nothing over, so ParseAction's last check passes.
  std::string_view Rest() {
    SkipSpace();
    while (!_rest.empty() && _rest.back() == '\r') _rest.remove_suffix(1);
    return std::exchange(_rest, {});
  }
  bool AtEnd() {
    SkipSpace();
    return _rest.empty();
  }
  // Takes a percent sign only where the caller passes percent; for seconds, "20%" is an error.
  float Number(bool* percent = nullptr) {
    std::string_view word = Word();
    if (percent && word.ends_with('%')) {
      *percent = true;
      word.remove_suffix(1);
    }
    float value = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    // The whole word must be a number, so "12px" fails. from_chars also reads "inf" and "nan",
    // which the last test refuses.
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
    // The length is optional just for keys; without it the tap's length stays.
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
  // Called once a frame for each action, also long after it has ended.
  if (action.ended || now < action.start) return;
  const double time = now - action.start;
  // An end needs an earlier call that began the action. A tap of 0.05 seconds at 1.5, with frames
  // at 1.5 and 1.7, goes down in the first and up in the second, though its time was over in
  // between.
  const bool ends = action.begun && time >= action.length;
  InputEvent event;
  event.id = action.id;
  event.key = action.key;
  event.text = action.text;
  switch (action.kind) {
    case TimedAction::Kind::Touch: {
      // The first event is exactly at from and the last exactly at to, however late their frames
      // come. A length of 0 isn't divided by: the first call gives 0, and from the second on ends
      // is true.
      const double part = !action.begun ? 0 : ends ? 1 : time / action.length;
      event.position = Lerp(action.from.Pixels(), action.to.Pixels(), static_cast<float>(part));
      event.type = !action.begun ? Type::TouchDown : ends ? Type::TouchUp : Type::TouchMove;
      events.push_back(event);
      break;
    }
    case TimedAction::Kind::Key:
      // Between down and up a key has nothing to report, while a touch sends its place each frame.
      if (action.begun && !ends) return;
      event.type = ends ? Type::KeyUp : Type::KeyDown;
      events.push_back(event);
      break;
    case TimedAction::Kind::Text:
      event.type = Type::Text;
      events.push_back(event);
      // Text has no length, so it is done with its one event.
      action.ended = true;
      return;
  }
  action.begun = true;
  action.ended = ends;
}

}  // namespace

void PlayInputFile(std::string_view content) {
  // Beyond the numbers that a touch screen gives its fingers.
  int64_t id = 1'000'000;
  std::vector<TimedAction> actions;
  for (int number = 1; !content.empty(); ++number) {
    const size_t end = std::min(content.find('\n'), content.size());
    const std::string_view line = content.substr(0, end);
    // The last line may lack its line break; min keeps the cut within the content.
    content.remove_prefix(std::min(end + 1, content.size()));
    const size_t first = line.find_first_not_of(" \t\r");
    // Skipped lines still count, because the loop's header raises the number.
    if (first == std::string_view::npos || line[first] == '#') continue;
    try {
      actions.push_back(ParseAction(line));
      // Its own id for each action lets touches overlap in time like several fingers.
      actions.back().id = id++;
    } catch (const std::runtime_error& error) {
      throw std::runtime_error(Format("line {0}: {1}", number, error.what()));
    }
  }
  // Input::Update calls a copy of the source, so the actions are shared between copies. Held by
  // value, their begun and ended flags would be lost after each frame and every action would start
  // again.
  auto shared = std::make_shared<std::vector<TimedAction>>(std::move(actions));
  // Not game time, which stands still in a paused game.
  const double start = Time::SinceStartup();
  // Reached only after all lines were parsed, so a wrong line leaves the present source in place.
  // That source is captured before it is replaced, and its events come first.
  Input::Source([device = Input::Source(), shared, start](std::vector<InputEvent>& events) {
    if (device) device(events);
    for (TimedAction& action : *shared) PlayAction(action, Time::SinceStartup() - start, events);
  });
}

}  // namespace engine
