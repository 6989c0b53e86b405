/*
 * Hands out the wallet that belongs to a uid, and makes one when there is none. A new wallet, or a
 * present one without a capacity, goes through InitializeWallet, which sets the capacity and sums
 * up what the held currencies weigh. Having a capacity is thus the sign that this was done.
 */
#include "economy/wallet_service.h"

#include "config/currencies_base.h"
#include "economy/wallet.h"
#include "engine/log.h"
#include "runtime/di/binding.h"

namespace economy {

ecs::WalletEntity& WalletService::GetOrCreate(core::Uid uid, core::EEntityScopeType scopeType) {
  ecs::WalletEntity* present = GetEntityWithUid(_wallets, uid);
  if (!present) return CreateWallet(uid, scopeType);
  // Loaded wallets get their capacity in the first frame; somebody may need one earlier.
  if (!present->HasCapacity()) InitializeWallet(*present);
  return *present;
}

ecs::WalletEntity& WalletService::CreateWallet(core::Uid uid, core::EEntityScopeType scope) {
  ecs::WalletEntity& wallet = Create(_wallets, uid, scope);
  InitializeWallet(wallet);
  return wallet;
}

void WalletService::InitializeWallet(ecs::WalletEntity& wallet) {
  constexpr double Capacity = 2147483647.0;
  // Counted from zero on each call, so a wallet that is initialized twice doesn't count its
  // currencies twice.
  double used = 0;
  if (wallet.IsLoaded()) {
    auto& currencies = wallet.Currencies()->Value;
    // Not to be spent, but still the player's: the table may be wrong today.
    auto unknown = currencies;
    unknown.Clear();
    for (const auto& [id, amount] : currencies) {
      if (const config::CurrencyVo* currency = _currenciesBase.TryGet(id)) {
        // A weight of 2 and an amount of 5 use up 10. Unknown currencies use up nothing.
        used += currency->weight * static_cast<float>(amount);
      } else {
        engine::LogWarning(
            engine::Format("[WalletService] There is no currency {0}, {1} are kept", id, amount));
        unknown.Set(id, amount);
        currencies.Remove(id);
      }
    }
    if (!unknown.empty()) wallet.ReplaceUnknownCurrencies(std::move(unknown));
  }
  wallet.ReplaceCapacity(Capacity);
  wallet.ReplaceUsedCapacity(used);
}

BOUND_AS(WalletService, IWalletService)

}  // namespace economy
