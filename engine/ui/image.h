// A picture, or without one a plain box with round corners, a gradient, a border and a shadow.
#pragma once

#include <memory>

#include "engine/ui/graphic.h"

namespace engine {

struct Sprite;

enum class FillMethod : uint8_t { Horizontal, Vertical, Radial };

class Image : public Graphic {
 public:
  const std::shared_ptr<engine::Sprite>& Sprite() const { return _sprite; }
  void Sprite(std::shared_ptr<engine::Sprite> sprite) { _sprite = std::move(sprite); }
  // 0..1: how much of it is shown, from the left, the bottom, or clockwise from the top.
  float FillAmount() const { return _fillAmount; }
  void FillAmount(float amount) { _fillAmount = Clamp01(amount); }
  void Fill(FillMethod method) { _fillMethod = method; }

  // Keeps the picture's proportions within the element.
  bool preserveAspect = true;
  // The looks of a box.
  float radius = 0;
  float border = 0;
  engine::Color borderColor;
  engine::Color bottomTint{1, 1, 1, 1};  // multiplies the colour towards the bottom
  float shadow = 0;
  engine::Color shadowColor{0, 0, 0, 0.3f};
  Vector2 shadowOffset{0, -4};

  void Paint(DrawList& list, Rect rect) const override;

 private:
  void PaintRadial(DrawList& list, Rect rect) const;

  std::shared_ptr<engine::Sprite> _sprite;
  float _fillAmount = 1;
  FillMethod _fillMethod = FillMethod::Horizontal;
};

}  // namespace engine
