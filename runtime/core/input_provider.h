#pragma once

#include "engine/math.h"

namespace core {

// The joystick on the screen.
class IInputProvider {
 public:
  virtual ~IInputProvider() = default;
  // Zero while blocked.
  virtual engine::Vector2 Velocity() const = 0;
  // The player pushes it, blocked or not.
  virtual bool IsPushed() const = 0;
  virtual bool IsBlockInput() const = 0;
  virtual void IsBlockInput(bool block) = 0;
};

}  // namespace core
