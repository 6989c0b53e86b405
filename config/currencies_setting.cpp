#include "config/currencies_setting.h"

#include <cmath>

#include "engine/math.h"

namespace config {

int32_t CurrenciesSetting::EvaluateDropSize(float elapsedS) const {
  // Without a period the pace is at its height at once.
  const float progress = dropGrowPeriodS > 0 ? std::min(elapsedS / dropGrowPeriodS, 1.0f) : 1.0f;
  return engine::ToInt32(std::nearbyint(dropAmountCurve.Evaluate(progress)));
}

}  // namespace config
