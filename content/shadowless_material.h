// For what lies flat on the ground or on a wall: nobody would see its shadow, and it need not be
// drawn for it.
#pragma once

#include <memory>

namespace engine {
struct Material;
}

namespace content {

const std::shared_ptr<engine::Material>& ShadowlessMaterial();

}  // namespace content
