#pragma once

#include <array>
#include <vector>

#include "config/target_group.h"
#include "config/weapon_strategy.h"
#include "foundation/global_id.h"
#include "runtime/core/uid.h"

namespace ecs {
class WeaponContext;
class WeaponEntity;
}  // namespace ecs

namespace combat {

class IWeaponStrategy;

// What characters own, and how each weapon works.
class IWeaponService {
 public:
  virtual ~IWeaponService() = default;
  // Null when the owner has none such.
  virtual ecs::WeaponEntity* GetWeapon(core::Uid ownerUid, foundation::GlobalId weaponId) = 0;
  // One that never attacks, and an error in the log, for an unknown strategy.
  virtual IWeaponStrategy& GetStrategy(config::EWeaponStrategy strategy) = 0;
  // Whether any weapon of the owner does damage to that group.
  virtual bool HasRequiredWeapon(core::Uid ownerUid, config::ETargetGroup targetGroup,
                                 int requiredLevel) = 0;
};

class WeaponService final : public IWeaponService {
 public:
  WeaponService(ecs::WeaponContext& weapons, std::vector<IWeaponStrategy*> strategies);

  ecs::WeaponEntity* GetWeapon(core::Uid ownerUid, foundation::GlobalId weaponId) override;
  IWeaponStrategy& GetStrategy(config::EWeaponStrategy strategy) override;
  bool HasRequiredWeapon(core::Uid ownerUid, config::ETargetGroup targetGroup,
                         int requiredLevel) override;

 private:
  ecs::WeaponContext& _weapons;
  std::array<IWeaponStrategy*, 8> _strategies{};
};

}  // namespace combat
