// Tools reach ahead only. Who stands still and has nothing to work on there turns to what lies
// beside or behind him. In his first mission he waits until he is steered.
#pragma once

#include <vector>

#include "combat/aims/target_info.h"
#include "runtime/core/interval_system.h"

namespace economy {
class ICurrencyService;
}
namespace ecs {
class AttributeContext;
class GameContext;
class GameEntity;
class MissionContext;
class WeaponContext;
class WeaponEntity;
}  // namespace ecs

namespace combat {

class IWeaponService;

class TurnToWorkSystem final : public core::IntervalUpdateSystem {
 public:
  static constexpr float INTERVAL = 0.2f;

  TurnToWorkSystem(ecs::GameContext& game, ecs::AttributeContext& attributes,
                   ecs::MissionContext& missions, ecs::WeaponContext& weapons,
                   IWeaponService& weaponService, economy::ICurrencyService& currencyService,
                   core::ITimeProvider& timeProvider)
      : IntervalUpdateSystem(timeProvider, INTERVAL),
        _game(game),
        _attributes(attributes),
        _missions(missions),
        _weapons(weapons),
        _weaponService(weaponService),
        _currencyService(currencyService) {}

 private:
  void UpdateInterval() override;
  bool KnowsHowToWalk() const;
  void LookAround(ecs::GameEntity& player);
  // What any of his tools reaches as he stands now; empty without any.
  TargetInfo FindNearest(ecs::GameEntity& player);

  ecs::GameContext& _game;
  ecs::AttributeContext& _attributes;
  ecs::MissionContext& _missions;
  ecs::WeaponContext& _weapons;
  IWeaponService& _weaponService;
  economy::ICurrencyService& _currencyService;
  bool _wasSteered = false;
  std::vector<TargetInfo> _targets;  // kept for its memory
};

}  // namespace combat
