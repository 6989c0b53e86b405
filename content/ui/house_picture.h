// The picture behind the start of the game: a house that is built while the game loads.
#pragma once

#include "engine/ui/graphic.h"

namespace content {

class HousePicture final : public engine::Graphic {
 public:
  // 0: a building site, 1: somebody's home.
  float progress = 0;

  void Paint(engine::DrawList& list, engine::Rect rect) const override;
};

}  // namespace content
