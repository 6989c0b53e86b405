/*
 * Carries junk from its death to the end of its presenter. Death makes the entity complete, and
 * completion makes it ignore interaction, unlinks it and destroys the presenter. The two kinds
 * differ in what they put on the entity beforehand: each adds its id and a flag of its own, and
 * the outside one can add bounds.
 */
#include "presentation/garbage/garbage_ep.h"

#include "presentation/interaction/interactable_cv.h"

namespace presentation {

void AGarbageEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeComplete(engine::Bind<&AGarbageEp::OnComplete>(this), true));
  // A call through a member pointer is virtual, so an override of OnDead is reached from here too.
  unsubscribe.Add(entity.SubscribeDead(engine::Bind<&AGarbageEp::OnDead>(this), true));
}

void AGarbageEp::OnComplete(ecs::GameEntity& entity) {
  entity.IsIgnoreInteracting(true);
  Unlink();
  engine::Destroy(*this);
}

GarbageEp::GarbageEp() {
  interactable.values = std::make_shared<world::InteractableValues>();
  ViewOf(*interactable.values);
  equipWeapon.values = std::make_shared<world::EquipWeaponValues>();
}

void GarbageEp::OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AGarbageEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.AddGlobalId(id);
  entity.IsGarbagePresent(true);
}

void OutsideGarbageEp::OnBeforeSubscribe(ecs::GameEntity& entity,
                                         engine::SubscriptionSet& unsubscribe) {
  AGarbageEp::OnBeforeSubscribe(entity, unsubscribe);
  if (navMeshPlayerModifiersVolume.enabled) {
    const engine::NavMeshModifierVolume& volume = *navMeshPlayerModifiersVolume.values;
    // The bounds take half sizes: a volume of 4 by 2 by 6 reaches 2, 1 and 3 from its centre.
    entity.AddBounds({volume.center, volume.size / 2});
  }
  entity.AddGlobalId(id);
  entity.IsOutsideGarbagePresent(true);
}

void OutsideGarbageEp::OnDead(ecs::GameEntity& entity) {
  AGarbageEp::OnDead(entity);
  onDead.Invoke();
}

}  // namespace presentation
