// Hides the user interface, for pictures without it.
#pragma once

#include <vector>

#include "engine/ref.h"

namespace engine {
class Canvas;
}

namespace debug {

class CanvasSwitch {
 public:
  // Takes the canvases of all loaded scenes. Later ones are left alone.
  void Collect();
  void Flip();
  bool IsShown() const { return _isShown; }

 private:
  std::vector<engine::Ref<engine::Canvas>> _canvases;
  bool _isShown = true;
};

}  // namespace debug
