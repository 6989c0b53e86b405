// What the player buys and then uses, each kind as its rules see it, and what the kinds share.
#pragma once

#include "config/remote_table.h"
#include "engine/text.h"
#include "foundation/global_id.h"
#include "world/payment/buy_zone_view.h"

namespace core {
class EntityPresent;
}
namespace ecs {
class GameContext;
}

namespace world {

class IBuildingView {
 public:
  virtual ~IBuildingView() = default;
  // In the design tables.
  virtual foundation::GlobalId Id() const = 0;
  virtual core::EntityPresent& Present() = 0;
};

class IFactoryView : public IBuildingView, public IBuyZoneView {
 public:
  // Where the player brings what it needs. Null while it isn't bound.
  virtual ecs::GameEntity* InputZone() const = 0;
};
class IGeneratorView : public IBuildingView {};
class IConverterView : public IBuildingView {};
class IStationView : public IBuildingView {};
class IWeaponUpgradeView : public IBuildingView, public IBuyZoneView {};
class IWeaponLootView : public IBuildingView {};

// What was saved of it, or a new entity.
ecs::GameEntity& FindOrCreateEntity(ecs::GameContext& game, const IBuildingView& view);
// Its stock shows and hands out this currency.
void SetStockCurrency(ecs::GameContext& game, const ecs::GameEntity& building,
                      foundation::GlobalId currencyId);

void LogUnknownBuilding(std::string_view table, const IBuildingView& view);
// Null, with an error in the log, when the table doesn't know it.
template <class TVo>
const TVo* FindConfig(const config::ILookup<TVo>& table, const IBuildingView& view) {
  const TVo* config = table.TryGet(view.Id());
  if (!config) LogUnknownBuilding(engine::TypeName<TVo>(), view);
  return config;
}

}  // namespace world
