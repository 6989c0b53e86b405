#include "engine/ui/slider.h"

#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace engine {

void Slider::Value(float value) {
  if (_wholeNumbers) value = std::nearbyint(value);
  value = Clamp(value, _min, _max);
  if (value == _value) return;
  _value = value;
  Show();
  _onChanged.Raise(value);
}

void Slider::Min(float min) {
  _min = min;
  Value(_value);
  Show();
}

void Slider::Max(float max) {
  _max = max;
  Value(_value);
  Show();
}

void Slider::WholeNumbers(bool whole) {
  _wholeNumbers = whole;
  Value(_value);
}

void Slider::Bar(Ref<Image> bar) {
  _bar = bar;
  Show();
}

void Slider::Show() {
  if (_bar) _bar->FillAmount(Share());
}

void Slider::OnPointerDrag(const PointerEvent& event) {
  if (!_interactable || !IsInteractable(*this)) return;
  const RectTransform& element = RectOf(*this);
  Vector2 local;
  if (!ScreenToLocal(element, event.position, local)) return;
  const Rect rect = element.LocalRect();
  if (rect.width > 0) Value(_min + (_max - _min) * Clamp01((local.x - rect.x) / rect.width));
}

}  // namespace engine
