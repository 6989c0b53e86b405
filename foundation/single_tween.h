// Holds one tween at most: a new one ends the old, so that animations of one object don't fight.
#pragma once

#include <utility>

#include "engine/tween.h"

namespace foundation {

class SingleTween {
 public:
  const engine::Tween& Value() const { return _tween; }
  void Value(engine::Tween tween) {
    Kill();
    _tween = std::move(tween);
  }

  // Without completing it.
  void Kill() { std::exchange(_tween, {}).Kill(); }

 private:
  engine::Tween _tween;
};

}  // namespace foundation
