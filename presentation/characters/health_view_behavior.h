// Pass on to a template what happens to the thing's health.
#pragma once

#include <string>

#include "engine/events.h"
#include "runtime/di/services.h"
#include "world/view_behaviors.h"

namespace presentation {

class DamageViewBehavior : public world::IDamageViewBehavior, public di::IDisposable {
 public:
  engine::TemplateEvent<float> onDamage;
  engine::TemplateEvent<> onDamageIgnored;

  void Initialize(engine::SceneObject&) override {}
  void OnDamage(float damage) override { onDamage.Invoke(damage); }
  void OnDamageIgnored() override { onDamageIgnored.Invoke(); }
  void Dispose() override;
};

class HealthViewBehavior : public world::IHealthViewBehavior, public di::IDisposable {
 public:
  engine::TemplateEvent<float> onHealthNormalized, onHealthInvertedNormalized;
  // Rounded up: who lives has at least 1.
  engine::TemplateEvent<std::string> onHealth, onHealthMax;

  void Initialize(engine::SceneObject&) override {}
  void OnHealth(float health, float healthMax) override;
  void Dispose() override;
};

}  // namespace presentation
