#pragma once

#include <span>

#include "config/currency_amount.h"
#include "economy/wallet_operation_cmd.h"

namespace ecs {
class GameContext;
class GameEntity;
}  // namespace ecs
namespace economy {
class ICurrencyDropService;
class ICurrencyService;
}  // namespace economy

namespace world {

// What the player gets for a thing flies out of it. What he has no room for lies at his feet.
class ObjectReward {
 public:
  ObjectReward(ecs::GameContext& game, economy::ICurrencyService& currencyService,
               economy::ICurrencyDropService& currencyDropService)
      : _game(game), _currencyService(currencyService), _currencyDropService(currencyDropService) {}

  void Give(const ecs::GameEntity& object, std::span<const config::CurrencyAmount> amounts,
            economy::ECurrencySource source = {}) const;

 private:
  ecs::GameContext& _game;
  economy::ICurrencyService& _currencyService;
  economy::ICurrencyDropService& _currencyDropService;
};

}  // namespace world
