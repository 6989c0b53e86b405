/*
 * Shows the player where to go for a currency: it asks for the next step, takes the place to stand
 * for it, marks that place and sends the camera there. The marker stays until the preview is
 * complete; then it goes and the caller is told. The search for any character asks the locators
 * directly and doesn't work out what must be paid first.
 */
#include "economy/sources/currency_source_service.h"

#include "economy/sources/currency_source_locators.h"
#include "economy/sources/next_step_service.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/di/binding.h"
#include "runtime/ecs/entity_ref.h"
#include "world/camera/camera_service.h"
#include "world/entity_queries.h"
#include "world/markers.h"

namespace economy {

bool CurrencySourceService::PingNearestSource(foundation::GlobalId currencyId,
                                              std::function<void()> onComplete, int64_t missing) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  const ecs::GameEntity* step =
      player ? _nextSteps.GetNextStep(*player, currencyId, missing) : nullptr;
  const ecs::GameEntity* spot = step ? &world::GetStandingPlace(_game, *step) : nullptr;
  // Tested before anything is made, so that a false result leaves no marker and no preview behind.
  if (!spot || !spot->HasTransform()) return false;
  engine::Transform& place = *spot->Transform()->Value;
  const ecs::EntityRef marker(world::CreateIndicator(_markers, place));
  (void)_cameraService.CreatePreview(place, PREVIEW_SECONDS)
      ->Complete()
      .Subscribe([marker, onComplete = std::move(onComplete)] {
        // The marker may be gone by now, hence the check. It goes before the caller is told, who
        // may want to ping again at once.
        if (ecs::MarkerEntity* shown = marker.Get()) shown->IsDestroyed(true);
        if (onComplete) onComplete();
      });
  return true;
}

ecs::GameEntity* CurrencySourceService::GetNearestSourceEntity(const ecs::GameEntity& character,
                                                               foundation::GlobalId currencyId) {
  return FindNearestSource(_locators, character, currencyId);
}

BOUND_AS(CurrencySourceService, ICurrencySourceService)

}  // namespace economy
