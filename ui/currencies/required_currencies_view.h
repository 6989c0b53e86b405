// What the player still lacks for something, with a button beside each currency that shows where to
// get it.
#pragma once

#include <functional>

#include "economy/currency_service.h"
#include "foundation/array_ref.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/framework/view_collections.h"

namespace economy {
class ICurrencySourceService;
}
namespace ecs {
class WalletContext;
}
namespace engine {
class Button;
}

namespace ui {

class RequiredPriceUiView final : public PriceUiView {
 public:
  engine::Ref<engine::Button> pingCurrencyBtn;
};

class RequiredPriceUiCollection final : public UiPooledCollection<RequiredPriceUiView> {
 protected:
  void OnViewCreated(RequiredPriceUiView& view) override;
  void OnDespawn(RequiredPriceUiView& view) override;
};

class RequiredCurrenciesView final : public UiView {
 public:
  engine::Ref<RequiredPriceUiCollection> collection;
};

// Keeps such a view up to date.
class RequiredCurrenciesViewHandler final {
 public:
  // Without sources the buttons do nothing.
  RequiredCurrenciesViewHandler(ecs::GameContext& game, ecs::WalletContext& wallets,
                                economy::ICurrencySourceService* currencySourceService,
                                economy::ICurrencyService& currencyService)
      : _game(game),
        _wallets(wallets),
        _currencySourceService(currencySourceService),
        _currencyService(currencyService) {}

  // Once, before the others. It is told when the player asks where to get something.
  void Initialize(RequiredCurrenciesView& view, std::function<void(foundation::GlobalId)> onAsked) {
    _view = view;
    _onAsked = std::move(onAsked);
  }
  // What the wallet of the thing holds counts as paid; there may be none.
  void Show(core::Uid walletUid, foundation::ArrayRef<config::CurrencyAmount> requiredCurrencies);
  void Clear();

 private:
  void Watch(ecs::WalletEntity& wallet);
  void OnCurrencyChanged(ecs::WalletEntity&, const config::CurrencyAmount& amount) {
    Refresh(amount.id);
  }
  void Refresh(foundation::GlobalId currencyId);
  int64_t Held(core::Uid uid, foundation::GlobalId currencyId) const;
  RequiredPriceUiView& GetOrCreateView(foundation::GlobalId currencyId);
  void OnPingClick(foundation::GlobalId currencyId);
  void EnableButtons(bool enabled);

  ecs::GameContext& _game;
  ecs::WalletContext& _wallets;
  economy::ICurrencySourceService* _currencySourceService;
  economy::ICurrencyService& _currencyService;
  engine::Ref<RequiredCurrenciesView> _view;
  engine::SubscriptionSet _subscriptions;
  std::function<void(foundation::GlobalId)> _onAsked;
  core::Uid _targetWalletUid;
  foundation::ArrayRef<config::CurrencyAmount> _requiredCurrencies;
};

}  // namespace ui
