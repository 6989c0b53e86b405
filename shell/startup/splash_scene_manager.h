// What happens first: settings and progress are loaded, then the game.
#pragma once

#include "runtime/di/services.h"

namespace config {
class ILocationScenesBase;
}
namespace persistence {
class GeneralState;
class IAppVersionService;
}  // namespace persistence
namespace services {
class AudioSettingsState;
}
namespace ui {
class ISplashWindowController;
}

namespace shell {

class ISceneService;

// Has no result to ask for: it does its work in Initialize and leaves the rest to the scene
// service.
class SplashSceneManager final : public di::IInitializable, public di::INonLazy {
 public:
  SplashSceneManager(ui::ISplashWindowController& splashWindowController,
                     services::AudioSettingsState& audioSettingsState, ISceneService& sceneService,
                     persistence::GeneralState& generalState,
                     const persistence::IAppVersionService& appVersionService,
                     const config::ILocationScenesBase& locationScenesBase);
  // Meant to run once per session, since each call adds one to the session count and asks for
  // another load.
  void Initialize() override;

 private:
  // Expects _generalState to be initialized already.
  void MigrateGeneralState();

  ui::ISplashWindowController& _splashWindowController;
  services::AudioSettingsState& _audioSettingsState;
  ISceneService& _sceneService;
  // Not const, unlike in SceneService, because the migrations and the session count write to it.
  persistence::GeneralState& _generalState;
  const persistence::IAppVersionService& _appVersionService;
  const config::ILocationScenesBase& _locationScenesBase;
};

}  // namespace shell
