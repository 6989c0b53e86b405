#pragma once

#include "runtime/contexts/wallet_context.h"
#include "runtime/core/entity_scope.h"

namespace config {
class ICurrenciesBase;
}

namespace economy {

// Finds the wallet of an owner by the owner's uid.
class IWalletService {
 public:
  virtual ~IWalletService() = default;
  // The scope counts for a new wallet only: it says where that one is saved.
  virtual ecs::WalletEntity& GetOrCreate(core::Uid uid, core::EEntityScopeType scopeType) = 0;
  // Gives it its capacity. A loaded one loses the currencies that the game no longer has.
  virtual void InitializeWallet(ecs::WalletEntity& wallet) = 0;

  // In the scope of the owner.
  template <ecs::IUidEntity TEntity>
  requires ecs::IGeneralScopeEntity<TEntity> ecs::WalletEntity& GetOrCreate(const TEntity& owner) {
    return GetOrCreate(owner.Uid()->Value, core::GetScope(owner));
  }
  // In another one.
  template <ecs::IUidEntity TEntity>
  ecs::WalletEntity& GetOrCreate(const TEntity& owner, core::EEntityScopeType scopeType) {
    return GetOrCreate(owner.Uid()->Value, scopeType);
  }
};

class WalletService final : public IWalletService {
 public:
  WalletService(ecs::WalletContext& wallets, const config::ICurrenciesBase& currenciesBase)
      : _wallets(wallets), _currenciesBase(currenciesBase) {}

  ecs::WalletEntity& GetOrCreate(core::Uid uid, core::EEntityScopeType scopeType) override;
  void InitializeWallet(ecs::WalletEntity& wallet) override;
  // For an owner that has none yet.
  ecs::WalletEntity& CreateWallet(core::Uid uid, core::EEntityScopeType scope);

 private:
  ecs::WalletContext& _wallets;
  const config::ICurrenciesBase& _currenciesBase;
};

}  // namespace economy
