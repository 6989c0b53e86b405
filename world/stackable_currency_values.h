#pragma once

#include "engine/ref.h"

namespace economy {
class AStackableCurrencyView;
}

namespace world {

// The pile that shows what this entity holds.
class StackableCurrencyValues {
 public:
  engine::Ref<economy::AStackableCurrencyView> view;
  // Nobody can take from a stock whose owner is locked.
  bool ignoreInteractingIfParentLocked = false;
};

}  // namespace world
