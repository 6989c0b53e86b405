// Where the player is: what lies on the screen keeps off him, and he needs what belongs to the
// things around him.
#pragma once

#include "engine/math.h"

namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs
namespace engine {
class Camera;
}

namespace presentation {

// In pixels. Empty while he can't be seen.
engine::Rect PlayerOnScreen(ecs::GameContext& game, const engine::Camera& camera);

// He needn't be served: for a parcel that can be unpacked he has come too.
bool IsPlayerAt(ecs::GameContext& game, const ecs::GameEntity& thing);

}  // namespace presentation
