// An identifier with the texts it was made from. The identifier alone decides equality.
#pragma once

#include <any>
#include <cstdint>
#include <string>

#include "engine/text.h"
#include "foundation/global_id.h"

namespace foundation {

struct GlobalIdRecord {
  int64_t id = 0;
  std::string scope;
  std::string key;

  friend bool operator==(const GlobalIdRecord& a, const GlobalIdRecord& b) { return a.id == b.id; }
  bool Equals(const std::any& boxed) const {
    const auto* other = std::any_cast<GlobalIdRecord>(&boxed);
    return other && *this == *other;
  }
  int32_t GetHashCode() const { return GlobalId(id).GetHashCode(); }
  std::string ToString() const {
    return engine::Format("id: {0}, scope: {1}, key: {2}", id, scope, key);
  }

  template <class V>
  void Fields(V& v) {
    v("id", id), v("scope", scope), v("key", key);
  }
};

}  // namespace foundation
