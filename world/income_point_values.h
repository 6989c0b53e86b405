#pragma once

#include "engine/ref.h"

namespace engine {
class Transform;
}

namespace world {

// Where currency that comes to this entity's wallet flies.
class IncomePointValues {
 public:
  engine::Ref<engine::Transform> incomePoint;
};

}  // namespace world
