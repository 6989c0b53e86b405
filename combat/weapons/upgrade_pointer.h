/*
 * Declares a system that wakes when a damage gets the Ignored mark and leads the player to an
 * upgrade. Execute filters with IsOpen and CanPay, then PointAt shows or prolongs a sign, asking
 * IsPointedAt first so that no place is marked twice. The signs outlive a single Execute, which is
 * how later hits find them again.
 */
#pragma once

#include <vector>

#include "engine/events.h"
#include "runtime/contexts/damage_context.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/ecs/entity_ref.h"
#include "runtime/ecs/reactive_system.h"

namespace economy {
class ICurrencyService;
}
namespace ecs {
class GameContext;
class GameEntity;
class WeaponContext;
}  // namespace ecs

namespace combat {

class IWeaponUpgradeService;

// Whose tool is too weak is shown for a while where it is made better, if he can pay for that.
class PointAtUpgradeSystem final : public ecs::ReactiveSystem<ecs::DamageEntity> {
 public:
  PointAtUpgradeSystem(ecs::DamageContext& damages, ecs::GameContext& game,
                       ecs::WeaponContext& weapons, ecs::MarkerContext& markers,
                       IWeaponUpgradeService& upgrades, economy::ICurrencyService& currencyService)
      : ReactiveSystem(damages, {ecs::DamageMatcher::Ignored().Added()}),
        _game(game),
        _weapons(weapons),
        _markers(markers),
        _upgrades(upgrades),
        _currencyService(currencyService) {}

 private:
  void Execute(const ecs::Entities<ecs::DamageEntity>& damages) override;
  bool IsOpen(const ecs::GameEntity& building) const;
  bool CanPay(const ecs::GameEntity& building) const;
  void PointAt(engine::Transform& place);
  bool IsPointedAt(const engine::Transform& place) const;

  ecs::GameContext& _game;
  ecs::WeaponContext& _weapons;
  ecs::MarkerContext& _markers;
  IWeaponUpgradeService& _upgrades;
  economy::ICurrencyService& _currencyService;
  // Ties a marker to the timer that ends it. The marker can vanish on its own, so the reference
  // has to be checked before use; PointAt drops signs whose marker is gone.
  struct Sign {
    ecs::EntityRef<ecs::MarkerEntity> marker;
    // Disposed and set anew with every further hit on the same place.
    engine::Subscription end;
  };
  std::vector<Sign> _signs;  // one for each building
};

}  // namespace combat
