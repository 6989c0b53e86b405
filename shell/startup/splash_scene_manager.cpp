/*
 * Runs the start of the game in a fixed order: audio settings, the splash window, the saved
 * general state with its migrations, the session count, and then the hand-over to the scene
 * service. The hand-over comes last because the choice of level and intro depends on that state.
 */
#include "shell/startup/splash_scene_manager.h"

#include "config/location_scenes_data.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/time.h"
#include "persistence/states/general_migrations.h"
#include "persistence/states/general_state.h"
#include "runtime/di/binding.h"
#include "services/audio_settings.h"
#include "shell/startup/scene_service.h"
#include "ui/startup/splash_window.h"

namespace shell {

SplashSceneManager::SplashSceneManager(ui::ISplashWindowController& splashWindowController,
                                       services::AudioSettingsState& audioSettingsState,
                                       ISceneService& sceneService,
                                       persistence::GeneralState& generalState,
                                       const persistence::IAppVersionService& appVersionService,
                                       const config::ILocationScenesBase& locationScenesBase)
    : _splashWindowController(splashWindowController),
      _audioSettingsState(audioSettingsState),
      _sceneService(sceneService),
      _generalState(generalState),
      _appVersionService(appVersionService),
      _locationScenesBase(locationScenesBase) {}

void SplashSceneManager::Initialize() {
  _audioSettingsState.Initialize();
  engine::Log(
      engine::Format("[SplashSceneManager] Initialize time: {0}", engine::Time::SinceStartup()));
  _splashWindowController.Open<ui::SplashWindow>();
  _generalState.Initialize();
  // Needs the state that was just initialized, and comes before the count and the load so that
  // both work with migrated data.
  MigrateGeneralState();
  // Raised before the load, as the analytics report it when loading ends: a saved 4 is reported as
  // 5.
  _generalState.SessionCount(_generalState.SessionCount() + 1);
  _sceneService.LoadGameFromSplash();
}

void SplashSceneManager::MigrateGeneralState() {
  // Copies of the assets, in the order LoadAll returns them; with no assets the list is simply
  // empty.
  std::vector<persistence::GeneralMigration> migrations;
  for (const auto& asset : engine::LoadAll<persistence::GeneralMigration>("Migrations")) {
    migrations.push_back(*asset);
  }
  persistence::MigrateGeneralState(
      migrations, {_generalState, _locationScenesBase.LevelNames(), _appVersionService});
}

BOUND_AS(SplashSceneManager)

}  // namespace shell
