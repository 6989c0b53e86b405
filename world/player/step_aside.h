// Who has just finished something stands before it, or in it, and hides it from the camera.
#pragma once

#include "engine/math.h"

namespace ecs {
class GameContext;
}

namespace world {

// Some steps to where there is room, looking at the thing. Whoever steers goes his own way.
void StepAside(ecs::GameContext& game, engine::Vector3 thing, float halfWidth);

}  // namespace world
