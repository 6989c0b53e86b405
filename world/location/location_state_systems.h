// Bring back a location as the player left it, and keep it saved.
#pragma once

#include <optional>

#include "engine/events.h"
#include "persistence/states/state_daos.h"
#include "runtime/core/interval_system.h"

namespace config {
class IRemoteBase;
}
namespace core {
class EventSystems;
class ISystemCategoryService;
}  // namespace core
namespace persistence {
class GeneralState;
class GeneralStateAccess;
class LocationStateAccess;
}  // namespace persistence

namespace world {

class IAutoSaveService;
class ILocationViewHolder;

// Before any other system initializes, so that all find the saved state of their objects.
class LoadLocationSystem final : public ecs::IInitializeSystem {
 public:
  LoadLocationSystem(ILocationViewHolder& locationViewHolder,
                     const persistence::IAppVersionService& appVersionService,
                     persistence::LocationStateAccess& locationStateAccess,
                     persistence::GeneralStateAccess& generalStateAccess,
                     persistence::GeneralState& generalState,
                     core::ISystemCategoryService& systemCategoryService,
                     core::EventSystems& eventSystems)
      : _locationViewHolder(locationViewHolder),
        _appVersionService(appVersionService),
        _locationStateAccess(locationStateAccess),
        _generalStateAccess(generalStateAccess),
        _generalState(generalState),
        _systemCategoryService(systemCategoryService),
        _eventSystems(eventSystems) {}

  void Initialize() override;

 private:
  ILocationViewHolder& _locationViewHolder;
  const persistence::IAppVersionService& _appVersionService;
  persistence::LocationStateAccess& _locationStateAccess;
  persistence::GeneralStateAccess& _generalStateAccess;
  persistence::GeneralState& _generalState;
  core::ISystemCategoryService& _systemCategoryService;
  core::EventSystems& _eventSystems;
};

// Copies the state within one frame, and writes the copies a little later, when that frame's work
// is done. When the game is paused or ends, the last state is written at once.
//
// Nothing is saved while design tables lack rows: what stands in them is missing in the location,
// and would be in the save. Nor when the general record or the location's couldn't be read at the
// start: what is played then is not the player's progress.
class SaveLocationSystem final : public core::IntervalCleanupSystem,
                                 public ecs::IInitializeSystem,
                                 public ecs::ITearDownSystem {
 public:
  static constexpr float INTERVAL = 5;

  SaveLocationSystem(core::ITimeProvider& timeProvider, ILocationViewHolder& locationViewHolder,
                     const persistence::IAppVersionService& appVersionService,
                     persistence::LocationStateAccess& locationStateAccess,
                     persistence::GeneralStateAccess& generalStateAccess,
                     persistence::GeneralStateDao& generalStateDao,
                     persistence::GeneralState& generalState,
                     std::vector<config::IRemoteBase*> tables, IAutoSaveService* autoSaveService)
      : IntervalCleanupSystem(timeProvider, INTERVAL),
        _locationViewHolder(locationViewHolder),
        _appVersionService(appVersionService),
        _locationStateAccess(locationStateAccess),
        _generalStateAccess(generalStateAccess),
        _generalStateDao(generalStateDao),
        _generalState(generalState),
        _tables(std::move(tables)),
        _autoSaveService(autoSaveService) {}

  void Initialize() override;
  void Cleanup() override;
  void TearDown() override;

 private:
  void UpdateInterval() override;
  bool IsProgressUnreadable() const;
  bool CanSave() const;
  void CopyState();
  void WriteCopies();
  void SaveNow();

  ILocationViewHolder& _locationViewHolder;
  const persistence::IAppVersionService& _appVersionService;
  persistence::LocationStateAccess& _locationStateAccess;
  persistence::GeneralStateAccess& _generalStateAccess;
  persistence::GeneralStateDao& _generalStateDao;
  persistence::GeneralState& _generalState;
  std::vector<config::IRemoteBase*> _tables;
  IAutoSaveService* _autoSaveService;
  std::optional<persistence::LocationStateDao> _locationStateDao;
  persistence::LocationStateVo _record;  // kept for its memory
  engine::Subscription _pendingWrite;
  engine::SubscriptionSet _subscriptions;
  // A game that didn't get so far must not replace the player's.
  bool _isRunning = false;
};

class WriteUidChangesSystem final : public ecs::ILateUpdateSystem {
 public:
  void LateUpdate() override;
};

}  // namespace world
