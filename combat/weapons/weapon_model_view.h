#pragma once

#include <functional>

#include "config/weapon_visual_data.h"
#include "foundation/global_id.h"

namespace ecs {
class GameContext;
class WeaponEntity;
}  // namespace ecs

namespace combat {

// A weapon's model on a character's limb.
class IWeaponModelView {
 public:
  virtual ~IWeaponModelView() = default;
  // Empty once it is being put away.
  virtual foundation::GlobalId WeaponId() const = 0;
  virtual void WeaponId(foundation::GlobalId value) = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  // Both delays count from the call, in seconds of real time.
  virtual void InvokeAttackVfx(float showDelay, float hideDelay) = 0;
};

// The models of that weapon in its owner's hands.
void ForEachModel(
    const ecs::WeaponEntity& weapon, ecs::GameContext& game,
    const std::function<void(const config::WeaponModelVo&, IWeaponModelView&)>& action);

}  // namespace combat
