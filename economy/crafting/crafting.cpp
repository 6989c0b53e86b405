/*
 * Creates and changes crafting orders and keeps the recipe sets of the craft context. The order
 * functions work on the components of one entity, while the set functions share the sets held by
 * the context, so what one call adds or removes is what later queries on that context see.
 */
#include "economy/crafting/crafting.h"

#include <algorithm>

#include "config/station_type.h"
#include "config/stations_base.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"

namespace economy {

ecs::CraftEntity& CreateCraft(ecs::CraftContext& crafts, GlobalId recipeId,
                              float produceTimeSeconds) {
  ecs::CraftEntity& order = crafts.CreateEntity();
  order.AddPrimaryGlobalId(recipeId);
  order.AddProgress(0);
  // Both start at the full time: SkipTime lowers the countdown, while ProduceTime keeps the whole
  // duration.
  order.AddCountdown(produceTimeSeconds);
  order.AddProduceTime(produceTimeSeconds);
  return order;
}

void ClaimEntity(ecs::CraftEntity& order) {
  order.IsClaimed(true);
}

void SkipTime(ecs::CraftEntity& order, float seconds) {
  // The order must have a Countdown. With 5 s left, skipping 8 leaves 0, not -3.
  order.ReplaceCountdown(std::max(order.Countdown()->Seconds - seconds, 0.0f));
}

bool IsAllowed(ecs::CraftContext& crafts, GlobalId recipeId) {
  return crafts.Allowed()->Set->Contains(recipeId);
}
bool IsCrafted(ecs::CraftContext& crafts, GlobalId recipeId) {
  return crafts.GlobalIdSet()->Value->Contains(recipeId);
}
void AddCrafted(ecs::CraftContext& crafts, GlobalId recipeId) {
  crafts.GlobalIdSet()->Value->Add(recipeId);
}
bool IsRequired(ecs::CraftContext& crafts, GlobalId recipeId) {
  return crafts.Required()->Set->Contains(recipeId);
}
void AddRequired(ecs::CraftContext& crafts, GlobalId recipeId) {
  crafts.Required()->Set->Add(recipeId);
}
void RemoveRequired(ecs::CraftContext& crafts, GlobalId recipeId) {
  crafts.Required()->Set->Remove(recipeId);
}

ecs::GameEntity* FindCraftStation(ecs::GameContext& game, const config::IStationsBase& stations) {
  const GlobalId id = stations.GetIdByType(config::EStationType::Craft);
  // An empty id means there is no such station, so no entity is looked up.
  return id == GlobalId::Empty ? nullptr : GetEntityWithPrimaryGlobalId(game, id);
}

}  // namespace economy
