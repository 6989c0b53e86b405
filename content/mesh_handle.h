// A mesh as templates use it: made once, shared by everything that shows it.
#pragma once

#include <memory>

namespace engine {
class Mesh;
}

namespace content {

using MeshHandle = std::shared_ptr<engine::Mesh>;

}  // namespace content
