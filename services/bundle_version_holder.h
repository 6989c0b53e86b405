// Which build of a version this is.
#pragma once

#include <string>

#include "engine/assets.h"

namespace services {

// Whoever packs a build writes it, to assets/Configs/BundleVersionHolder.json.
struct BundleVersionHolder {
  std::string bundleVersion;

  template <class V>
  void Fields(V& v) {
    v("bundleVersion", bundleVersion);
  }
};

// Empty for builds that nobody numbered.
inline std::string GetBundleVersion() {
  const auto holder = engine::Load<BundleVersionHolder>("Configs/BundleVersionHolder");
  return holder ? holder->bundleVersion : "";
}

}  // namespace services
