/*
 * Maps a mission type from the tables to an object that carries it out. The building kinds share
 * BuildMission and differ in their BuildKind and in a function that looks up an id in the right
 * table and yields its price. The construction kinds share one class too and differ in their goal,
 * while the others are constructed by the container. The result is not ready for use yet:
 * ConfigureMissionSystem calls Configure on it next.
 */
#include "progression/missions/mission_factory.h"

#include "combat/weapons/weapon_service.h"
#include "combat/weapons/weapon_upgrade_service.h"
#include "config/blockages_base.h"
#include "config/craft_base.h"
#include "config/factories_base.h"
#include "config/generators_base.h"
#include "config/repairable_base.h"
#include "config/stations_base.h"
#include "config/weapon_loot_base.h"
#include "config/weapon_upgrades_base.h"
#include "economy/currency_service.h"
#include "progression/missions/build_mission.h"
#include "progression/missions/construction_mission.h"
#include "progression/missions/counting_missions.h"
#include "progression/missions/garbage_group_mission.h"
#include "progression/missions/weapon_info_controller.h"
#include "progression/missions/weapon_missions.h"
#include "runtime/contexts/action_context.h"
#include "runtime/di/binding.h"

namespace progression {
namespace {

using config::EMissionType;

// The price stands in this field of the table's rows, if there is one.
template <class TBase, class TVo>
BuildMission::FindPrice PriceIn(di::Container& container, BuildMission::Price TVo::*field) {
  // The function reports whether the table has the id, which is separate from whether there is a
  // price. With a null field a known id gives true and leaves price as the caller set it. The
  // table is captured by reference, so it must outlive the mission that keeps this function.
  return [&table = container.Resolve<TBase>(), field](foundation::GlobalId id, auto& price) {
    const TVo* row = table.TryGet(id);
    if (row && field) price = row->*field;
    return row != nullptr;
  };
}

}  // namespace

std::unique_ptr<IMission> MissionFactory::Create(EMissionType type) {
  using enum EMissionType;
  auto& game = _container.Resolve<ecs::GameContext>();
  const auto build = [&](BuildMission::FindPrice findPrice) -> std::unique_ptr<IMission> {
    // A type without a BuildKind gives null, which the caller treats like an unknown type.
    const BuildKind* kind = FindBuildKind(type);
    return kind ? std::make_unique<BuildMission>(*kind, game, std::move(findPrice)) : nullptr;
  };
  switch (type) {
    case BuildStation:
      return build(PriceIn<config::IStationsBase>(_container, &config::StationsVo::price));
    case BuildFactory:
      return build(PriceIn<config::IFactoriesBase>(_container, &config::FactoryVo::priceAmount));
    case BuildGenerator:
      return build(PriceIn<config::IGeneratorsBase>(_container, &config::GeneratorVo::price));
    case UnlockBlockage:
      return build(
          PriceIn<config::IBlockagesBase>(_container, &config::BlockageVo::requiredCurrencies));
    case RestoreRepairable:
      // A plain nullptr tells the compiler nothing about the row type, so both template arguments
      // are written out here.
      return build(PriceIn<config::IRepairableBase, config::RepairableVo>(_container, nullptr));
    case BuildWeaponUpgrade:
      // PriceIn does not fit here, as it calls TryGet and this table is asked through
      // TryGetUpgrades. The contract is the same: price is written only when the row exists.
      return build(
          [&table = _container.Resolve<config::IWeaponUpgradesBase>()](auto id, auto& price) {
            const config::WeaponUpgradesVo* row = table.TryGetUpgrades(id);
            if (row) price = row->price;
            return row != nullptr;
          });
    case CleanConstruction:
      return std::make_unique<ConstructionMission>(EConstructionGoal::Clean, game);
    case InstallConstruction:
      return std::make_unique<ConstructionMission>(EConstructionGoal::Install, game);
    case DestroyGarbageGroup:
      return _container.Construct<DestroyGarbageGroupMission>();
    case UpgradeWeapon:
      return _container.Construct<UpgradeWeaponMission>();
    case CraftRecipe:
      return _container.Construct<CraftRecipeMission>();
    case FactoryProduceCurrency:
      return _container.Construct<FactoryProduceCurrencyMission>();
    case GeneratorCollectCurrency:
      return _container.Construct<GeneratorProduceCurrencyMission>();
    case PlaceDecorInSlot:
      return _container.Construct<PlaceDecorInSlotMission>();
    case WeaponLoot:
      return _container.Construct<WeaponLootMission>();
  }
  // There is no default case above, so a value outside the listed ones ends here.
  // ConfigureMissionSystem turns the null into a logged error and completes the mission.
  return nullptr;
}

BOUND_AS(MissionFactory, IMissionFactory)

}  // namespace progression
