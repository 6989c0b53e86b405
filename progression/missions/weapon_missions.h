// To find a tool, and to make one better.
#pragma once

#include "progression/missions/mission.h"
#include "runtime/contexts/game_context.h"
#include "runtime/ecs/entity_ref.h"

namespace combat {
class IWeaponService;
class IWeaponUpgradeService;
}  // namespace combat
namespace config {
class IWeaponLootBase;
class IWeaponUpgradesBase;
}  // namespace config

namespace progression {

class IWeaponInfoController;

class UpgradeWeaponMission final : public AMission {
 public:
  UpgradeWeaponMission(ecs::GameContext& game, combat::IWeaponService& weaponService,
                       combat::IWeaponUpgradeService& weaponUpgradeService,
                       const config::IWeaponUpgradesBase& weaponUpgradesBase)
      : _game(game),
        _weaponService(weaponService),
        _weaponUpgradeService(weaponUpgradeService),
        _weaponUpgradesBase(weaponUpgradesBase) {}

  void Initialize() override;
  void Execute() override;

 private:
  // False when nobody offers this level.
  bool ShowUpgrade(int nextLevel);
  void OnCountdown(ecs::GameEntity&, float seconds);
  void OnCountdownRemoved(ecs::GameEntity&) { Mission().TryRemoveTimer(); }

  ecs::GameContext& _game;
  combat::IWeaponService& _weaponService;
  combat::IWeaponUpgradeService& _weaponUpgradeService;
  const config::IWeaponUpgradesBase& _weaponUpgradesBase;
  core::Uid _playerUid{};
  int _requiredLevelUps = 0;
  int _levelUps = -1;  // that the player was told of
  float _durationS = 0;
};

class WeaponLootMission final : public AMission {
 public:
  WeaponLootMission(ecs::GameContext& game, const config::IWeaponLootBase& weaponLootBase,
                    IWeaponInfoController* weaponInfo)
      : _game(game), _weaponLootBase(weaponLootBase), _weaponInfo(weaponInfo) {}

  void Initialize() override;
  // Done when the player has closed the window that presents the tool.
  void Execute() override;

 private:
  ecs::GameContext& _game;
  const config::IWeaponLootBase& _weaponLootBase;
  IWeaponInfoController* _weaponInfo;
  ecs::EntityRef<ecs::GameEntity> _loot;
  bool _isPresented = false;
};

}  // namespace progression
