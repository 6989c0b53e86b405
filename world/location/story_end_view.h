#pragma once

#include <functional>

namespace world {

// Something in the level that shows how far the player has come.
class IStoryEndView {
 public:
  virtual ~IStoryEndView() = default;
  // The last mission has been completed. Tells when the player has seen that; who leaves before is
  // shown it at the next start.
  virtual void Celebrate(std::function<void()> onSeen) = 0;
  // At all later starts.
  virtual void ShowWhatIsLeft() = 0;
};

}  // namespace world
