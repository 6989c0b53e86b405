#pragma once

namespace ecs {
class GameEntity;
}

namespace world {

// A building that is bought at a pay zone of its own.
class IBuyZoneView {
 public:
  virtual ~IBuyZoneView() = default;
  // Null while it isn't bound.
  virtual ecs::GameEntity* BuyZone() const = 0;
};

}  // namespace world
