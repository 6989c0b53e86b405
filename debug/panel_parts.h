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

// Shows and hides things, at each click of the button beside it.
class DebugSwitchButton final : public engine::Component {
 public:
  bool initialState = true;
  std::vector<engine::Ref<engine::SceneObject>> gameObjects;
  std::vector<engine::Ref<engine::Component>> components;

  void OnCreated() override;

 private:
  void SetState(bool state);

  bool _state = true;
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
