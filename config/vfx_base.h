// The visual effects that are played by name.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/template.h"
#include "foundation/array_ref.h"

namespace config {

struct VfxName {
  // Kept here so that callers needn't spell the text themselves.
  static constexpr std::string_view PING_ARROW = "PingArrow";
};

struct VfxInfo {
  std::string name;
  engine::Template<> prefab;

  // Shows the visitor both members by reference, under their names.
  template <class V>
  void Fields(V& v) {
    v("name", name);
    v("prefab", prefab);
  }
};

class IVfxBase {
 public:
  virtual ~IVfxBase() = default;
  virtual std::span<const VfxInfo> VfxInfos() const = 0;
};

class VfxBase : public IVfxBase {
 public:
  foundation::ArrayRef<VfxInfo> array;

  // A view of array without a copy, so it must not outlive this object.
  std::span<const VfxInfo> VfxInfos() const override { return array; }

  template <class V>
  void Fields(V& v) {
    v("array", array);
  }
};

}  // namespace config
