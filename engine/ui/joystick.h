// A joystick that appears where the finger touches its pad, and follows when it is pulled away.
// Beside the screen's edge a shorter way is a full one, and the whole stick is shown all the same.
#pragma once

#include <optional>

#include "engine/math.h"
#include "engine/scene_object.h"
#include "engine/ui/pointer.h"

namespace engine {

class Joystick : public Component, public PointerHandler {
 public:
  // At most 1 long; zero when released or disabled, and while a window lies over it.
  Vector2 Direction() const { return _isCovered ? Vector2() : _direction; }
  bool IsHeld() const { return _finger.has_value(); }
  // In units of the canvas.
  float Radius() const { return _radius; }
  void Radius(float radius) { _radius = radius; }
  // Shown while held: the base at the touch, the knob within it.
  void ShownBy(Ref<SceneObject> base, Ref<SceneObject> knob);

  void OnPointerDown(const PointerEvent& event) override;
  void OnPointerDrag(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent& event) override;
  void OnPointerCovered(bool isCovered) override;
  bool TakesDrags() const override { return true; }
  bool TakesEarlyFingers() const override { return true; }
  void OnDisabled() override { Release(); }

 private:
  Rect Screen() const;
  float Reach(Vector2 way) const;
  void Show();
  void Release();

  Vector2 _direction, _centre;
  float _radius = 110;
  std::optional<int64_t> _finger;
  bool _isCovered = false;
  Ref<SceneObject> _base, _knob;
};

}  // namespace engine
