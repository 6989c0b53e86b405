/*
 * Creates effects by name from a config that it only refers to, so the config has to outlive it.
 */
#pragma once

#include "world/vfx_service.h"

namespace config {
class IVfxBase;
}

namespace presentation {

class VfxService final : public world::IVfxService {
 public:
  explicit VfxService(const config::IVfxBase& vfxBase) : _vfxBase(vfxBase) {}
  media::VfxObject* CreateVfx(std::string_view name) override;

 private:
  const config::IVfxBase& _vfxBase;
};

}  // namespace presentation
