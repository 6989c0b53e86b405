// A scripted stretch of time: signals at fixed moments, and word when it is over.
#pragma once

#include <functional>
#include <vector>

#include "engine/events.h"
#include "engine/scene_object.h"
#include "engine/tween.h"

namespace engine {

class TimelinePlayer : public Component {
 public:
  // At its end it stops by itself. Signals never come later than that.
  float duration = 0;
  void AddSignal(float seconds, std::function<void()> callback);

  // In game time, from the start.
  void Play();
  void Stop();
  bool IsPlaying() const { return _playing; }
  // However it ended, once for each Play.
  Signal<>& OnStopped() { return _onStopped; }

  void OnDisabled() override { Stop(); }

 private:
  struct Cue {
    float time;
    std::function<void()> callback;
  };
  std::vector<Cue> _cues;
  Tween _running;
  Signal<> _onStopped;
  bool _playing = false;
};

}  // namespace engine
