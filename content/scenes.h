// The scenes of the game, and the objects that carry its services.
#pragma once

#include <string>

#include "runtime/core/build_setting.h"

namespace content {

struct StartOptions {
  core::BuildSetting buildSetting;
  bool isVerbose = false;
};

// Makes every template and scene known by its name.
void RegisterContent();

// Registers everything, makes the services of the whole run and loads the first scene.
void StartGame(const StartOptions& options);

// The file says what stands there; it has a "GameCamera" and a "Location".
void RegisterLevelScene(std::string name, std::string levelPath);

}  // namespace content
