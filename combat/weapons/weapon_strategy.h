#pragma once

#include <vector>

#include "combat/aims/target_info.h"
#include "config/weapon_strategy.h"

namespace ecs {
class AttributeEntity;
class WeaponEntity;
}  // namespace ecs

namespace combat {

// What a kind of weapon can target, and what its hits do. One object serves all weapons of its
// kind: what belongs to one weapon stands on that weapon's entity.
class IWeaponStrategy {
 public:
  virtual ~IWeaponStrategy() = default;
  virtual config::EWeaponStrategy Strategy() const = 0;
  // Appends what the weapon reaches now.
  virtual void FindTargets(ecs::GameEntity& attacker, ecs::WeaponEntity& weapon,
                           std::vector<TargetInfo>& targetInfos) = 0;
  // An attack is a row of cycles, one for each hit. Either may be refused.
  virtual bool TryBeginAttack(ecs::GameEntity& /*attacker*/, ecs::WeaponEntity& /*weapon*/) {
    return true;
  }
  virtual bool TryBeginAttackCycle(ecs::GameEntity& /*attacker*/,
                                   ecs::AttributeEntity& /*attributes*/,
                                   ecs::WeaponEntity& /*weapon*/) {
    return true;
  }
  virtual void BeginAttackCycle(ecs::GameEntity& /*attacker*/, ecs::AttributeEntity& /*attributes*/,
                                ecs::WeaponEntity& /*weapon*/) {}
  // In every frame of a cycle.
  virtual void ExecuteAttackCycle(ecs::GameEntity& /*attacker*/, ecs::WeaponEntity& /*weapon*/) {}
  virtual void EndAttackCycle(ecs::GameEntity& /*attacker*/, ecs::WeaponEntity& /*weapon*/) {}
  virtual void EndAttack(ecs::GameEntity& /*attacker*/, ecs::WeaponEntity& /*weapon*/) {}
};

// In place of a missing one: never attacks.
class StubWeaponStrategy final : public IWeaponStrategy {
 public:
  static StubWeaponStrategy& Instance();

  config::EWeaponStrategy Strategy() const override { return config::EWeaponStrategy::None; }
  void FindTargets(ecs::GameEntity&, ecs::WeaponEntity&, std::vector<TargetInfo>&) override {}
  bool TryBeginAttack(ecs::GameEntity&, ecs::WeaponEntity&) override { return false; }
  bool TryBeginAttackCycle(ecs::GameEntity&, ecs::AttributeEntity&, ecs::WeaponEntity&) override {
    return false;
  }
};

}  // namespace combat
