// Buildings where tools become better, and tools that lie about. What an upgrade costs and gives is
// asked on the building's panels.
//
//   Locked with Price -> Countdown and Producing -> Complete (to be claimed) -> nothing of it
#pragma once

#include "runtime/ecs/reactive_system.h"
#include "world/interaction/interacting_processor.h"
#include "world/payment/subtract_required_currency_system.h"

namespace combat {
// Forward declarations are enough here, since the classes below hold these services only by
// reference or pointer.
class IBuffService;
class IWeaponService;
class IWeaponUpgradeService;
}  // namespace combat
namespace config {
class IWeaponLootBase;
class IWeaponsBase;
class IWeaponUpgradesBase;
}  // namespace config
namespace ecs {
class WeaponContext;
}

namespace world {

class ILocationViewHolder;

// Brings each upgrade building's entity in line with its view and config. A view without a config
// entry is logged and skipped, so it gets no entity from here.
class WeaponUpgradeInitializeSystem final : public ecs::IInitializeSystem {
 public:
  WeaponUpgradeInitializeSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                                const config::IWeaponUpgradesBase& weaponUpgradesBase)
      : _game(game),
        _locationViewHolder(locationViewHolder),
        _weaponUpgradesBase(weaponUpgradesBase) {}
  void Initialize() override;

 private:
  // The references are stored, not owned, so what they refer to must outlive the system.
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  const config::IWeaponUpgradesBase& _weaponUpgradesBase;
};

// Sells locked upgrade buildings. The base class gets the matcher for entities with both an
// upgrade view and a price, and this class adds the lock check and what happens once the currency
// is subtracted.
class BuyWeaponUpgradeSystem final : public ASubtractRequiredCurrencySystem {
 public:
  BuyWeaponUpgradeSystem(ecs::GameContext& game, economy::ICurrencyService& currencyService,
                         services::IAdsService& adsService,
                         const config::IWeaponUpgradesBase& weaponUpgradesBase)
      : ASubtractRequiredCurrencySystem(
            game,
            ecs::GameMatcher::AllOf(ecs::GameMatcher::WeaponUpgradePresent(),
                                    ecs::GameMatcher::Price()),
            currencyService, adsService),
        _weaponUpgradesBase(weaponUpgradesBase) {}

 private:
  // A price alone isn't enough; clearing the locked flag in OnCurrencySubtracted also ends the
  // building's time as a candidate.
  bool Filter(const ecs::GameEntity& building) const override { return building.IsLocked(); }
  // Turns a paid building into a usable one: price and lock go, and interaction is allowed again.
  void OnCurrencySubtracted(ecs::GameEntity& building) override;

  // Read only for the building's name in the analytics event; the price was put on the entity
  // during initialization.
  const config::IWeaponUpgradesBase& _weaponUpgradesBase;
};

// Reacts to a countdown being removed, not to its ticking, so whatever ends the countdown by
// removing the component leads to completion.
class WeaponUpgradeCompleteSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  WeaponUpgradeCompleteSystem(ecs::GameContext& game,
                              combat::IWeaponUpgradeService& weaponUpgradeService,
                              const config::IWeaponUpgradesBase& weaponUpgradesBase,
                              const config::IWeaponsBase& weaponsBase)
      : ReactiveSystem(game, {ecs::GameMatcher::Countdown().Removed()}),
        _weaponUpgradeService(weaponUpgradeService),
        _weaponUpgradesBase(weaponUpgradesBase),
        _weaponsBase(weaponsBase) {}

 private:
  // Countdowns may sit on other kinds of entities too, hence the check for the upgrade view.
  // Buildings already complete are left out, so a finished upgrade isn't reported again.
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.IsWeaponUpgradePresent() &&
           !entity.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& buildings) override;

  // Tells which weapon and level the finished upgrade concerns; the result is used here for
  // analytics only.
  combat::IWeaponUpgradeService& _weaponUpgradeService;
  const config::IWeaponUpgradesBase& _weaponUpgradesBase;
  const config::IWeaponsBase& _weaponsBase;
};

// A tool that was taken is the player's, should it have got lost.
class WeaponLootInitializeSystem final : public ecs::IInitializeSystem {
 public:
  WeaponLootInitializeSystem(ecs::GameContext& game, ecs::WeaponContext& weapons,
                             combat::IWeaponService& weaponService,
                             ILocationViewHolder& locationViewHolder,
                             const config::IWeaponLootBase& weaponLootBase)
      : _game(game),
        _weapons(weapons),
        _weaponService(weaponService),
        _locationViewHolder(locationViewHolder),
        _weaponLootBase(weaponLootBase) {}
  // Goes through the pickups that have a config. One already complete is closed to interaction,
  // and its weapon is created anew at the config's level if the player has none with that id.
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  // New weapons are created in this context, with the player's uid as owner.
  ecs::WeaponContext& _weapons;
  combat::IWeaponService& _weaponService;
  ILocationViewHolder& _locationViewHolder;
  const config::IWeaponLootBase& _weaponLootBase;
};

// Whoever steps on a tool has it, at least at its level.
class WeaponLootInteractingProcessor final : public AInteractingProcessor {
 public:
  WeaponLootInteractingProcessor(ecs::GameContext& game, ecs::WeaponContext& weapons,
                                 combat::IWeaponService& weaponService,
                                 combat::IBuffService* buffService,
                                 const config::IWeaponLootBase& weaponLootBase)
      : _game(game),
        _weapons(weapons),
        _weaponService(weaponService),
        _buffService(buffService),
        _weaponLootBase(weaponLootBase) {}

 protected:
  // Complete and ignored pickups are refused. OnInteracting sets both flags, so a pickup is handed
  // out once. The interactor isn't checked here.
  bool Filter(const ecs::GameEntity& interactable, const ecs::GameEntity&) const override {
    return interactable.IsWeaponLootPresent() && interactable.HasInteractable() &&
           !interactable.IsIgnoreInteracting() && !interactable.IsComplete();
  }
  // Creates the weapon if the interactor has none with that id, or replaces one of a lower level.
  // Without a config entry it returns early and leaves the pickup untouched.
  void OnInteracting(ecs::GameEntity& interactable, ecs::GameEntity& interactor) override;

 private:
  ecs::GameContext& _game;
  ecs::WeaponContext& _weapons;
  combat::IWeaponService& _weaponService;
  // A pointer, unlike the other dependencies; this class doesn't dereference it and only passes it
  // on when a weapon is replaced.
  combat::IBuffService* _buffService;
  const config::IWeaponLootBase& _weaponLootBase;
};

}  // namespace world
