/*
 * Keeps a counter on screen for each shown currency, made the first time something asks for it.
 * Set puts a value in plainly, while Change also remembers what was spent beyond the shown amount.
 * Configure empties the collection for a wallet and then takes its limits from a subscription.
 * Counters are reached through GetOrCreateCurrency, which gives null for a hidden currency or one
 * without an asset, so whoever uses the result tests it.
 */
#include "ui/currencies/currencies_controller.h"

#include "config/currencies_base.h"
#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/heap_sort.h"
#include "foundation/number_text.h"
#include "foundation/saturated_sum.h"
#include "media/animator/kelm_animator.h"
#include "runtime/di/binding.h"
#include "ui/widgets/smooth_value_text.h"

namespace ui {

using economy::EWalletOperation;
using foundation::GlobalId;

void CurrencyItemView::Configure(GlobalId currencyId) {
  _currencyId = currencyId;
  // A pooled item may come with the debt and count of its former currency.
  _spentInFlight = 0;
  iconImg->Sprite(config::GetIcon({currencyId, 0}));
  amountText->SetValue(0);
  SetLimit(0);
}

void CurrencyItemView::SetLimit(int64_t value) {
  limitText->Owner().SetActive(value > 0);
  limitText->Text("/ " + foundation::ToFormatNumber(static_cast<double>(value)));
}

void CurrencyItemView::Set(EWalletOperation operation, int64_t amount) {
  const int64_t current = amountText->CurrentValue();
  // Unlike Change this doesn't stop at zero, and it leaves the spending in flight alone.
  amountText->SetValue(
      foundation::SaturatedSum(current, operation == EWalletOperation::Sub ? -amount : amount));
}

// Spending stops at zero, and the shortfall is taken from later arrivals. At 3, spending 5 shows 0
// and keeps 2 in flight; 10 arriving then settles the 2 and shows 8, the same as 3 - 5 + 10.
void CurrencyItemView::Change(EWalletOperation operation, int64_t amount) {
  const int64_t current = amountText->CurrentValue();
  if (operation == EWalletOperation::Sub) {
    const int64_t left = std::max<int64_t>(current - amount, 0);
    _spentInFlight += amount - (current - left);
    amountText->ChangeValue(left);
    return;
  }
  const int64_t spent = std::min(_spentInFlight, amount);
  _spentInFlight -= spent;
  amountText->ChangeValue(foundation::SaturatedSum(current, amount - spent));
  if (animator) animator->PlayEvent("pop");
}

// A new game counts anew. The handle may be dropped, as the subscription ends with the wallet.
void CurrenciesController::Configure(ecs::WalletEntity& wallet) {
  View().currenciesCollection->Clear();
  // Having none is told as well.
  for (const GlobalId id : _currenciesBase.CurrencyIds()) {
    // Money is on screen from the start; other currencies wait until they are first named.
    if (_currenciesBase.Get(id).currencyTrait == config::ECurrencyTrait::Money) {
      GetOrCreateCurrency(id);
    }
  }
  (void)wallet.SubscribeCurrencyLimitChanged(
      engine::Bind<&CurrenciesController::OnCurrencyLimitChanged>(this), true);
}

void CurrenciesController::OnCurrencyLimitChanged(ecs::WalletEntity&,
                                                  const config::CurrencyAmount& limit) {
  if (CurrencyItemView* item = GetOrCreateCurrency(limit.id)) item->SetLimit(limit.value);
}

void CurrenciesController::Set(EWalletOperation operation, GlobalId currencyId, int64_t amount) {
  if (CurrencyItemView* item = GetOrCreateCurrency(currencyId)) item->Set(operation, amount);
}

void CurrenciesController::Change(EWalletOperation operation, GlobalId currencyId, int64_t amount) {
  if (CurrencyItemView* item = GetOrCreateCurrency(currencyId)) item->Change(operation, amount);
}

// Asking for the place makes the counter if it isn't there yet.
engine::RectTransform* CurrenciesController::GetCurrencyRect(GlobalId currencyId) {
  CurrencyItemView* item = GetOrCreateCurrency(currencyId);
  return item ? item->animationEndPoint.Get() : nullptr;
}

CurrencyItemView* CurrenciesController::GetOrCreateCurrency(GlobalId currencyId) {
  const auto& asset = config::CurrencyAssets::Get(currencyId);
  if (!asset || asset->hideInUi) return nullptr;
  CurrenciesItemCollection& items = *View().currenciesCollection;
  for (const auto& item : items) {
    if (item->CurrencyId() == currencyId) return item.Get();
  }
  CurrencyItemView& item = items.Create();
  item.Configure(currencyId);
  // Comes after Configure, since the ranking reads the item's currency id.
  ReorderCurrencies();
  return &item;
}

// The greatest order first.
void CurrenciesController::ReorderCurrencies() {
  const CurrenciesItemCollection& items = *View().currenciesCollection;
  std::vector<engine::Ref<CurrencyItemView>> sorted(items.begin(), items.end());
  // Equal orders are settled by id, which keeps their places the same however the counters were
  // created. A currency that the base lacks counts as order 0.
  const auto rank = [this](const auto& item) {
    const config::CurrencyVo* currency = _currenciesBase.TryGet(item->CurrencyId());
    return std::pair(currency ? currency->order : 0, item->CurrencyId().value);
  };
  foundation::MaxHeapSort(sorted, [&](const auto& x, const auto& y) {
    return rank(x) < rank(y) ? -1 : rank(y) < rank(x);
  });
  // No index is passed, so the sequence of the calls carries the sorting.
  for (const auto& item : sorted) item->SetOrder();
}

BOUND_AS(CurrenciesController, CurrenciesController, economy::ICurrenciesView)
BOUND_VIEW(CurrenciesView)

}  // namespace ui
