/*
 * Turns changes of the player's wallet into a call without arguments; the player is looked up
 * once, when this is called, so a player entity that comes later isn't followed.
 */
#include "economy/player_goods.h"

#include "economy/currency_service.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/wallet_entity.h"

namespace economy {

engine::Subscription WatchPlayerGoods(ecs::GameContext& game, ICurrencyService& goods,
                                      std::function<void()> onChanged) {
  const ecs::GameEntity* player = game.PlayerEntity();
  if (!player) return {};
  return goods.GetOrCreateWallet(*player).SubscribeCurrencyChanged(
      [onChanged = std::move(onChanged)](ecs::WalletEntity&, const config::CurrencyAmount&) {
        onChanged();
      },
      false);
}

}  // namespace economy
