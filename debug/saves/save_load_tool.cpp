/*
 * Moves saves between the device and the cloud storage. Save bundles the local files as JSON text
 * and sends them under a cleaned name. Load fetches such a text, has SaveFileTool check it, and
 * leaves the replacing itself to the change to the splash scene. Both are coroutines that pass
 * failures on to the caller.
 */
#include "debug/saves/save_load_tool.h"

#include "debug/saves/save_file_tool.h"
#include "debug/saves/save_history.h"
#include "engine/application.h"
#include "engine/log.h"
#include "engine/scene.h"
#include "progression/missions/mission_operations.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "shell/startup/scene_service.h"
#include "world/location/location_service.h"

namespace debug {
namespace {

// Turns "1.4.2 Yard" into "1_4_2 Yard", which SaveInfo still reads as version 1.4.2.
std::string AllowedName(std::string name) {
  std::ranges::replace_if(
      name, [](char c) { return std::string_view(".$#[]/").find(c) != std::string_view::npos; },
      '_');
  return name;
}

}  // namespace

std::string SaveLoadTool::GetExportName() {
  const auto location = _locationService.Current();
  const ecs::GameEntity* player = _game.PlayerEntity();
  return AllowedName(engine::Format(
      "{0} {1} L{2} M{3}", engine::Application::Version(), location ? location->Name()->Value : "",
      player ? player->Level()->Value : 0, progression::GetCurrentIndex(_missions) + 1));
}

// The game may be gone when an answer comes, so nothing of it is touched after waiting.
engine::Task<> SaveLoadTool::Save(std::string name, bool isAuto) {
  if (isAuto) name += " Auto Save";
  // Read before the wait, because the error message needs it afterwards.
  const int mission = progression::GetCurrentIndex(_missions) + 1;
  try {
    co_await _cloudStorage.Save(AllowedName(name), SaveFileTool::ConvertToJObject().Write());
  } catch (const std::exception& exception) {
    if (isAuto) {
      engine::LogError(
          engine::Format("[{0}] An error occurred during the auto saving of the Mission_{1}: {2}",
                         "SaveLoadTool", mission, exception.what()));
    }
    throw;
  }
}

engine::Task<> SaveLoadTool::Load(std::string name) {
  const std::string bundle = co_await _cloudStorage.Load(name);
  engine::LoadScene(shell::SceneNames::SPLASH, engine::SceneLoadMode::Single,
                    [replaceSaves = SaveFileTool::ExportFromJObject(engine::Json::Parse(bundle))] {
                      // The history is kept in the preferences, which replaceSaves deletes, so it
                      // is read before and written again after.
                      const HistoryHolder history = HistoryHolder::Load();
                      replaceSaves();
                      history.Save();
                    });
}

BOUND_AS(SaveLoadTool)

}  // namespace debug
