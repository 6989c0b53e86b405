/*
 * Drops the goods of a thing while somebody is busy with it, in one of two ways set by dropType.
 * The processor drops everything at once on an interaction; the system listens to changes of
 * progress and drops single units as their share of the work is done. Both paths hand the goods to
 * the currency drop service, and each ignores things of the other type.
 */
#include "world/interaction/drop_item_on_interacted.h"

#include <algorithm>

#include "economy/currency_drop_service.h"
#include "engine/transform.h"
#include "runtime/di/binding.h"

namespace world {

using ecs::GameEntity;

std::optional<engine::Vector3> DropItemOnInteractedValues::GetDropPointByProgress(
    float progress) const {
  if (points.empty()) return std::nullopt;
  const int count = static_cast<int>(points.size());
  // With 4 points, progress 0.5 gives index 2. Progress 1 gives 4, one past the end, which the min
  // below brings back to 3.
  const int reached = static_cast<int>(static_cast<float>(count) * engine::Clamp01(progress));
  return points[static_cast<size_t>(std::min(reached, count - 1))]->Position();
}

void DropItemOnInteractingProcessor::OnInteracting(GameEntity& interactable, GameEntity&) {
  const DropItemOnInteractedValues& values = *interactable.DropItemOnInteracted()->Value;
  if (values.dropType != EDropItemOnInteractedType::ByInteract) return;
  const engine::Transform& place = values.point ? *values.point : *interactable.Transform()->Value;
  if (values.dropObjects > 0) {
    _currencyDropService.DropOnGround(values.currencies, place.Position(), values.dropObjects);
  } else {
    _currencyDropService.DropOnGround(values.currencies, place.Position());
  }
}

void DropItemByProgressSystem::OnReplaced(GameEntity& entity, const std::optional<float>& last,
                                          const std::optional<float>& next) {
  // Both values are needed to tell which part of the work was just done, so a change with either
  // side absent drops nothing.
  if (!last || !next || !entity.HasDropItemOnInteracted()) return;
  const auto values = entity.DropItemOnInteracted()->Value;
  if (values->dropType != EDropItemOnInteractedType::ByProgress) return;
  auto place = values->GetDropPointByProgress(*next);
  // No points were set, so the goods fall at the thing itself, if it has a place.
  if (!place) {
    if (!entity.HasTransform()) return;
    place = entity.Transform()->Value->Position();
  }
  for (const auto& [id, value] : values->currencies) {
    for (int64_t i = 1; i <= value; ++i) {
      // Unit i is due at i/value of the work. With 4 units the marks are 0.25, 0.5, 0.75 and 1, so
      // a step from 0.2 to 0.6 drops two of them.
      const float due = 1 / static_cast<float>(value) * static_cast<float>(i);
      // Open below and closed above: a mark hit exactly falls in this step and not again in the
      // next. Progress that goes back drops nothing.
      if (*last < due && due <= *next) _currencyDropService.DropOnGround({id, 1}, *place, 1);
    }
  }
}

BOUND_AS(DropItemOnInteractingProcessor, IInteractingProcessor)
BOUND_AS(DropItemByProgressSystem, ecs::ISystem)

}  // namespace world
