// Which weapon a character holds. It is chosen by itself: the one whose target lies ahead and near.
// Only who has no target takes what a place hands out. A request lasts for one frame; one for
// another weapon first puts the present one away.
//
//   stowed -> Equipped with EquipCountdown -> held -> UnequipCountdown -> stowed
#pragma once

#include <vector>

#include "combat/aims/target_info.h"
#include "runtime/contexts/weapon_context.h"
#include "runtime/core/countdown_system.h"
#include "runtime/core/interval_system.h"
#include "runtime/ecs/entity_ref.h"
#include "runtime/ecs/reactive_system.h"

namespace di {
class Container;
}
namespace economy {
class ICurrencyService;
}
namespace ecs {
class AttributeContext;
}

namespace combat {

class IBuffService;
class IWeaponService;

class AutoEquipWeaponSystem final : public core::IntervalUpdateSystem {
 public:
  static constexpr float INTERVAL = 0.1f;

  AutoEquipWeaponSystem(ecs::GameContext& game, ecs::WeaponContext& weapons,
                        ecs::AttributeContext& attributes, IWeaponService& weaponService,
                        economy::ICurrencyService& currencyService,
                        core::ITimeProvider& timeProvider);
  void Update() override;

 private:
  void UpdateInterval() override;
  // The distance of the target that lies straightest ahead; infinite without any. What the weapon
  // can't break now counts as far away.
  float GetTargetMagnitude(ecs::GameEntity& character, ecs::WeaponEntity& weapon);

  ecs::Group<ecs::GameEntity>& _characters;
  ecs::WeaponContext& _weapons;
  ecs::AttributeContext& _attributes;
  IWeaponService& _weaponService;
  economy::ICurrencyService& _currencyService;
  std::vector<ecs::EntityRef<ecs::WeaponEntity>> _chosen;  // at most one of each character
  std::vector<TargetInfo> _targetInfos;                    // kept for its memory
};

// For a game in which the player's hands are never empty. In this one it stands in no list.
class PlayerEquipExistedWeaponSystem final : public core::IntervalUpdateSystem {
 public:
  static constexpr float INTERVAL = 0.1f;

  PlayerEquipExistedWeaponSystem(ecs::GameContext& game, ecs::WeaponContext& weapons,
                                 core::ITimeProvider& timeProvider)
      : IntervalUpdateSystem(timeProvider, INTERVAL), _game(game), _weapons(weapons) {}

 private:
  void UpdateInterval() override;

  ecs::GameContext& _game;
  ecs::WeaponContext& _weapons;
};

class TryEquipWeaponSystem final : public ecs::IUpdateSystem {
 public:
  explicit TryEquipWeaponSystem(ecs::WeaponContext& weapons)
      : _weapons(weapons), _group(weapons.GetGroup(ecs::WeaponMatcher::TryEquip())) {}
  void Update() override;

 private:
  ecs::WeaponContext& _weapons;
  ecs::Group<ecs::WeaponEntity>& _group;
};

class InactiveCountdownWeaponSystem final
    : public core::ACountdownSystem<ecs::WeaponEntity, ecs::InactiveCountdownComponent> {
 public:
  InactiveCountdownWeaponSystem(ecs::WeaponContext& weapons, ecs::GameContext& game,
                                IBuffService* buffService, core::ITimeProvider& timeProvider)
      : ACountdownSystem(weapons, timeProvider, ecs::WeaponComponentsLookup::InactiveCountdown),
        _game(game),
        _buffService(buffService) {}

 private:
  bool Filter(ecs::WeaponEntity& weapon) override;
  void OnCountdownElapsed(const ecs::InactiveCountdownComponent&, ecs::WeaponEntity&) override;

  ecs::GameContext& _game;
  IBuffService* _buffService;
};

class EquipCountdownWeaponSystem final
    : public core::ACountdownSystem<ecs::WeaponEntity, ecs::EquipCountdownComponent> {
 public:
  EquipCountdownWeaponSystem(ecs::WeaponContext& weapons, IBuffService* buffService,
                             core::ITimeProvider& timeProvider)
      : ACountdownSystem(weapons, timeProvider, ecs::WeaponComponentsLookup::EquipCountdown),
        _buffService(buffService) {}

 private:
  bool Filter(ecs::WeaponEntity& weapon) override { return !weapon.IsAttacking(); }
  void OnCountdownElapsed(const ecs::EquipCountdownComponent&, ecs::WeaponEntity&) override;

  IBuffService* _buffService;
};

class UnequipCountdownWeaponSystem final
    : public core::ACountdownSystem<ecs::WeaponEntity, ecs::UnequipCountdownComponent> {
 public:
  UnequipCountdownWeaponSystem(ecs::WeaponContext& weapons, core::ITimeProvider& timeProvider)
      : ACountdownSystem(weapons, timeProvider, ecs::WeaponComponentsLookup::UnequipCountdown) {}

 private:
  bool Filter(ecs::WeaponEntity& weapon) override {
    return weapon.IsEquipped() && !weapon.IsAttacking();
  }
  void OnCountdownElapsed(const ecs::UnequipCountdownComponent&,
                          ecs::WeaponEntity& weapon) override {
    weapon.IsEquipped(false);
  }
};

class EquippingWeaponSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  EquippingWeaponSystem(di::Container& container, ecs::WeaponContext& weapons,
                        ecs::GameContext& game)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::Equipped().Added()}),
        _container(container),
        _game(game) {}

 private:
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;
  void ShowModels(const ecs::WeaponEntity& weapon, const ecs::GameEntity& owner);

  di::Container& _container;
  ecs::GameContext& _game;
};

// Whoever stops working soon has free hands.
class AddInactiveCountdownWeaponSystem final : public ecs::ReactiveSystem<ecs::WeaponEntity> {
 public:
  explicit AddInactiveCountdownWeaponSystem(ecs::WeaponContext& weapons)
      : ReactiveSystem(weapons, {ecs::WeaponMatcher::TryEquip().Added(),
                                 ecs::WeaponMatcher::Equipped().Added(),
                                 ecs::WeaponMatcher::Attacking().Removed()}) {}

 private:
  bool Filter(ecs::WeaponEntity& weapon) override {
    return weapon.IsEquipped() && !weapon.IsAttacking() && !weapon.IsDestroyed();
  }
  void Execute(const ecs::Entities<ecs::WeaponEntity>& weapons) override;
};

}  // namespace combat
