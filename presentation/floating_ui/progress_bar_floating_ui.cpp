/*
 * Shows how far the work on its owner has come, and hides while the owner ignores interaction. It
 * runs on subscriptions to the owner entity; when that becomes complete, a showed panel hides and
 * an interstitial ad is asked for.
 */
#include "presentation/floating_ui/progress_bar_floating_ui.h"

#include "runtime/di/container.h"
#include "services/ads_service.h"
#include "ui/widgets/progress_view.h"

namespace presentation {

void ProgressBarFloatingUi::InjectMembers(di::Container& container) {
  _adsService = &container.Resolve<services::IAdsService>();
}

void ProgressBarFloatingUi::Subscribe(ecs::FloatingUiEntity& entity,
                                      engine::SubscriptionSet& unsubscribe) {
  FloatingUiView::Subscribe(entity, unsubscribe);
  ecs::GameEntity& owner = OwnerEntity();
  // For a thing that is already complete none of the handlers below are subscribed, so they can't
  // bring the panel up.
  if (owner.IsComplete()) return;
  using Self = ProgressBarFloatingUi;
  unsubscribe.Add(owner.SubscribeInteractableProgress(engine::Bind<&Self::OnProgress>(this), true));
  unsubscribe.Add(owner.SubscribeComplete(engine::Bind<&Self::OnComplete>(this), true));
  unsubscribe.Add(
      owner.SubscribeIgnoreInteracting(engine::Bind<&Self::OnIgnoreInteracting>(this), true));
  unsubscribe.Add(owner.SubscribeIgnoreInteractingRemoved(
      engine::Bind<&Self::OnIgnoreInteractingRemoved>(this), true));
}

void ProgressBarFloatingUi::OnProgress(ecs::GameEntity&, float value) {
  interactProgressView->SetProgress(value);
}

void ProgressBarFloatingUi::OnComplete(ecs::GameEntity&) {
  // Has to be asked before Hide, which clears the flag: only a panel that is still showed leads to
  // an ad.
  if (!IsShowed()) return;
  Hide();
  _adsService->ShowInterstitial(services::AdPlaces::FIX_ITEM_INTER);
}

}  // namespace presentation
