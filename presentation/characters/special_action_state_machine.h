#pragma once

#include "engine/animator.h"

namespace presentation {

// The pile on a character's back.
class IBackpackView {
 public:
  virtual ~IBackpackView() = default;
  virtual void SetVisible(bool isVisible) = 0;
};

// On states in which the whole body does one thing: nothing on the back, no other layer.
class SpecialActionStateMachine final : public engine::AnimatorStateBehaviour {
 public:
  void OnStateEnter(engine::Animator& animator) override { ShowRest(animator, false); }
  void OnStateExit(engine::Animator& animator) override { ShowRest(animator, true); }

 private:
  static void ShowRest(engine::Animator& animator, bool show);
};

}  // namespace presentation
