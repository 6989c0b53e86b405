#pragma once

#include "runtime/core/interval_system.h"

namespace ecs {
class GameContext;
}

namespace combat {

class IWeaponPanel;
class IWeaponService;

// The player's tool has its panel while there is something left to use it for.
class WeaponPanelSystem final : public core::IntervalUpdateSystem, public ecs::ITearDownSystem {
 public:
  static constexpr float INTERVAL = 0.5f;

  WeaponPanelSystem(ecs::GameContext& game, IWeaponService& weaponService,
                    core::ITimeProvider& timeProvider, IWeaponPanel* panel)
      : IntervalUpdateSystem(timeProvider, INTERVAL),
        _game(game),
        _weaponService(weaponService),
        _panel(panel) {}
  void TearDown() override { _level = Unknown; }

 private:
  static constexpr int Unknown = -1;

  void UpdateInterval() override;
  // 0 when it is of no use.
  int FindLevel() const;

  ecs::GameContext& _game;
  IWeaponService& _weaponService;
  IWeaponPanel* _panel;
  int _level = Unknown;  // that is shown
};

}  // namespace combat
