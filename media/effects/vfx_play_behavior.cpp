/*
 * Plays a pooled effect at its parent's place or its own, at once or after a delay.
 */
#include "media/effects/vfx_play_behavior.h"

#include "engine/log.h"
#include "engine/timers.h"
#include "engine/transform.h"
#include "media/effects/vfx_pool.h"

namespace media {

void KVfxPlayBehavior::Play() {
  if (!prefab) {
    engine::LogError("[KVfxPlayBehavior] No vfx prefab " + ScenePath(), &Owner());
    return;
  }
  if (playDelay <= 0) return OnPlay();
  _timer.Dispose();
  _timer = engine::After(playDelay, [self = engine::Ref(this)] {
    if (self) self->OnPlay();
  });
}

void KVfxPlayBehavior::OnPlay() {
  // Parent and prefab are read when the delay ends, so the effect appears where the parent is
  // then.
  VfxPool::Instance().Play(prefab, parent ? *parent : Transform(), alignWithParent, attachToParent);
}

}  // namespace media
