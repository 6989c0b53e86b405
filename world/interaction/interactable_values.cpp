#include "world/interaction/interactable_values.h"

#include <stdexcept>

namespace world {

const engine::Ref<engine::Transform>& GetTriggerPoint(const InteractableValues& values) {
  switch (values.triggerType) {
    case ETriggerType::Sphere:
      return values.sphereTrigger.point;
    case ETriggerType::Box:
      return values.boxTrigger.point;
  }
  throw std::out_of_range("[InteractableValues] Unknown trigger type");
}

bool IsSuitableCharacterType(const InteractableValues& values, config::ECharacterType type) {
  return values.anyCharacter || std::ranges::count(values.charactersMap, type) > 0;
}

}  // namespace world
