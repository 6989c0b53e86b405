/*
 * Binds constructions and their parts to entities and tells templates about completion. Before
 * subscribing, each kind of part marks its entity as dirty or finish, and the construction gives
 * its entity an id. On subscribing, the construction brings its visuals and events in line with
 * the entity's present state. What is completed later comes through OnCompleted for a part and
 * OnComplete for the whole.
 */
#include "presentation/constructions/construction_ep.h"

#include "media/audio/audio_data.h"

namespace presentation {

void AConstructionPartEp::OnSubscribe(ecs::GameEntity& entity,
                                      engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  // Cleared at each binding, so that the part can report again for the entity it is bound to now.
  _isShownComplete = false;
  unsubscribe.Add(
      entity.SubscribeComplete(engine::Bind<&AConstructionPartEp::OnCompleted>(this), true));
}

void AConstructionPartEp::OnCompleted(ecs::GameEntity&) {
  // What was complete before binding is told once more in the same frame.
  if (std::exchange(_isShownComplete, true)) return;
  // While the part is still being bound, only the event for earlier completion is sent, and no
  // sound is played.
  if (!IsConfigured()) return onCompleted.Invoke();
  onComplete.Invoke();
  PlaySfx(completeSound.Get());
}

void DirtyConstructionPartEp::OnBeforeSubscribe(ecs::GameEntity& entity,
                                                engine::SubscriptionSet& unsubscribe) {
  AConstructionPartEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.IsDirtyConstructionPartPresent(true);
}

void FinishConstructionPartEp::OnBeforeSubscribe(ecs::GameEntity& entity,
                                                 engine::SubscriptionSet& unsubscribe) {
  AConstructionPartEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.IsFinishConstructionPartPresent(true);
}

void ConstructionEp::OnBeforeSubscribe(ecs::GameEntity& entity,
                                       engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.TryAddPrimaryGlobalId(constructionId);
  entity.IsConstructionPresent(true);
}

void ConstructionEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  const bool complete = entity.IsComplete();
  for (const auto& part : finishConstructionParts) {
    if (part->visual) part->visual->SetActive(complete);
  }
  (complete ? onFinished : onUnfinished).Invoke();
  // Dirt that was cleaned before this binding is destroyed together with its scene objects, not
  // just hidden.
  if (!entity.IsClean()) return;
  for (const auto& part : dirtyConstructionParts) {
    if (part) engine::Destroy(part->Owner());
  }
}

void ConstructionEp::OnComplete() {
  onFinished.Invoke();
  for (const auto& part : finishConstructionParts) {
    if (part) part->OnComplete();
  }
}

}  // namespace presentation
