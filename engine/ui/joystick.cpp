#include "engine/ui/joystick.h"

#include <algorithm>
#include <limits>

#include "engine/application.h"
#include "engine/ui/canvas.h"

namespace engine {

void Joystick::ShownBy(Ref<SceneObject> base, Ref<SceneObject> knob) {
  _base = base;
  _knob = knob;
  if (_base && !IsHeld()) _base->SetActive(false);
}

void Joystick::OnPointerDown(const PointerEvent& event) {
  if (IsHeld() || !IsInteractable(*this)) return;
  if (!ScreenToLocal(RectOf(*this), event.position, _centre)) return;
  _finger = event.id;
  _direction = {};
  if (_base) _base->SetActive(true);
  Show();
}

void Joystick::OnPointerDrag(const PointerEvent& event) {
  // It was switched off under the finger, or another one held it.
  if (!IsHeld()) return OnPointerDown(event);
  Vector2 at;
  if (event.id != _finger || !ScreenToLocal(RectOf(*this), event.position, at)) return;
  Vector2 way = at - _centre;
  const float distance = way.Magnitude();
  if (distance > _radius) {
    // It comes along, so that turning back takes effect at once.
    way = way * (_radius / distance);
    _centre = at - way;
  }
  // A resting thumb trembles.
  constexpr float DeadPart = 0.1f;
  const float part = Clamp01((distance / Reach(way) - DeadPart) / (1 - DeadPart));
  _direction = distance > 0 ? way.Normalized() * part : Vector2();
  Show();
}

// In the pad's coordinates.
Rect Joystick::Screen() const {
  const RectTransform& pad = RectOf(*this);
  Vector2 low, high;
  if (!ScreenToLocal(pad, {}, low) ||
      !ScreenToLocal(pad, Application::Current().ScreenSize(), high)) {
    return pad.LocalRect();
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// How long a full drag is in this direction: what the finger has left of the screen, at most.
float Joystick::Reach(Vector2 way) const {
  constexpr float Shortest = 20, Comfortable = 0.8f;
  const Rect screen = Screen();
  const auto room = [](float from, float way, float min, float max) {
    if (way == 0) return std::numeric_limits<float>::max();
    return (way > 0 ? max - from : min - from) / way;
  };
  const float toEdge = way.Magnitude() * std::min(room(_centre.x, way.x, screen.x, screen.XMax()),
                                                  room(_centre.y, way.y, screen.y, screen.YMax()));
  return std::clamp(Comfortable * toEdge, Shortest, std::max(Shortest, _radius));
}

void Joystick::Show() {
  if (!_base) return;
  const Rect screen = Screen();
  const Vector2 half = RectOf(*_base).Size() * 0.5f;
  const auto within = [](float at, float min, float max) {
    return min < max ? Clamp(at, min, max) : (min + max) / 2;
  };
  const Vector2 shown{within(_centre.x, screen.x + half.x, screen.XMax() - half.x),
                      within(_centre.y, screen.y + half.y, screen.YMax() - half.y)};
  _base->Transform().Position(RectOf(*this).ToWorld({shown.x, shown.y, 0}));
  if (_knob) RectOf(*_knob).AnchoredPosition(_direction * _radius);
}

void Joystick::OnPointerUp(const PointerEvent& event) {
  if (event.id == _finger) Release();
}

// The thumb may stay, and goes on afterwards.
void Joystick::OnPointerCovered(bool isCovered) {
  _isCovered = isCovered;
  if (_base) _base->SetActive(IsHeld() && !isCovered);
}

void Joystick::Release() {
  _isCovered = false;
  _finger.reset();
  _direction = {};
  if (_base) _base->SetActive(false);
}

}  // namespace engine
