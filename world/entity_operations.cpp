/*
 * Reads and changes single entities through their components, without searching the context. The
 * questions check that optional components are there before they read them, so a missing one gives
 * false or an empty result. The house and action tests are built from small shared predicates, to
 * which each public one adds whether the entity is destroyed.
 */
#include "world/entity_operations.h"

#include "engine/navigation.h"
#include "engine/transform.h"
#include "runtime/core/entity_present.h"
#include "world/income_point_values.h"
#include "world/interaction/interactable_values.h"

namespace world {

using ecs::GameEntity;

// The entity must have both Position and Rotation, as neither is checked. Each listener is called
// right after its own value is written, so a position listener still sees the old rotation and
// look direction.
void SetPositionAndRotation(GameEntity& entity, engine::Vector3 position,
                            engine::Quaternion rotation) {
  entity.Position()->Value = position;
  if (auto listener = entity.GamePositionListener()) listener->Invoke(entity, position);
  entity.Rotation()->Value = rotation;
  if (auto listener = entity.GameRotationListener()) listener->Invoke(entity, rotation);
  if (auto look = entity.LookDirection()) look->Value = rotation * engine::Vector3::Forward();
}

void SetNavMeshEnabled(const GameEntity& entity, bool enabled) {
  if (entity.HasNavMeshAgent()) entity.NavMeshAgent()->Value->Enabled(enabled);
}

engine::Vector3 GetAimPosition(const GameEntity& entity) {
  const engine::Vector3 position = entity.Position()->Value;
  // The centre of the bounds counts as an offset from the position: (2, 0, 3) with a centre of (0,
  // 1, 0) gives (2, 1, 3).
  return entity.HasBounds() ? position + entity.Bounds()->Value.center : position;
}

engine::Ref<engine::Transform> GetIncomePoint(const GameEntity& entity) {
  // A set income point wins even if the reference in it is empty; the transform is used only when
  // the component is missing.
  if (entity.HasIncomePoint()) return entity.IncomePoint()->Value->incomePoint;
  if (entity.HasTransform()) return entity.Transform()->Value;
  return {};
}

void SetConstructionPartComplete(GameEntity& entity) {
  entity.IsComplete(true);
  entity.IsDead(true);
}

bool IsCharacter(const GameEntity& entity, config::ECharacterType type) {
  return entity.HasCharacterType() && entity.CharacterType()->Value == type;
}

bool IsInteractable(const GameEntity& entity) {
  return entity.HasInteractable() && !entity.IsIgnoreInteracting();
}

bool IsEntityNearInteractable(const GameEntity& interactable, const GameEntity& entity) {
  if (!interactable.HasInteractable() || !entity.HasPosition()) return false;
  const auto& point = GetTriggerPoint(*interactable.Interactable()->Value);
  // The limit applies to the squared distance, so it is about 0.32 units: 0.3 away gives 0.09 and
  // is near, 0.4 gives 0.16 and is not. Height counts too.
  return point && (point->Position() - entity.Position()->Value).SqrMagnitude() < 0.1f;
}

namespace {

bool IsPlaceOf(const GameEntity& entity) {
  return entity.HasIndex() && entity.HasOwner();
}
bool IsBreakage(const GameEntity& entity) {
  return entity.IsBreakagePlacePresent() && IsPlaceOf(entity);
}
bool IsGarbage(const GameEntity& entity) {
  return entity.IsCollectablePresent() && entity.HasCurrencyLoot() && entity.HasOwner();
}

}  // namespace

bool IsActionPlace(const GameEntity& entity) {
  return entity.IsActionPlacePresent() && IsPlaceOf(entity) && !entity.IsDestroyed();
}
bool IsHouseBreakagePlace(const GameEntity& entity) {
  return IsBreakage(entity) && !entity.IsDestroyed();
}
// Together with IsHouseBreakagePlace this splits the breakage places in two, so exactly one of
// them holds for each. The garbage pair below works the same way.
bool IsHouseBreakagePlaceDestroyed(const GameEntity& entity) {
  return IsBreakage(entity) && entity.IsDestroyed();
}
bool IsHouseGarbage(const GameEntity& entity) {
  return IsGarbage(entity) && !entity.IsDestroyed();
}
bool IsHouseGarbageDestroyed(const GameEntity& entity) {
  return IsGarbage(entity) && entity.IsDestroyed();
}

}  // namespace world
