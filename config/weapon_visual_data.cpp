/*
 * Picks a combo attack by weight, without a draw when there is only one.
 */
#include "config/weapon_visual_data.h"

#include "foundation/weighted_choice.h"

namespace config {

int32_t WeaponVisualData::GetRandomComboIndex() const {
  return comboAttacks.size() == 1 ? 0 : foundation::GetRandomIndexByWeight(comboAttacks);
}

}  // namespace config
