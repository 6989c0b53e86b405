/*
 * Keeps a panel in step with one generator: changes of its wallet and the panel's own appearance
 * refresh the text, the end of the lock shows the panel, and ignored interaction hides it.
 */
#pragma once

#include "config/currency_amount.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "runtime/di/services.h"

namespace config {
class IGeneratorsBase;
}
namespace economy {
class ICurrencyService;
}
namespace ecs {
class WalletEntity;
}
namespace engine {
class Label;
}

namespace presentation {

// How full a generator's stock is: "12/20".
class GeneratorFloatingUiView final : public FloatingUiView, public di::IInjectable {
 public:
  engine::Ref<engine::Label> currentCurrencyTxt;
  engine::TemplateEvent<bool> onFull;  // or no longer

  void InjectMembers(di::Container& container) override;

 protected:
  void Subscribe(ecs::FloatingUiEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnShow() override;

 private:
  void OnCurrencyChanged(ecs::WalletEntity&, const config::CurrencyAmount& current);
  void OnLockedRemoved(ecs::GameEntity&) { Show(); }
  void OnClosed(ecs::GameEntity&) { Hide(); }

  // Both are null until InjectMembers has run; Subscribe, OnShow and OnCurrencyChanged use them
  // without a check.
  const config::IGeneratorsBase* _generatorsBase = nullptr;
  economy::ICurrencyService* _currencyService = nullptr;
};

}  // namespace presentation
