// What follows a change of a wallet, in the order in which they run. The commands live for one
// frame.
#pragma once

#include "economy/wallet_operation_cmd.h"
#include "foundation/ordered_map.h"
#include "runtime/core/command_buffers.h"
#include "runtime/ecs/command_system.h"

namespace config {
class IPlayerLevelBase;
}
namespace ecs {
class FloatingUiContext;
class GameContext;
}  // namespace ecs

namespace economy {

class ICurrenciesView;
class ICurrencyFlight;
class ICurrencyService;
class ILevelView;
class IWalletService;

// Several systems read the same commands; the last one below clears them.
class AWalletOperationSystem : public ecs::CommandLateUpdateSystem<WalletOperationCmd> {
 protected:
  explicit AWalletOperationSystem(core::IGameCommandBuffer& commandBuffer)
      : CommandLateUpdateSystem(commandBuffer) {}
  bool CleanUp() const final { return false; }
};

class PlayerLevelUpXpSystem final : public AWalletOperationSystem {
 public:
  PlayerLevelUpXpSystem(core::IGameCommandBuffer& commandBuffer,
                        const config::IPlayerLevelBase& playerLevelBase, ecs::GameContext& game,
                        ICurrencyService& currencyService)
      : AWalletOperationSystem(commandBuffer),
        _playerLevelBase(playerLevelBase),
        _game(game),
        _currencyService(currencyService) {}

 private:
  void Execute(std::span<WalletOperationCmd> commands) override;

  const config::IPlayerLevelBase& _playerLevelBase;
  ecs::GameContext& _game;
  ICurrencyService& _currencyService;
};

// Goods go from pile to pile.
class StackableWalletOperationsSystem final : public AWalletOperationSystem {
 public:
  StackableWalletOperationsSystem(ecs::GameContext& game, core::IGameCommandBuffer& commandBuffer)
      : AWalletOperationSystem(commandBuffer), _game(game) {}

 private:
  void Execute(std::span<WalletOperationCmd> commands) override;

  ecs::GameContext& _game;
};

// The player's counters and his level, with their sounds and flying icons.
class UpdateCurrenciesSystem final : public AWalletOperationSystem {
 public:
  UpdateCurrenciesSystem(ecs::GameContext& game, ICurrenciesView& currenciesView,
                         ICurrencyService& currencyService, core::IGameCommandBuffer& commandBuffer,
                         ICurrencyFlight& currencyFlight,
                         const config::IPlayerLevelBase& playerLevelBase, ILevelView& levelView)
      : AWalletOperationSystem(commandBuffer),
        _game(game),
        _currenciesView(currenciesView),
        _currencyService(currencyService),
        _currencyFlight(currencyFlight),
        _playerLevelBase(playerLevelBase),
        _levelView(levelView) {}

 private:
  void Execute(std::span<WalletOperationCmd> commands) override;
  void Fly(const WalletOperationCmd& cmd);
  void Count(const WalletOperationCmd& cmd, int64_t amount);
  bool IsExperience(foundation::GlobalId currencyId) const;
  bool IsBeyondLastLevel(const WalletOperationCmd& cmd) const;
  // What is on its way doesn't count yet.
  void ShowLevel();

  ecs::GameContext& _game;
  ICurrenciesView& _currenciesView;
  ICurrencyService& _currencyService;
  ICurrencyFlight& _currencyFlight;
  const config::IPlayerLevelBase& _playerLevelBase;
  ILevelView& _levelView;
  int64_t _flyingXp = 0;
};

// Tells the panel over the player what he has picked up. He has none, so it stands in no list.
class UpdateLootCurrencyOperationSystem final : public AWalletOperationSystem {
 public:
  UpdateLootCurrencyOperationSystem(ecs::GameContext& game, ecs::FloatingUiContext& floatingUi,
                                    core::IGameCommandBuffer& commandBuffer)
      : AWalletOperationSystem(commandBuffer), _game(game), _floatingUi(floatingUi) {}

 private:
  void Execute(std::span<WalletOperationCmd> commands) override;

  ecs::GameContext& _game;
  ecs::FloatingUiContext& _floatingUi;
};

class UpdateRemainingPriceSystem final
    : public ecs::CommandUpdateSystem<core::UpdateRemainingPriceCmd> {
 public:
  UpdateRemainingPriceSystem(ecs::GameContext& game, IWalletService& walletService,
                             core::IGameCommandBuffer& commandBuffer)
      : CommandUpdateSystem(commandBuffer), _game(game), _walletService(walletService) {}

 private:
  void Execute(std::span<core::UpdateRemainingPriceCmd> commands) override;

  ecs::GameContext& _game;
  IWalletService& _walletService;
  foundation::OrderedSet<core::Uid> _processed;  // in this run
};

class WalletOperationCmdClearSystem final : public ecs::ICleanupSystem {
 public:
  explicit WalletOperationCmdClearSystem(core::IGameCommandBuffer& commandBuffer)
      : _commandBuffer(commandBuffer) {}
  void Cleanup() override { _commandBuffer.Clear<WalletOperationCmd>(); }

 private:
  core::IGameCommandBuffer& _commandBuffer;
};

}  // namespace economy
