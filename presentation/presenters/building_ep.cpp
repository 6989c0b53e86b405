/*
 * Turns changes of a building's entity into the events its template listens to. The base class
 * binds place and rotation first; this adds the id, then the bought state and production.
 */
#include "presentation/presenters/building_ep.h"

namespace presentation {

void ABuildingEp::OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.TryAddPrimaryGlobalId(id);
}

void ABuildingEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  SubscribeBought(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeProducing(engine::Bind<&ABuildingEp::OnProducing>(this), true));
  unsubscribe.Add(entity.SubscribeProducingRemoved(
      engine::Bind<&ABuildingEp::OnProducingRemoved>(this), false));
}

// The only place where the bought state is observed. An override that doesn't call this one has to
// subscribe both directions itself.
void ABuildingEp::SubscribeBought(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  unsubscribe.Add(entity.SubscribeLocked(engine::Bind<&ABuildingEp::OnLocked>(this), true));
  unsubscribe.Add(
      entity.SubscribeLockedRemoved(engine::Bind<&ABuildingEp::OnUnlocked>(this), true));
}

void ABuildingEp::OnUnlocked(ecs::GameEntity&) {
  onUnlocked.Invoke();
  // The event is raised in either case; just the sound waits for IsConfigured.
  if (IsConfigured()) PlaySfx(unlockedSound);
}

}  // namespace presentation
