/*
 * Raises the show and hide events of an attack effect after their delays.
 */
#include "presentation/weapons/weapon_model_view.h"

#include <algorithm>

#include "engine/timers.h"

namespace presentation {

void WeaponModelView::InvokeAttackVfx(float showDelay, float hideDelay) {
  InvokeAfter(showDelay, &WeaponModelView::showAttackVfx);
  // With delays of 0.5 and 0.2 seconds, hiding waits for 0.5 as well.
  InvokeAfter(std::max(showDelay, hideDelay), &WeaponModelView::hideAttackVfx);
}

void WeaponModelView::InvokeAfter(float seconds, engine::TemplateEvent<> WeaponModelView::*event) {
  if (!(seconds > 0)) return (this->*event).Invoke();
  // The view may be destroyed before the time is up, so it is checked again then.
  const auto invoke = [self = engine::Ref(*this), event] {
    if (self) ((*self).*event).Invoke();
  };
  (void)engine::After(seconds, invoke, engine::TimeBase::Real);
}

}  // namespace presentation
