// For events of templates: start an animation on an object.
#pragma once

#include <string>

#include "engine/animator.h"

namespace media {

class AEventBehaviour : public engine::Component {
 public:
  virtual void Invoke() = 0;
};

class PlayAnimationBehavior final : public AEventBehaviour {
 public:
  engine::Ref<engine::Animator> animator;
  std::string triggerName;

  void Invoke() override;
};

// Without an animator the object goes at once.
class DestroyAfterAnimationBehavior final : public AEventBehaviour {
 public:
  engine::Ref<engine::Animator> animator;
  std::string triggerName;
  float destroyDelay = 0;  // real seconds

  void Invoke() override;
};

}  // namespace media
