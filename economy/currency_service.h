// The way to read and change what anybody owns. Every change that succeeds is also told to sounds,
// HUD, stacks and price labels, later in the same frame.
//
//   if (currencyService.PlayerHas(price)) currencyService.PlayerSub(price);
//
// Nothing is an error: what cannot be done changes nothing and answers false. Whoever is asked
// about gets a wallet if there was none. Lists are served one by one: one refusal does not stop the
// rest.
#pragma once

#include <span>

#include "economy/wallet_operation_cmd.h"
#include "foundation/global_id.h"
#include "foundation/ordered_map.h"
#include "runtime/contexts/shared_components.h"
#include "runtime/core/entity_scope.h"

namespace core {
class IGameCommandBuffer;
}
namespace ecs {
class GameContext;
class GameEntity;
class WalletEntity;
}  // namespace ecs

namespace economy {

class IWalletService;
using foundation::GlobalId;

class ICurrencyService {
 public:
  using Amounts = std::span<const CurrencyAmount>;

  virtual ~ICurrencyService() = default;

  // Without a player there is nothing, and nothing can be done.
  virtual int64_t PlayerGet(GlobalId currencyId) = 0;
  virtual bool PlayerHas(const CurrencyAmount& amount) = 0;
  bool PlayerHas(Amounts amounts);
  bool PlayerAdd(const CurrencyAmount& amount, const OperationVars& vars = {},
                 EOperationFlag flags = {});
  virtual bool PlayerAdd(const CurrencyAmount& amount, ECurrencySource source,
                         const OperationVars& vars = {}, EOperationFlag flags = {}) = 0;
  void PlayerAdd(Amounts amounts, const OperationVars& vars = {}, EOperationFlag flags = {});
  virtual bool PlayerSub(const CurrencyAmount& amount) = 0;
  void PlayerSub(Amounts amounts);

  // A new one is saved where its owner is.
  virtual ecs::WalletEntity& GetOrCreateWallet(const ecs::GameEntity& entity) = 0;
  // A new one is saved with the location, whatever the scope.
  virtual ecs::WalletEntity& GetOrCreateWallet(core::Uid uid, core::EEntityScopeType scope) = 0;

  virtual bool Has(core::Uid uid, const CurrencyAmount& amount) = 0;
  bool Has(core::Uid uid, Amounts amounts);
  virtual int64_t Get(core::Uid uid, GlobalId currencyId) = 0;
  virtual bool Add(core::Uid uid, const CurrencyAmount& amount, ECurrencySource source = {},
                   const OperationVars& vars = {}, EOperationFlag flags = {}) = 0;
  void Add(core::Uid uid, Amounts amounts, ECurrencySource source = {},
           const OperationVars& vars = {}, EOperationFlag flags = {});
  virtual bool Sub(core::Uid uid, const CurrencyAmount& amount, ECurrencySource source = {},
                   EOperationFlag flags = {}) = 0;
  void Sub(core::Uid uid, Amounts amounts, ECurrencySource source = {}, EOperationFlag flags = {});
  virtual bool Move(core::Uid fromUid, core::Uid toUid, const CurrencyAmount& amount,
                    ECurrencySource source = {}, EOperationFlag flags = {}) = 0;

  // The same for any entity that has a uid.
  template <ecs::IUidEntity T>
  bool Has(const T& entity, Amounts amounts) {
    return Has(entity.Uid()->Value, amounts);
  }
  template <ecs::IUidEntity T>
  int64_t Get(const T& entity, GlobalId currencyId) {
    return Get(entity.Uid()->Value, currencyId);
  }
  template <ecs::IUidEntity T>
  bool Add(const T& entity, const CurrencyAmount& amount, ECurrencySource source = {},
           const OperationVars& vars = {}, EOperationFlag flags = {}) {
    return Add(entity.Uid()->Value, amount, source, vars, flags);
  }
  template <ecs::IUidEntity T>
  void Add(const T& entity, Amounts amounts, ECurrencySource source = {},
           const OperationVars& vars = {}, EOperationFlag flags = {}) {
    Add(entity.Uid()->Value, amounts, source, vars, flags);
  }
  template <ecs::IUidEntity T>
  bool Sub(const T& entity, const CurrencyAmount& amount, ECurrencySource source = {},
           EOperationFlag flags = {}) {
    return Sub(entity.Uid()->Value, amount, source, flags);
  }
  template <ecs::IUidEntity T>
  void Sub(const T& entity, Amounts amounts, ECurrencySource source = {},
           EOperationFlag flags = {}) {
    Sub(entity.Uid()->Value, amounts, source, flags);
  }

  // Where flying icons of a currency end, if not at its counter.
  virtual void SetCurrencyUiTransform(GlobalId id, engine::RectTransform& rectTransform) = 0;
  virtual engine::RectTransform* GetCurrencyUiTransform(GlobalId id) = 0;
};

class CurrencyService final : public ICurrencyService {
 public:
  CurrencyService(ecs::GameContext& game, IWalletService& walletService,
                  core::IGameCommandBuffer& commandBuffer)
      : _game(game), _walletService(walletService), _commandBuffer(commandBuffer) {}

  using ICurrencyService::Add;
  using ICurrencyService::Get;
  using ICurrencyService::Has;
  using ICurrencyService::PlayerAdd;
  using ICurrencyService::PlayerHas;
  using ICurrencyService::PlayerSub;
  using ICurrencyService::Sub;

  int64_t PlayerGet(GlobalId currencyId) override;
  bool PlayerHas(const CurrencyAmount& amount) override;
  bool PlayerAdd(const CurrencyAmount& amount, ECurrencySource source, const OperationVars& vars,
                 EOperationFlag flags) override;
  bool PlayerSub(const CurrencyAmount& amount) override;

  ecs::WalletEntity& GetOrCreateWallet(const ecs::GameEntity& entity) override;
  ecs::WalletEntity& GetOrCreateWallet(core::Uid uid, core::EEntityScopeType scope) override;

  bool Has(core::Uid uid, const CurrencyAmount& amount) override;
  int64_t Get(core::Uid uid, GlobalId currencyId) override;
  bool Add(core::Uid uid, const CurrencyAmount& amount, ECurrencySource source,
           const OperationVars& vars, EOperationFlag flags) override;
  bool Sub(core::Uid uid, const CurrencyAmount& amount, ECurrencySource source,
           EOperationFlag flags) override;
  bool Move(core::Uid fromUid, core::Uid toUid, const CurrencyAmount& amount,
            ECurrencySource source, EOperationFlag flags) override;

  void SetCurrencyUiTransform(GlobalId id, engine::RectTransform& rectTransform) override;
  engine::RectTransform* GetCurrencyUiTransform(GlobalId id) override;

 private:
  ecs::WalletEntity& WalletOf(core::Uid uid);

  ecs::GameContext& _game;
  IWalletService& _walletService;
  core::IGameCommandBuffer& _commandBuffer;
  foundation::OrderedMap<GlobalId, engine::Ref<engine::RectTransform>> _currencyUiTransformById;
};

}  // namespace economy
