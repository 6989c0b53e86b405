/*
 * Puts stations up for sale at the price in the config and turns a paid one into a finished one,
 * which UnlockStationSystem then opens.
 */
#include "world/stations/station_systems.h"

#include "config/stations_base.h"
#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"
#include "services/analytic_events.h"
#include "world/buildings.h"
#include "world/location/location_view.h"

namespace world {

void InitializeStationSystem::Initialize() {
  for (IStationView* view : _locationViewHolder.Value()->All<IStationView>()) {
    const config::StationsVo* config = FindConfig(_stationsBase, *view);
    if (!config) continue;
    ecs::GameEntity& station = FindOrCreateEntity(_game, *view);
    core::Initialize(view->Present(), station, _game);
    // Set anew at each start, so an unbought station follows the config, while a bought one gets
    // no price.
    if (!station.IsComplete()) station.ReplacePrice(config->price);
  }
}

void BuyStationSystem::OnCurrencySubtracted(ecs::GameEntity& station) {
  // The price must be gone when UnlockStationSystem filters, or the station would stay locked.
  station.RemovePrice();
  station.IsCurrencyDropActive(false);
  station.IsComplete(true);
  // Serves the analytics only; without a config the purchase still stands.
  if (const auto* config = _stationsBase.TryGet(station.PrimaryGlobalId()->Value)) {
    services::AnalyticEvents::BuildingBuilt(config->name);
  }
}

BOUND_AS(InitializeStationSystem, ecs::ISystem)
BOUND_AS(BuyStationSystem, ecs::ISystem)
BOUND_AS(UnlockStationSystem, ecs::ISystem)

}  // namespace world
