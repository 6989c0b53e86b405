/*
 * Keeps a scene object and its entity in the same place for as long as they are bound. The entity
 * leads: its position and rotation are written to the object, and the other way just once, at the
 * start.
 */
#include "presentation/presenters/object_ep.h"

#include "engine/transform.h"

namespace presentation {

void AObjectEp::OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  EntityPresent::OnBeforeSubscribe(entity, unsubscribe);
  entity.AddLinkable(this);
  entity.AddTransform(Transform());
  // Filled in before the subscriptions below, so that these find a value. An entity that has a
  // position already keeps it.
  if (!entity.HasPosition()) entity.ReplacePosition(Transform().Position());
  if (!entity.HasRotation()) entity.ReplaceRotation(Transform().Rotation());
  unsubscribe.Add(entity.SubscribePosition(engine::Bind<&AObjectEp::OnPosition>(this), true));
  unsubscribe.Add(entity.SubscribeRotation(engine::Bind<&AObjectEp::OnRotation>(this), true));
}

void AObjectEp::OnUnsubscribe() {
  // Whoever took one away has caused this.
  Entity()->TryRemoveLinkable();
  // The Try forms matter, as the component may be gone already when this runs.
  Entity()->TryRemoveTransform();
  EntityPresent::OnUnsubscribe();
}

void AObjectEp::OnPosition(ecs::GameEntity&, const engine::Vector3& value) {
  Transform().Position(value);
}
void AObjectEp::OnRotation(ecs::GameEntity&, const engine::Quaternion& value) {
  Transform().Rotation(value);
}

void AModelGameEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeModelView(engine::Bind<&AModelGameEp::OnModelView>(this), true));
  unsubscribe.Add(entity.SubscribeModelViewRemoved(
      engine::Bind<&AModelGameEp::OnModelViewRemoved>(this), false));
}

void AModelGameEp::OnModelView(ecs::GameEntity&, const engine::Ref<AModelView>& value) {
  value->AttachTo(Transform());
}

}  // namespace presentation
