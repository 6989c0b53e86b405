/*
 * Reads the saved location and the general state at the start, and writes both back while the game
 * runs. Loading goes on with the event systems and the granting of XP switched off, and ends by
 * setting IsLoaded, without which nothing is saved. Saving has two steps, CopyState and then
 * WriteCopies: 0.1 s apart on the interval, or in one go when the game is paused or quits.
 */
#include "world/location/location_state_systems.h"

#include <algorithm>

#include "config/remote_base.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/timers.h"
#include "persistence/states/general_state.h"
#include "persistence/states/general_state_access.h"
#include "persistence/states/location_state_access.h"
#include "runtime/core/game_ecs_installer.h"
#include "runtime/core/system_category_service.h"
#include "runtime/core/uid_generator.h"
#include "runtime/di/binding.h"
#include "runtime/ecs/loading.h"
#include "world/location/auto_save_service.h"
#include "world/location/location_view.h"
#include "world/location/old_saves.h"

namespace world {

using core::ESystemCategory;

namespace {

// What is loaded is no news. A load that fails must not leave the game silent.
class Silence {
 public:
  Silence(core::EventSystems& events, core::ISystemCategoryService& categories)
      : _events(events), _categories(categories) {
    _events.Deactivate();
    _categories.Deactivate(ESystemCategory::GrantDistrictXp);
  }
  // Runs at the end of the block in Initialize, also when an exception leaves it, and switches on
  // in the reverse order.
  ~Silence() {
    _categories.Activate(ESystemCategory::GrantDistrictXp);
    _events.Activate();
  }

 private:
  core::EventSystems& _events;
  core::ISystemCategoryService& _categories;
  const ecs::Loading _loading;
};

}  // namespace

void LoadLocationSystem::Initialize() {
  {
    const Silence silence(_eventSystems, _systemCategoryService);
    persistence::LocationStateDao dao(_locationViewHolder.Value()->locationName,
                                      _appVersionService);
    if (auto record = LoadIfExists(dao)) {
      // Changes the record in place, so it must come before Read and Restore take their values
      // from it.
      BringUpToDate(*record);
      _locationStateAccess.Read(*record);
      _generalState.Restore(record->General);
    }
    // Needed without a location record too. With one, Restore must have run before, or the state
    // from before it would be read.
    _generalStateAccess.Read(_generalState.State());
    // Set last: an exception in the reads above skips it.
    _locationStateAccess.IsLoaded = true;
  }
  core::UidGenerator::RewriteUidIfLoadedGreater();
}

void SaveLocationSystem::Initialize() {
  // CanSave() and Cleanup() dereference this, so Initialize must run before them.
  _locationStateDao.emplace(_locationViewHolder.Value()->locationName, _appVersionService);
  persistence::IsProgressLeftUnread(IsProgressUnreadable());
  engine::Application& application = engine::Application::Current();
  _subscriptions.Add(application.OnPaused().Subscribe([this] { SaveNow(); }));
  _subscriptions.Add(application.OnQuitting().Subscribe([this] { SaveNow(); }));
}

void SaveLocationSystem::Cleanup() {
  // From the first Cleanup on, SaveNow may write.
  _isRunning = true;
  _locationStateDao->CheckSave();
  _generalStateDao.CheckSave();
  IntervalCleanupSystem::Cleanup();
}

bool SaveLocationSystem::IsProgressUnreadable() const {
  return _locationStateDao->IsUnreadable() || _generalStateDao.IsUnreadable();
}

bool SaveLocationSystem::CanSave() const {
  return _locationStateAccess.IsLoaded && !IsProgressUnreadable() &&
         std::ranges::none_of(_tables, &config::IRemoteBase::HasLostRows);
}

void SaveLocationSystem::UpdateInterval() {
  // While a copy waits for its write, no new one is made: it would overwrite _record and count
  // SaveNumber up twice for one write.
  if (!CanSave() || _pendingWrite.IsActive()) return;
  CopyState();
  _pendingWrite = engine::After(0.1, [this] { WriteCopies(); });
}

void SaveLocationSystem::CopyState() {
  _locationStateAccess.Write(_record);
  persistence::GeneralStateVo& general = _generalState.State();
  _generalStateAccess.Write(general);
  // The number and the location are set before the copy into _record, so that both records carry
  // them. If SaveNumber was 7, both hold 8.
  ++general.SaveNumber;
  general.SavedLocation = _locationViewHolder.Value()->locationName;
  _record.General = general;
}

void SaveLocationSystem::WriteCopies() {
  _locationStateDao->Save(_record);
  _generalStateDao.Save(_generalState.State());
  // The service may be null. Otherwise it is told after both files have been handed to Save.
  if (!_autoSaveService) return;
  _autoSaveService->SaveProgress(_locationStateDao->FileName());
  _autoSaveService->SaveProgress(_generalStateDao.FileName());
}

void SaveLocationSystem::SaveNow() {
  if (!CanSave() || !_isRunning) return;
  // A waiting write is dropped, as a newer copy is written right here. Left alone, it would write
  // once more.
  _pendingWrite.Dispose();
  CopyState();
  WriteCopies();
}

// The scene also goes when other files were put in the place of the saved ones: they must stay.
void SaveLocationSystem::TearDown() {
  // With the subscriptions gone and _isRunning false, a pause or quit from here on saves nothing.
  _subscriptions.Clear();
  _isRunning = false;
  if (!_pendingWrite.IsActive()) return;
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
