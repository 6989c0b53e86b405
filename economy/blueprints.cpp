/*
 * Keeps the learned blueprint ids as a set in the blueprint context. HasLearned and AddLearned use
 * that set without checking that it is there, so Initialize has to run before them. It adds to a
 * set that exists already instead of replacing it.
 */
#include "economy/blueprints.h"

#include "config/blueprint_base.h"
#include "config/player_level_base.h"
#include "runtime/contexts/blueprint_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "world/player/level_rewards.h"

namespace economy {

bool HasLearned(ecs::BlueprintContext& blueprints, GlobalId blueprintId) {
  return blueprints.GlobalIdSet()->Value->Contains(blueprintId);
}

void AddLearned(ecs::BlueprintContext& blueprints, GlobalId blueprintId) {
  blueprints.GlobalIdSet()->Value->Add(blueprintId);
}

void BlueprintInitializeSystem::Initialize() {
  if (!_blueprints.HasGlobalIdSet()) {
    _blueprints.SetGlobalIdSet(std::make_shared<foundation::OrderedSet<GlobalId>>());
  }
  for (const auto& [id, blueprint] : _blueprintBase.Blueprints()) {
    if (blueprint.isDefault) AddLearned(_blueprints, id);
  }
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player || !player->HasLevel()) return;
  const int32_t rewarded = world::GetRewardedLevel(*player);
  // The rewarded level itself is left out: at 4, the rewards of levels 1 to 3 are added. The loop
  // also stops at the last level without reading its rewards.
  for (int32_t level = 1; level < rewarded && !_playerLevelBase.IsLastLevel(level); ++level) {
    for (const GlobalId id : _playerLevelBase.Get(level).blueprintRewardID) {
      AddLearned(_blueprints, id);
    }
  }
}

BOUND_AS(BlueprintInitializeSystem, ecs::ISystem)

}  // namespace economy
