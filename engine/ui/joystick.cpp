#include "engine/ui/joystick.h"

#include "engine/ui/canvas.h"

namespace engine {

void Joystick::ShownBy(Ref<SceneObject> base, Ref<SceneObject> knob) {
  _base = base;
  _knob = knob;
  if (_base && !IsHeld()) _base->SetActive(false);
}

void Joystick::OnPointerDown(const PointerEvent& event) {
  if (IsHeld() || !IsInteractable(*this)) return;
  Vector2 at;
  if (!ScreenToLocal(RectOf(*this), event.position, at)) return;
  _finger = event.id;
  _direction = {};
  if (_base) _base->SetActive(true);
  ShowAt(at);
  if (_knob) RectOf(*_knob).AnchoredPosition({});
}

void Joystick::OnPointerDrag(const PointerEvent& event) {
  Vector2 at;
  if (event.id != _finger || !ScreenToLocal(RectOf(*this), event.position, at)) return;
  Vector2 way = at - _centre;
  const float distance = way.Magnitude();
  if (distance > _radius) {
    // It comes along, so that turning back takes effect at once.
    way = way * (_radius / distance);
    ShowAt(at - way);
  }
  // A resting thumb trembles.
  constexpr float DeadPart = 0.1f;
  const float part = Clamp01((distance / _radius - DeadPart) / (1 - DeadPart));
  _direction = distance > 0 ? way.Normalized() * part : Vector2();
  if (_knob) RectOf(*_knob).AnchoredPosition(way);
}

void Joystick::ShowAt(Vector2 centre) {
  _centre = centre;
  if (_base) _base->Transform().Position(RectOf(*this).ToWorld({centre.x, centre.y, 0}));
}

void Joystick::OnPointerUp(const PointerEvent& event) {
  if (event.id == _finger) Release();
}

void Joystick::Release() {
  _finger.reset();
  _direction = {};
  if (_base) _base->SetActive(false);
}

}  // namespace engine
