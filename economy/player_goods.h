#pragma once

#include <functional>

#include "engine/events.h"

namespace ecs {
class GameContext;
}

namespace economy {

class ICurrencyService;

// Told when the player earns or spends, for what shows whether he can pay. None without a player.
engine::Subscription WatchPlayerGoods(ecs::GameContext& game, ICurrencyService& goods,
                                      std::function<void()> onChanged);

}  // namespace economy
