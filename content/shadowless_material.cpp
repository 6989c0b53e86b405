/*
 * Copies the default material on the first call, turns the copy's shadow off, and hands out that
 * same copy ever after.
 */
#include "content/shadowless_material.h"

#include "engine/render.h"

namespace content {

const std::shared_ptr<engine::Material>& ShadowlessMaterial() {
  static const auto material = [] {
    auto flat = std::make_shared<engine::Material>(*engine::DefaultMaterial());
    flat->name = "Shadowless";
    flat->castsShadow = false;
    return flat;
  }();
  return material;
}

}  // namespace content
