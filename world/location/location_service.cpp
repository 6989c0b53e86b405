/*
 * Keeps one entity for a district name and marks one of them as current. LocationInitializeSystem
 * makes the loaded location's district current at the start. UnlockByDistrictLevelSystem then
 * compares that district's level with the locks on game entities and removes those that are met.
 * District XP goes through the currency service into a wallet found by the district's uid.
 */
#include "world/location/location_service.h"

#include "config/locations_base.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/uid_generator.h"
#include "runtime/di/binding.h"
#include "world/location/location_view.h"

namespace world {

using ecs::LocationEntity;

LocationEntity& CreateDistrict(ecs::LocationContext& locations, const std::string& name) {
  LocationEntity& district = locations.CreateEntity();
  district.AddUid(core::UidGenerator::Next());
  district.AddName(name);
  district.AddLocationLevel(1);
  district.IsGeneralScope(true);
  return district;
}

LocationEntity& LocationService::GetOrCreateCurrent(const std::string& name) {
  if (LocationEntity* current = Current()) {
    if (current->Name()->Value == name) return *current;
    // Not through the context, which would destroy the district.
    current->IsCurrent(false);
  }
  LocationEntity* district = GetEntityWithName(_locations, name);
  // A first visit makes the district, at level 1. A later one finds it by name, with the level it
  // has reached.
  if (!district) district = &CreateDistrict(_locations, name);
  district->IsCurrent(true);
  return *district;
}

const config::LocationVo& LocationService::GetSettings(const std::string& name) {
  return _locationsBase.Get(name);
}

void LocationService::AddDistrictXp(LocationEntity& district, int64_t amount) {
  config::CurrencyAmount xp{GetSettings(district.Name()->Value).xpCurrency, amount};
  // Must come before the adding: it cuts xp down to the room in the wallet.
  economy::FitInWallet(
      _currencyService.GetOrCreateWallet(district.Uid()->Value, core::EEntityScopeType::Location),
      xp);
  _currencyService.Add(district, xp);
}

void LocationInitializeSystem::Initialize() {
  _locationService.GetOrCreateCurrent(_locationViewHolder.Value()->locationName);
}

void UnlockByDistrictLevelSystem::UpdateInterval() {
  // CurrentLevel() dereferences the current district, so without one there is nothing to compare.
  if (!_locationService.Current()) return;
  const int level = _locationService.CurrentLevel();
  for (ecs::GameEntity& entity :
       _game.GetGroup(ecs::GameMatcher::LockedByDistrictLevel()).GetEntities()) {
    // A lock that requires 3 opens at level 3 and stays shut at 2.
    if (entity.LockedByDistrictLevel()->Required <= level) entity.RemoveLockedByDistrictLevel();
  }
}

BOUND_AS(LocationService, ILocationService)
BOUND_AS(LocationInitializeSystem, ecs::ISystem)

}  // namespace world
