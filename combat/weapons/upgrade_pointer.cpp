/*
 * Answers hits that were ignored with a marker at the place where the striking weapon can be
 * upgraded. Execute goes from each damage to its weapon, then to the building that offers the
 * weapon's next level, and passes over buildings that are closed or too dear. PointAt keeps the
 * shown markers in _signs, so that a further hit prolongs a sign instead of adding a second one.
 */
#include "combat/weapons/upgrade_pointer.h"

#include <algorithm>

#include "combat/weapons/weapon_upgrade_service.h"
#include "economy/currency_service.h"
#include "engine/timers.h"
#include "engine/transform.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/di/binding.h"
#include "world/entity_queries.h"
#include "world/markers.h"

namespace combat {

void PointAtUpgradeSystem::Execute(const ecs::Entities<ecs::DamageEntity>& damages) {
  for (const ecs::DamageEntity& damage : damages) {
    // A weapon at level 2 asks for the building that offers level 3. Without a weapon or such a
    // building the damage is passed over.
    const ecs::WeaponEntity* weapon = GetEntityWithUid(_weapons, damage.Weapon()->Uid);
    const ecs::GameEntity* building =
        weapon ? _upgrades.GetUpgradeBuilding(weapon->WeaponId()->Value, weapon->Level()->Value + 1)
               : nullptr;
    if (!building || !IsOpen(*building) || !CanPay(*building)) continue;
    const ecs::GameEntity& place = world::GetStandingPlace(_game, *building);
    if (place.HasTransform()) PointAt(*place.Transform()->Value);
  }
}

void PointAtUpgradeSystem::PointAt(engine::Transform& place) {
  constexpr float Seconds = 4;  // after the last hit
  // Must come before the search, which dereferences the marker of every sign without a check.
  std::erase_if(_signs, [](const Sign& sign) { return !sign.marker; });
  auto sign = std::ranges::find_if(_signs, [&](const Sign& shown) {
    return shown.marker.Get()->TargetTransform()->Value.Get() == &place;
  });
  if (sign == _signs.end()) {
    // Such a marker isn't in _signs, so it gets no timer here and stays under the control of
    // whoever made it.
    if (IsPointedAt(place)) return;  // by a mission
    ecs::MarkerEntity& marker = world::CreateIndicator(_markers, place, core::Uid::Empty,
                                                       presentation::EMarkerType::ToolUpgrade);
    sign = _signs.insert(_signs.end(), {ecs::EntityRef(marker), {}});
  }
  // The old timer goes before a new one starts. With hits at 0 and 3 seconds the sign ends at 7,
  // not at 4.
  sign->end.Dispose();
  // The timer keeps a reference and not a pointer, as the marker may be gone before the time is
  // up.
  sign->end = engine::After(Seconds, [marker = sign->marker] {
    if (ecs::MarkerEntity* shown = marker.Get()) shown->IsDestroyed(true);
  });
}

// Bought, or for sale.
bool PointAtUpgradeSystem::IsOpen(const ecs::GameEntity& building) const {
  if (!building.IsLocked()) return true;
  // A locked building counts only while it has a currency drop and that drop is active.
  const ecs::GameEntity* zone = world::FindOwnerCurrencyDrop(_game, building);
  return zone && zone->IsCurrencyDropActive();
}

bool PointAtUpgradeSystem::CanPay(const ecs::GameEntity& building) const {
  WeaponUpgradeInfo info;
  _upgrades.HasUpgrade(building, info);
  // A price on the building itself goes before the one in the upgrade's info.
  const auto& price = building.HasPrice() ? building.Price()->Value : info.Upgrade.price;
  // What was paid in already counts: of a price of 100 with 30 paid, the player needs 70 more.
  // Each currency must suffice by itself, and an empty price passes.
  return std::ranges::all_of(price, [&](const config::CurrencyAmount& amount) {
    const int64_t paid = _currencyService.Get(building, amount.id);
    return _currencyService.PlayerGet(amount.id) + paid >= amount.value;
  });
}

bool PointAtUpgradeSystem::IsPointedAt(const engine::Transform& place) const {
  return std::ranges::any_of(_markers.GetGroup(ecs::MarkerMatcher::TargetTransform()).GetEntities(),
                             [&](const ecs::MarkerEntity& marker) {
                               return !marker.IsDestroyed() &&
                                      marker.TargetTransform()->Value.Get() == &place;
                             });
}

BOUND_AS(PointAtUpgradeSystem, ecs::ISystem)

}  // namespace combat
