/*
 * Works out where a character must go first to get a missing amount. Find picks a source, and
 * FindAt decides by its kind what it asks for: a price, ingredients, fuel or food. FindBefore
 * compares that with what the character has and, for the first shortfall that has a source, starts
 * again with Find one level deeper. When nothing is lacking, or no source is known for what is,
 * the answer is the place itself.
 */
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

// Rounds up to whole rounds: 7 wanted at 3 a round gives (7 + 3 - 1) / 3 = 3. The result is at
// least 1, and a product without a positive value gives 1 instead of a division by zero.
int64_t Times(const CurrencyAmount& product, int64_t amount) {
  if (product.value <= 0) return 1;
  return std::max<int64_t>((amount + product.value - 1) / product.value, 1);
}

}  // namespace

GameEntity* NextStepService::GetNextStep(const GameEntity& character, GlobalId currencyId,
                                         int64_t missing) {
  return Find(character, {currencyId, missing}, 0);
}

// For a caller who has already chosen the source; as that is the last resort, there is always an
// answer.
GameEntity& NextStepService::GetNextStepAt(const GameEntity& character, GameEntity& source,
                                           const CurrencyAmount& missing) {
  return FindAt(character, source, missing, 0);
}

GameEntity* NextStepService::Find(const GameEntity& character, const CurrencyAmount& missing,
                                  int depth) {
  GameEntity* source = FindNearestSource(_locators, character, missing.id);
  return source ? &FindAt(character, *source, missing, depth) : nullptr;
}

GameEntity& NextStepService::FindBefore(GameEntity& place, const GameEntity& character,
                                        Amounts price, int64_t times, int depth,
                                        const GameEntity* payee) {
  // Depths 0 to 5 look further and 6 gives the place itself, which ends a circle of goods that are
  // paid with each other.
  if (depth >= Deepest) return place;
  for (const CurrencyAmount& amount : price) {
    // What the payee already holds counts as paid: of a price of 100 with 30 paid and 50 carried,
    // 20 are missing.
    const int64_t paid = payee ? _currencyService.Get(*payee, amount.id) : 0;
    const int64_t missing =
        amount.value * times - paid - _currencyService.Get(character, amount.id);
    if (missing <= 0) continue;
    // A shortfall without a source doesn't end the loop, as a later amount may still have one.
    if (GameEntity* step = Find(character, {amount.id, missing}, depth + 1)) return *step;
  }
  return place;
}

GameEntity& NextStepService::FindAt(const GameEntity& character, GameEntity& source,
                                    const CurrencyAmount& missing, int depth) {
  // The price comes before the kind, so a converter that has one leads to its payment and not to
  // its trade. The source is also the payee, so that part payments count.
  if (source.HasPrice()) {
    GameEntity* plate = world::FindOwnerCurrencyDrop(_game, source);
    return FindBefore(plate ? *plate : source, character, source.Price()->Value, 1, depth, &source);
  }
  if (source.IsStationPresent()) {
    const GlobalId id = _craftBase.TryGetCraftId(missing.id);
    const config::CraftVo* recipe = _craftBase.TryGet(id);
    // With an order already there, the station is the goal and no ingredients are looked for.
    const bool isOrdered = GetEntityWithPrimaryGlobalId(_crafts, id) != nullptr;
    if (!recipe || isOrdered) return source;
    const int64_t times = Times(recipe->outCurrency, missing.value);
    return FindBefore(source, character, recipe->inCurrency, times, depth);
  }
  if (source.IsConverterPresent()) {
    const auto* trade = _convertersBase.TryGet(source.PrimaryGlobalId()->Value);
    // A trade that is running or done needs nothing brought, so the converter itself is the goal.
    const bool isOrdered = source.HasCountdown() || source.IsComplete();
    if (!trade || isOrdered) return source;
    const int64_t times = Times(trade->outCurrency, missing.value);
    return FindBefore(source, character, {&trade->inCurrency, 1}, times, depth);
  }
  if (source.IsOutsideGarbagePresent()) {
    GameEntity* const targets[] = {&source};
    const CurrencyAmount fuel =
        combat::FuelFor(targets, character.Uid()->Value, _weapons, _attributes).all;
    // Without fuel to pay the span has length 0, nothing is lacking and the source is returned.
    return FindBefore(source, character, {&fuel, fuel.IsEmpty() ? 0u : 1u}, 1, depth);
  }
  if (source.IsFactoryPresent()) return FindAtFactory(character, source, missing, depth);
  return FindStock(source);
}

// Chooses between fetching goods at the stock, bringing food to the input zone and first getting
// that food. Without a configuration or an input zone the stock is what remains.
GameEntity& NextStepService::FindAtFactory(const GameEntity& character, GameEntity& factory,
                                           const CurrencyAmount& missing, int depth) {
  GameEntity& stock = FindStock(factory);
  const auto* config = _factoriesBase.TryGet(factory.PrimaryGlobalId()->Value);
  const auto* view = core::GetLinkableAs<world::IFactoryView>(factory);
  GameEntity* input = view ? view->InputZone() : nullptr;
  if (!config || !input) return stock;
  const auto [food, portion] = config->inCurrencyAmount;
  const int64_t made = _currencyService.Get(factory, config->outCurrencyAmount.id);
  const int64_t inside = _currencyService.Get(factory, food);
  const int64_t held = _currencyService.Get(character, food);
  const int64_t room = config->maxInAmount - inside;
  // With 10 missing, 4 made and 2 a round, 3 rounds are needed; at 3 food a round and 5 inside,
  // that is 9 - 5 = 4 more.
  const int64_t needed =
      made < missing.value
          ? Times(config->outCurrencyAmount, missing.value - made) * portion - inside
          : 0;
  // No more than fits: of those 4 just 3 when maxInAmount is 8.
  const int64_t load = std::min(needed, room);

  // Who has begun to bring goes on; who waits for the goods doesn't run for every apple.
  const auto visitor = input->InTriggerInteract();
  const bool isBringing = visitor && visitor->Uid == character.Uid()->Value;
  // Who isn't at the zone yet needs the whole load in hand and a store at most half full: with
  // maxInAmount 9, 4 inside will do and 5 won't.
  const bool isHungry = isBringing ? held > 0 : held >= load && inside <= config->maxInAmount / 2;
  if (load >= portion && isHungry) return *input;
  // Goods that are made, even too few, or food for a round are worth waiting for at the stock.
  if (made > 0 || inside >= portion) return stock;
  const CurrencyAmount whole{food, load};
  // No payee is given, because needed already leaves out the food inside; it would be counted
  // twice.
  return FindBefore(*input, character, {&whole, 1}, 1, depth);
}

// Takes the first stock that the building owns, or the building when it owns none, so that callers
// needn't test for null.
GameEntity& NextStepService::FindStock(GameEntity& building) const {
  auto stocks = world::GetOwnedEntities(_game, building, ecs::GameMatcher::StockPresent());
  return stocks->empty() ? building : *stocks->front();
}

BOUND_AS(NextStepService, INextStepService)

}  // namespace economy
