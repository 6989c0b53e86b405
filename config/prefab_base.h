// Templates that rules create by name, with several looks for one name.
#pragma once

#include "engine/template.h"
#include "foundation/array_ref.h"
#include "foundation/serialized_map.h"

namespace config {

class IPrefabBase {
 public:
  virtual ~IPrefabBase() = default;
  // One of the name's templates, drawn anew each time. Throws std::out_of_range without any.
  virtual engine::Template<> Get(std::string_view name) const = 0;
};

struct Prefabs {
  foundation::ArrayRef<engine::Template<>> array;

  template <class V>
  void Fields(V& v) {
    v("array", array);
  }
};

class PrefabBase : public IPrefabBase {
 public:
  foundation::SerializedMap<std::string, Prefabs> prefabs;

  engine::Template<> Get(std::string_view name) const override;

  template <class V>
  void Fields(V& v) {
    v("prefabs", prefabs);
  }
};

}  // namespace config
