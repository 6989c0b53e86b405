/*
 * Finds an effect by name among the configured ones, spawns its prefab from the shared pool and
 * starts it, or logs an error and gives null.
 */
#include "presentation/effects/vfx_service.h"

#include "config/vfx_base.h"
#include "engine/log.h"
#include "media/effects/vfx_pool.h"
#include "runtime/di/binding.h"

namespace presentation {

media::VfxObject* VfxService::CreateVfx(std::string_view name) {
  for (const config::VfxInfo& info : _vfxBase.VfxInfos()) {
    // An entry without a prefab is passed over, so a later one of that name can still match.
    if (!info.prefab || info.name != name) continue;
    media::VfxObject& instance =
        media::VfxPool::Instance().Spawn(engine::Template<media::VfxObject>(info.prefab));
    instance.Play();
    return &instance;
  }
  engine::LogError(engine::Format("[VfxService] Not found VFX name: {0}", name));
  return nullptr;
}

BOUND_AS(VfxService, world::IVfxService)

}  // namespace presentation
