/*
 * Reads and changes wallets and queues the news of each change. The player methods find the player
 * entity and pass on to the methods that take a uid, which fetch the wallet and let the wallet
 * functions accept or refuse. Only after success do they put operations and a price update into
 * the command buffer. The balance is thus new at once, while those who react to it learn of it
 * when the buffer is played.
 */
#include "economy/currency_service.h"

#include "economy/wallet.h"
#include "economy/wallet_service.h"
#include "engine/ui/rect_transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/command_buffers.h"
#include "runtime/di/binding.h"

namespace economy {
namespace {

// Call it after the wallet has changed: it reads the present balance and takes only the id from
// the change. If 30 were added to 70, it returns 100.
CurrencyAmount TotalAfter(const ecs::WalletEntity& wallet, const CurrencyAmount& change) {
  return {change.id, economy::Get(wallet, change.id)};
}

}  // namespace

bool ICurrencyService::PlayerHas(Amounts amounts) {
  // Each amount is tested on its own. An empty list gives true, even without a player.
  return std::ranges::all_of(amounts, [this](const auto& amount) { return PlayerHas(amount); });
}

bool ICurrencyService::PlayerAdd(const CurrencyAmount& amount, const OperationVars& vars,
                                 EOperationFlag flags) {
  return PlayerAdd(amount, ECurrencySource::None, vars, flags);
}

void ICurrencyService::PlayerAdd(Amounts amounts, const OperationVars& vars, EOperationFlag flags) {
  for (const CurrencyAmount& amount : amounts) PlayerAdd(amount, vars, flags);
}

void ICurrencyService::PlayerSub(Amounts amounts) {
  // Results are dropped, so part of a list may be paid. With 10 of one currency and none of
  // another, a price of 5 and 3 takes the 5 and leaves the 3 unpaid. For all or nothing, ask
  // PlayerHas first.
  for (const CurrencyAmount& amount : amounts) PlayerSub(amount);
}

bool ICurrencyService::Has(core::Uid uid, Amounts amounts) {
  return std::ranges::all_of(amounts, [&](const auto& amount) { return Has(uid, amount); });
}

void ICurrencyService::Add(core::Uid uid, Amounts amounts, ECurrencySource source,
                           const OperationVars& vars, EOperationFlag flags) {
  for (const CurrencyAmount& amount : amounts) Add(uid, amount, source, vars, flags);
}

void ICurrencyService::Sub(core::Uid uid, Amounts amounts, ECurrencySource source,
                           EOperationFlag flags) {
  for (const CurrencyAmount& amount : amounts) Sub(uid, amount, source, flags);
}

int64_t CurrencyService::PlayerGet(GlobalId currencyId) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  return player ? Get(*player, currencyId) : 0;
}

bool CurrencyService::PlayerHas(const CurrencyAmount& amount) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  // Goes by the entity and not by its uid, so a wallet created here is saved where the player is.
  return player && economy::Has(GetOrCreateWallet(*player), amount);
}

bool CurrencyService::PlayerAdd(const CurrencyAmount& amount, ECurrencySource source,
                                const OperationVars& vars, EOperationFlag flags) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  return player && Add(*player, amount, source, vars, flags);
}

bool CurrencyService::PlayerSub(const CurrencyAmount& amount) {
  const ecs::GameEntity* player = _game.PlayerEntity();
  return player && Sub(*player, amount);
}

ecs::WalletEntity& CurrencyService::GetOrCreateWallet(const ecs::GameEntity& entity) {
  return _walletService.GetOrCreate(entity);
}

ecs::WalletEntity& CurrencyService::GetOrCreateWallet(core::Uid uid, core::EEntityScopeType) {
  return WalletOf(uid);
}

// The reads and changes by uid below all get their wallet here, so they agree on the scope.
ecs::WalletEntity& CurrencyService::WalletOf(core::Uid uid) {
  return _walletService.GetOrCreate(uid, core::EEntityScopeType::Location);
}

bool CurrencyService::Has(core::Uid uid, const CurrencyAmount& amount) {
  return economy::Has(WalletOf(uid), amount);
}

int64_t CurrencyService::Get(core::Uid uid, GlobalId currencyId) {
  return economy::Get(WalletOf(uid), currencyId);
}

bool CurrencyService::Add(core::Uid uid, const CurrencyAmount& amount, ECurrencySource source,
                          const OperationVars& vars, EOperationFlag flags) {
  ecs::WalletEntity& wallet = WalletOf(uid);
  // A refusal returns before anything is queued, so nobody hears of a change that did not happen.
  if (!economy::Add(wallet, amount)) return false;
  // An empty amount succeeds silently: there is no change to tell of.
  if (amount.IsEmpty()) return true;
  // The empty uid stands for the giver, as this currency comes from no wallet. Adding 30 to 70
  // queues a change of 30 with a total of 100.
  CreateAddWalletOperation(_commandBuffer, core::Uid::Empty, uid, amount,
                           TotalAfter(wallet, amount), source, vars, flags);
  core::CreateUpdateRemainingPrice(_commandBuffer, uid);
  return true;
}

bool CurrencyService::Sub(core::Uid uid, const CurrencyAmount& amount, ECurrencySource source,
                          EOperationFlag flags) {
  ecs::WalletEntity& wallet = WalletOf(uid);
  if (!economy::Sub(wallet, amount)) return false;
  if (amount.IsEmpty()) return true;
  // The mirror of Add: here the receiver is the empty uid. Taking 30 from 100 queues a change of
  // 30 with a total of 70.
  CreateSubWalletOperation(_commandBuffer, uid, core::Uid::Empty, amount,
                           TotalAfter(wallet, amount), source, {}, flags);
  core::CreateUpdateRemainingPrice(_commandBuffer, uid);
  return true;
}

bool CurrencyService::Move(core::Uid fromUid, core::Uid toUid, const CurrencyAmount& amount,
                           ECurrencySource source, EOperationFlag flags) {
  ecs::WalletEntity& from = WalletOf(fromUid);
  ecs::WalletEntity& to = WalletOf(toUid);
  // Both balances change in this one call, before either total is read below.
  if (!economy::Move(from, to, amount)) return false;
  if (amount.IsEmpty()) return true;
  // One move queues two operations with the same pair of uids: the first carries the receiver's
  // total, the second the giver's. Moving 20 from 50 to a wallet with 5 reports 25 and then 30.
  CreateAddWalletOperation(_commandBuffer, fromUid, toUid, amount, TotalAfter(to, amount), source,
                           {}, flags);
  CreateSubWalletOperation(_commandBuffer, fromUid, toUid, amount, TotalAfter(from, amount), source,
                           {}, flags);
  core::CreateUpdateRemainingPrice(_commandBuffer, toUid);
  return true;
}

void CurrencyService::SetCurrencyUiTransform(GlobalId id, engine::RectTransform& rectTransform) {
  _currencyUiTransformById.Set(id, rectTransform);
}

engine::RectTransform* CurrencyService::GetCurrencyUiTransform(GlobalId id) {
  const auto* rectTransform = _currencyUiTransformById.Find(id);
  // Null when nothing was set for the currency, so callers need another place to aim at.
  return rectTransform ? rectTransform->Get() : nullptr;
}

BOUND_AS(CurrencyService, ICurrencyService)

}  // namespace economy
