/*
 * Answers questions about the world by following owner links down or up, by target group, or by
 * distance. Going down, a lookup by the owner's uid yields the direct children, which are then
 * filtered; going up, FindParent steps from owner to owner. The lists hold plain pointers to
 * entities that the context keeps, so they are for use at once and not for storing.
 */
#include "world/entity_queries.h"

#include <algorithm>

#include "foundation/nav_mesh_utility.h"
#include "runtime/core/living_entity.h"
#include "world/payment/currency_drop_place_values.h"

namespace world {

using ecs::GameContext;
using ecs::GameEntity;
using ecs::GameMatcher;

bool IsEntityDestroyed(GameContext& game, core::Uid uid) {
  return !core::TryGetNotDestroyedEntity(game, uid);
}

// Only direct children are looked at, and the owner must have a uid. The matches are gathered
// before anything is returned, so the caller may change the entities without disturbing the
// lookup.
EntityList FindOwnedEntities(GameContext& game, const GameEntity& owner,
                             const std::function<bool(const GameEntity&)>& match) {
  EntityList found;
  for (GameEntity& entity : GetEntitiesWithOwner(game, owner.Uid()->Value)) {
    if (match(entity)) found->push_back(&entity);
  }
  return found;
}

EntityList GetOwnedEntities(GameContext& game, const GameEntity& owner,
                            const ecs::Matcher<GameEntity>& matcher) {
  EntityList found;
  for (GameEntity& entity : GetEntitiesWithOwner(game, owner.Uid()->Value)) {
    if (matcher.Matches(entity)) found->push_back(&entity);
  }
  return found;
}

EntityList GetRoomsFromHouseEntity(GameContext& game, const GameEntity& house) {
  return GetOwnedEntities(game, house, GameMatcher::RoomPresent());
}

EntityList GetFurnitureFromHouse(GameContext& game, const GameEntity& house) {
  EntityList furniture;
  for (const GameEntity* room : GetRoomsFromHouseEntity(game, house)) {
    // An unfinished room hides all its furniture, even pieces that are complete themselves.
    if (!room->IsComplete()) continue;
    for (GameEntity& entity : GetEntitiesWithOwner(game, room->Uid()->Value)) {
      if (entity.IsRoomFurniturePresent() && entity.IsComplete()) furniture->push_back(&entity);
    }
  }
  return furniture;
}

namespace {

// Starts at the entity itself and climbs by the uid in Owner until the test holds. From a piece of
// furniture it goes to its room and then to its house. It ends with null at an entity without an
// owner or when the owner's uid finds nothing. Owner links must not form a ring, or the climb
// might not end.
GameEntity* FindParent(GameContext& game, GameEntity& entity, bool (GameEntity::*isIt)() const) {
  GameEntity* at = &entity;
  while (at && !(at->*isIt)()) {
    at = at->HasOwner() ? GetEntityWithUid(game, at->Owner()->Uid) : nullptr;
  }
  return at;
}

}  // namespace

GameEntity* FindParentHouseEntity(GameContext& game, GameEntity& entity) {
  return FindParent(game, entity, &GameEntity::IsHousePresent);
}

GameEntity* FindParentRoomEntity(GameContext& game, GameEntity& entity) {
  return FindParent(game, entity, &GameEntity::IsRoomPresent);
}

GameEntity* FindOwnerCurrencyDrop(GameContext& game, const GameEntity& owner) {
  for (GameEntity& entity : GetEntitiesWithOwner(game, owner.Uid()->Value)) {
    if (!entity.HasCurrencyDropPlace()) continue;
    // Other drop places of the same owner, with other filters, are passed over.
    if (entity.CurrencyDropPlace()->Value->currencyFilter == ECurrencyDropFilter::OwnerPrice) {
      return &entity;
    }
  }
  return nullptr;
}

const GameEntity& GetStandingPlace(GameContext& game, const GameEntity& thing) {
  const GameEntity* plate = FindOwnerCurrencyDrop(game, thing);
  return plate ? *plate : thing;
}

GameEntity* GetChildInteractHandler(GameContext& game, const GameEntity& owner,
                                    EInteractHandler interactHandler) {
  for (GameEntity& entity : GetEntitiesWithOwner(game, owner.Uid()->Value)) {
    if (!entity.HasInteractHandler()) continue;
    if (entity.InteractHandler()->Value->handlerType == interactHandler) return &entity;
  }
  return nullptr;
}

// Nothing removes duplicates: a group named twice in the argument gives its entities twice.
EntityList GetTargetsByGroup(GameContext& game,
                             std::span<const config::ETargetGroup> targetGroups) {
  EntityList targets;
  for (const config::ETargetGroup group : targetGroups) {
    for (GameEntity& entity : GetEntitiesWithTargetGroup(game, group)) {
      if (!entity.IsIgnoreInteracting()) targets->push_back(&entity);
    }
  }
  return targets;
}

// Sorts by straight distance and returns the first candidate with a path, so the length of the way
// itself does not count. With squared distances 9, 4 and 25 the order is 1, 0, 2; if 1 cannot be
// reached, 0 is the answer.
int FindNearestReachableEntityIndex(engine::Vector3 fromPosition,
                                    std::span<GameEntity* const> entities) {
  struct ReachableEntityInfo {
    int index;
    engine::Vector3 position;
    float sqrMagnitude;
  };
  ecs::TemporaryList<ReachableEntityInfo> candidates;
  for (size_t i = 0; i < entities.size(); ++i) {
    if (!entities[i]->HasPosition()) continue;
    const engine::Vector3 position = entities[i]->Position()->Value;
    // The index into the caller's list is kept, because skipped entities and the sort both change
    // the places here.
    candidates->push_back(
        {static_cast<int>(i), position, (position - fromPosition).SqrMagnitude()});
  }
  // Finding ways is slow, so the nearest are tried first.
  std::ranges::sort(*candidates, {}, &ReachableEntityInfo::sqrMagnitude);
  const uint32_t mask = foundation::NavMeshAreas::TrajectoryMask();
  for (const ReachableEntityInfo& candidate : candidates) {
    if (foundation::IsPathReachable(fromPosition, candidate.position, mask)) return candidate.index;
  }
  return -1;
}

}  // namespace world
