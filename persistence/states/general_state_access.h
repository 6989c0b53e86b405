// Copies the lists of the general record to entities when a location is loaded, and back at each
// save.
#pragma once

#include <memory>

namespace ecs {
class BlueprintContext;
class GameContext;
class LocationContext;
class WalletContext;
class WeaponContext;
}  // namespace ecs

namespace persistence {

struct GeneralStateVo;

class GeneralStateAccess {
 public:
  GeneralStateAccess(ecs::GameContext& game, ecs::WalletContext& wallets,
                     ecs::LocationContext& locations, ecs::BlueprintContext& blueprints,
                     ecs::WeaponContext& weapons);
  ~GeneralStateAccess();

  void Read(const GeneralStateVo& record);
  // Replaces the lists; version, session count and location name are the holder's.
  void Write(GeneralStateVo& record) const;

 private:
  struct Accesses;
  std::unique_ptr<Accesses> _accesses;
};

}  // namespace persistence
