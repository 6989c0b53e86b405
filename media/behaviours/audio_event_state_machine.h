// Sounds at moments of an animator state, such as steps of a walk.
#pragma once

#include <string>
#include <vector>

#include "engine/animator.h"
#include "engine/assets.h"

namespace media {

class AudioData;

class AudioEventStateMachine final : public engine::AnimatorStateBehaviour {
 public:
  // Once each time the state is entered; 1 is the end of the first turn.
  struct AudioEvent {
    float time = 0;
    std::string audioLayer;
    engine::AssetRef<AudioData> audioData;
    template <class V>
    void Fields(V& v) {
      v("time", time);
      v("audioLayer", audioLayer);
      v("audioData", audioData);
    }
  };
  std::vector<AudioEvent> events;

  void OnStateEnter(engine::Animator& animator) override;
  void OnStateUpdate(engine::Animator& animator, float normalizedTime) override;

  template <class V>
  void Fields(V& v) {
    v("events", events);
  }

 private:
  float _elapsedNormTime = 0;
};

}  // namespace media
