/*
 * Finds free places by subtraction: the AI entities tied to a piece of furniture tell which place
 * indexes are taken, and the rest of its places are free. Nothing is stored, so each question
 * searches the house again.
 */
#include "world/ai/action_places.h"

#include "foundation/flags.h"
#include "foundation/random_provider.h"
#include "runtime/di/binding.h"
#include "world/ai/ai_entity_operations.h"
#include "world/entity_operations.h"

namespace world {

using ecs::GameEntity;

namespace {

foundation::IntFlags GetOccupiedActionPlacesFlags(ecs::AiContext& ai, core::Uid furniture) {
  foundation::IntFlags occupied;
  // An entity may be tied to the furniture without an index; it takes no place then.
  for (const ecs::AiEntity& user : GetEntitiesWithActionPlaceSerializable(ai, furniture)) {
    if (user.HasActionPlaceIndexSerializable()) {
      occupied.Set(user.ActionPlaceIndexSerializable()->Value);
    }
  }
  return occupied;
}

}  // namespace

EntityList ActionPlaces::GetFreeActionPoints(const GameEntity& house) {
  EntityList free;
  const EntityList furniture = GetFurnitureFromHouse(_game, house);
  for (const GameEntity* piece : furniture) {
    // Gathered for each piece separately, as an index counts only within its own furniture.
    const auto occupied = GetOccupiedActionPlacesFlags(_ai, piece->Uid()->Value);
    const EntityList places = FindOwnedEntities(_game, *piece, IsActionPlace);
    for (GameEntity* place : places) {
      if (!occupied.Has(place->Index()->Value)) free->push_back(place);
    }
  }
  return free;
}

GameEntity* ActionPlaces::GetRandomFreeActionPoint(const GameEntity& house) {
  EntityList free = GetFreeActionPoints(house);
  // There is no index to draw from an empty list.
  if (free->empty()) return nullptr;
  return free->at(static_cast<size_t>(_randomProvider.NextInt(static_cast<int32_t>(free->size()))));
}

bool ActionPlaces::HasFreeActionPoints(const GameEntity& house) {
  return !GetFreeActionPoints(house)->empty();
}

// False without a first unit, and also while that unit still has path points.
bool AiService::HasFirstUnitInSequence(const GameEntity& entity) {
  const ecs::AiEntity* first = FindFirstUnit(_ai, entity.Uid()->Value);
  return first && !first->HasPathPoints();
}

BOUND_AS(ActionPlaces, IActionPlaces)
BOUND_AS(AiService, IAiService)

}  // namespace world
