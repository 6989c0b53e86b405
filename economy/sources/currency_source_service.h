// Where to get what the player lacks.
#pragma once

#include <functional>

#include "foundation/global_id.h"

namespace ecs {
class GameEntity;
}

namespace economy {

class ICurrencySourceService {
 public:
  virtual ~ICurrencySourceService() = default;
  // Marks the player's nearest source and shows it with the camera. False when there is none, and
  // then nobody is called back.
  virtual bool PingNearestSource(foundation::GlobalId currencyId,
                                 std::function<void()> onComplete) = 0;
  // Null when there is none.
  virtual ecs::GameEntity* GetNearestSourceEntity(const ecs::GameEntity& character,
                                                  foundation::GlobalId currencyId) = 0;
};

}  // namespace economy
