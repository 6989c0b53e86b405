/*
 * Sets an animator's trigger when invoked; one variant also starts a real-time timer that destroys
 * its owner after the delay.
 */
#include "media/behaviours/animation_behaviors.h"

#include "engine/timers.h"

namespace media {

void PlayAnimationBehavior::Invoke() {
  if (animator) animator->SetTrigger(triggerName);
}

void DestroyAfterAnimationBehavior::Invoke() {
  if (!animator) return engine::Destroy(Owner());
  Lifetime().Add(engine::After(
      destroyDelay, [this] { engine::Destroy(Owner()); }, engine::TimeBase::Real));
  animator->SetTrigger(triggerName);
}

}  // namespace media
