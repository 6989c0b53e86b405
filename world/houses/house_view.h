#pragma once

namespace core {
class EntityPresent;
}

namespace world {

// A house with everything in it that belongs to nothing else.
class IHouseView {
 public:
  virtual ~IHouseView() = default;
  virtual core::EntityPresent& Present() = 0;
};

}  // namespace world
