/*
 * Turns a player who stands still toward the nearest target that one of its tools can work on, if
 * nothing is in reach the way it faces. LookAround tries other headings by rotating the real
 * transform and asking FindNearest at each, so the search depends on the rotation at the time of
 * the call. The outcome is only a new look direction.
 */
#include "combat/weapons/turn_to_work.h"

#include "combat/weapons/fuel.h"
#include "combat/weapons/weapon_operations.h"
#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_strategy.h"
#include "config/weapons_base.h"
#include "engine/transform.h"
#include "runtime/contexts/attribute_context.h"
#include "runtime/contexts/game_context.h"
#include "runtime/contexts/mission_context.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/di/binding.h"
#include "world/entity_operations.h"

namespace combat {

using ecs::GameEntity;
using engine::Quaternion;

void TurnToWorkSystem::UpdateInterval() {
  GameEntity* player = _game.PlayerEntity();
  if (!player || !player->HasTransform() || !player->HasVelocity()) return;
  // The length is squared, so the limit is a speed of 0.1.
  if (player->Velocity()->Value.SqrMagnitude() > 0.01f) {
    _wasSteered = true;
  } else if ((_wasSteered || KnowsHowToWalk()) && FindNearest(*player).IsEmpty()) {
    LookAround(*player);
  }
}

// Who comes back to his work goes on with it.
bool TurnToWorkSystem::KnowsHowToWalk() const {
  const ecs::MissionEntity* mission = _missions.CurrentEntity();
  return mission && mission->HasIndex() && mission->Index()->Value > 0;
}

void TurnToWorkSystem::LookAround(GameEntity& player) {
  engine::Transform& transform = *player.Transform()->Value;
  const Quaternion facing = transform.Rotation();
  TargetInfo nearest;
  // Small steps, as some tools reach farthest straight ahead.
  constexpr int Steps = 24;
  // Step 0 is left out, as the caller has just searched that heading in vain. The steps are 15
  // degrees apart and run from 15 to 345.
  for (int step = 1; step < Steps; ++step) {
    transform.Rotation(facing * Quaternion::Euler(0, 360.0f * step / Steps, 0));
    const TargetInfo found = FindNearest(player);
    if (found.IsEmpty()) continue;
    if (nearest.IsEmpty() ||
        found.TargetMagnitudeFromAimCenter < nearest.TargetMagnitudeFromAimCenter) {
      nearest = found;
    }
  }
  // The trial rotations must be undone even when nothing was found.
  transform.Rotation(facing);
  const GameEntity* target = nearest.GetEntity();
  if (!target) return;
  const engine::Vector3 way = world::GetAimPosition(*target) - transform.Position();
  // Height is dropped to keep the look level: a way of (3, 2, 4) becomes (0.6, 0, 0.8).
  player.ReplaceLookDirection(engine::Vector3{way.x, 0, way.z}.Normalized());
}

TargetInfo TurnToWorkSystem::FindNearest(GameEntity& player) {
  TargetInfo nearest;
  for (ecs::WeaponEntity& weapon : GetEntitiesWithOwner(_weapons, player.Uid()->Value)) {
    if (!weapon.HasInfo() || weapon.IsDestroyed()) continue;
    if (!HasFuel(player, weapon, _currencyService)) continue;
    // FindTargets appends, so the previous tool's targets have to go first.
    _targets.clear();
    _weaponService.GetStrategy(weapon.Info()->Value->strategy)
        .FindTargets(player, weapon, _targets);
    for (const TargetInfo& target : _targets) {
      // FindTargets falls back to targets that are too strong, and the player should not turn to
      // those.
      if (!IsStrongEnough(weapon, _attributes, target.Uid)) continue;
      if (nearest.IsEmpty() ||
          target.TargetMagnitudeFromAimCenter < nearest.TargetMagnitudeFromAimCenter) {
        nearest = target;
      }
    }
  }
  return nearest;
}

BOUND_AS(TurnToWorkSystem, ecs::ISystem)

}  // namespace combat
