// Wallets of general scope are saved with the general state and go with the player from place to
// place; those of location scope stay in the location's file.
#pragma once

#include "persistence/states/entity_access.h"
#include "persistence/states/property_accesses.h"
#include "persistence/states/wallet_state_vo.h"
#include "runtime/contexts/wallet_context.h"

namespace persistence {

class WalletStateAccess
    : public AMultipleEntityGroupAccess<ecs::WalletEntity, WalletStateVo, UidPropertyAccess,
                                        CurrenciesPropertyAccess> {
 protected:
  using AMultipleEntityGroupAccess::AMultipleEntityGroupAccess;
  void OnEntitySetState(ecs::WalletEntity& wallet) override { wallet.AddCurrenciesLimits({}); }
};

class GeneralWalletStateAccess : public WalletStateAccess {
 public:
  explicit GeneralWalletStateAccess(ecs::WalletContext& context)
      : WalletStateAccess(context, ecs::WalletMatcher::GeneralScope()) {}

 protected:
  void OnEntitySetState(ecs::WalletEntity& wallet) override {
    WalletStateAccess::OnEntitySetState(wallet);
    wallet.IsGeneralScope(true);
  }
};

class LocationWalletStateAccess : public WalletStateAccess {
 public:
  explicit LocationWalletStateAccess(ecs::WalletContext& context)
      : WalletStateAccess(context, ecs::WalletMatcher::LocationScope()) {}

 protected:
  void OnEntitySetState(ecs::WalletEntity& wallet) override {
    WalletStateAccess::OnEntitySetState(wallet);
    wallet.IsLocationScope(true);
  }
};

}  // namespace persistence
