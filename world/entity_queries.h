// Finds things of the world by what they belong to, what tools work on them, and where they are.
//
//   for (ecs::GameEntity* part : GetOwnedEntities(game, house, GameMatcher::RoomPresent())) ...
#pragma once

#include <functional>
#include <span>

#include "config/target_group.h"
#include "engine/math.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/entity_present.h"
#include "runtime/ecs/temporary_list.h"
#include "world/interaction/interact_handler_values.h"

namespace world {

using EntityList = ecs::TemporaryList<ecs::GameEntity*>;

// Also when there never was one.
bool IsEntityDestroyed(ecs::GameContext& game, core::Uid uid);

// In the order in which they came to their owner.
EntityList FindOwnedEntities(ecs::GameContext& game, const ecs::GameEntity& owner,
                             const std::function<bool(const ecs::GameEntity&)>& match);
EntityList GetOwnedEntities(ecs::GameContext& game, const ecs::GameEntity& owner,
                            const ecs::Matcher<ecs::GameEntity>& matcher);
EntityList GetRoomsFromHouseEntity(ecs::GameContext& game, const ecs::GameEntity& house);
// What is finished, in rooms that are.
EntityList GetFurnitureFromHouse(ecs::GameContext& game, const ecs::GameEntity& house);

// The entity itself or the nearest of its owners that is one; null when there is none.
ecs::GameEntity* FindParentHouseEntity(ecs::GameContext& game, ecs::GameEntity& entity);
ecs::GameEntity* FindParentRoomEntity(ecs::GameContext& game, ecs::GameEntity& entity);

// The first of what belongs to it: the place that takes its price, or the handler of that kind.
// Null when there is none.
ecs::GameEntity* FindOwnerCurrencyDrop(ecs::GameContext& game, const ecs::GameEntity& owner);
// Where one stands to pay for it or to use it: on its plate, if it has one.
const ecs::GameEntity& GetStandingPlace(ecs::GameContext& game, const ecs::GameEntity& thing);
ecs::GameEntity* GetChildInteractHandler(ecs::GameContext& game, const ecs::GameEntity& owner,
                                         EInteractHandler interactHandler);

// Group by group, without what ignores interaction.
EntityList GetTargetsByGroup(ecs::GameContext& game,
                             std::span<const config::ETargetGroup> targetGroups);

// The place in the list of the nearest entity to which the ground leads from here, or -1.
int FindNearestReachableEntityIndex(engine::Vector3 fromPosition,
                                    std::span<ecs::GameEntity* const> entities);

// Entities of the presenters that this entity's presenter owns.
template <class TPresent>
EntityList GetEntitiesWithPresent(const ecs::GameEntity& entity) {
  EntityList found;
  if (!entity.HasLinkable()) return found;
  for (TPresent* present : entity.Linkable()->Value->template FindPresents<TPresent>()) {
    if (present->Entity()) found->push_back(present->Entity());
  }
  return found;
}
template <class TPresent>
ecs::GameEntity* GetFirstEntityWithPresent(const ecs::GameEntity& entity) {
  EntityList found = GetEntitiesWithPresent<TPresent>(entity);
  return found->empty() ? nullptr : found->front();
}

}  // namespace world
