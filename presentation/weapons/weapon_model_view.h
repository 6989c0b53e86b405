#pragma once

#include "combat/weapons/weapon_model_view.h"
#include "engine/events.h"
#include "engine/scene_object.h"

namespace presentation {

// The templates of tools say what happens at each event.
class WeaponModelView final : public engine::Component, public combat::IWeaponModelView {
 public:
  engine::TemplateEvent<> onShow, onHide;
  engine::TemplateEvent<> showAttackVfx, hideAttackVfx;

  foundation::GlobalId WeaponId() const override { return _weaponId; }
  void WeaponId(foundation::GlobalId value) override { _weaponId = value; }
  void Show() override { onShow.Invoke(); }
  void Hide() override { onHide.Invoke(); }
  // Calls may overlap. An effect is never hidden before it was shown.
  void InvokeAttackVfx(float showDelay, float hideDelay) override;

 private:
  void InvokeAfter(float seconds, engine::TemplateEvent<> WeaponModelView::*event);

  foundation::GlobalId _weaponId;
};

}  // namespace presentation
