/*
 * Turns health into the shares and texts that template events take, and drops the listeners of
 * these events on Dispose.
 */
#include "presentation/characters/health_view_behavior.h"

#include <cmath>

#include "engine/text.h"

namespace presentation {
namespace {

std::string RoundedUp(float value) {
  return engine::ToText(engine::ToInt64(std::ceil(value)));
}

}  // namespace

void DamageViewBehavior::Dispose() {
  onDamage.RemoveAllListeners();
  onDamageIgnored.RemoveAllListeners();
}

void HealthViewBehavior::OnHealth(float health, float healthMax) {
  // A maximum of 0 gives 0 rather than a division by it, and health above the maximum counts as
  // full. 30 of 120 sends 0.25, and 0.75 as the inverse.
  const float normalized = healthMax > 0 ? engine::Clamp01(health / healthMax) : 0;
  onHealthNormalized.Invoke(normalized);
  onHealthInvertedNormalized.Invoke(1 - normalized);
  onHealth.Invoke(RoundedUp(health));
  onHealthMax.Invoke(RoundedUp(healthMax));
}

void HealthViewBehavior::Dispose() {
  onHealthNormalized.RemoveAllListeners();
  onHealthInvertedNormalized.RemoveAllListeners();
  onHealth.RemoveAllListeners();
  onHealthMax.RemoveAllListeners();
}

}  // namespace presentation
