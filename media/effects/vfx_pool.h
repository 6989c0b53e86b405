// Recycles effects, one queue of idle ones for each template:
//
//   VfxObject& effect = VfxPool::Instance().Spawn(dust);
//   effect.Transform().Position(place);
//   effect.Play();
#pragma once

#include <memory>
#include <unordered_map>

#include "engine/template.h"
#include "media/effects/vfx_object.h"

namespace media {

class VfxPool : public engine::Component {
 public:
  // Made at first use, and again after it died with its scene.
  static VfxPool& Instance();

  // Active, at the scene's root where it was left; the caller places and plays it.
  VfxObject& Spawn(const engine::Template<VfxObject>& vfxPrefab);
  // Spawns one at the target's place and plays it.
  VfxObject& Play(const engine::Template<VfxObject>& vfxPrefab, engine::Transform& target,
                  bool alignWithTarget, bool attachToTarget);

 private:
  struct Pool;
  std::unordered_map<engine::Template<VfxObject>, std::shared_ptr<Pool>> _pools;
};

}  // namespace media
