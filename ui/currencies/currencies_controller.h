// The player's currencies at the edge of the screen, a counter for each that he ever touched.
#pragma once

#include "economy/player_views.h"
#include "runtime/contexts/wallet_entity.h"
#include "ui/framework/ui_controller.h"
#include "ui/framework/view_collections.h"

namespace config {
class ICurrenciesBase;
}
namespace engine {
class Image;
class Label;
class RectTransform;
}  // namespace engine
namespace media {
class KelmAnimator;
}

namespace ui {

class ASmoothValueText;

class CurrencyItemView final : public UiView {
 public:
  engine::Ref<engine::Image> iconImg;
  engine::Ref<ASmoothValueText> amountText;
  engine::Ref<engine::Label> limitText;
  engine::Ref<engine::RectTransform> animationEndPoint;
  // Plays "pop" when something arrives; may be empty.
  engine::Ref<media::KelmAnimator> animator;

  foundation::GlobalId CurrencyId() const { return _currencyId; }
  void Configure(foundation::GlobalId currencyId);
  void SetLimit(int64_t value);
  void Set(economy::EWalletOperation operation, int64_t amount);
  void Change(economy::EWalletOperation operation, int64_t amount);

 private:
  foundation::GlobalId _currencyId;
  // Spent before its icons have arrived here.
  int64_t _spentInFlight = 0;
};

class CurrenciesItemCollection final : public UiPooledCollection<CurrencyItemView> {};

class CurrenciesView final : public UiView {
 public:
  engine::Ref<CurrenciesItemCollection> currenciesCollection;
};

class CurrenciesController final : public UiController<CurrenciesView>,
                                   public economy::ICurrenciesView {
 public:
  explicit CurrenciesController(const config::ICurrenciesBase& currenciesBase)
      : _currenciesBase(currenciesBase) {}

  void Configure(ecs::WalletEntity& wallet) override;
  void Set(economy::EWalletOperation operation, foundation::GlobalId currencyId,
           int64_t amount) override;
  void Change(economy::EWalletOperation operation, foundation::GlobalId currencyId,
              int64_t amount) override;
  engine::RectTransform* GetCurrencyRect(foundation::GlobalId currencyId) override;

 private:
  void OnCurrencyLimitChanged(ecs::WalletEntity& wallet, const config::CurrencyAmount& limit);
  // Null for a currency that isn't shown.
  CurrencyItemView* GetOrCreateCurrency(foundation::GlobalId currencyId);
  void ReorderCurrencies();

  const config::ICurrenciesBase& _currenciesBase;
};

}  // namespace ui
