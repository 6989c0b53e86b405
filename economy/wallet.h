// What a wallet can do. Amounts change at once, and listeners of the wallet are told within the
// call; sounds, HUD and stacks hear of changes made through ICurrencyService only.
//
// Refusals are answers, not errors: nothing changes then.
#pragma once

#include <vector>

#include "economy/currency_filter.h"
#include "runtime/contexts/wallet_context.h"
#include "runtime/core/entity_scope.h"
#include "runtime/ecs/temporary_list.h"

namespace economy {

using config::CurrencyAmount;

// Still without capacity: IWalletService makes wallets that are ready.
ecs::WalletEntity& Create(ecs::WalletContext& context, core::Uid uid, core::EEntityScopeType scope);

int64_t Get(const ecs::WalletEntity& wallet, GlobalId currencyId);
// Nothing of any currency is always there.
bool Has(const ecs::WalletEntity& wallet, const CurrencyAmount& amount);
bool Add(ecs::WalletEntity& wallet, const CurrencyAmount& amount);
bool Sub(ecs::WalletEntity& wallet, const CurrencyAmount& amount);
bool Move(ecs::WalletEntity& from, ecs::WalletEntity& to, const CurrencyAmount& amount);
// Replaces what is held, without telling listeners.
bool Set(ecs::WalletEntity& wallet, const CurrencyAmount& amount);

// The largest number when there is none.
int64_t GetLimit(const ecs::WalletEntity& wallet, GlobalId currencyId);
// For later additions; what is held stays. Below 1 there is no limit.
void SetLimit(ecs::WalletEntity& wallet, GlobalId currencyId, int64_t limit);

bool IsFitInWallet(const ecs::WalletEntity& wallet, const CurrencyAmount& amount);
void ClampByLimit(const ecs::WalletEntity& wallet, CurrencyAmount& amount);
// Lowers the amount to what the wallet can still take, at worst to 0.
void FitInWallet(const ecs::WalletEntity& wallet, CurrencyAmount& amount);
bool TryFitInWallet(const ecs::WalletEntity& wallet, const CurrencyAmount& amount,
                    CurrencyAmount& result);
// Amounts that become 0 go; the last one takes the place.
void FitInWallet(const ecs::WalletEntity& wallet, std::vector<CurrencyAmount>& amounts);

// In the wallet's order; entries of 0 count.
ecs::TemporaryList<CurrencyAmount> GetAllCurrencyByFilter(const ecs::WalletEntity& wallet,
                                                          const ICurrencyFilter& filter);
bool AnyCurrencyByFilter(const ecs::WalletEntity& wallet, const ICurrencyFilter& filter);
CurrencyAmount GetFirstCurrencyByFilter(const ecs::WalletEntity& wallet,
                                        const ICurrencyFilter& filter);

}  // namespace economy
