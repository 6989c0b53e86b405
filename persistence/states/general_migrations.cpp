/*
 * Collects the migrations that are due, sorts them by version, runs them and then stamps the
 * state. Nothing runs until all active entries have been parsed, so an unreadable version among
 * them throws before any save is touched.
 */
#include "persistence/states/general_migrations.h"

#include "engine/log.h"
#include "persistence/states/general_state.h"
#include "persistence/states/state_daos.h"

namespace persistence {
namespace {

void RemoveAllLocationSaves(const GeneralMigrationEventArgs& args) {
  for (const std::string& name : args.LocationNames) {
    LocationStateDao(name, args.AppVersionService).Remove();
  }
}

// An unreadable version is no reason to lock the player out: it counts as the running one.
Version LastVersion(const GeneralState& state, const Version& running) {
  // With no earlier version on record, the running one leaves nothing due, so a new installation
  // skips all migrations and is merely stamped.
  if (state.IsDefault() || state.AppVersion().empty()) return running;
  try {
    return Version::Parse(state.AppVersion());
  } catch (const std::invalid_argument& error) {
    engine::LogError(engine::Format("[GeneralMigration] {0}", error.what()));
    return running;
  }
}

void Migrate(GeneralMigrationType type, const GeneralMigrationEventArgs& args) {
  switch (type) {
    case GeneralMigrationType::RemoveAllLocationSaves:
      return RemoveAllLocationSaves(args);
  }
  // Reached when the settings hold a number outside the enumeration; the exception also keeps the
  // stamp from being written.
  throw std::invalid_argument("[GeneralMigration] There is no such type");
}

}  // namespace

void MigrateGeneralState(std::span<const GeneralMigration> migrations,
                         const GeneralMigrationEventArgs& args) {
  GeneralState& state = args.GeneralState;
  const Version running = args.AppVersionService.Version();
  const Version last = LastVersion(state, running);
  std::vector<std::pair<Version, GeneralMigrationType>> due;
  for (const GeneralMigration& migration : migrations) {
    if (!migration.isActive) continue;
    const Version version = Version::Parse(migration.version);
    // The lower bound is excluded and the upper one included: going from 1.2 to 1.5 runs the
    // migrations of 1.3 and 1.5, but not those of 1.2 or 1.6.
    if (version > last && version <= running) due.emplace_back(version, migration.type);
  }
  // Stable, so migrations of the same version keep the order of the settings.
  std::ranges::stable_sort(due, {}, &std::pair<Version, GeneralMigrationType>::first);
  for (const auto& [version, type] : due) Migrate(type, args);
  // Has to come last. If a migration throws, the old version stays and the next start repeats all
  // that were due, so each one must bear being run twice.
  state.AppVersion(running.ToString());
}

}  // namespace persistence
