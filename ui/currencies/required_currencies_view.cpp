/*
 * Shows what the player is still short of, one pooled view per required currency. Show stores the
 * list, subscribes to the player's wallet and to the target's if there is one, and refreshes each
 * currency; from then on a wallet change refreshes just the currency that changed. A click on a
 * view's button tells the callback and asks the source service for a ping, and a ping that starts
 * disables the buttons until its callback enables them.
 */
#include "ui/currencies/required_currencies_view.h"

#include "economy/sources/currency_source_service.h"
#include "economy/wallet.h"
#include "engine/ui/button.h"
#include "media/audio/audio_names.h"
#include "runtime/contexts/game_context.h"
#include "runtime/di/binding.h"
#include "ui/widgets/audio_extensions.h"

namespace ui {

using config::CurrencyAmount;
using foundation::GlobalId;

// A view that is used again has lost its listeners, and may have been put away during a ping.
void RequiredPriceUiCollection::OnViewCreated(RequiredPriceUiView& view) {
  UiPooledCollection::OnViewCreated(view);
  view.SetOrder();
  view.pingCurrencyBtn->Interactable(true);
  AddAudioEvent(*view.pingCurrencyBtn, media::AudioNames::CLICK_BUTTON);
}

void RequiredPriceUiCollection::OnDespawn(RequiredPriceUiView& view) {
  view.pingCurrencyBtn->OnClick().UnsubscribeAll();
}

void RequiredCurrenciesViewHandler::Show(core::Uid walletUid,
                                         foundation::ArrayRef<CurrencyAmount> requiredCurrencies) {
  // Comes before the player check, so that without a player nothing old stays on the screen.
  Clear();
  const ecs::GameEntity* player = _game.PlayerEntity();
  if (!player) return;
  // Set before the refreshes below, because Refresh counts what this wallet holds.
  _targetWalletUid = walletUid;
  _requiredCurrencies = std::move(requiredCurrencies);
  Watch(_currencyService.GetOrCreateWallet(*player));
  const ecs::GameEntity* target =
      walletUid == core::Uid::Empty ? nullptr : GetEntityWithUid(_game, walletUid);
  if (target) Watch(_currencyService.GetOrCreateWallet(*target));
  for (const CurrencyAmount& required : _requiredCurrencies) Refresh(required.id);
}

void RequiredCurrenciesViewHandler::Clear() {
  _subscriptions.Clear();
  _requiredCurrencies = {};
  _view->collection->Clear();
}

void RequiredCurrenciesViewHandler::Watch(ecs::WalletEntity& wallet) {
  _subscriptions.Add(wallet.SubscribeCurrencyChanged(
      engine::Bind<&RequiredCurrenciesViewHandler::OnCurrencyChanged>(this), false));
}

void RequiredCurrenciesViewHandler::Refresh(GlobalId currencyId) {
  const int64_t held = _currencyService.PlayerGet(currencyId) + Held(_targetWalletUid, currencyId);
  // A wallet also reports currencies that aren't required; they match nothing here and get no
  // view.
  for (const auto& [id, value] : _requiredCurrencies) {
    if (id != currencyId) continue;
    // With 100 required, 30 on the player and 50 in the target, 20 are missing; with 90 and 50 the
    // difference is -40 and becomes 0.
    const int64_t missing = std::max<int64_t>(value - held, 0);
    RequiredPriceUiView& view = GetOrCreateView(id);
    view.Set({id, missing});
    view.SetExist(missing == 0);
    // A covered currency keeps its view, only inactive, and the same view returns when the amount
    // falls short again.
    view.Owner().SetActive(missing > 0);
  }
}

// Without making a wallet.
int64_t RequiredCurrenciesViewHandler::Held(core::Uid uid, GlobalId currencyId) const {
  const ecs::WalletEntity* wallet = GetEntityWithUid(_wallets, uid);
  return wallet ? economy::Get(*wallet, currencyId) : 0;
}

RequiredPriceUiView& RequiredCurrenciesViewHandler::GetOrCreateView(GlobalId currencyId) {
  for (const auto& view : *_view->collection) {
    if (view->CurrencyId() == currencyId) return *view;
  }
  // The listener holds the currency of this use; OnDespawn removes it, as the view may stand for
  // another currency next time.
  RequiredPriceUiView& view = _view->collection->Create();
  (void)view.pingCurrencyBtn->OnClick().Subscribe([this, currencyId] { OnPingClick(currencyId); });
  return view;
}

void RequiredCurrenciesViewHandler::OnPingClick(GlobalId currencyId) {
  _onAsked(currencyId);
  if (_currencySourceService && _currencySourceService->PingNearestSource(
                                    currencyId, [this] { EnableButtons(true); },
                                    GetOrCreateView(currencyId).Amount().value)) {
    EnableButtons(false);
  }
}

void RequiredCurrenciesViewHandler::EnableButtons(bool enabled) {
  for (const auto& view : *_view->collection) view->pingCurrencyBtn->Interactable(enabled);
}

BOUND_AS(RequiredCurrenciesViewHandler)

}  // namespace ui
