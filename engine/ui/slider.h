// A value between two others, set by dragging.
#pragma once

#include "engine/events.h"
#include "engine/scene_object.h"
#include "engine/ui/pointer.h"

namespace engine {

class Image;
class RectTransform;

class Slider : public Component, public PointerHandler {
 public:
  float Value() const { return _value; }
  // Kept within the range; tells only of real changes.
  void Value(float value);
  float Min() const { return _min; }
  float Max() const { return _max; }
  // May change the value, and then tells.
  void Min(float min);
  void Max(float max);
  bool WholeNumbers() const { return _wholeNumbers; }
  void WholeNumbers(bool whole);
  // 0..1
  float Share() const { return _max == _min ? 0 : (_value - _min) / (_max - _min); }
  Signal<float>& OnChanged() { return _onChanged; }

  void Interactable(bool interactable) { _interactable = interactable; }
  // Filled as far as the value has come.
  void Bar(Ref<Image> bar);
  // A child that moves along with the value and never leaves this element.
  void Handle(Ref<RectTransform> handle);

  void OnPointerDown(const PointerEvent& event) override { OnPointerDrag(event); }
  void OnPointerDrag(const PointerEvent& event) override;
  bool TakesDrags() const override { return true; }

 private:
  void Show();

  float _min = 0, _max = 1, _value = 0;
  bool _wholeNumbers = false, _interactable = true;
  Ref<Image> _bar;
  Ref<RectTransform> _handle;
  Signal<float> _onChanged;
};

}  // namespace engine
