// What wallets need when a location starts.
#pragma once

#include "runtime/contexts/wallet_context.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class IGameSettingsBase;
class IPlayerLevelBase;
}  // namespace config
namespace core {
class IGameCommandBuffer;
}
namespace ecs {
class GameContext;
}

namespace economy {

class ICurrencyService;
class ILevelView;
class IWalletService;

// Tells what loaded wallets hold, so that HUD and stacks show it.
class WalletInitializeSystem final : public ecs::ReactiveSystem<ecs::WalletEntity> {
 public:
  WalletInitializeSystem(ecs::WalletContext& wallets, IWalletService& walletService,
                         core::IGameCommandBuffer& commandBuffer);

 private:
  // Lets through wallets that are still loaded and not destroyed.
  bool Filter(ecs::WalletEntity& wallet) override;
  void Execute(const ecs::Entities<ecs::WalletEntity>& wallets) override;

  // Called first for each wallet, before its contents are announced.
  IWalletService& _walletService;
  core::IGameCommandBuffer& _commandBuffer;
};

// Settles the player's level by the xp held, and then shows both. Does nothing while there is no
// player.
class PlayerLevelXpInitializeSystem final : public ecs::IInitializeSystem {
 public:
  PlayerLevelXpInitializeSystem(ecs::GameContext& game, ICurrencyService& currencyService,
                                const config::IPlayerLevelBase& playerLevelBase,
                                ILevelView& levelView)
      : _game(game),
        _currencyService(currencyService),
        _playerLevelBase(playerLevelBase),
        _levelView(levelView) {}

  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ICurrencyService& _currencyService;
  const config::IPlayerLevelBase& _playerLevelBase;
  ILevelView& _levelView;
};

// Gives a new player something to start with.
class PlayerWalletInitializeSystem final : public ecs::IInitializeSystem {
 public:
  PlayerWalletInitializeSystem(ecs::WalletContext& wallets,
                               const config::IGameSettingsBase& gameSettingsBase,
                               ICurrencyService& currencyService)
      : _wallets(wallets), _gameSettingsBase(gameSettingsBase), _currencyService(currencyService) {}

  // Adds the starting currency unless the player's wallet is missing or was loaded.
  void Initialize() override;

 private:
  ecs::WalletContext& _wallets;
  const config::IGameSettingsBase& _gameSettingsBase;
  ICurrencyService& _currencyService;
};

// Tells the player's view whether the wallet is full. It wakes when either of the two numbers is
// set on some wallet, and passes over those of other owners.
class PlayerWalletCapacityChangedSystem final : public ecs::ReactiveSystem<ecs::WalletEntity> {
 public:
  PlayerWalletCapacityChangedSystem(ecs::GameContext& game, ecs::WalletContext& wallets);

 private:
  bool Filter(ecs::WalletEntity& wallet) override;
  void Execute(const ecs::Entities<ecs::WalletEntity>& wallets) override;

  // Asked for the player on each run, so no player is kept from one run to the next.
  ecs::GameContext& _game;
};

}  // namespace economy
