// Copies a location's record to entities when the location is loaded, and back at each save.
#pragma once

#include <memory>

namespace ecs {
class ActionContext;
class AttributeContext;
class BuffContext;
class CraftContext;
class GameContext;
class LocationContext;
class MissionContext;
class WalletContext;
}  // namespace ecs

namespace persistence {

class IAppVersionService;
struct LocationStateVo;

class LocationStateAccess {
 public:
  LocationStateAccess(ecs::GameContext& game, ecs::WalletContext& wallets,
                      ecs::CraftContext& crafts, ecs::ActionContext& actions,
                      ecs::MissionContext& missions, ecs::LocationContext& locations,
                      ecs::AttributeContext& attributes, ecs::BuffContext& buffs,
                      const IAppVersionService& appVersionService);
  ~LocationStateAccess();

  void Read(const LocationStateVo& record);
  // Replaces all that the record held. Giving the record of the save before saves memory.
  void Write(LocationStateVo& record) const;

  // Nothing may be saved before: an empty world would replace the player's.
  bool IsLoaded = false;

 private:
  struct Accesses;
  std::unique_ptr<Accesses> _accesses;
};

}  // namespace persistence
