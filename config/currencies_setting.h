// How the pace of paying grows while a character stands in a pay zone.
#pragma once

#include <cstdint>

#include "engine/curve.h"

namespace config {

struct CurrenciesSetting {
  engine::Curve dropAmountCurve;  // over 0..1
  float dropGrowPeriodS = 1;

  // Units to move in one step after paying for so long.
  int32_t EvaluateDropSize(float elapsedS) const;

  template <class V>
  void Fields(V& v) {
    v("dropAmountCurve", dropAmountCurve);
    v("dropGrowPeriodS", dropGrowPeriodS);
  }
};

}  // namespace config
