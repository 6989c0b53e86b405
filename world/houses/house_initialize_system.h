#pragma once

#include "runtime/ecs/systems.h"

namespace config {
class IAttributesBase;
class IGarbageBase;
}  // namespace config
namespace ecs {
class GameContext;
}

namespace world {

class ILocationViewHolder;

// Binds the houses, and what stands in them, to new entities. After all others: a house takes what
// they left.
class HouseInitializeSystem final : public ecs::IInitializeSystem {
 public:
  HouseInitializeSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                        const config::IGarbageBase& garbageBase,
                        const config::IAttributesBase& attributesBase)
      : _game(game),
        _locationViewHolder(locationViewHolder),
        _garbageBase(garbageBase),
        _attributesBase(attributesBase) {}
  void Initialize() override;

 private:
  void ConfigureGarbage();

  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  const config::IGarbageBase& _garbageBase;
  const config::IAttributesBase& _attributesBase;
};

}  // namespace world
