// The designs of furniture that the player has learned and can order.
#pragma once

#include "foundation/global_id.h"
#include "runtime/ecs/systems.h"

namespace config {
class IBlueprintBase;
class IPlayerLevelBase;
}  // namespace config
namespace ecs {
class BlueprintContext;
class GameContext;
}  // namespace ecs

namespace economy {

using foundation::GlobalId;

bool HasLearned(ecs::BlueprintContext& blueprints, GlobalId blueprintId);
void AddLearned(ecs::BlueprintContext& blueprints, GlobalId blueprintId);

// Some designs everybody knows, and some whoever has reached a level; also players whose save is
// older than the design.
class BlueprintInitializeSystem final : public ecs::IInitializeSystem {
 public:
  BlueprintInitializeSystem(ecs::GameContext& game, ecs::BlueprintContext& blueprints,
                            const config::IBlueprintBase& blueprintBase,
                            const config::IPlayerLevelBase& playerLevelBase)
      : _game(game),
        _blueprints(blueprints),
        _blueprintBase(blueprintBase),
        _playerLevelBase(playerLevelBase) {}

  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ecs::BlueprintContext& _blueprints;
  const config::IBlueprintBase& _blueprintBase;
  const config::IPlayerLevelBase& _playerLevelBase;
};

}  // namespace economy
