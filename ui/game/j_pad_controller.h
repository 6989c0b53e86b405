// The joystick that steers the player.
#pragma once

#include <optional>

#include "engine/math.h"
#include "ui/framework/ui_controller.h"

namespace engine {
class Joystick;
class RectTransform;
}  // namespace engine

namespace ui {

class JPadView final : public UiView {
 public:
  engine::Ref<engine::Joystick> joystick;
  engine::Ref<engine::RectTransform> touchPadRect;
  float minimizeSizeMul = 0.5f;

  // Leaves room for a panel above it.
  void SetMinimized(bool isMinimized);

 private:
  std::optional<float> _defaultHeight;
};

class JPadController final : public UiController<JPadView>, public di::IUpdatable {
 public:
  engine::Vector2 Velocity() const { return _velocity; }
  // Each panel that makes it small gives the room back; the last one counts.
  void SetJPadMinimized(bool isMinimized);
  void Update() override;

 private:
  int32_t _minimizedCounter = 0;
  engine::Vector2 _velocity;
};

}  // namespace ui
