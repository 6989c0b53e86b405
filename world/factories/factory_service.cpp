#include "world/factories/factory_service.h"

#include "config/factories_base.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "runtime/contexts/game_entity.h"
#include "runtime/di/binding.h"

namespace world {

bool FactoryService::CanStartProduce(const ecs::GameEntity& factory) {
  if (factory.IsLocked()) return false;
  const config::FactoryVo* config = _factoriesBase.TryGet(factory.PrimaryGlobalId()->Value);
  if (!config) return false;
  const ecs::WalletEntity& wallet = _currencyService.GetOrCreateWallet(factory);
  const config::CurrencyAmount& made = config->outCurrencyAmount;
  return economy::Get(wallet, made.id) + made.value < config->maxOutStackAmount &&
         economy::Get(wallet, config->inCurrencyAmount.id) >= config->inCurrencyAmount.value;
}

BOUND_AS(FactoryService, IFactoryService)

}  // namespace world
