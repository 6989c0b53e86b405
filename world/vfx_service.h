#pragma once

#include <string_view>

namespace media {
class VfxObject;
}

namespace world {

class IVfxService {
 public:
  virtual ~IVfxService() = default;
  // Plays the effect of that name; it returns to its pool by itself, or when disposed. Null and an
  // error in the log for an unknown name.
  virtual media::VfxObject* CreateVfx(std::string_view name) = 0;
};

}  // namespace world
