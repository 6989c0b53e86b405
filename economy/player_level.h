#pragma once

#include <cstdint>

namespace config {
class IPlayerLevelBase;
}
namespace ecs {
class GameEntity;
}

namespace economy {

// Lets the player reach every level that he has the experience for; their rewards wait for him.
void RaiseLevel(ecs::GameEntity& player, int64_t xp, const config::IPlayerLevelBase& levels);

}  // namespace economy
