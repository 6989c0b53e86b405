// A window onto a content larger than itself.
#pragma once

#include "engine/scene_object.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect_transform.h"

namespace engine {

class ScrollView : public Component, public PointerHandler {
 public:
  // A child of this element, which should have a ClipArea.
  void Content(Ref<RectTransform> content) { _content = content; }
  const Ref<RectTransform>& Content() const { return _content; }
  bool horizontal = false, vertical = true;

  // 0 is left and bottom, 1 right and top.
  Vector2 NormalizedPosition() const;
  void NormalizedPosition(Vector2 position);

  void OnPointerDown(const PointerEvent&) override;
  void OnPointerDrag(const PointerEvent& event) override;
  void OnPointerUp(const PointerEvent&) override { _held = false; }
  bool TakesDrags() const override { return true; }
  void OnUpdate() override;

 private:
  // How far the content sticks out, and how much of that lies left and below.
  void Measure(Vector2& excess, Vector2& hidden) const;
  void Move(Vector2 by);

  Ref<RectTransform> _content;
  Vector2 _velocity;
  bool _held = false;
};

}  // namespace engine
