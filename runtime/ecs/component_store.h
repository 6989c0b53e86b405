#pragma once

#include <vector>

#include "runtime/ecs/blocks.h"
#include "runtime/ecs/component.h"

namespace ecs {

// All components of one index in a context.
struct ComponentStore {
  std::vector<IComponent*> bySlot;  // as far as entities ever had one; read it by their mask
  std::vector<IComponent*> left;    // free to be used again, the last one first
  Blocks<IComponent> blocks;
};

}  // namespace ecs
