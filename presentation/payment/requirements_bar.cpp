/*
 * Passes a pay zone's ignore flag on to the requirements bars in it, so that zone and bar open and
 * close together.
 */
#include "presentation/payment/requirements_bar.h"

#include "runtime/di/binding.h"
#include "world/entity_queries.h"

namespace presentation {

void RequirementsBarActivationWithCurrencyDropSystem::Execute(
    const ecs::Entities<ecs::GameEntity>& entities) {
  for (const ecs::GameEntity& zone : entities) {
    // The flag changes on other entities too, and those have no say over bars.
    if (!zone.IsCurrencyDropPlacePresent()) continue;
    for (ecs::GameEntity* bar : world::GetEntitiesWithPresent<RequirementsBarEp>(zone)) {
      bar->IsIgnoreInteracting(zone.IsIgnoreInteracting());
    }
  }
}

BOUND_AS(RequirementsBarActivationWithCurrencyDropSystem, ecs::ISystem)

}  // namespace presentation
