/*
 * Describes the tool needed at a thing, either one given weapon or whichever suits a target group.
 * The setters write the strategy together with its data, so the two agree.
 */
#pragma once

#include "config/target_group.h"
#include "foundation/global_id.h"

namespace world {

enum class EEquipWeaponStrategy : uint8_t { ByWeaponId = 0, ByTargetGroup = 1 };
ENUM_NAMES(EEquipWeaponStrategy, ByWeaponId, ByTargetGroup)

// Which tool a character takes in hand here.
class EquipWeaponValues {
 public:
  EEquipWeaponStrategy equipWeaponStrategy = EEquipWeaponStrategy::ByWeaponId;
  foundation::GlobalId weaponId;
  config::ETargetGroup targetGroup{};
  int weaponLevel = 0;  // weaker ones are of no use

  EquipWeaponValues() = default;
  explicit EquipWeaponValues(foundation::GlobalId weaponId) { SetWeaponId(weaponId); }

  // Leaves targetGroup and weaponLevel as they were, so readers must look at the strategy before
  // they use either.
  void SetWeaponId(foundation::GlobalId id) {
    equipWeaponStrategy = EEquipWeaponStrategy::ByWeaponId;
    weaponId = id;
  }
  // Without a level this resets an earlier one to 0.
  void SetTargetGroup(config::ETargetGroup group, int level = 0) {
    equipWeaponStrategy = EEquipWeaponStrategy::ByTargetGroup;
    targetGroup = group;
    weaponLevel = level;
  }
};

}  // namespace world
