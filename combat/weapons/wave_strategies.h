// Tools that work on the parts of constructions: a hit completes them in waves, from the near end
// of the aim's area to the far one.
#pragma once

#include "combat/weapons/weapon_strategy.h"
#include "config/construction_type.h"
#include "config/weapon_strategy.h"
#include "runtime/contexts/game_context.h"

namespace combat {

class IAimService;

// Holds all the behaviour; a subclass only picks a strategy id, a group of parts and a
// construction type. What changes during a hit is kept in the weapon's components and not here, so
// one strategy object can serve many weapons at once.
class AWavesByAttackTimeWeaponStrategy : public IWeaponStrategy {
 public:
  config::EWeaponStrategy Strategy() const final { return _strategy; }
  // Looks at the whole group on each call, so parts completed since the last search drop out by
  // themselves.
  void FindTargets(ecs::GameEntity& attacker, ecs::WeaponEntity& weapon,
                   std::vector<TargetInfo>& targetInfos) final;
  // Always agrees to the hit. It resets the stage to 0, without which the stage of the previous
  // hit would be compared with the new one.
  bool TryBeginAttackCycle(ecs::GameEntity& attacker, ecs::AttributeEntity& attributes,
                           ecs::WeaponEntity& weapon) final;
  // Meant to be called again and again during a hit. It works out the stage from HitDuration and
  // AttackCountdown, so both must be set before the first call.
  void ExecuteAttackCycle(ecs::GameEntity& attacker, ecs::WeaponEntity& weapon) final;

 protected:
  AWavesByAttackTimeWeaponStrategy(IAimService& aimService, config::EWeaponStrategy strategy,
                                   ecs::Group<ecs::GameEntity>& parts,
                                   config::EConstructionType type)
      : _aimService(aimService), _strategy(strategy), _parts(parts), _type(type) {}

 private:
  IAimService& _aimService;
  config::EWeaponStrategy _strategy;
  // The group is held by reference and read anew in each search, so it must outlive the strategy.
  ecs::Group<ecs::GameEntity>& _parts;
  config::EConstructionType _type;
};

// Shares its group with CleanWallWeaponStrategy; only the construction type keeps floor tools off
// the walls.
class CleanFloorWeaponStrategy final : public AWavesByAttackTimeWeaponStrategy {
 public:
  CleanFloorWeaponStrategy(IAimService& aimService, ecs::GameContext& game)
      : AWavesByAttackTimeWeaponStrategy(
            aimService, config::EWeaponStrategy::CleanFloor,
            game.GetGroup(ecs::GameMatcher::DirtyConstructionPartPresent()),
            config::EConstructionType::Floor) {}
};

class CleanWallWeaponStrategy final : public AWavesByAttackTimeWeaponStrategy {
 public:
  CleanWallWeaponStrategy(IAimService& aimService, ecs::GameContext& game)
      : AWavesByAttackTimeWeaponStrategy(
            aimService, config::EWeaponStrategy::CleanWall,
            game.GetGroup(ecs::GameMatcher::DirtyConstructionPartPresent()),
            config::EConstructionType::Wall) {}
};

// Differs from the cleaning strategies in its group: it works on parts with FinishConstructionPart
// instead of DirtyConstructionPart.
class InstallFloorWeaponStrategy final : public AWavesByAttackTimeWeaponStrategy {
 public:
  InstallFloorWeaponStrategy(IAimService& aimService, ecs::GameContext& game)
      : AWavesByAttackTimeWeaponStrategy(
            aimService, config::EWeaponStrategy::InstallFloor,
            game.GetGroup(ecs::GameMatcher::FinishConstructionPartPresent()),
            config::EConstructionType::Floor) {}
};

class InstallWallWeaponStrategy final : public AWavesByAttackTimeWeaponStrategy {
 public:
  InstallWallWeaponStrategy(IAimService& aimService, ecs::GameContext& game)
      : AWavesByAttackTimeWeaponStrategy(
            aimService, config::EWeaponStrategy::InstallWall,
            game.GetGroup(ecs::GameMatcher::FinishConstructionPartPresent()),
            config::EConstructionType::Wall) {}
};

}  // namespace combat
