/*
 * Helpers shared by the kinds of buildings: they find the entity saved under a view's id, narrow a
 * building's stock to one currency, and log ids that a table lacks.
 */
#include "world/buildings.h"

#include "economy/stackable_currency_view.h"
#include "engine/log.h"
#include "world/entity_queries.h"
#include "world/stackable_currency_values.h"

namespace world {

using ecs::GameEntity;

GameEntity& FindOrCreateEntity(ecs::GameContext& game, const IBuildingView& view) {
  GameEntity* saved = GetEntityWithPrimaryGlobalId(game, view.Id());
  // Until the id is on the new entity, a second call for the same view creates another one.
  return saved ? *saved : game.CreateEntity();
}

void SetStockCurrency(ecs::GameContext& game, const GameEntity& building,
                      foundation::GlobalId currencyId) {
  EntityList stocks = GetOwnedEntities(game, building, ecs::GameMatcher::StockPresent());
  // A building without a stock is left alone. With several stocks, the first one alone gets the
  // filter.
  if (stocks->empty() || !stocks->front()->HasStackableCurrency()) return;
  if (auto* view = stocks->front()->StackableCurrency()->Value->view.Get()) {
    view->SetFilter(std::make_shared<economy::SingleCurrencyFilter>(currencyId));
  }
}

void LogUnknownBuilding(std::string_view table, const IBuildingView& view) {
  engine::LogError(engine::Format("[Buildings] No {0} with id {1}", table, view.Id()));
}

}  // namespace world
