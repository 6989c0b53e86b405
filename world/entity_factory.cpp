/*
 * Each function here makes one entity in the given context, adds the components its kind starts
 * with and returns a reference, so that the caller can go on adding to it. What belongs to
 * something carries its owner's uid, and the queries by owner find it through that.
 */
#include "world/entity_factory.h"

#include "config/character_type.h"
#include "runtime/contexts/game_context.h"

namespace world {

using config::ECharacterType;
using ecs::GameContext;
using ecs::GameEntity;
using engine::Quaternion;
using engine::Vector3;

GameEntity& CreateCurrencyLoot(GameContext& game, const config::CurrencyAmount& currencyAmount,
                               Vector3 position, std::optional<Vector3> dropPoint) {
  GameEntity& entity = game.CreateEntity();
  entity.AddCurrencyLoot(currencyAmount);
  entity.AddPosition(position);
  // Without a drop point the component is left out, not filled with a default. The loot gets no
  // owner and no collectable mark here either, so IsHouseGarbage does not hold until both are
  // added.
  if (dropPoint) entity.AddDropPoint(*dropPoint);
  return entity;
}

GameEntity& CreateVersatileWorker(GameContext& game, core::Uid ownerUid,
                                  const std::string& characterId, Vector3 position,
                                  Quaternion rotation) {
  GameEntity& entity = game.CreateEntity();
  entity.AddOwner(ownerUid);
  entity.AddCharacterType(ECharacterType::VersatileWorker);
  entity.AddCharacterId(characterId);
  entity.AddPosition(position);
  entity.AddRotation(rotation);
  return entity;
}

GameEntity& CreateTenant(GameContext& game, Vector3 position, Quaternion rotation) {
  GameEntity& entity = game.CreateEntity();
  entity.AddCharacterType(ECharacterType::Tenant);
  entity.AddPosition(position);
  entity.AddRotation(rotation);
  return entity;
}

GameEntity& CreateRoomFurniture(GameContext& game, core::Uid ownerUid) {
  GameEntity& entity = game.CreateEntity();
  entity.AddOwner(ownerUid);
  entity.IsRoomFurniturePresent(true);
  // It starts locked and not complete, so GetFurnitureFromHouse leaves it out until it is marked
  // complete.
  entity.IsLocked(true);
  return entity;
}

GameEntity& CreateBreakagePlace(GameContext& game, core::Uid ownerUid, int index) {
  GameEntity& entity = game.CreateEntity();
  entity.AddOwner(ownerUid);
  // Owner and index go together: IsHouseBreakagePlace, and IsActionPlace for the places made
  // below, reject an entity that lacks either.
  entity.AddIndex(index);
  entity.IsBreakagePlacePresent(true);
  return entity;
}

GameEntity& CreateActionPlace(GameContext& game, core::Uid ownerUid, int index) {
  GameEntity& entity = game.CreateEntity();
  entity.AddOwner(ownerUid);
  entity.AddIndex(index);
  entity.IsActionPlacePresent(true);
  return entity;
}

}  // namespace world
