/*
 * Brings the saved state of the location and the general state into the game, and writes both back
 * at intervals. Saving does nothing until loading has set IsLoaded, so an early interval can't put
 * a half-loaded world over the record. A save has two steps: the state is gathered at once and
 * stored by a timer a moment later.
 */
#include "world/gameplay/location_state_systems.h"

#include "engine/log.h"
#include "engine/timers.h"
#include "persistence/states/general_state.h"
#include "persistence/states/general_state_access.h"
#include "persistence/states/location_state_access.h"
#include "runtime/core/game_ecs_installer.h"
#include "runtime/core/system_category_service.h"
#include "runtime/core/uid_generator.h"
#include "runtime/di/binding.h"
#include "world/gameplay/location_view.h"

namespace world {

using core::ESystemCategory;

void LoadLocationSystem::Initialize() {
  // What is loaded is no news.
  _eventSystems.Deactivate();
  _systemCategoryService.Deactivate(ESystemCategory::GrantDistrictXp);

  persistence::LocationStateDao dao(_locationViewHolder.Value()->locationName, _appVersionService);
  if (const auto record = LoadIfExists(dao)) _locationStateAccess.Read(*record);
  _generalStateAccess.Read(_generalState.State());
  // Set without a record too, so that a first start can be saved.
  _locationStateAccess.IsLoaded = true;

  _systemCategoryService.Activate(ESystemCategory::GrantDistrictXp);
  _eventSystems.Activate();
  core::UidGenerator::RewriteUidIfLoadedGreater();
}

void SaveLocationSystem::Initialize() {
  // The timer in UpdateInterval uses this, so Initialize has to come first.
  _locationStateDao.emplace(_locationViewHolder.Value()->locationName, _appVersionService);
}

void SaveLocationSystem::UpdateInterval() {
  // One write at a time: _record must not be refilled while the timer has yet to store it.
  if (!_locationStateAccess.IsLoaded || _pendingWrite.IsActive()) return;
  _locationStateAccess.Write(_record);
  _generalStateAccess.Write(_generalState.State());
  _pendingWrite = engine::After(0.1, [this] {
    _locationStateDao->Save(_record);
    _generalStateDao.Save(_generalState.State());
  });
}

void SaveLocationSystem::TearDown() {
  if (!_pendingWrite.IsActive()) return;
  // The timer's callback holds this object, so it must not fire after the teardown.
  _pendingWrite.Dispose();
  engine::Log("[SaveLocationSystem] Save operation canceled");
}

void WriteUidChangesSystem::LateUpdate() {
  core::UidGenerator::WriteChanges();
}

BOUND_AS(LoadLocationSystem, ecs::ISystem)
BOUND_AS(SaveLocationSystem, ecs::ISystem)
BOUND_AS(WriteUidChangesSystem, ecs::ISystem)

}  // namespace world
