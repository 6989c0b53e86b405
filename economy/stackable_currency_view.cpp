/*
 * Decides which filter a pile of goods goes by, and finds piles by the entity that has them or by
 * their filter.
 */
#include "economy/stackable_currency_view.h"

#include "runtime/contexts/game_context.h"
#include "world/stackable_currency_values.h"

namespace economy {

const ICurrencyFilter& AStackableCurrencyView::Filter() const {
  // A filter set at run time wins over the component's own field.
  if (_currencyFilter) return *_currencyFilter;
  if (filter) return *filter;
  return *ICurrencyFilter::Empty();
}

ecs::TemporaryList<AStackableCurrencyView*> GetStackableViewsFromEntity(
    ecs::GameContext& game, const ecs::GameEntity& entity) {
  ecs::TemporaryList<AStackableCurrencyView*> views;
  const auto add = [&](const ecs::GameEntity& holder) {
    if (!holder.HasStackableCurrency()) return;
    // An entity can have the component without a live view, so views are checked here and in the
    // search below.
    if (auto* view = holder.StackableCurrency()->Value->view.Get()) views->push_back(view);
  };
  add(entity);
  for (const ecs::GameEntity& owned : GetEntitiesWithOwner(game, entity.Uid()->Value)) add(owned);
  return views;
}

ecs::GameEntity* FindStockEntityByFilter(const ecs::Entities<ecs::GameEntity>& entities,
                                         const ICurrencyFilter& filter) {
  for (ecs::GameEntity& entity : entities) {
    if (!entity.HasStackableCurrency()) continue;
    const auto* view = entity.StackableCurrency()->Value->view.Get();
    // Compares addresses, not contents: two filters that match the same goods still count as
    // different.
    if (view && &view->Filter() == &filter) return &entity;
  }
  return nullptr;
}

}  // namespace economy
