// Counts how often an animator state is entered in quick succession: the moves of a combination.
#pragma once

#include <string>

#include "engine/animator.h"

namespace media {

class CounterStateMachine final : public engine::AnimatorStateBehaviour {
 public:
  std::string valueKey;  // the animator's parameter that gets the count
  int32_t maxCount = 1;  // then from 1 again
  float resetDurationS = 2;

  void OnStateEnter(engine::Animator& animator) override;

  template <class V>
  void Fields(V& v) {
    v("valueKey", valueKey);
    v("maxCount", maxCount);
    v("resetDurationS", resetDurationS);
  }

 private:
  int32_t _currentCount = 0;
  float _lastEnterTime = 0;
};

}  // namespace media
