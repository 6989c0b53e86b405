#pragma once

#include <array>
#include <vector>

#include "runtime/ecs/blocks.h"
#include "runtime/ecs/component.h"
#include "runtime/ecs/component_mask.h"

namespace ecs {

// All components of one index in a context.
struct ComponentStore {
  std::vector<IComponent*> bySlot;  // as far as entities ever had one; read it by their mask
  std::vector<IComponent*> left;    // free to be used again, the last one first
  Blocks<IComponent> blocks;
};

class ContextBase;

// What all entities of a context share.
struct EntityHome {
  ContextBase* context;
  std::array<ComponentStore, ComponentMask::Capacity> components;  // by index
};

}  // namespace ecs
