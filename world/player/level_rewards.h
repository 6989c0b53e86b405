// What new levels bring. The player gets it by himself soon after; a window that presents it may
// give it earlier. Whoever comes first takes it, the other finds nothing.
#pragma once

#include "economy/operation_vars.h"

namespace config {
struct PlayerLevelVo;
}
namespace economy {
class ICurrencyService;
}
namespace ecs {
class BlueprintContext;
class GameEntity;
}  // namespace ecs

namespace world {

// The last level whose rewards were taken. Its own record tells what the next one brings.
int32_t GetRewardedLevel(const ecs::GameEntity& player);

// Gives what stands in the record and counts the level as rewarded. False when none waits.
bool TakeLevelReward(ecs::GameEntity& player, const config::PlayerLevelVo& level,
                     economy::ICurrencyService& currencyService, ecs::BlueprintContext& blueprints,
                     const economy::OperationVars& vars = {});

}  // namespace world
