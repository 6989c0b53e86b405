// Fires when a clip's time passes a mark. Every play begins at 0 and so arms it again; a loop fires
// once a turn.
#pragma once

#include "engine/log.h"
#include "engine/transform.h"

namespace media {

class EventMark {
 public:
  // An event that fails is tried again with the next update.
  template <class Event>
  void Update(float time, float mark, engine::Transform& root, Event event) {
    if (_previousTime <= mark && time > mark) {
      try {
        event();
      } catch (...) {
        engine::LogException(std::current_exception(), &root);
        return;
      }
    }
    _previousTime = time;
  }
  void Rearm() { _previousTime = 0; }

 private:
  float _previousTime = 0;
};

}  // namespace media
