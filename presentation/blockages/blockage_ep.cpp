/*
 * Marks the entity as an obstacle before anything subscribes to it, then turns its completion into
 * the template's events.
 */
#include "presentation/blockages/blockage_ep.h"

namespace presentation {

void BlockageEp::OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.TryAddPrimaryGlobalId(blockageId);
  entity.IsBlockagePresent(true);
}

void BlockageEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeComplete(engine::Bind<&BlockageEp::OnCompleted>(this), true));
  // An obstacle that is complete by now gets no onLocked.
  if (!entity.IsComplete()) onLocked.Invoke();
}

}  // namespace presentation
