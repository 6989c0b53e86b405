/*
 * Completes construction parts bit by bit while one hit lasts. FindTargets gathers unfinished
 * parts of the strategy's type and lets the weapon's aim choose among them. TryBeginAttackCycle
 * sorts these and stores their number, and ExecuteAttackCycle takes parts from the back of the
 * same list as time passes. The list therefore has to keep its order until the hit is over.
 */
#include "combat/weapons/wave_strategies.h"

#include <cmath>

#include "combat/aims/aim_service.h"
#include "config/weapons_base.h"
#include "foundation/heap_sort.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/di/binding.h"
#include "runtime/ecs/temporary_list.h"
#include "world/entity_operations.h"

namespace combat {

using ecs::GameEntity;
using ecs::WeaponEntity;

void AWavesByAttackTimeWeaponStrategy::FindTargets(GameEntity& attacker, WeaponEntity& weapon,
                                                   std::vector<TargetInfo>& targetInfos) {
  ecs::TemporaryList<GameEntity*> open;
  for (GameEntity& part : _parts.GetEntities()) {
    // The type is read only after its presence is known, since parts without one may be in the
    // group.
    if (part.IsComplete() || !part.HasConstructionType()) continue;
    if (part.ConstructionType()->Value == _type) open->push_back(&part);
  }
  _aimService.Get(weapon.Info()->Value->aimId).Filter(attacker, *open, targetInfos);
}

bool AWavesByAttackTimeWeaponStrategy::TryBeginAttackCycle(GameEntity&, ecs::AttributeEntity&,
                                                           WeaponEntity& weapon) {
  std::vector<TargetInfo>& targets = *weapon.TargetInfos()->Value;
  // The first to be struck comes last.
  foundation::MaxHeapSort(targets, [](const TargetInfo& a, const TargetInfo& b) {
    // Sorts from far to near, so that pop_back takes the nearest part without moving the others.
    return a.AttackAreaPercentageFromBeginning - b.AttackAreaPercentageFromBeginning;
  });
  weapon.ReplaceAttackStage(0);
  // The number is stored because the list shrinks during the hit, while the length of a stage must
  // stay the same.
  weapon.ReplaceAttackTargetCount(static_cast<int>(targets.size()));
  return true;
}

void AWavesByAttackTimeWeaponStrategy::ExecuteAttackCycle(GameEntity&, WeaponEntity& weapon) {
  const int count = weapon.AttackTargetCount()->Value;
  const float seconds = weapon.HitDuration()->Seconds;
  const float elapsed = seconds - weapon.AttackCountdown()->Seconds;
  // With 4 targets and a hit of 2 seconds a stage lasts 0.5, so 0.6 seconds in gives ceil(1.2) =
  // 2. The minimum keeps rounding from going past the last stage, and a hit without duration goes
  // straight to it.
  const int stage =
      seconds > 0
          ? std::min(engine::ToInt32(std::ceil(elapsed / (seconds / static_cast<float>(count)))),
                     count)
          : count;
  // Several frames can fall into one stage; only the first of them completes parts.
  if (stage == weapon.AttackStage()->Value) return;
  weapon.ReplaceAttackStage(stage);

  std::vector<TargetInfo>& targets = *weapon.TargetInfos()->Value;
  // Rounded up. Waves that a long frame skipped are made up for.
  const auto waves = static_cast<size_t>(count - stage + 1);
  // Of 4 targets, stage 1 takes one. If the next frame is already at stage 3, two waves remain for
  // 3 parts, so (3 + 1) / 2 = 2 are taken. At the last stage one wave remains and takes all that
  // is left.
  for (size_t left = (targets.size() + waves - 1) / waves; left > 0; --left) {
    GameEntity* part = targets.back().GetEntity();
    targets.pop_back();
    // A part that is gone by now still uses up its turn in the wave.
    if (part) world::SetConstructionPartComplete(*part);
  }
}

BOUND_AS(CleanFloorWeaponStrategy, IWeaponStrategy)
BOUND_AS(CleanWallWeaponStrategy, IWeaponStrategy)
BOUND_AS(InstallFloorWeaponStrategy, IWeaponStrategy)
BOUND_AS(InstallWallWeaponStrategy, IWeaponStrategy)

}  // namespace combat
