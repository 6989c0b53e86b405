/*
 * Turns the Complete flag of a factory entity into events and sounds: gaining it means that
 * production has ended, losing it that production has started.
 */
#include "presentation/factories/factory_ep.h"

namespace presentation {

void FactoryEp::OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  ABuildingEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.IsFactoryPresent(true);
}

void FactoryEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  ABuildingEp::OnSubscribe(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeComplete(engine::Bind<&FactoryEp::OnComplete>(this), true));
  unsubscribe.Add(
      entity.SubscribeCompleteRemoved(engine::Bind<&FactoryEp::OnCompleteRemoved>(this), true));
}

void FactoryEp::OnComplete(ecs::GameEntity&) {
  onCompleteProduce.Invoke();
  // The event goes out in either case; only the sound depends on IsConfigured().
  if (IsConfigured()) PlaySfx(completeSound);
}

void FactoryEp::OnCompleteRemoved(ecs::GameEntity&) {
  onStartProduce.Invoke();
  if (IsConfigured()) PlaySfx(startProduceSound);
}

}  // namespace presentation
