// The material that outlines things.
#pragma once

#include <memory>

#include "engine/render.h"

namespace config {

class IMaterialBase {
 public:
  virtual ~IMaterialBase() = default;
  virtual const std::shared_ptr<engine::Material>& Outline() const = 0;
};

class MaterialBase final : public IMaterialBase {
 public:
  // Created at once, so Outline and Fields can use it before any data is read.
  std::shared_ptr<engine::Material> outline = std::make_shared<engine::Material>();

  const std::shared_ptr<engine::Material>& Outline() const override { return outline; }

  template <class V>
  void Fields(V& v) {
    // Writes into the existing material, so whoever already shares it gets the new colours too.
    v("color", outline->color);
    v("emission", outline->emission);
  }
};

}  // namespace config
