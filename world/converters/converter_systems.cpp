#include "world/converters/converter_systems.h"

#include "config/converters_base.h"
#include "runtime/core/entity_present.h"
#include "runtime/di/binding.h"
#include "world/buildings.h"
#include "world/location/location_view.h"

namespace world {

void ConverterInitializeSystem::Initialize() {
  for (IConverterView* view : _locationViewHolder.Value()->All<IConverterView>()) {
    const config::ConverterVo* config = FindConfig(_convertersBase, *view);
    if (!config) continue;
    ecs::GameEntity& converter = FindOrCreateEntity(_game, *view);
    if (!converter.IsLoaded()) converter.IsLocked(true);
    core::Initialize(view->Present(), converter, _game);
    if (converter.IsLocked()) converter.ReplacePrice(config->priceCurrency);
    // No action opens the sale: who has run out of something must always find it here.
    converter.IsCurrencyDropActive(converter.IsLocked());
    converter.IsIgnoreInteracting(converter.IsLocked());
  }
}

void BuyConverterSystem::OnCurrencySubtracted(ecs::GameEntity& converter) {
  converter.RemovePrice();
  converter.IsCurrencyDropActive(false);
  converter.IsIgnoreInteracting(false);
  converter.IsLocked(false);
}

BOUND_AS(ConverterInitializeSystem, ecs::ISystem)
BOUND_AS(BuyConverterSystem, ecs::ISystem)
BOUND_AS(ConverterCompleteSystem, ecs::ISystem)

}  // namespace world
