#pragma once

#include <memory>

#include "engine/assets.h"
#include "engine/particle_effect.h"
#include "engine/tween.h"

namespace media {
class AudioData;
}

namespace presentation {

// How everything answers a blow: it squashes, flashes, throws chunks and is heard.
//
//   damageVb.onDamage.Bind([reaction](float) { reaction->React(); });
class HitReaction final : public engine::Component {
 public:
  engine::Ref<engine::Transform> body;  // with all that flashes
  engine::Ref<engine::ParticleEffect> chunks;
  engine::AssetRef<media::AudioData> sound;

  void React();

 private:
  void Flash(bool on);

  engine::Tween _squash;
  engine::Vector3 _size;  // between blows
};

}  // namespace presentation
