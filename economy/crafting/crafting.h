// What is made at the work bench. An order is an entity of the Craft context, known by its recipe,
// of which there is one order at a time:
//
//   Countdown with Progress and ProduceTime -> Complete (to be claimed) -> Claimed and gone
//   Progress alone while the tables lack the recipe
//
// Besides there are three sets of recipes: those that are asked for now, those that a mission
// wants, and those that were made here before.
#pragma once

#include "foundation/global_id.h"

namespace config {
class IStationsBase;
}
namespace ecs {
class CraftContext;
class CraftEntity;
class GameContext;
class GameEntity;
}  // namespace ecs

namespace economy {

using foundation::GlobalId;

ecs::CraftEntity& CreateCraft(ecs::CraftContext& crafts, GlobalId recipeId,
                              float produceTimeSeconds);
void ClaimEntity(ecs::CraftEntity& order);
// At most to its end.
void SkipTime(ecs::CraftEntity& order, float seconds);

bool IsAllowed(ecs::CraftContext& crafts, GlobalId recipeId);
bool IsCrafted(ecs::CraftContext& crafts, GlobalId recipeId);
void AddCrafted(ecs::CraftContext& crafts, GlobalId recipeId);
bool IsRequired(ecs::CraftContext& crafts, GlobalId recipeId);
void AddRequired(ecs::CraftContext& crafts, GlobalId recipeId);
void RemoveRequired(ecs::CraftContext& crafts, GlobalId recipeId);

// Null in a location without one.
ecs::GameEntity* FindCraftStation(ecs::GameContext& game, const config::IStationsBase& stations);

// Tells at the station that something is ready.
class ICraftAlertView {
 public:
  virtual ~ICraftAlertView() = default;
  virtual void UpdateAlertVisibility() = 0;
};

}  // namespace economy
