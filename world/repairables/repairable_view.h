#pragma once

#include "foundation/global_id.h"

namespace core {
class EntityPresent;
}

namespace world {

// A broken thing of the level, as its rules see it.
class IRepairableView {
 public:
  virtual ~IRepairableView() = default;
  virtual foundation::GlobalId RepairsObjectId() const = 0;
  virtual core::EntityPresent& Present() = 0;
};

}  // namespace world
