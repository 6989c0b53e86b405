/*
 * Presents a thing that can be repaired, with Complete on its entity as the sign that it is whole.
 * The constructor prepares the component values, binding marks the entity, and later changes of
 * Complete go out as template events.
 */
#include "presentation/repairables/repairable_ep.h"

#include "media/audio/audio_data.h"

namespace presentation {

RepairableEp::RepairableEp() {
  floatingUi.values = std::make_shared<FloatingUiValues>();
  interactable.values = std::make_shared<world::InteractableValues>();
  // Set before ViewOf gets the same values.
  interactable.values->interactType = world::EInteractType::Timeout;
  ViewOf(*interactable.values);
}

void RepairableEp::OnBeforeSubscribe(ecs::GameEntity& entity,
                                     engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
  // The entity goes by the id of the object it repairs; the presenter has no other id.
  entity.TryAddPrimaryGlobalId(repairsObjectId);
  entity.IsRepairablePresent(true);
}

void RepairableEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeComplete(engine::Bind<&RepairableEp::OnRestored>(this), true));
  unsubscribe.Add(
      entity.SubscribeCompleteRemoved(engine::Bind<&RepairableEp::OnBroken>(this), true));
}

void RepairableEp::OnRestored(ecs::GameEntity&) {
  onRestored.Invoke();
  if (IsConfigured()) PlaySfx(restoredSound.Get());
}

}  // namespace presentation
