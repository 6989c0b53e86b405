#pragma once

#include "foundation/global_id.h"

namespace core {
class EntityPresent;
}

namespace world {

// An obstacle of the level, as its rules see it.
class IBlockageView {
 public:
  virtual ~IBlockageView() = default;
  virtual foundation::GlobalId BlockageId() const = 0;
  virtual core::EntityPresent& Present() = 0;
};

}  // namespace world
