/*
 * Moves a content behind a window by shifting its anchored position. Measure is the base for
 * reading, setting and correcting the position, while Move is the one place that shifts the
 * content and holds back the locked axes. Dragging moves it directly and gathers a velocity, which
 * OnUpdate uses up once the finger is gone.
 */
#include "engine/ui/scroll_view.h"

#include "engine/time.h"

namespace engine {

void ScrollView::Measure(Vector2& excess, Vector2& hidden) const {
  const Rect window = RectOf(*this).LocalRect();
  const Rect content = _content->LocalRect();
  const Vector3 place = _content->LocalPosition();
  excess = {std::max(content.width - window.width, 0.0f),
            std::max(content.height - window.height, 0.0f)};
  // A window from -100 to 100 with a content from -400 to 100 hides 300 below. That is the whole
  // excess, so the normalized position is 1, the top.
  hidden = {window.x - (place.x + content.x), window.y - (place.y + content.y)};
  // What is smaller than the window lies at its left and top.
  if (excess.x == 0) hidden.x = 0;
  // Turns the distance between the lower edges into that between the upper ones, so 0 means that
  // the tops meet.
  if (excess.y == 0) hidden.y += window.height - content.height;
}

Vector2 ScrollView::NormalizedPosition() const {
  Vector2 excess, hidden;
  Measure(excess, hidden);
  return {excess.x > 0 ? hidden.x / excess.x : 0, excess.y > 0 ? hidden.y / excess.y : 1};
}

void ScrollView::NormalizedPosition(Vector2 position) {
  Vector2 excess, hidden;
  Measure(excess, hidden);
  // Moving the content by some amount lowers what is hidden by the same, which leaves excess times
  // position hidden.
  Move({hidden.x - excess.x * position.x, hidden.y - excess.y * position.y});
  _velocity = {};
}

void ScrollView::Move(Vector2 by) {
  const Vector2 allowed{horizontal ? by.x : 0, vertical ? by.y : 0};
  if (!(allowed == Vector2{})) _content->AnchoredPosition(_content->AnchoredPosition() + allowed);
}

void ScrollView::OnPointerDown(const PointerEvent&) {
  _held = true;
  _velocity = {};
}

void ScrollView::OnPointerDrag(const PointerEvent& event) {
  if (!_content) return;
  const float scale = RectOf(*this).WorldScale().x;
  const Vector2 by = event.delta / (scale == 0 ? 1 : scale);
  Move(by);
  // Goes halfway to the newest speed with each drag, so one jerky step doesn't decide the throw.
  // No time passed means no speed to work out.
  if (Time::UnscaledDelta() > 0) _velocity = Lerp(_velocity, by / Time::UnscaledDelta(), 0.5f);
}

void ScrollView::OnUpdate() {
  if (_held || !_content) return;
  const float seconds = Time::UnscaledDelta();
  Move(_velocity * seconds);
  // Slows down alike at any frame rate: after one second about 2% of the speed is left.
  _velocity *= std::exp(-4 * seconds);
  if (_velocity.Magnitude() < 1) _velocity = {};
  // Springs back from beyond its ends.
  Vector2 excess, hidden;
  Measure(excess, hidden);
  const Vector2 beyond{hidden.x - Clamp(hidden.x, 0.0f, excess.x),
                       hidden.y - Clamp(hidden.y, 0.0f, excess.y)};
  // Hidden at -30 is 30 too far; a step of 0.02 seconds takes back 28% of it, 8.4 units. The last
  // half unit goes at once, as shares alone would never get there.
  if (beyond.Magnitude() > 0.01f)
    Move(beyond * (beyond.Magnitude() < 0.5f ? 1 : Clamp01(seconds * 14)));
}

}  // namespace engine
