/*
 * Answers the geometric and type questions that InteractableValues leaves open: whether a position
 * lies in the chosen trigger, and whether a character type may interact. The trigger type selects
 * the shape, and the settings of the other shape are ignored.
 */
#include "world/interaction/interactable_values.h"

#include <cmath>
#include <stdexcept>

#include "engine/transform.h"

namespace world {
namespace {

engine::Vector3 Center(const engine::Ref<engine::Transform>& point,
                       const engine::Transform& thing) {
  return point ? point->Position() : thing.Position();
}

}  // namespace

// The edge is outside: with a radius of 1.5, a distance of exactly 1.5 compares 2.25 < 2.25 and
// fails.
bool SphereTrigger::Contains(const engine::Transform& thing, engine::Vector3 position) const {
  return (position - Center(point, thing)).SqrMagnitude() < triggerRadius * triggerRadius;
}

bool BoxTrigger::Contains(const engine::Transform& thing, engine::Vector3 position) const {
  // The offset is turned into the thing's axes, so the bounds can be compared axis by axis. A
  // separate point moves the box but does not turn it.
  const engine::Vector3 offset =
      thing.DirectionToLocal(position - Center(point, thing)) - bounds.center;
  return std::abs(offset.x) <= bounds.extents.x && std::abs(offset.y) <= bounds.extents.y &&
         std::abs(offset.z) <= bounds.extents.z;
}

const engine::Ref<engine::Transform>& GetTriggerPoint(const InteractableValues& values) {
  switch (values.triggerType) {
    case ETriggerType::Sphere:
      return values.sphereTrigger.point;
    case ETriggerType::Box:
      return values.boxTrigger.point;
  }
  throw std::out_of_range("[InteractableValues] Unknown trigger type");
}

bool IsInTrigger(const InteractableValues& values, const engine::Transform& thing,
                 engine::Vector3 position) {
  switch (values.triggerType) {
    case ETriggerType::Sphere:
      return values.sphereTrigger.Contains(thing, position);
    case ETriggerType::Box:
      return values.boxTrigger.Contains(thing, position);
  }
  throw std::out_of_range("[InteractableValues] Unknown trigger type");
}

// An empty list without anyCharacter suits nobody.
bool IsSuitableCharacterType(const InteractableValues& values, config::ECharacterType type) {
  return values.anyCharacter || std::ranges::count(values.charactersMap, type) > 0;
}

}  // namespace world
