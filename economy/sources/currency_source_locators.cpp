/*
 * Finds an entity that gives a currency, with one locator for each kind of source. Most locators
 * gather candidates that are in a fit state and let the shared helper choose by the character's
 * position; the crafting one hands out its station without measuring. Buildings share one search
 * for open and for locked ones, and their subclasses supply the ids. FindNearestSource puts the
 * locators in a row and goes through them twice, first for open sources, then for locked ones.
 */
#include "economy/sources/currency_source_locators.h"

#include "combat/weapons/weapon_service.h"
#include "config/attributes_base.h"
#include "config/converters_base.h"
#include "config/craft_base.h"
#include "config/factories_base.h"
#include "config/garbage_base.h"
#include "config/generators_base.h"
#include "economy/crafting/crafting.h"
#include "runtime/di/binding.h"
#include "world/entity_queries.h"

namespace economy {

using ecs::GameEntity;

namespace {

// The index that comes back counts into the candidates, and a negative one means that none was
// found. A character without a position finds nothing here.
GameEntity* FindNearest(const GameEntity& character, std::span<GameEntity* const> candidates) {
  if (candidates.empty() || !character.HasPosition()) return nullptr;
  const int index = world::FindNearestReachableEntityIndex(character.Position()->Value, candidates);
  return index < 0 ? nullptr : candidates[static_cast<size_t>(index)];
}

}  // namespace

GameEntity* FindNearestSource(std::span<ICurrencySourceLocator* const> locators,
                              const GameEntity& character, GlobalId currencyId) {
  for (ICurrencySourceLocator* locator : locators) {
    if (GameEntity* source = locator->TryLocate(character, currencyId)) return source;
  }
  // A loop of its own: asked together with the first, a locked source of an early locator would
  // beat an open one of a later locator.
  for (ICurrencySourceLocator* locator : locators) {
    if (GameEntity* source = locator->TryLocateLocked(character, currencyId)) return source;
  }
  return nullptr;
}

GameEntity* ABuildingSourceLocator::FindNearest(const GameEntity& character, GlobalId currencyId,
                                                bool isLocked) const {
  world::EntityList candidates;
  for (const GlobalId id : GetBuildings(currencyId)) {
    // The ids come from the configuration, so a building may have no entity in the game; it is
    // passed over then.
    GameEntity* building = GetEntityWithPrimaryGlobalId(_game, id);
    if (!building || building->IsLocked() != isLocked) continue;
    // Open buildings aren't asked this, since nobody has to be led there to buy them.
    if (isLocked && !IsOffered(*building)) continue;
    candidates->push_back(building);
  }
  // The namespace is needed here, because the member function of the same name hides the helper.
  return economy::FindNearest(character, *candidates);
}

GameEntity* ABuildingSourceLocator::TryLocate(const GameEntity& character, GlobalId currencyId) {
  return FindNearest(character, currencyId, false);
}
GameEntity* ABuildingSourceLocator::TryLocateLocked(const GameEntity& character,
                                                    GlobalId currencyId) {
  return FindNearest(character, currencyId, true);
}

bool ConverterCurrencySourceLocator::IsOffered(const GameEntity& locked) const {
  return locked.IsCurrencyDropActive();
}
std::span<const GlobalId> ConverterCurrencySourceLocator::GetBuildings(GlobalId currencyId) const {
  return _convertersBase.GetConvertersWithOutCurrencyId(currencyId);
}
// The flag lies on the zone that belongs to the factory and not on the factory, as it does with a
// converter. A factory without a zone isn't offered.
bool FactoryCurrencySourceLocator::IsOffered(const GameEntity& locked) const {
  const GameEntity* zone = world::FindOwnerCurrencyDrop(_game, locked);
  return zone && zone->IsCurrencyDropActive();
}
std::span<const GlobalId> FactoryCurrencySourceLocator::GetBuildings(GlobalId currencyId) const {
  return _factoriesBase.GetFactoriesWithOutCurrency(currencyId);
}
std::span<const GlobalId> GeneratorCurrencySourceLocator::GetBuildings(GlobalId currencyId) const {
  return _generatorsBase.GetGeneratorsWithOutCurrencyId(currencyId);
}

// The character plays no part: neither his position nor the way to the station is checked.
GameEntity* CraftCurrencySourceLocator::TryLocate(const GameEntity&, GlobalId currencyId) {
  return _craftBase.IsCrafted(currencyId) ? FindCraftStation(_game, _stationsBase) : nullptr;
}

GameEntity* GarbageCurrencySourceLocator::TryLocate(const GameEntity& character,
                                                    GlobalId currencyId) {
  world::EntityList candidates;
  for (const GlobalId id : _garbageBase.GetGarbageWithCurrencyId(currencyId)) {
    // Checked once for each id, before its entities are gathered. Garbage without attributes is
    // left out too, as nothing then tells which weapon it needs.
    const auto* attributes = _attributesBase.TryGet(_garbageBase.Get(id).attributeId);
    if (!attributes ||
        !_weaponService.HasRequiredWeapon(character.Uid()->Value, attributes->targetGroup,
                                          attributes->weaponLevel)) {
      continue;
    }
    for (GameEntity& garbage : GetEntitiesWithGlobalId(_game, id)) {
      if (!garbage.IsComplete()) candidates->push_back(&garbage);
    }
  }
  return FindNearest(character, *candidates);
}

GameEntity* LootCurrencySourceLocator::TryLocate(const GameEntity& character, GlobalId currencyId) {
  world::EntityList candidates;
  // Goes over the piles of all currencies. One that is being destroyed or is set to be ignored is
  // no goal, and one without a position can't be measured.
  for (GameEntity& pile : _game.GetGroup(ecs::GameMatcher::CurrencyLoot()).GetEntities()) {
    // It can be seen from its second frame on.
    if (pile.CurrencyLoot()->Value.id == currencyId && pile.HasPosition() && pile.HasTransform() &&
        !pile.IsIgnoreInteracting() && !pile.IsDestroyed()) {
      candidates->push_back(&pile);
    }
  }
  return FindNearest(character, *candidates);
}

BOUND_AS(ConverterCurrencySourceLocator, ICurrencySourceLocator)
BOUND_AS(CraftCurrencySourceLocator, ICurrencySourceLocator)
BOUND_AS(FactoryCurrencySourceLocator, ICurrencySourceLocator)
BOUND_AS(GarbageCurrencySourceLocator, ICurrencySourceLocator)
BOUND_AS(GeneratorCurrencySourceLocator, ICurrencySourceLocator)
BOUND_AS(LootCurrencySourceLocator, ICurrencySourceLocator)

}  // namespace economy
