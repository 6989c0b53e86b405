// A player and some currencies: money weighs nothing, a plank 1, a stone 2.
#pragma once

#include <gmock/gmock.h>

#include "config/currencies_base.h"
#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "config/currency_trait.h"
#include "economy/currency_service.h"
#include "economy/wallet.h"
#include "economy/wallet_service.h"
#include "engine/application.h"
#include "engine/log.h"
#include "runtime/contexts/contexts.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/command_buffers.h"

namespace economy {

struct PackagedOnly : config::IAppConfigService {
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};

struct EconomyTest : testing::Test {
  // Gone has no Define call in the constructor, so it is an id without a table entry or an asset.
  static constexpr GlobalId Money = 1, Planks = 2, Stone = 3, Gone = 4;
  static constexpr core::Uid PlayerUid{10}, HouseUid{20};

  EconomyTest() {
    // CurrencyAssets is static and outlives a test, so whatever an earlier one left there is
    // cleared before the three currencies go in.
    config::CurrencyAssets::Clear();
    Define(Money, {"Money", 0, config::ECurrencyTrait::Money, 0});
    Define(Planks, {"Planks", 1, config::ECurrencyTrait::Material, 1});
    Define(Stone, {"Stone", 2, config::ECurrencyTrait::Material, 2});
  }
  ~EconomyTest() override {
    // This body runs before the members are destroyed, so app still exists here. The assets are
    // let go first, then the unused ones are forgotten.
    config::CurrencyAssets::Clear();
    engine::ForgetUnusedAssets();
  }

  void Define(GlobalId id, const config::CurrencyVo& currency) {
    // Table and asset get the same record; with only one of them written, the two ways of looking
    // a currency up would disagree.
    currenciesBase.Data.dict.Add(id, currency);
    config::CurrencyAssets::Preload(id, currency.currencyName)->Vo = currency;
  }

  ecs::GameEntity& AddEntity(core::Uid uid) {
    ecs::GameEntity& entity = game.CreateEntity();
    entity.AddUid(uid);
    return entity;
  }
  ecs::GameEntity& AddPlayer() {
    ecs::GameEntity& player = AddEntity(PlayerUid);
    player.IsPlayer(true);
    return player;
  }
  // As it comes from a saved record.
  ecs::WalletEntity& AddLoadedWallet(core::Uid uid,
                                     const foundation::OrderedMap<GlobalId, int64_t>& currencies) {
    // The components are filled directly, past the currency service: nothing is queued for
    // TakeOperations, no limit is set, and ids without a table entry are not refused here.
    ecs::WalletEntity& wallet = wallets.CreateEntity();
    wallet.AddUid(uid);
    wallet.AddCurrencies(currencies);
    wallet.IsLoaded(true);
    wallet.AddCurrenciesLimits({});
    wallet.IsLocationScope(true);
    return wallet;
  }

  // What was queued since the last call: "+5 #1 for 20, 8 in all".
  std::vector<std::string> TakeOperations() {
    std::vector<std::string> operations;
    // Wallet operations are listed before price updates, whatever the order in which they were
    // queued. An addition names its receiver, a subtraction its giver.
    for (const WalletOperationCmd& cmd : buffer.GetCommands<WalletOperationCmd>()) {
      const bool adds = cmd.Operation == EWalletOperation::Add;
      operations.push_back(engine::Format(
          "{0}{1} #{2} for {3}, {4} in all", adds ? "+" : "-", cmd.Amount.value, cmd.Amount.id,
          static_cast<uint32_t>(adds ? cmd.ToUid : cmd.FromUid), cmd.Total.value));
    }
    for (const core::UpdateRemainingPriceCmd& cmd :
         buffer.GetCommands<core::UpdateRemainingPriceCmd>()) {
      operations.push_back(engine::Format("price of {0}", static_cast<uint32_t>(cmd.Uid)));
    }
    // Without clearing, the next call would report these again; other kinds of command stay
    // queued.
    buffer.Clear<WalletOperationCmd>();
    buffer.Clear<core::UpdateRemainingPriceCmd>();
    return operations;
  }

  // Members are built in this order and destroyed in reverse: app comes first and lasts longest,
  // and each service follows what its constructor is given.
  engine::Application app;
  engine::LogCapture log;
  ecs::Contexts contexts;
  ecs::GameContext& game = contexts.Game();
  ecs::WalletContext& wallets = contexts.Wallet();
  core::GameCommandBuffer buffer;
  PackagedOnly appConfig;
  config::CurrenciesBase currenciesBase{appConfig};
  WalletService walletService{wallets, currenciesBase};
  CurrencyService implementation{game, walletService, buffer};
  ICurrencyService& currencyService = implementation;
};

}  // namespace economy
