// Makes the small kinds of things of the world. Bigger ones get their components from their
// presenters.
#pragma once

#include <optional>
#include <string>

#include "config/currency_amount.h"
#include "engine/math.h"
#include "runtime/core/uid.h"

namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs

namespace world {

// The drop point is where it comes to rest.
ecs::GameEntity& CreateCurrencyLoot(ecs::GameContext& game,
                                    const config::CurrencyAmount& currencyAmount,
                                    engine::Vector3 position,
                                    std::optional<engine::Vector3> dropPoint);
ecs::GameEntity& CreateVersatileWorker(ecs::GameContext& game, core::Uid ownerUid,
                                       const std::string& characterId, engine::Vector3 position,
                                       engine::Quaternion rotation);
ecs::GameEntity& CreateTenant(ecs::GameContext& game, engine::Vector3 position,
                              engine::Quaternion rotation);
ecs::GameEntity& CreateRoomFurniture(ecs::GameContext& game, core::Uid ownerUid);
ecs::GameEntity& CreateBreakagePlace(ecs::GameContext& game, core::Uid ownerUid, int index);
ecs::GameEntity& CreateActionPlace(ecs::GameContext& game, core::Uid ownerUid, int index);

}  // namespace world
