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
  const RectTransform& pad = RectOf(*this);
  if (!ScreenToLocal(pad, event.position, _centre)) return;
  _finger = event.id;
  _direction = {};
  if (_base) {
    _base->SetActive(true);
    _base->Transform().Position(pad.ToWorld({_centre.x, _centre.y, 0}));
  }
  if (_knob) RectOf(*_knob).AnchoredPosition({});
}

void Joystick::OnPointerDrag(const PointerEvent& event) {
  Vector2 at;
  if (event.id != _finger || !ScreenToLocal(RectOf(*this), event.position, at)) return;
  _direction = (at - _centre) / _radius;
  if (_direction.SqrMagnitude() > 1) _direction = _direction.Normalized();
  if (_knob) RectOf(*_knob).AnchoredPosition(_direction * _radius);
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
