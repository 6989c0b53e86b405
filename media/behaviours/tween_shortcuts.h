// Tweens that are wanted all over the game.
#pragma once

#include <functional>

#include "engine/tween.h"

namespace media {

struct TweenShortcuts {
  // From 0 to 1.
  static engine::Tween DoProgress(float duration, std::function<void(float)> step);
  // From where it is now to wherever the target is then, so it follows one that moves.
  static engine::Tween DoMove(engine::Transform& transform, engine::Transform& target,
                              float duration);
};

}  // namespace media
