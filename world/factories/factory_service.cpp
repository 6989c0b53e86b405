/*
 * Decides from a factory's lock, its table entry and its wallet whether it can begin a cycle; the
 * factory systems ask this before each countdown they start.
 */
#include "world/factories/factory_service.h"

#include "config/factories_base.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "runtime/contexts/game_entity.h"
#include "runtime/di/binding.h"

namespace world {

bool HasRoom(const config::FactoryVo& factory, const ecs::WalletEntity& stock) {
  const config::CurrencyAmount& made = factory.outCurrencyAmount;
  return economy::Get(stock, made.id) + made.value < factory.maxOutStackAmount;
}

// The factory must have a PrimaryGlobalId, which is read unchecked once it is unlocked. One that
// has left the tables cannot start.
bool FactoryService::CanStartProduce(const ecs::GameEntity& factory) {
  if (factory.IsLocked()) return false;
  const config::FactoryVo* config = _factoriesBase.TryGet(factory.PrimaryGlobalId()->Value);
  if (!config) return false;
  const ecs::WalletEntity& wallet = _currencyService.GetOrCreateWallet(factory);
  return HasRoom(*config, wallet) &&
         economy::Get(wallet, config->inCurrencyAmount.id) >= config->inCurrencyAmount.value;
}

BOUND_AS(FactoryService, IFactoryService)

}  // namespace world
