/*
 * Gives piles their scene objects and pays them out when they arrive. A pile with loot but no
 * object gets one from the pool of its currency. Once InteractCompleted is added, its amount goes
 * to the collector and the pile is destroyed, or it is put back on the ground when that fails.
 */
#include "world/loot/loot_systems.h"

#include "economy/currency_pool_service.h"
#include "economy/currency_service.h"
#include "engine/log.h"
#include "foundation/nav_mesh_utility.h"
#include "runtime/core/living_entity.h"
#include "runtime/di/binding.h"

namespace world {

using ecs::GameEntity;

namespace {

// Where it arrived, to be picked up again.
void PutOnGround(GameEntity& pile) {
  pile.ReplacePosition(
      foundation::NearestGround(pile.Position()->Value, foundation::NavMeshAreas::WalkableMask()));
  // Takes back the marks of the pickup, among them the ignore flag that
  // CurrencyLootInteractingProcessor set before the flight.
  pile.TryRemoveInteracted();
  pile.RemoveInteractCompleted();
  pile.IsIgnoreInteracting(false);
}

}  // namespace

void CurrencyLootInstantiateSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& pile : entities) {
    // A pile that changed keeps its object.
    if (!pile.HasLinkable()) Instantiate(pile);
  }
}

void CurrencyLootInstantiateSystem::Instantiate(GameEntity& pile) {
  const config::CurrencyAmount& amount = pile.CurrencyLoot()->Value;
  if (amount.IsEmpty()) {
    engine::LogError(
        engine::Format("[{0}] Has empty currency loot {1}", "CurrencyLootInstantiateSystem", pile));
    pile.IsDestroyed(true);
    return;
  }
  // Pools are found by currency. Without one the pile could not be shown, so it is destroyed like
  // an empty one.
  economy::CurrencyLootPool* pool = _currencyPoolService.Get(amount.id);
  if (!pool) {
    engine::LogError(engine::Format("[{0}] No pool for currency: {1}",
                                    "CurrencyLootInstantiateSystem", amount.id));
    pile.IsDestroyed(true);
    return;
  }
  core::Initialize(*pool->Spawn(), pile, _game);
}

void CurrencyLootCollectSystem::Execute(const ecs::Entities<GameEntity>& entities) {
  for (GameEntity& pile : entities) {
    // The trigger asks for InteractCompleted alone, so entities without loot can come here too.
    if (!pile.HasCurrencyLoot()) continue;
    const core::Uid uid = pile.InteractCompleted()->Uid;
    // The collector may have gone during the flight, so it is looked up before the payment. No
    // sound here: the profit sound was played when the flight began.
    const bool isTaken =
        core::TryGetNotDestroyedEntity(_game, uid) &&
        _currencyService.Add(uid, pile.CurrencyLoot()->Value, economy::ECurrencySource::Loot, {},
                             economy::EOperationFlag::NoSound);
    isTaken ? pile.IsDestroyed(true) : PutOnGround(pile);
  }
}

BOUND_AS(CurrencyLootInstantiateSystem, ecs::ISystem)
BOUND_AS(CurrencyLootCollectSystem, ecs::ISystem)

}  // namespace world
