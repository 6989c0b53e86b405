#include "presentation/characters/character_ep.h"

#include "engine/animator.h"
#include "engine/time.h"
#include "engine/timers.h"
#include "engine/transform.h"
#include "world/vfx_container_view.h"

namespace presentation {

void CharacterEp::OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  _entrance = Transform().Position();
  // Else it would take the ground as it is in a new game, with all the junk on it.
  navMeshAgent.values->Enabled(false);
  AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.IsCharacterPresent(true);
  if (animator) entity.AddAnimator(animator);
  if (limbs) entity.AddLimbs(limbs);
  if (auto* container = Owner().GetComponent<world::VfxContainerView>()) {
    entity.ReplaceVfxContainer(*container);
  }
  // A saved character stays what it was.
  entity.TryAddCharacterType(CharacterType());
}

void CharacterEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeVelocity(engine::Bind<&CharacterEp::OnVelocity>(this), true));
  _waitNavigationTimeoutTimeS = engine::Time::Now() + 5;
  _waitNavigationAvailable = engine::EveryUpdate([this] { CheckNavigationAvailable(); });
  unsubscribe.Add(_waitNavigationAvailable);
}

void CharacterEp::CheckNavigationAvailable() {
  const uint32_t mask =
      engine::NavMesh::MaskOf(engine::NavMesh::AreaFromName(NavigationAreaName()));
  // What lies there may be gone in a moment.
  if (engine::NavMesh::IsUpdating(mask)) return;
  // The level may have changed since the character was saved there, or the file been damaged.
  constexpr float AnyDistance = 100;
  engine::Vector3 ground;
  if (!engine::NavMesh::SamplePosition(Transform().Position(), AnyDistance, mask, ground)) {
    if (engine::Time::Now() < _waitNavigationTimeoutTimeS) return;
    ground = _entrance;
  }
  Transform().Position(ground);
  navMeshAgent.values->Enabled(true);
  _waitNavigationAvailable.Dispose();
}

void CharacterEp::OnPosition(ecs::GameEntity& entity, const engine::Vector3& value) {
  if (navMeshAgent.values->Enabled()) {
    navMeshAgent.values->Warp(value);
  } else {
    AObjectEp::OnPosition(entity, value);
  }
}

void CharacterEp::OnVelocity(ecs::GameEntity&, const engine::Vector3& value) {
  navMeshAgent.values->Velocity(value);
}

}  // namespace presentation
