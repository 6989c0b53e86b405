/*
 * Counts and hands out the rewards of levels already reached, where LevelUp holds how many still
 * wait.
 */
#include "world/player/level_rewards.h"

#include "config/player_level_base.h"
#include "economy/blueprints.h"
#include "economy/currency_service.h"
#include "runtime/contexts/game_entity.h"

namespace world {

int32_t GetRewardedLevel(const ecs::GameEntity& player) {
  // At level 7 with 3 waiting the rewarded level is 4; each TakeLevelReward moves it up by one.
  return player.Level()->Value - (player.HasLevelUp() ? player.LevelUp()->Value : 0);
}

bool TakeLevelReward(ecs::GameEntity& player, const config::PlayerLevelVo& level,
                     economy::ICurrencyService& currencyService, ecs::BlueprintContext& blueprints,
                     const economy::OperationVars& vars) {
  if (!player.HasLevelUp()) return false;
  currencyService.Add(player, level.reward, {}, vars);
  for (const foundation::GlobalId id : level.blueprintRewardID) {
    economy::AddLearned(blueprints, id);
  }
  const int32_t waiting = player.LevelUp()->Value - 1;
  if (waiting > 0) {
    // LevelUp is never left at 0, so having it always means that a reward waits.
    player.ReplaceLevelUp(waiting);
  } else {
    player.RemoveLevelUp();
  }
  return true;
}

}  // namespace world
