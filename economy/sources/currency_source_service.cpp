#include "economy/sources/currency_source_service.h"

#include "economy/sources/currency_source_locators.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/di/binding.h"
#include "runtime/ecs/entity_ref.h"
#include "world/camera/camera_service.h"
#include "world/markers.h"

namespace economy {

bool CurrencySourceService::PingNearestSource(foundation::GlobalId currencyId,
                                              std::function<void()> onComplete) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  const ecs::GameEntity* source = player ? GetNearestSourceEntity(*player, currencyId) : nullptr;
  if (!source || !source->HasTransform()) return false;
  engine::Transform& place = *source->Transform()->Value;
  const ecs::EntityRef marker(world::CreateIndicator(_markers, place));
  (void)_cameraService.CreatePreview(place, PREVIEW_SECONDS)
      ->Complete()
      .Subscribe([marker, onComplete = std::move(onComplete)] {
        if (ecs::MarkerEntity* shown = marker.Get()) shown->IsDestroyed(true);
        if (onComplete) onComplete();
      });
  return true;
}

ecs::GameEntity* CurrencySourceService::GetNearestSourceEntity(const ecs::GameEntity& character,
                                                               foundation::GlobalId currencyId) {
  for (ICurrencySourceLocator* locator : _locators) {
    if (ecs::GameEntity* source = locator->TryLocate(character, currencyId)) return source;
  }
  for (ICurrencySourceLocator* locator : _locators) {
    if (ecs::GameEntity* source = locator->TryLocateLocked(character, currencyId)) return source;
  }
  return nullptr;
}

BOUND_AS(CurrencySourceService, ICurrencySourceService)

}  // namespace economy
