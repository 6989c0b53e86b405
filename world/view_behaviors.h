// What the rules tell the looks of a thing. Presenters have them:
// GetBehavior<IHealthViewBehavior>().
#pragma once

#include "engine/math.h"
#include "runtime/core/entity_present.h"

namespace world {

// A character that turns to what it works on.
class IFocusOnTargetIKViewBehavior : public core::IViewBehavior {
 public:
  // To add to the target's position.
  virtual engine::Vector3 LookHeight() const = 0;
  virtual void FocusOn(engine::Vector3 worldPoint) = 0;
  virtual void DeFocus() = 0;
};

class IDamageViewBehavior : public core::IViewBehavior {
 public:
  virtual void OnDamage(float damage) = 0;
  virtual void OnDamageIgnored() = 0;
};

class IHealthViewBehavior : public core::IViewBehavior {
 public:
  virtual void OnHealth(float health, float healthMax) = 0;
};

}  // namespace world
