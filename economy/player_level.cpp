/*
 * Raises the player level by level as far as the experience reaches, reports each level, and adds
 * the number gained to the level-ups that still wait.
 */
#include "economy/player_level.h"

#include "config/player_level_base.h"
#include "runtime/contexts/game_entity.h"
#include "services/analytic_events.h"

namespace economy {

void RaiseLevel(ecs::GameEntity& player, int64_t xp, const config::IPlayerLevelBase& levels) {
  int level = player.Level()->Value;
  int levelUps = 0;
  // With totals of 100 and 250 for levels 2 and 3, 260 points lift level 1 to 3. The total is
  // asked before the last level is tested, so the table must also answer for the level after the
  // last.
  while (xp >= levels.GetLevelTotalXp(level + 1) && !levels.IsLastLevel(level)) {
    ++level, ++levelUps;
    player.ReplaceLevel(level);
    services::AnalyticEvents::LevelUp(level);
  }
  if (levelUps == 0) return;
  const bool hasWaiting = player.HasLevelUp();  // rewards not taken yet
  player.ReplaceLevelUp((hasWaiting ? player.LevelUp()->Value : 0) + levelUps);
}

}  // namespace economy
