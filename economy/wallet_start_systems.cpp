/*
 * Brings wallets, the player's level and the views in line when play starts. Loaded wallets are
 * initialized and announced by commands in the game's command buffer, a new player gets the
 * starting currency, and the xp held settles the level. Whether the player's wallet is full is
 * worked out when a capacity or a used capacity is set, so what InitializeWallet writes leads on
 * to the last system here.
 */
#include "economy/wallet_start_systems.h"

#include "config/game_settings_base.h"
#include "config/player_level_base.h"
#include "economy/currency_service.h"
#include "economy/player_level.h"
#include "economy/player_views.h"
#include "economy/wallet_service.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/command_buffers.h"
#include "runtime/core/game_entity_linkable.h"
#include "runtime/di/binding.h"

namespace economy {

using ecs::WalletEntity;
using ecs::WalletMatcher;

WalletInitializeSystem::WalletInitializeSystem(ecs::WalletContext& wallets,
                                               IWalletService& walletService,
                                               core::IGameCommandBuffer& commandBuffer)
    : ReactiveSystem(wallets, {WalletMatcher::Loaded().Added()}),
      _walletService(walletService),
      _commandBuffer(commandBuffer) {}

bool WalletInitializeSystem::Filter(WalletEntity& wallet) {
  // Asked again here, as the wallet may have changed since it was collected.
  return wallet.IsLoaded() && !wallet.IsDestroyed();
}

void WalletInitializeSystem::Execute(const ecs::Entities<WalletEntity>& wallets) {
  for (WalletEntity& wallet : wallets) {
    _walletService.InitializeWallet(wallet);
    // What other systems did to it while starting is part of what it holds.
    const core::Uid uid = wallet.Uid()->Value;
    for (WalletOperationCmd& cmd : _commandBuffer.GetCommands<WalletOperationCmd>()) {
      // Emptied, or it would count twice: with 100 saved and 20 added since, the wallet holds 120,
      // and the loop below announces all 120.
      if (cmd.IsAddTo(uid) || cmd.IsSubFrom(uid)) cmd.Amount = CurrencyAmount::Empty;
    }
    for (const auto& [id, held] : wallet.Currencies()->Value) {
      const CurrencyAmount amount{id, held};
      CreateAddWalletOperation(_commandBuffer, core::Uid::Empty, uid, amount, amount,
                               ECurrencySource::None, {}, EOperationFlag::Silent);
    }
  }
}

void PlayerLevelXpInitializeSystem::Initialize() {
  ecs::GameEntity* player = _game.PlayerEntity();
  if (!player) return;
  const int64_t xp =
      _currencyService.PlayerGet(_playerLevelBase.Get(player->Level()->Value).xpCurrency);
  // Some of it may have lain about when he left.
  RaiseLevel(*player, xp, _playerLevelBase);
  // Read only after RaiseLevel, which may have changed it. The view gets the total for the level
  // after this one: at level 3, that of level 4.
  const int level = player->Level()->Value;
  _levelView.UpdateLevelXpInfo(level, xp, _playerLevelBase.GetLevelTotalXp(level + 1));
}

void PlayerWalletInitializeSystem::Initialize() {
  const WalletEntity* wallet = _wallets.PlayerEntity();
  // A saved player keeps what it saved, even if that is nothing.
  if (!wallet || wallet->IsLoaded()) return;
  const config::CommonSettingsVo& settings = _gameSettingsBase.Common();
  _currencyService.Add(*wallet, {settings.StartCurrencyId, settings.StartCurrencyAmount});
}

PlayerWalletCapacityChangedSystem::PlayerWalletCapacityChangedSystem(ecs::GameContext& game,
                                                                     ecs::WalletContext& wallets)
    : ReactiveSystem(wallets,
                     {WalletMatcher::Capacity().Added(), WalletMatcher::UsedCapacity().Added()}),
      _game(game) {}

bool PlayerWalletCapacityChangedSystem::Filter(WalletEntity& wallet) {
  // InitializeWallet sets one after the other, and Execute compares the two, so both must be
  // there.
  return wallet.HasCapacity() && wallet.HasUsedCapacity();
}

void PlayerWalletCapacityChangedSystem::Execute(const ecs::Entities<WalletEntity>& wallets) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  auto* view = player ? core::GetLinkableAs<IWalletFullView>(*player) : nullptr;
  if (!view) return;
  for (const WalletEntity& wallet : wallets) {
    if (wallet.Uid()->Value != player->Uid()->Value) continue;
    // Exactly at the capacity counts as full. The view is told of false too, so that it can take
    // the sign away again.
    view->ShowWalletFull(wallet.UsedCapacity()->Value >= wallet.Capacity()->Value);
  }
}

BOUND_AS(WalletInitializeSystem, ecs::ISystem)
BOUND_AS(PlayerLevelXpInitializeSystem, ecs::ISystem)
BOUND_AS(PlayerWalletInitializeSystem, ecs::ISystem)
BOUND_AS(PlayerWalletCapacityChangedSystem, ecs::ISystem)

}  // namespace economy
