// Plays an effect when an event of its template says so.
#pragma once

#include "engine/template.h"
#include "media/effects/vfx_object.h"

namespace media {

class KVfxPlayBehavior : public engine::Component {
 public:
  float playDelay = 0;                    // seconds of game time
  engine::Ref<engine::Transform> parent;  // none: its own
  bool alignWithParent = false;
  bool attachToParent = false;
  engine::Template<VfxObject> prefab;

  // Again within the delay starts the delay anew.
  void Play();

  void OnDisabled() override { _timer.Dispose(); }

 private:
  void OnPlay();

  engine::Subscription _timer;
};

}  // namespace media
