/*
 * Numbers components by their order in the constructor's list and finds that number again by type.
 */
#include "runtime/contexts/component_table.h"

namespace ecs {

ComponentTable::ComponentTable(
    std::initializer_list<std::pair<const char*, std::type_index>> components) {
  for (const auto& [name, type] : components) {
    // Reads the size before the name is added, so the first component gets 0. A repeated type
    // would keep its first index.
    _indices.emplace(type, static_cast<int>(names.size()));
    names.emplace_back(name);
    types.push_back(type);
  }
}

int ComponentTable::IndexOf(std::type_index type) const {
  const auto found = _indices.find(type);
  return found == _indices.end() ? -1 : found->second;
}

}  // namespace ecs
