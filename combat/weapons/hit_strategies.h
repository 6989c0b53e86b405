// Weapons that take health.
#pragma once

#include "combat/weapons/weapon_strategy.h"
#include "config/weapon_strategy.h"

namespace core {
class ITimeProvider;
}
namespace ecs {
class AttributeContext;
class DamageContext;
}  // namespace ecs
namespace economy {
class ICurrencyService;
}

namespace combat {

class IAimService;
class INotEnoughCurrencyView;

// Aims at the groups that the weapon works on, and at what is too strong for it only when there is
// nothing else.
class ATargetGroupWeaponStrategy : public IWeaponStrategy {
 public:
  ATargetGroupWeaponStrategy(ecs::GameContext& game, ecs::AttributeContext& attributes,
                             IAimService& aimService)
      : _game(game), _attributes(attributes), _aimService(aimService) {}
  void FindTargets(ecs::GameEntity& attacker, ecs::WeaponEntity& weapon,
                   std::vector<TargetInfo>& targetInfos) override;

 protected:
  ecs::GameContext& _game;
  ecs::AttributeContext& _attributes;
  IAimService& _aimService;
};

// One blow for all targets, at the moment of the hit that its range begins with.
class MeleeWeaponStrategy final : public ATargetGroupWeaponStrategy {
 public:
  MeleeWeaponStrategy(ecs::GameContext& game, ecs::DamageContext& damages,
                      ecs::AttributeContext& attributes, IAimService& aimService)
      : ATargetGroupWeaponStrategy(game, attributes, aimService), _damages(damages) {}

  config::EWeaponStrategy Strategy() const override { return config::EWeaponStrategy::Melee; }
  void ExecuteAttackCycle(ecs::GameEntity& attacker, ecs::WeaponEntity& weapon) override;

 private:
  ecs::DamageContext& _damages;
};

// Burns currency with each hit. Its blows spread over the hit's range, near targets first.
class JackhammerWeaponStrategy final : public ATargetGroupWeaponStrategy {
 public:
  JackhammerWeaponStrategy(ecs::GameContext& game, ecs::DamageContext& damages,
                           ecs::AttributeContext& attributes, IAimService& aimService,
                           economy::ICurrencyService& currencyService,
                           INotEnoughCurrencyView* notEnoughCurrencyView)
      : ATargetGroupWeaponStrategy(game, attributes, aimService),
        _damages(damages),
        _currencyService(currencyService),
        _notEnoughCurrencyView(notEnoughCurrencyView) {}

  config::EWeaponStrategy Strategy() const override { return config::EWeaponStrategy::Jackhammer; }
  bool TryBeginAttack(ecs::GameEntity& attacker, ecs::WeaponEntity& weapon) override;
  bool TryBeginAttackCycle(ecs::GameEntity& attacker, ecs::AttributeEntity& attributes,
                           ecs::WeaponEntity& weapon) override;
  void BeginAttackCycle(ecs::GameEntity& attacker, ecs::AttributeEntity& attributes,
                        ecs::WeaponEntity& weapon) override;
  void EndAttackCycle(ecs::GameEntity& attacker, ecs::WeaponEntity& weapon) override;

 private:
  ecs::DamageContext& _damages;
  economy::ICurrencyService& _currencyService;
  INotEnoughCurrencyView* _notEnoughCurrencyView;
};

// Drains the nearest target: whole health takes one hit.
class KillByTimeNearestWeaponStrategy final : public ATargetGroupWeaponStrategy {
 public:
  KillByTimeNearestWeaponStrategy(ecs::GameContext& game, ecs::DamageContext& damages,
                                  ecs::AttributeContext& attributes, IAimService& aimService,
                                  core::ITimeProvider& timeProvider)
      : ATargetGroupWeaponStrategy(game, attributes, aimService),
        _damages(damages),
        _timeProvider(timeProvider) {}

  config::EWeaponStrategy Strategy() const override {
    return config::EWeaponStrategy::KillByTimeNearest;
  }
  void FindTargets(ecs::GameEntity& attacker, ecs::WeaponEntity& weapon,
                   std::vector<TargetInfo>& targetInfos) override;
  void ExecuteAttackCycle(ecs::GameEntity& attacker, ecs::WeaponEntity& weapon) override;

 private:
  bool ValidateTarget(ecs::GameEntity* target, const ecs::GameEntity& attacker,
                      const ecs::WeaponEntity& weapon);

  ecs::DamageContext& _damages;
  core::ITimeProvider& _timeProvider;
  std::vector<TargetInfo> _validated;  // kept for its memory
};

}  // namespace combat
