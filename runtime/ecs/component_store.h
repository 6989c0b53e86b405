#pragma once

#include <array>
#include <vector>

#include "runtime/ecs/blocks.h"
#include "runtime/ecs/component.h"
#include "runtime/ecs/component_mask.h"

namespace ecs {

class ContextBase;
class GroupBase;
class IWatcher;

// All components of one index in a context, and who is told of their changes.
struct ComponentStore {
  std::vector<IComponent*> left;  // free to be used again, the last one first
  Blocks<IComponent> blocks;
  std::vector<GroupBase*> groups;
  size_t heardGroups = 0;  // nobody ever listened to those beyond
  std::vector<IWatcher*> watchers;

  bool IsWatched() const { return !groups.empty() || !watchers.empty(); }
  // Replacements leave the groups as they are.
  bool HearsReplacements() const { return heardGroups > 0 || !watchers.empty(); }
};

// What all entities of a context share.
struct EntityHome {
  ContextBase* context;
  std::array<ComponentStore, ComponentMask::Capacity> components;  // by index
};

}  // namespace ecs
