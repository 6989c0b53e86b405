// On every effect that is shown often and briefly: plays it, ends it after its life time and hands
// it back to its pool.
#pragma once

#include <functional>

#include "engine/events.h"
#include "engine/scene_object.h"

namespace media {

class VfxObject : public engine::Component {
 public:
  // Whether a stopped effect returns to its pool by itself; otherwise OnStopped does it.
  bool autoDespawn = true;
  bool killByTime = true;
  float lifeTime = 0;  // seconds of game time
  engine::TemplateEvent<> play;
  engine::TemplateEvent<> stop;

  bool KillByTime() const { return killByTime; }
  void Play();
  // Stops it, if it isn't idle.
  void Dispose();
  void OnStopped();

  // For its pool.
  void SetDespawn(std::function<void(VfxObject&)> despawn) { _despawn = std::move(despawn); }
  void OnSpawned() { _isSpawned = true; }

  void OnDestroyed() override { _lifeTimer.Dispose(); }

 private:
  std::function<void(VfxObject&)> _despawn;
  engine::Subscription _lifeTimer;
  bool _isSpawned = false;
};

}  // namespace media
