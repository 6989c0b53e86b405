// Wallets of general scope are saved with the general state and go with the player from place to
// place; those of location scope stay in the location's file.
#pragma once

#include <algorithm>

#include "persistence/states/entity_access.h"
#include "persistence/states/property_accesses.h"
#include "persistence/states/wallet_state_vo.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/location_context.h"
#include "runtime/contexts/wallet_context.h"
#include "runtime/core/living_entity.h"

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
  LocationWalletStateAccess(ecs::WalletContext& context, ecs::GameContext& game,
                            ecs::LocationContext& locations)
      : WalletStateAccess(context, ecs::WalletMatcher::LocationScope()),
        _game(game),
        _locations(locations),
        _loot(game.GetGroup(ecs::GameMatcher::CurrencyLoot())) {}

  // What isn't there the next time leaves its goods to the player: piles that lie about, as if they
  // were picked up, and everything without a record of its own, such as a house with the materials
  // that he brought.
  void LeaveToPlayer(std::vector<WalletStateVo>& records,
                     const std::vector<core::Uid>& recorded) const {
    const ecs::GameEntity* player = _game.PlayerEntity();
    if (!player || !player->HasUid()) return;
    const auto wallet = std::ranges::find(records, player->Uid()->Value, &WalletStateVo::Uid);
    if (wallet == records.end()) return;
    for (const ecs::GameEntity& pile : _loot.GetEntities()) {
      const auto& [currencyId, amount] = pile.CurrencyLoot()->Value;
      if (!pile.IsDestroyed()) wallet->Add(currencyId, amount);
    }
    for (WalletStateVo& other : records) {
      const bool isKept = &other == &*wallet || std::ranges::count(recorded, other.Uid) > 0 ||
                          GetEntityWithUid(_locations, other.Uid);
      if (isKept) continue;
      for (size_t i = 0; i < other.CurrencyIds.size(); ++i) {
        wallet->Add(other.CurrencyIds[i], other.CurrencyAmounts[i]);
      }
      other.CurrencyIds.clear();
      other.CurrencyAmounts.clear();
    }
  }

 protected:
  // Wallets outlive their owners, but not in the file. Empty ones stay: who has spent everything is
  // no new player.
  bool Filter(const ecs::WalletEntity& wallet) const override {
    const core::Uid owner = wallet.Uid()->Value;
    return WalletStateAccess::Filter(wallet) &&
           (core::TryGetNotDestroyedEntity(_game, owner) || GetEntityWithUid(_locations, owner));
  }
  void OnEntitySetState(ecs::WalletEntity& wallet) override {
    WalletStateAccess::OnEntitySetState(wallet);
    wallet.IsLocationScope(true);
  }

 private:
  ecs::GameContext& _game;
  ecs::LocationContext& _locations;
  ecs::Group<ecs::GameEntity>& _loot;
};

}  // namespace persistence
