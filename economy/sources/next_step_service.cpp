#include "economy/sources/next_step_service.h"

#include <algorithm>

#include "combat/weapons/fuel.h"
#include "config/converters_base.h"
#include "config/craft_base.h"
#include "config/factories_base.h"
#include "economy/currency_service.h"
#include "economy/sources/currency_source_locators.h"
#include "runtime/contexts/craft_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/binding.h"
#include "world/buildings.h"
#include "world/entity_queries.h"

namespace economy {

using config::CurrencyAmount;
using ecs::GameEntity;

namespace {

// Prices may be paid with what costs the same again.
constexpr int Deepest = 6;

int64_t Times(const CurrencyAmount& product, int64_t amount) {
  if (product.value <= 0) return 1;
  return std::max<int64_t>((amount + product.value - 1) / product.value, 1);
}

GameEntity* InputZone(const GameEntity& factory) {
  const auto* view = core::GetLinkableAs<world::IFactoryView>(factory);
  return view ? view->InputZone() : nullptr;
}

}  // namespace

GameEntity* NextStepService::GetNextStep(const GameEntity& character, GlobalId currencyId,
                                         int64_t missing) {
  return Find(character, {currencyId, missing}, 0);
}

GameEntity& NextStepService::GetNextStepAt(const GameEntity& character, GameEntity& source) {
  return FindAt(character, source, {}, 0);
}

GameEntity* NextStepService::Find(const GameEntity& character, const CurrencyAmount& missing,
                                  int depth) {
  GameEntity* source = FindNearestSource(_locators, character, missing.id);
  return source ? &FindAt(character, *source, missing, depth) : nullptr;
}

GameEntity* NextStepService::FindMissing(const GameEntity& character, Amounts price, int64_t times,
                                         int depth, const GameEntity* payee) {
  if (depth >= Deepest) return nullptr;
  for (const CurrencyAmount& amount : price) {
    const int64_t paid = payee ? _currencyService.Get(*payee, amount.id) : 0;
    const int64_t missing =
        amount.value * times - paid - _currencyService.Get(character, amount.id);
    if (missing <= 0) continue;
    if (GameEntity* step = Find(character, {amount.id, missing}, depth + 1)) return step;
  }
  return nullptr;
}

GameEntity& NextStepService::FindAt(const GameEntity& character, GameEntity& source,
                                    const CurrencyAmount& missing, int depth) {
  GameEntity* place = &source;
  GameEntity* before = nullptr;  // where he gets what is needed there
  if (source.HasPrice()) {
    if (GameEntity* plate = world::FindOwnerCurrencyDrop(_game, source)) place = plate;
    before = FindMissing(character, source.Price()->Value, 1, depth, &source);
  } else if (source.IsStationPresent()) {
    const GlobalId id = _craftBase.TryGetCraftId(missing.id);
    const config::CraftVo* recipe = _craftBase.TryGet(id);
    const bool isOrdered = GetEntityWithPrimaryGlobalId(_crafts, id) != nullptr;
    if (recipe && !isOrdered) {
      const int64_t times = Times(recipe->outCurrency, missing.value);
      before = FindMissing(character, recipe->inCurrency, times, depth);
    }
  } else if (source.IsConverterPresent()) {
    const auto* trade = _convertersBase.TryGet(source.PrimaryGlobalId()->Value);
    const bool isOrdered = source.HasCountdown() || source.IsComplete();
    if (trade && !isOrdered) {
      const int64_t times = Times(trade->outCurrency, missing.value);
      before = FindMissing(character, {&trade->inCurrency, 1}, times, depth);
    }
  } else if (source.IsOutsideGarbagePresent()) {
    const CurrencyAmount fuel =
        combat::FuelFor({&place, 1}, character.Uid()->Value, _weapons, _attributes).all;
    if (!fuel.IsEmpty()) before = FindMissing(character, {&fuel, 1}, 1, depth);
  } else if (GameEntity* stock = FindStock(source)) {
    place = stock;
    const auto* factory = source.IsFactoryPresent()
                              ? _factoriesBase.TryGet(source.PrimaryGlobalId()->Value)
                              : nullptr;
    GameEntity* input = factory && !HasGoods(source, *factory) ? InputZone(source) : nullptr;
    if (input) {
      place = input;
      const CurrencyAmount& in = factory->inCurrencyAmount;
      const int64_t most =
          std::max<int64_t>(factory->maxInAmount / std::max<int64_t>(in.value, 1), 1);
      const int64_t times = std::min(Times(factory->outCurrencyAmount, missing.value), most);
      before = FindMissing(character, {&in, 1}, times, depth, &source);
    }
  }
  return before ? *before : *place;
}

// Ready, or in the making.
bool NextStepService::HasGoods(const GameEntity& source, const config::FactoryVo& factory) const {
  const auto& [food, portion] = factory.inCurrencyAmount;
  return _currencyService.Get(source, factory.outCurrencyAmount.id) > 0 ||
         _currencyService.Get(source, food) >= portion;
}

GameEntity* NextStepService::FindStock(const GameEntity& building) const {
  auto stocks = world::GetOwnedEntities(_game, building, ecs::GameMatcher::StockPresent());
  return stocks->empty() ? nullptr : stocks->front();
}

BOUND_AS(NextStepService, INextStepService)

}  // namespace economy
