#pragma once

#include <cstddef>
#include <functional>
#include <string>

#include "engine/text.h"

namespace ecs {

// Names an entity within its context. Entity objects are used again; the creation index tells one
// use from the next.
struct GenId {
  int index = 0;
  int creationIndex = 0;

  friend bool operator==(const GenId&, const GenId&) = default;
  std::string ToString() const {
    return engine::Format("Index: {0}, CreationIndex: {1}", index, creationIndex);
  }
};

}  // namespace ecs

template <>
struct std::hash<ecs::GenId> {
  size_t operator()(const ecs::GenId& id) const noexcept { return static_cast<size_t>(id.index); }
};
