// All tables, found by their own interface and among the others.
#include "config/tables.h"
#include "runtime/di/binding.h"

namespace config {

// Bound under its own interface alone, because it is no table: tables such as AttributesBase take
// it in their constructors. Each table below is bound under two interfaces. Its own one serves
// code that wants its records, and IRemoteBase serves code that handles the tables alike, without
// knowing their records. A new table needs both: with the first alone it would be missing among
// the others.
BOUND_AS(AppConfigService, IAppConfigService)

BOUND_AS(ActionGraphBase, IActionGraphBase, IRemoteBase)
BOUND_AS(AttributesBase, IAttributesBase, IRemoteBase)
BOUND_AS(BlockagesBase, IBlockagesBase, IRemoteBase)
BOUND_AS(BlueprintBase, IBlueprintBase, IRemoteBase)
BOUND_AS(BuffsBase, IBuffsBase, IRemoteBase)
BOUND_AS(CharactersBase, ICharactersBase, IRemoteBase)
BOUND_AS(ConstructionsBase, IConstructionsBase, IRemoteBase)
BOUND_AS(ConvertersBase, IConvertersBase, IRemoteBase)
BOUND_AS(CraftBase, ICraftBase, IRemoteBase)
BOUND_AS(CurrenciesBase, ICurrenciesBase, IRemoteBase)
BOUND_AS(DecorSlotBase, IDecorSlotBase, IRemoteBase)
BOUND_AS(FactoriesBase, IFactoriesBase, IRemoteBase)
BOUND_AS(GameSettingsBase, IGameSettingsBase, IRemoteBase)
BOUND_AS(GarbageBase, IGarbageBase, IRemoteBase)
BOUND_AS(GeneratorsBase, IGeneratorsBase, IRemoteBase)
BOUND_AS(HireAssistantsBase, IHireAssistantsBase, IRemoteBase)
BOUND_AS(LocationsBase, ILocationsBase, IRemoteBase)
BOUND_AS(MissionsBase, IMissionsBase, IRemoteBase)
BOUND_AS(PlayerLevelBase, IPlayerLevelBase, IRemoteBase)
BOUND_AS(RepairableBase, IRepairableBase, IRemoteBase)
BOUND_AS(StationsBase, IStationsBase, IRemoteBase)
BOUND_AS(WeaponLootBase, IWeaponLootBase, IRemoteBase)
BOUND_AS(WeaponUpgradesBase, IWeaponUpgradesBase, IRemoteBase)
BOUND_AS(WeaponsBase, IWeaponsBase, IRemoteBase)

}  // namespace config
