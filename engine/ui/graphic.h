// Whatever an element shows.
#pragma once

#include "engine/math.h"
#include "engine/scene_object.h"

namespace engine {

class DrawList;

class Graphic : public Component {
 public:
  engine::Color Color() const { return _color; }
  void Color(engine::Color color) { _color = color; }
  // Catches touches, for itself or for what stands above it in the tree. Whatever does neither act
  // nor lie on a window lets them through.
  bool IsTouchable() const { return _touchable; }
  void IsTouchable(bool touchable) { _touchable = touchable; }

  // In the element's own coordinates.
  virtual void Paint(DrawList& list, Rect rect) const = 0;

 protected:
  engine::Color _color;

 private:
  bool _touchable = false;
};

}  // namespace engine
