#include "world/interaction/locked_visual.h"

namespace world {

void LockedVisualCv::OnSubscribe(ecs::GameEntity& entity) {
  _shown.reset();
  if (!entity.IsLoaded()) entity.IsLocked(Value().lockedByDefault);
  Subscriptions().Add(entity.SubscribeLocked(engine::Bind<&LockedVisualCv::OnLocked>(this), true));
  Subscriptions().Add(
      entity.SubscribeLockedRemoved(engine::Bind<&LockedVisualCv::OnUnlocked>(this), true));
}

// The event of a lock that was set while subscribing still comes.
void LockedVisualCv::Show(bool isLocked) {
  if (_shown == isLocked) return;
  _shown = isLocked;
  (isLocked ? onLocked : onUnlocked).Invoke();
}

}  // namespace world
