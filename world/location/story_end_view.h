#pragma once

namespace world {

// Something in the level that shows how far the player has come. Called when the last mission has
// just been completed.
class IStoryEndView {
 public:
  virtual ~IStoryEndView() = default;
  virtual void Celebrate() = 0;
};

}  // namespace world
