// What is done to an installation's progress once, when the application was updated past a version.
#pragma once

#include <span>
#include <string>
#include <vector>

#include "persistence/dao/app_version_service.h"

namespace persistence {

class GeneralState;

struct GeneralMigrationEventArgs {
  persistence::GeneralState& GeneralState;
  // Every location of the game.
  std::span<const std::string> LocationNames;
  const IAppVersionService& AppVersionService;
};

enum class GeneralMigrationType : uint8_t { RemoveAllLocationSaves = 0 };

// A designer's order, read from the game's settings.
struct GeneralMigration {
  bool isActive = true;
  std::string version;
  GeneralMigrationType type{};
  template <class V>
  void Fields(V& v) {
    v("isActive", isActive), v("version", version), v("type", type);
  }
};

// Runs the active migrations between the version that last ran and the running one, in the order of
// their versions, and stamps the general state with the running version. What fails is thrown and
// tried again at the next start.
void MigrateGeneralState(std::span<const GeneralMigration> migrations,
                         const GeneralMigrationEventArgs& args);

}  // namespace persistence
