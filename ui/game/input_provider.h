/*
 * Offers the joystick as the game's source of input, with a switch that blocks movement.
 */
#pragma once

#include "runtime/core/input_provider.h"

namespace ui {

class JPadController;

class InputProvider final : public core::IInputProvider {
 public:
  explicit InputProvider(JPadController& pad) : _pad(pad) {}

  engine::Vector2 Velocity() const override;
  bool IsPushed() const override;
  bool IsBlockInput() const override { return _isBlockInput; }
  void IsBlockInput(bool block) override { _isBlockInput = block; }

 private:
  JPadController& _pad;
  // Zeroes Velocity but leaves IsPushed as it is.
  bool _isBlockInput = false;
};

}  // namespace ui
