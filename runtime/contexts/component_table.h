#pragma once

#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

namespace ecs {

// The components of one context by index.
struct ComponentTable {
  ComponentTable(std::initializer_list<std::pair<const char*, std::type_index>> components);

  // -1 when missing. Exact classes only.
  int IndexOf(std::type_index type) const;

  std::vector<std::string> names;
  std::vector<std::type_index> types;

 private:
  std::unordered_map<std::type_index, int> _indices;
};

}  // namespace ecs
