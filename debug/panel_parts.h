// Small helpers that stand on the debug panel.
#pragma once

#include "engine/scene_object.h"
#include "engine/ui/pointer.h"
#include "engine/ui/rect_transform.h"

namespace engine {
class Image;
}

namespace debug {

// Lights up at the first exception that is logged, and stays lit.
class ExceptionIndicatorView final : public engine::Component {
 public:
  engine::Ref<engine::Image> image;

  void OnCreated() override;

 private:
  engine::Subscription _logReceived;
};

// Drags a panel by this handle.
class MovableImageView final : public engine::Component, public engine::PointerHandler {
 public:
  engine::Ref<engine::RectTransform> panel;

  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnPointerDrag(const engine::PointerEvent& event) override;

 private:
  engine::Vector3 _startPosition;
};

}  // namespace debug
