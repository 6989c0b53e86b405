/*
 * Adds to the common character binding that the body is shown and hidden with the entity's
 * visibility, and switches the mark for a full wallet. Both scene objects may be unset, and are
 * then passed over.
 */
#include "presentation/characters/player_ep.h"

namespace presentation {

void PlayerEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  CharacterEp::OnSubscribe(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeVisible(engine::Bind<&PlayerEp::OnVisible>(this), true));
  unsubscribe.Add(
      entity.SubscribeVisibleRemoved(engine::Bind<&PlayerEp::OnVisibleRemoved>(this), false));
  // Where it looks is the entity's business.
  navMeshAgent.values->UpdateRotation(false);
}

void PlayerEp::ShowWalletFull(bool isFull) {
  if (stackFullView) stackFullView->SetActive(isFull);
}
void PlayerEp::OnVisible(ecs::GameEntity&) {
  if (visual) visual->SetActive(true);
}
void PlayerEp::OnVisibleRemoved(ecs::GameEntity&) {
  if (visual) visual->SetActive(false);
}

}  // namespace presentation
