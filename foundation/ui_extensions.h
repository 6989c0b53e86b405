// Short forms for what stands on a canvas.
#pragma once

#include "engine/ui/graphic.h"

namespace foundation {

inline void SetAlpha(engine::Graphic& image, float alpha) {
  image.Color(image.Color().WithAlpha(alpha));
}

}  // namespace foundation
