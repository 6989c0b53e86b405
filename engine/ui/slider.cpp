/*
 * Keeps a value within its range and shows it by a bar and a handle. Drags, presses and changed
 * limits all go through Value, which shows the new value before it raises the signal, so listeners
 * find the slider up to date.
 */
#include "engine/ui/slider.h"

#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

namespace engine {

void Slider::Value(float value) {
  // Rounded before it is clamped, so the limits win: with a maximum of 2.5, 2.7 becomes 3 and then
  // 2.5.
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
  // Needed even when the value stayed, because its share of the new range is different.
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

void Slider::Handle(Ref<RectTransform> handle) {
  _handle = handle;
  Show();
}

void Slider::Show() {
  if (_bar) _bar->FillAmount(Share());
  if (!_handle) return;
  _handle->Anchor({Share(), 0.5f});
  // Anchor and pivot move together: at 0 the left edges meet, at 1 the right ones.
  _handle->Pivot({Share(), 0.5f});
  _handle->AnchoredPosition({});
}

void Slider::OnPointerDrag(const PointerEvent& event) {
  if (!_interactable || !IsInteractable(*this)) return;
  const RectTransform& element = RectOf(*this);
  Vector2 local;
  if (!ScreenToLocal(element, event.position, local)) return;
  const Rect rect = element.LocalRect();
  // The handle's middle comes to lie under the finger.
  const float handle = _handle ? _handle->Size().x : 0, way = rect.width - handle;
  if (way > 0) Value(_min + (_max - _min) * Clamp01((local.x - rect.x - handle / 2) / way));
}

}  // namespace engine
