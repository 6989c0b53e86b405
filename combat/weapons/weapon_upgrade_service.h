// Buildings that make the player's tools better. Each offers the next level of one tool at a time.
#pragma once

#include "config/weapon_upgrades_base.h"
#include "runtime/core/command_buffers.h"
#include "runtime/ecs/command_system.h"

namespace config {
class IWeaponsBase;
}
namespace ecs {
class GameContext;
class GameEntity;
class WeaponContext;
}  // namespace ecs
namespace engine {
struct Sprite;
}

namespace combat {

class IBuffService;

struct WeaponUpgradeInfo {
  foundation::GlobalId WeaponId;
  config::UpgradeVo Upgrade;  // to the next level
};

struct WeaponUpgradeCmd {
  core::Uid WeaponUpgradeEntityUid;
  WeaponUpgradeInfo UpgradeInfo;
};

class IWeaponUpgradeService {
 public:
  virtual ~IWeaponUpgradeService() = default;
  // Of the tool at its new level. Null without one.
  virtual std::shared_ptr<engine::Sprite> GetWeaponIcon(const WeaponUpgradeInfo& upgrade) = 0;
  // Where the player gets this level. Null when nobody sells it here.
  virtual ecs::GameEntity* GetUpgradeBuilding(foundation::GlobalId weaponId, int32_t level) = 0;
  // The first of the player's tools that the building can make better; else the info is empty.
  virtual bool HasUpgrade(const ecs::GameEntity& building, WeaponUpgradeInfo& info) = 0;
  // The tool is replaced in the next frame.
  virtual void UpgradeWeapon(const ecs::GameEntity& building, const WeaponUpgradeInfo& upgrade) = 0;
};

class WeaponUpgradeService final : public IWeaponUpgradeService {
 public:
  WeaponUpgradeService(ecs::GameContext& game, ecs::WeaponContext& weapons,
                       const config::IWeaponsBase& weaponsBase,
                       const config::IWeaponUpgradesBase& weaponUpgradesBase,
                       core::IGameCommandBuffer& commandBuffer)
      : _game(game),
        _weapons(weapons),
        _weaponsBase(weaponsBase),
        _weaponUpgradesBase(weaponUpgradesBase),
        _commandBuffer(commandBuffer) {}

  std::shared_ptr<engine::Sprite> GetWeaponIcon(const WeaponUpgradeInfo& upgrade) override;
  ecs::GameEntity* GetUpgradeBuilding(foundation::GlobalId weaponId, int32_t level) override;
  bool HasUpgrade(const ecs::GameEntity& building, WeaponUpgradeInfo& info) override;
  void UpgradeWeapon(const ecs::GameEntity& building, const WeaponUpgradeInfo& upgrade) override;

 private:
  ecs::GameContext& _game;
  ecs::WeaponContext& _weapons;
  const config::IWeaponsBase& _weaponsBase;
  const config::IWeaponUpgradesBase& _weaponUpgradesBase;
  core::IGameCommandBuffer& _commandBuffer;
};

class UpgradeWeaponCmdSystem final : public ecs::ForEachCommandUpdateSystem<WeaponUpgradeCmd> {
 public:
  UpgradeWeaponCmdSystem(ecs::GameContext& game, ecs::WeaponContext& weapons,
                         core::IGameCommandBuffer& commandBuffer, IBuffService* buffService)
      : ForEachCommandUpdateSystem(commandBuffer),
        _game(game),
        _weapons(weapons),
        _buffService(buffService) {}

 private:
  void Execute(WeaponUpgradeCmd& command) override;

  ecs::GameContext& _game;
  ecs::WeaponContext& _weapons;
  IBuffService* _buffService;
};

}  // namespace combat
