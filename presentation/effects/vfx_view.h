#pragma once

#include "engine/timers.h"
#include "presentation/presenters/poolable.h"

namespace presentation {

// A pooled effect that may go back to its pool by itself, some time after it was played.
class VfxView : public Poolable<engine::Component> {
 public:
  bool autoKill = false;
  float killDelay = 0;  // seconds of game time

  virtual void Play() {
    if (autoKill) _kill = engine::After(killDelay, [this] { Poolable::Dispose(); });
  }
  // Only for those that don't.
  void Dispose() override {
    if (!autoKill) Poolable::Dispose();
  }
  void OnDisabled() override { _kill.Dispose(); }

 private:
  engine::Subscription _kill;
};

}  // namespace presentation
