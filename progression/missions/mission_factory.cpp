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
  return [&table = container.Resolve<TBase>(), field](foundation::GlobalId id, auto& price) {
    const TVo* row = table.TryGet(id);
    if (row && field) price = row->*field;
    return row != nullptr;
  };
}

BuildMission::FindPrice PriceOf(EMissionType type, di::Container& container) {
  switch (type) {
    case EMissionType::BuildStation:
      return PriceIn<config::IStationsBase>(container, &config::StationsVo::price);
    case EMissionType::BuildFactory:
      return PriceIn<config::IFactoriesBase>(container, &config::FactoryVo::priceAmount);
    case EMissionType::BuildGenerator:
      return PriceIn<config::IGeneratorsBase>(container, &config::GeneratorVo::price);
    case EMissionType::UnlockBlockage:
      return PriceIn<config::IBlockagesBase>(container, &config::BlockageVo::requiredCurrencies);
    case EMissionType::BuildWeaponUpgrade:
      return [&table = container.Resolve<config::IWeaponUpgradesBase>()](auto id, auto& price) {
        const config::WeaponUpgradesVo* row = table.TryGetUpgrades(id);
        if (row) price = row->price;
        return row != nullptr;
      };
    default:
      return PriceIn<config::IRepairableBase, config::RepairableVo>(container, nullptr);
  }
}

}  // namespace

std::unique_ptr<IMission> MissionFactory::Create(EMissionType type) {
  using enum EMissionType;
  auto& game = _container.Resolve<ecs::GameContext>();
  if (const BuildKind* kind = FindBuildKind(type)) {
    return std::make_unique<BuildMission>(*kind, game, PriceOf(type, _container));
  }
  switch (type) {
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
    default:
      return nullptr;
  }
}

BOUND_AS(MissionFactory, IMissionFactory)

}  // namespace progression
