/*
 * Writes a generator's stock against its limit and tells the template whether it is full.
 * Subscribe only connects the panel to the wallet and the generator. The text is written in
 * OnCurrencyChanged, which OnShow also calls directly with the present amount, so that the panel
 * is up to date when it appears.
 */
#include "presentation/generators/generator_panel.h"

#include "config/generators_base.h"
#include "economy/currency_service.h"
#include "engine/text.h"
#include "engine/ui/label.h"
#include "foundation/number_text.h"
#include "runtime/contexts/wallet_context.h"
#include "runtime/di/container.h"

namespace presentation {

void GeneratorFloatingUiView::InjectMembers(di::Container& container) {
  _generatorsBase = &container.Resolve<config::IGeneratorsBase>();
  _currencyService = &container.Resolve<economy::ICurrencyService>();
}

void GeneratorFloatingUiView::Subscribe(ecs::FloatingUiEntity& entity,
                                        engine::SubscriptionSet& unsubscribe) {
  // Comes first, so that the base already listens to the showed flag when a handler below changes
  // it.
  FloatingUiView::Subscribe(entity, unsubscribe);
  ecs::GameEntity& generator = OwnerEntity();
  unsubscribe.Add(_currencyService->GetOrCreateWallet(generator).SubscribeCurrencyChanged(
      engine::Bind<&GeneratorFloatingUiView::OnCurrencyChanged>(this), false));
  unsubscribe.Add(generator.SubscribeLockedRemoved(
      engine::Bind<&GeneratorFloatingUiView::OnLockedRemoved>(this), true));
  unsubscribe.Add(generator.SubscribeIgnoreInteracting(
      engine::Bind<&GeneratorFloatingUiView::OnClosed>(this), true));
}

void GeneratorFloatingUiView::OnShow() {
  FloatingUiView::OnShow();
  ecs::GameEntity& generator = OwnerEntity();
  const auto* config = _generatorsBase->TryGet(generator.PrimaryGlobalId()->Value);
  if (!config) return;
  const foundation::GlobalId made = config->produceCurrency.id;
  OnCurrencyChanged(_currencyService->GetOrCreateWallet(generator),
                    {made, _currencyService->Get(generator, made)});
}

void GeneratorFloatingUiView::OnCurrencyChanged(ecs::WalletEntity&,
                                                const config::CurrencyAmount& current) {
  const auto* config = _generatorsBase->TryGet(OwnerEntity().PrimaryGlobalId()->Value);
  // A change of some other currency in the wallet says nothing about the stock.
  if (!config || current.id != config->produceCurrency.id) return;
  currentCurrencyTxt->Text(
      engine::Format("{0}/{1}", foundation::ToFormatNumber(static_cast<double>(current.value)),
                     config->maxAmount));
  // Invoked with each update, not just when the answer changes: with a limit of 20, an amount of
  // 12 gives false, and 20 or more gives true.
  onFull.Invoke(current.value >= config->maxAmount);
}

}  // namespace presentation
