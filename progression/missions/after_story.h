#pragma once

#include <vector>

#include "foundation/global_id.h"
#include "runtime/core/interval_system.h"

namespace combat {
class IWeaponUpgradeService;
}
namespace config {
class IBlueprintBase;
class IConvertersBase;
class ICraftBase;
class IDecorSlotBase;
class IFactoriesBase;
class IGeneratorsBase;
class IMissionsBase;
}  // namespace config
namespace economy {
class ICurrencyService;
}
namespace ecs {
class CraftContext;
class GameContext;
class GameEntity;
class MissionContext;
}  // namespace ecs
namespace world {
class ILocationViewHolder;
}

namespace progression {

// When the story is told, nobody needs most goods any more. Whoever makes only such closes; what
// leads to the money for furniture stays open until every piece has its place.
class CloseAfterStorySystem final : public core::IntervalUpdateSystem {
 public:
  static constexpr float INTERVAL = 0.5f;

  CloseAfterStorySystem(
      core::ITimeProvider& timeProvider, ecs::GameContext& game, ecs::MissionContext& missions,
      ecs::CraftContext& crafts, world::ILocationViewHolder& location,
      const config::IMissionsBase& missionsBase, const config::IBlueprintBase& blueprintBase,
      const config::IConvertersBase& convertersBase, const config::IFactoriesBase& factoriesBase,
      const config::ICraftBase& craftBase, const config::IGeneratorsBase& generatorsBase,
      const config::IDecorSlotBase& decorSlotBase, combat::IWeaponUpgradeService& upgrades,
      economy::ICurrencyService& currencyService)
      : IntervalUpdateSystem(timeProvider, INTERVAL),
        _game(game),
        _missions(missions),
        _crafts(crafts),
        _location(location),
        _missionsBase(missionsBase),
        _blueprintBase(blueprintBase),
        _convertersBase(convertersBase),
        _factoriesBase(factoriesBase),
        _craftBase(craftBase),
        _generatorsBase(generatorsBase),
        _decorSlotBase(decorSlotBase),
        _upgrades(upgrades),
        _currencyService(currencyService) {}
  void Update() override;

 private:
  void UpdateInterval() override;
  bool IsStoryOver() const;
  // What is still for sale costs these, or what makes them.
  void FindNeededGoods(std::vector<foundation::GlobalId>& needed) const;
  void Close(ecs::GameEntity& building);
  // Of a price that nobody can pay up any more.
  void ReturnPaid(const ecs::GameEntity& building);

  ecs::GameContext& _game;
  ecs::MissionContext& _missions;
  ecs::CraftContext& _crafts;
  world::ILocationViewHolder& _location;
  const config::IMissionsBase& _missionsBase;
  const config::IBlueprintBase& _blueprintBase;
  const config::IConvertersBase& _convertersBase;
  const config::IFactoriesBase& _factoriesBase;
  const config::ICraftBase& _craftBase;
  const config::IGeneratorsBase& _generatorsBase;
  const config::IDecorSlotBase& _decorSlotBase;
  combat::IWeaponUpgradeService& _upgrades;
  economy::ICurrencyService& _currencyService;
  std::vector<foundation::GlobalId> _needed;  // kept for its memory
  bool _hasLooked = false;
};

}  // namespace progression
