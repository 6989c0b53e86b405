// The connection to the GPU: a window's, or one without any window.
#pragma once

#include <memory>
#include <string>

#include "engine/math.h"

struct SDL_Window;

namespace engine {

class GpuContext {
 public:
  virtual ~GpuContext() = default;
  // In pixels.
  virtual Vector2 Size() const = 0;
  // Shows what was drawn to the default frame, if there is one.
  virtual void Present() {}
  virtual bool HasWindow() const { return false; }
};

// Both throw DisplayError.
std::unique_ptr<GpuContext> MakeWindowContext(SDL_Window* window);
std::unique_ptr<GpuContext> MakeOffscreenContext(Vector2 size);

}  // namespace engine
