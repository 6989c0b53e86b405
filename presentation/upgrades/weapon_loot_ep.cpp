/*
 * Marks the entity as weapon loot during the preparation for subscribing, then turns the setting
 * and removal of its Complete flag into the take and drop events, each with its sound.
 */
#include "presentation/upgrades/weapon_loot_ep.h"

namespace presentation {

void WeaponLootEp::OnBeforeSubscribe(ecs::GameEntity& entity,
                                     engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.TryAddPrimaryGlobalId(weaponLootId);
  entity.IsWeaponLootPresent(true);
}

void WeaponLootEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeComplete(engine::Bind<&WeaponLootEp::OnComplete>(this), true));
  unsubscribe.Add(
      entity.SubscribeCompleteRemoved(engine::Bind<&WeaponLootEp::OnCompleteRemoved>(this), true));
}

void WeaponLootEp::OnComplete(ecs::GameEntity&) {
  // The event is raised whether or not the presenter is configured; only the sound depends on
  // that.
  onTake.Invoke();
  if (IsConfigured()) PlaySfx(takeSound);
}

void WeaponLootEp::OnCompleteRemoved(ecs::GameEntity&) {
  onDrop.Invoke();
  if (IsConfigured()) PlaySfx(dropSound);
}

}  // namespace presentation
