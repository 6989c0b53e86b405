// The scenes of the game, and the objects that carry its services.
#pragma once

#include <functional>
#include <string>

#include "runtime/core/build_setting.h"

namespace engine {
class Camera;
}

namespace content {

struct StartOptions {
  core::BuildSetting buildSetting;
  bool isVerbose = false;
};

// Registers everything, makes the services of the whole run and loads the first scene.
void StartGame(const StartOptions& options);

// The builder places the level's objects and gives its camera.
void RegisterLevelScene(std::string name, std::function<engine::Camera&()> build);

}  // namespace content
