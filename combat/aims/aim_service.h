// The shapes in which weapons find their targets.
//
//   aimService.Get(info.aimId).Filter(hero, candidates, weapon.TargetInfos);
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "combat/aims/target_info.h"
#include "foundation/global_id.h"
#include "foundation/ordered_map.h"

namespace config {
class IWeaponsBase;
}

namespace combat {

class IAim {
 public:
  virtual ~IAim() = default;
  // Appends those of the living candidates that lie in the area, in their order.
  virtual void Filter(const ecs::GameEntity& aimingEntity,
                      std::span<ecs::GameEntity* const> possibleTargets,
                      std::vector<TargetInfo>& targetInfos) = 0;
};

class IAimService {
 public:
  virtual ~IAimService() = default;
  // One that finds nothing for an unknown id.
  virtual IAim& Get(foundation::GlobalId id) = 0;
};

class AimService final : public IAimService {
 public:
  AimService(ecs::GameContext& game, const config::IWeaponsBase& weaponsBase)
      : _game(game), _weaponsBase(weaponsBase) {}
  IAim& Get(foundation::GlobalId id) override;

 private:
  std::unique_ptr<IAim> Create(foundation::GlobalId id) const;

  ecs::GameContext& _game;
  const config::IWeaponsBase& _weaponsBase;
  foundation::OrderedMap<foundation::GlobalId, std::unique_ptr<IAim>> _aimById;
};

}  // namespace combat
