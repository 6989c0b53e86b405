// The first location: a yard with half a house.
#pragma once

namespace engine {
class Camera;
}

namespace content {

engine::Camera& BuildYardLevel();

}  // namespace content
