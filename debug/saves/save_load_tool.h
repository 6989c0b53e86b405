// Sends this device's saves to the shared store, and plays on with those of somebody else.
#pragma once

#include <string>
#include <vector>

#include "debug/saves/cloud_storage.h"

namespace ecs {
class GameContext;
class MissionContext;
}  // namespace ecs
namespace world {
class ILocationService;
}

namespace debug {

class SaveLoadTool {
 public:
  SaveLoadTool(ecs::GameContext& game, ecs::MissionContext& missions,
               world::ILocationService& locationService)
      : _game(game), _missions(missions), _locationService(locationService) {}

  // How far the player is: "1_4_2 Yard L7 M12".
  std::string GetExportName();
  // What the store can't have in a name becomes "_". Failures are thrown, those of automatic saves
  // logged as well.
  engine::Task<> Save(std::string name, bool isAuto);
  // Restarts the game with the loaded saves; an unsound bundle throws and changes nothing.
  engine::Task<> Load(std::string name);
  engine::Task<std::vector<std::string>> GetFileNames() { return _cloudStorage.GetFileNames(); }

 private:
  ecs::GameContext& _game;
  ecs::MissionContext& _missions;
  world::ILocationService& _locationService;
  FirebaseCloudStorage _cloudStorage;
};

}  // namespace debug
