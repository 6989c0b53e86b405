#pragma once

#include <vector>

#include "foundation/global_id.h"
#include "runtime/core/entity_present.h"

namespace world {

// A floor or wall of the level. Its parts are shown by presenters of their own, each bound to an
// entity while its stage runs.
class IConstructionView {
 public:
  using Parts = std::vector<engine::Ref<core::EntityPresent>>;

  virtual ~IConstructionView() = default;
  // In the design tables.
  virtual foundation::GlobalId Id() const = 0;
  virtual core::EntityPresent& Present() = 0;
  // In the order in which they count as done when a stage goes on after a restart.
  virtual Parts DirtyParts() const = 0;
  virtual Parts FinishParts() const = 0;
  // The last part is installed; so many seconds later all is done.
  virtual void OnLastPart(float) {}
  virtual void OnComplete() = 0;
};

}  // namespace world
