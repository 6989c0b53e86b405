/*
 * Brings the game up: makes all templates and scenes known by name, creates the project container
 * from one of those templates, and loads the splash scene. A scene is a function that the engine
 * runs on loading; it puts an object there with a scene scope and the installers that fill it.
 * Scopes of the game and of levels are made inactive, the one of the splash scene is active from
 * the start. Levels are built in steps from a file, and their scope comes last.
 */
#include "content/scenes.h"

#include "content/blockages/blockages.h"
#include "content/buildings/buildings.h"
#include "content/cameras.h"
#include "content/characters.h"
#include "content/constructions/constructions.h"
#include "content/currency_models.h"
#include "content/decor/decor.h"
#include "content/effects.h"
#include "content/garbage/garbage.h"
#include "content/hiring/hire_assistants.h"
#include "content/houses/houses.h"
#include "content/level/level_templates.h"
#include "content/level/zones.h"
#include "content/repairables/repairables.h"
#include "content/tools/tools.h"
#include "content/ui/ui_templates.h"
#include "debug/experiment_behavior.h"
#include "debug/root_debug_controller.h"
#include "engine/level.h"
#include "engine/scene.h"
#include "engine/template.h"
#include "media/behaviours/state_behaviours.h"
#include "runtime/core/game_ecs_installer.h"
#include "runtime/di/scene_containers.h"
#include "runtime/di/scope.h"
#include "shell/composition/game_installer.h"
#include "shell/composition/location_installer.h"
#include "shell/composition/project_installer.h"
#include "shell/composition/scope_installers.h"
#include "shell/composition/splash_installer.h"

namespace content {
namespace {

using engine::SceneObject;

void BuildSplashScene() {
  SceneObject& scope = engine::NewObject("SplashScope");
  scope.AddComponent<shell::SplashInstaller>();
  scope.AddComponent<di::SceneScope>();
}

// Scopes of the game and its levels sleep until everything is loaded.
SceneObject& NewSleepingScope(const char* name) {
  SceneObject& scope = engine::NewObject(name);
  // Before any component is added, so that the scope here and the installers added by the callers
  // all join an object that is already asleep.
  scope.SetActive(false);
  scope.AddComponent<di::SceneScope>();
  return scope;
}

void BuildGameScene() {
  SceneObject& scope = NewSleepingScope("GameScope");
  scope.AddComponent<shell::GameUiInstaller>();
  // Hands over the function itself; it is not called here.
  scope.AddComponent<core::GameEcsInstaller>(&shell::GameScopeInstaller::Install);
  scope.AddComponent<shell::GameInstaller>();
#ifndef NDEBUG
  scope.AddComponent<debug::DebugUiInstaller>();
#endif
}

void RegisterScenes() {
  engine::RegisterScene("Splash", BuildSplashScene);
  engine::RegisterScene("Game", BuildGameScene);
  RegisterLevelScene("Yard", "Levels/Yard");
}

}  // namespace

// The outer lambda keeps the path and makes a fresh LevelBuilder each time it is called, so one
// level can be loaded again from the beginning. The inner one owns that builder and is mutable,
// because each call takes it a step further.
void RegisterLevelScene(std::string name, std::string levelPath) {
  engine::RegisterSceneInSteps(std::move(name), [path = std::move(levelPath)] {
    return [level = engine::LevelBuilder(path)]() mutable {
      const float done = level.Step();
      // Step tells the share that is done. The scope is made only in the step that reaches 1, when
      // the things from the file are there to be found. Another call after that would add a second
      // scope.
      if (done == 1) NewSleepingScope("LocationScope").AddComponent<shell::LocationInstaller>();
      return done;
    };
  });
}

// Must run before anything asks for a template or a scene by name. The scenes come last, when the
// templates they may use are known.
void RegisterContent() {
  media::RegisterStateBehaviours();
  RegisterUiTemplates();
  RegisterCameras();
  RegisterCharacters();
  RegisterCurrencyModels();
  RegisterEffects();
  RegisterLevelTemplates();
  RegisterZones();
  RegisterTools();
  RegisterGarbage();
  RegisterBuildings();
  RegisterConstructions();
  RegisterDecor();
  RegisterBlockages();
  RegisterRepairables();
  RegisterHouses();
  RegisterHireAssistants();
#ifndef NDEBUG
  engine::RegisterTemplate("Experiment", []() -> debug::ExperimentBehavior& {
    return engine::NewObject("Experiment").AddComponent<debug::ExperimentBehavior>();
  });
#endif
  RegisterScenes();
}

void StartGame(const StartOptions& options) {
  RegisterContent();
  // The options are captured by value, since the template stays registered after this call has
  // returned.
  engine::RegisterTemplate("ProjectScope", [options]() -> di::ProjectScope& {
    SceneObject& scope = engine::NewObject("ProjectScope");
    // The installer goes on before the scope, as in the splash scene: this object is active, so
    // the scope may look for it at once.
    scope.AddComponent<shell::ProjectInstaller>(options.buildSetting, options.isVerbose);
    return scope.AddComponent<di::ProjectScope>();
  });
  // The template must be registered by now, and the container must exist before the first scene,
  // whose scope comes on top of it.
  di::CreateProjectContainer({engine::Template<di::ProjectScope>("ProjectScope")});
  engine::LoadScene("Splash", engine::SceneLoadMode::Single);
}

}  // namespace content
