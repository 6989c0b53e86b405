#pragma once

#include "foundation/global_id.h"

namespace core {
class EntityPresent;
}

namespace world {

// A piece of junk in the level, as its rules see it.
class IOutsideGarbageView {
 public:
  virtual ~IOutsideGarbageView() = default;
  // Its kind; many pieces share one.
  virtual foundation::GlobalId Id() const = 0;
  virtual core::EntityPresent& Present() = 0;

  // While it is what there is to do.
  virtual void OnHighlight() = 0;
  virtual void OnUnhighlight() = 0;
};

}  // namespace world
