/*
 * Keeps a wallet's amounts, its limits per currency and its used capacity in step. Operations
 * check first, with Has for what leaves and IsFitInWallet for what comes in; then AddInternal and
 * SubInternal change the amount and the used weight and tell the listeners. The used capacity is a
 * running sum that is not recounted, so whatever changes an amount must adjust it too. Callers
 * that bring too much can lower it beforehand with FitInWallet.
 */
#include "economy/wallet.h"

#include <limits>

#include "config/currency_assets.h"
#include "foundation/list_edit.h"
#include "foundation/saturated_sum.h"

namespace economy {
namespace {

using foundation::SaturatedSum;

// No int64_t is greater, so a currency without a limit passes the comparisons below without a
// special case.
constexpr int64_t NoLimit = std::numeric_limits<int64_t>::max();

double FreeCapacity(const ecs::WalletEntity& wallet) {
  return wallet.Capacity()->Value - wallet.UsedCapacity()->Value;
}

void AddInternal(ecs::WalletEntity& wallet, const CurrencyAmount& amount) {
  int64_t& held = wallet.Currencies()->Value.GetOrAdd(amount.id);
  held = SaturatedSum(held, amount.value);
  // Copied before the listeners run, because held refers into the map, which a listener may
  // change.
  const CurrencyAmount current{amount.id, held};
  wallet.ReplaceUsedCapacity(wallet.UsedCapacity()->Value + config::GetWeight(amount));
  if (const auto listener = wallet.CurrencyAddedListener()) listener->Invoke(wallet, amount);
  if (const auto listener = wallet.CurrencyChangedListener()) listener->Invoke(wallet, current);
}

void SubInternal(ecs::WalletEntity& wallet, const CurrencyAmount& amount) {
  if (amount.IsEmpty()) return;
  auto& currencies = wallet.Currencies()->Value;
  CurrencyAmount current{amount.id, 0};
  if (int64_t* held = currencies.Find(amount.id)) {
    // An amount that falls to 0 loses its entry, so the filter searches below no longer find it.
    // Listeners are still told a total of 0.
    current.value = std::max<int64_t>(*held - amount.value, 0);
    if (current.value == 0) {
      currencies.Remove(amount.id);
    } else {
      *held = current.value;
    }
  }
  wallet.ReplaceUsedCapacity(wallet.UsedCapacity()->Value - config::GetWeight(amount));
  if (const auto listener = wallet.CurrencySubtractListener()) listener->Invoke(wallet, amount);
  if (const auto listener = wallet.CurrencyChangedListener()) listener->Invoke(wallet, current);
}

}  // namespace

ecs::WalletEntity& Create(ecs::WalletContext& context, core::Uid uid,
                          core::EEntityScopeType scope) {
  ecs::WalletEntity& wallet = context.CreateEntity();
  wallet.AddUid(uid);
  // Both maps are added empty because Get and GetLimit read them without a check. Capacity and
  // used capacity must follow before anything is added or set.
  wallet.AddCurrencies({});
  wallet.AddCurrenciesLimits({});
  core::SetScope(wallet, scope);
  return wallet;
}

int64_t Get(const ecs::WalletEntity& wallet, GlobalId currencyId) {
  const int64_t* held = wallet.Currencies()->Value.Find(currencyId);
  return held ? *held : 0;
}

bool Has(const ecs::WalletEntity& wallet, const CurrencyAmount& amount) {
  if (amount.IsEmpty()) return true;
  const int64_t* held = wallet.Currencies()->Value.Find(amount.id);
  return held && *held >= amount.value;
}

bool Add(ecs::WalletEntity& wallet, const CurrencyAmount& amount) {
  if (!IsFitInWallet(wallet, amount)) return false;
  AddInternal(wallet, amount);
  return true;
}

bool Sub(ecs::WalletEntity& wallet, const CurrencyAmount& amount) {
  if (!Has(wallet, amount)) return false;
  SubInternal(wallet, amount);
  return true;
}

bool Move(ecs::WalletEntity& from, ecs::WalletEntity& to, const CurrencyAmount& amount) {
  // Both sides are checked before either changes, so a refusal leaves both wallets as they were.
  if (!Has(from, amount) || !IsFitInWallet(to, amount)) return false;
  SubInternal(from, amount);
  AddInternal(to, amount);
  return true;
}

bool Set(ecs::WalletEntity& wallet, const CurrencyAmount& amount) {
  if (!IsFitInWallet(wallet, amount)) return false;
  const double weight = config::GetWeightPerUnit(amount);
  // Reads the old amount before it is overwritten, to take its weight out of the sum. With 20
  // used, 3 held and a unit weight of 2, the others weigh 14; setting 5 then gives 24.
  const double others = wallet.UsedCapacity()->Value - weight * Get(wallet, amount.id);
  wallet.Currencies()->Value.Set(amount.id, amount.value);
  wallet.ReplaceUsedCapacity(weight * amount.value + others);
  return true;
}

int64_t GetLimit(const ecs::WalletEntity& wallet, GlobalId currencyId) {
  const int64_t* limit = wallet.CurrenciesLimits()->Value.Find(currencyId);
  return limit ? *limit : NoLimit;
}

void SetLimit(ecs::WalletEntity& wallet, GlobalId currencyId, int64_t limit) {
  auto& limits = wallet.CurrenciesLimits()->Value;
  if (limit >= 1) {
    limits.Set(currencyId, limit);
  } else {
    // Lifting a limit that was not there tells nobody. Otherwise listeners get 0 for "no limit",
    // while GetLimit answers NoLimit.
    if (!limits.Remove(currencyId)) return;
    limit = 0;
  }
  if (const auto listener = wallet.CurrencyLimitChangedListener()) {
    listener->Invoke(wallet, CurrencyAmount{currencyId, limit});
  }
}

bool IsFitInWallet(const ecs::WalletEntity& wallet, const CurrencyAmount& amount) {
  // The sum saturates because one that wrapped round to a negative number would pass as below the
  // limit.
  return SaturatedSum(Get(wallet, amount.id), amount.value) <= GetLimit(wallet, amount.id) &&
         FreeCapacity(wallet) >= config::GetWeight(amount);
}

void ClampByLimit(const ecs::WalletEntity& wallet, CurrencyAmount& amount) {
  const int64_t held = Get(wallet, amount.id), limit = GetLimit(wallet, amount.id);
  // With 8 held and a limit of 10, an amount of 5 becomes 2. If the limit was lowered below what
  // is held, the difference is negative and the amount becomes 0.
  if (SaturatedSum(held, amount.value) > limit) amount.value = std::max<int64_t>(limit - held, 0);
}

void FitInWallet(const ecs::WalletEntity& wallet, CurrencyAmount& amount) {
  ClampByLimit(wallet, amount);
  const double weight = config::GetWeight(amount), free = FreeCapacity(wallet);
  // Without weight there is nothing to cut, and the division below must not see a unit weight of
  // 0.
  if (weight == 0 || free > weight) return;
  // A loaded wallet may hold more than its capacity: then nothing fits.
  const double room = std::max(std::floor(free / config::GetWeightPerUnit(amount)), 0.0);
  // With 7 free and a unit weight of 2, room is 3, so 5 becomes 3. The comparison is made in
  // double, so only a room smaller than the amount is converted to an integer.
  if (room < static_cast<double>(amount.value)) amount.value = engine::ToInt64(room);
}

bool TryFitInWallet(const ecs::WalletEntity& wallet, const CurrencyAmount& amount,
                    CurrencyAmount& result) {
  result = amount;
  FitInWallet(wallet, result);
  return !result.IsEmpty();
}

void FitInWallet(const ecs::WalletEntity& wallet, std::vector<CurrencyAmount>& amounts) {
  // Each entry is fitted to the wallet as it stands, not to the other entries: with 10 free, two
  // that weigh 8 each both stay. After a removal the index stands still, because another entry may
  // have moved there.
  for (size_t i = 0; i < amounts.size();) {
    FitInWallet(wallet, amounts[i]);
    if (amounts[i].value != 0) {
      ++i;
    } else {
      foundation::RemoveWithSwapAtIndex(amounts, static_cast<int>(i));
    }
  }
}

ecs::TemporaryList<CurrencyAmount> GetAllCurrencyByFilter(const ecs::WalletEntity& wallet,
                                                          const ICurrencyFilter& filter) {
  ecs::TemporaryList<CurrencyAmount> matching;
  for (const auto& [id, held] : wallet.Currencies()->Value) {
    if (filter.Match(id)) matching->push_back({id, held});
  }
  return matching;
}

bool AnyCurrencyByFilter(const ecs::WalletEntity& wallet, const ICurrencyFilter& filter) {
  return std::ranges::any_of(wallet.Currencies()->Value,
                             [&](const auto& entry) { return filter.Match(entry.key); });
}

// An entry of 0 can match too, so a value of 0 alone doesn't mean that nothing matched.
CurrencyAmount GetFirstCurrencyByFilter(const ecs::WalletEntity& wallet,
                                        const ICurrencyFilter& filter) {
  for (const auto& [id, held] : wallet.Currencies()->Value) {
    if (filter.Match(id)) return {id, held};
  }
  return CurrencyAmount::Empty;
}

}  // namespace economy
