/*
 * Picks the candidates that lie in an area placed before the aiming entity and records where in it
 * each one is. The shared filter works out the centre and passes each offset to the shape's own
 * measure, which either rejects the target or fills in its record. The two sector shapes share one
 * measure and differ only in how distance and angle become progress through the area.
 */
#include "combat/aims/aims.h"

#include "config/weapons_base.h"
#include "engine/json.h"
#include "engine/transform.h"
#include "foundation/vectors.h"
#include "runtime/contexts/game_context.h"
#include "world/entity_operations.h"

namespace combat {

using engine::Vector2;
using engine::Vector3;

// A limit of zero or less is stored as 0, which Filter takes as no limit.
AAim::AAim(ecs::GameContext& game, const config::AimVo& aimVo, float distance)
    : _game(game),
      _maxTargets(aimVo.maxTargets > 0 ? static_cast<size_t>(aimVo.maxTargets) : 0),
      _distance(distance) {}

void AAim::Filter(const ecs::GameEntity& aimingEntity,
                  std::span<ecs::GameEntity* const> possibleTargets,
                  std::vector<TargetInfo>& targetInfos) {
  const engine::Transform& transform = *aimingEntity.Transform()->Value;
  const Vector3 forward = transform.Forward();
  // The centre lies ahead of the entity: at the origin, facing (0, 0, 1) with a distance of 2, it
  // is (0, 0, 2).
  const Vector3 center = transform.Position() + forward * _distance;
  for (ecs::GameEntity* target : possibleTargets) {
    if (!target->HasTransform() || target->IsDead()) continue;
    TargetInfo info{&_game, target->Uid()->Value};
    if (!Measure(forward, world::GetAimPosition(*target) - center, info)) continue;
    targetInfos.push_back(info);
  }
  // Keeps the first in candidate order, not the nearest. Entries that were in the list before the
  // call count towards the limit too.
  if (_maxTargets && targetInfos.size() > _maxTargets) targetInfos.resize(_maxTargets);
}

// Parsing happens before delegation because the base class needs the distance, and it is built
// before _params exists.
FrontRadiusAim::FrontRadiusAim(ecs::GameContext& game, const config::AimVo& aimVo)
    : FrontRadiusAim(game, aimVo,
                     engine::FromJson<config::FrontRadiusParams>(aimVo.parametersJson)) {}

bool FrontRadiusAim::Measure(Vector3, Vector3 offset, TargetInfo& info) const {
  const float distance = offset.Magnitude();
  if (distance > _params.radius) return false;
  info.TargetMagnitudeFromAimCenter = distance;
  info.TargetDistanceFromAimCenter = foundation::To2D(offset);
  info.TargetDirectionFromAimCenter = foundation::To2D(offset).Normalized();
  // With a radius of 4, a target 1 away gets 0.25.
  info.AttackAreaPercentageFromBeginning = distance / _params.radius;
  return true;
}

ASectorRadiusAim::ASectorRadiusAim(ecs::GameContext& game, const config::AimVo& aimVo)
    : ASectorRadiusAim(game, aimVo,
                       engine::FromJson<config::SectorRadiusParams>(aimVo.parametersJson)) {}

bool ASectorRadiusAim::Measure(Vector3 forward, Vector3 offset, TargetInfo& info) const {
  const Vector2 ahead = foundation::To2D(forward).Normalized();
  const Vector2 toTarget = foundation::To2D(offset);
  const float distance = toTarget.Magnitude();
  if (distance >= _params.radiusMin && distance > _params.radiusMax) return false;
  // What one stands on lies in no direction.
  constexpr float Underfoot = 0.25f;
  // So short an offset, or one of zero, gives no dependable direction. Taking straight ahead makes
  // the angle 0, so the target passes the angle test.
  const Vector2 direction = distance < Underfoot ? ahead : toTarget.Normalized();
  const float angle = engine::Angle(foundation::To3D(ahead), foundation::To3D(direction));
  // The configured angle is the full width: 90 admits 45 to either side.
  if (angle > _params.angle * 0.5f) return false;
  info.TargetMagnitudeFromAimCenter = distance;
  info.TargetDistanceFromAimCenter = toTarget;
  info.TargetDirectionFromAimCenter = direction;
  // The sign of the cross product tells the side: ahead (0, 1) and direction (-1, 0) give 0 * 0 -
  // 1 * -1 = 1, which is left.
  const bool isLeft = ahead.x * direction.y - ahead.y * direction.x >= 0;
  info.AttackAreaPercentageFromBeginning = Percentage(distance, isLeft ? angle : -angle);
  return true;
}

float FrontSectorRadiusAim::Percentage(float distance, float) const {
  // With radii 2 and 6, a distance of 3 gives (3 - 2) / 4 = 0.25.
  return (distance - Params().radiusMin) / (Params().radiusMax - Params().radiusMin);
}

float LeftSectorRadiusAim::Percentage(float, float angle) const {
  // With an angle of 90, -45 on the right gives 0, straight ahead 0.5, and 45 on the left 1.
  return (angle + Params().angle * 0.5f) / Params().angle;
}

}  // namespace combat
