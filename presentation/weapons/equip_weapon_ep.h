// Where a tool comes into the hand of whoever steps here.
#pragma once

#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/interaction/equip_weapon_values.h"

namespace presentation {

class EquipWeaponEp final : public AObjectEp {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::EquipWeaponComponent> equipWeapon{*this};

  // With the default values, for the template to change.
  EquipWeaponEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
    equipWeapon.values = std::make_shared<world::EquipWeaponValues>();
  }
};

}  // namespace presentation
