#pragma once

#include <functional>

#include "engine/math.h"
#include "engine/ref.h"

namespace engine {
class Transform;
}

namespace economy {

// A pile of a currency on its way. A new way ends the one before, whose callback is then not
// called.
class ICurrencyLootView {
 public:
  virtual ~ICurrencyLootView() = default;
  virtual void PlayDropSpent(engine::Vector3 endPoint, std::function<void()> onComplete) = 0;
  // Reaches its target also when that moves. Nothing happens when it is on its way there already.
  virtual void PlayCollectLoot(const engine::Ref<engine::Transform>& target,
                               std::function<void()> onComplete) = 0;
};

}  // namespace economy
