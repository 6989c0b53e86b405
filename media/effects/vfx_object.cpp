/*
 * Takes a pooled effect through one use: Play starts the life timer, Dispose stops the effect and
 * OnStopped hands it back. Without OnSpawned first, the last two do nothing.
 */
#include "media/effects/vfx_object.h"

#include "engine/timers.h"

namespace media {

void VfxObject::Play() {
  _lifeTimer.Dispose();
  if (killByTime) {
    _lifeTimer = engine::After(lifeTime, [self = engine::Ref(this)] {
      if (self) self->Dispose();
    });
  }
  play.Invoke();
}

void VfxObject::Dispose() {
  if (!_isSpawned || IsDestroyPending()) return;
  stop.Invoke();
  if (autoDespawn) OnStopped();
}

void VfxObject::OnStopped() {
  // Lets the effect go back only once, even if the stop event has already led here.
  if (!_isSpawned) return;
  _isSpawned = false;
  // Or it would cut short the next play.
  _lifeTimer.Dispose();
  if (_despawn) _despawn(*this);
}

}  // namespace media
