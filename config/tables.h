// All design tables at once, for tools and tests. The game binds each of them in its container.
#pragma once

#include <vector>

#include "config/action_graph_base.h"
#include "config/attributes_base.h"
#include "config/blockages_base.h"
#include "config/blueprint_base.h"
#include "config/buffs_base.h"
#include "config/characters_base.h"
#include "config/constructions_base.h"
#include "config/converters_base.h"
#include "config/craft_base.h"
#include "config/currencies_base.h"
#include "config/decor_slot_base.h"
#include "config/factories_base.h"
#include "config/game_settings_base.h"
#include "config/garbage_base.h"
#include "config/generators_base.h"
#include "config/hire_assistants_base.h"
#include "config/locations_base.h"
#include "config/missions_base.h"
#include "config/player_level_base.h"
#include "config/repairable_base.h"
#include "config/stations_base.h"
#include "config/weapon_loot_base.h"
#include "config/weapon_upgrades_base.h"
#include "config/weapons_base.h"

namespace config {

// Takes only packaged tables unless told otherwise.
struct PackagedOnly : IAppConfigService {
  // Both answers are fixed, so a table that asks this service is never told to look beyond its
  // package.
  bool UseOrvane() const override { return false; }
  bool UseRemoteConfig() const override { return false; }
};

// Owns every table by value. Building it only constructs them; Initialize must follow before their
// data is used.
struct Tables {
  // Hands on a static service, so the reference kept below stays good for as long as the program
  // runs.
  Tables() : Tables(_packagedOnly) {}
  explicit Tables(const IAppConfigService& service) : appConfig(service) {}

  // Must stay the first member: members are initialised in the order they are declared, and each
  // table below takes this reference in its initialiser. It isn't owned, so a service passed in
  // must outlive this object.
  const IAppConfigService& appConfig;
  ActionGraphBase actionGraph{appConfig};
  AttributesBase attributes{appConfig};
  BlockagesBase blockages{appConfig};
  BlueprintBase blueprints{appConfig};
  BuffsBase buffs{appConfig};
  CharactersBase characters{appConfig};
  ConstructionsBase constructions{appConfig};
  ConvertersBase converters{appConfig};
  CraftBase crafts{appConfig};
  CurrenciesBase currencies{appConfig};
  DecorSlotBase decorSlots{appConfig};
  FactoriesBase factories{appConfig};
  GameSettingsBase gameSettings{appConfig};
  GarbageBase garbage{appConfig};
  GeneratorsBase generators{appConfig};
  HireAssistantsBase hireAssistants{appConfig};
  LocationsBase locations{appConfig};
  MissionsBase missions{appConfig};
  PlayerLevelBase playerLevels{appConfig};
  RepairableBase repairables{appConfig};
  StationsBase stations{appConfig};
  WeaponLootBase weaponLoot{appConfig};
  WeaponUpgradesBase weaponUpgrades{appConfig};
  WeaponsBase weapons{appConfig};

  // The pointers lead into this object and end with it. A new table must be added here as well as
  // above, or Initialize and those who walk this list will pass it over.
  std::vector<IRemoteBase*> All() {
    return {&actionGraph,    &attributes,    &blockages,      &blueprints,   &buffs,
            &characters,     &constructions, &converters,     &crafts,       &currencies,
            &decorSlots,     &factories,     &gameSettings,   &garbage,      &generators,
            &hireAssistants, &locations,     &missions,       &playerLevels, &repairables,
            &stations,       &weaponLoot,    &weaponUpgrades, &weapons};
  }
  // Goes in the order of All, which is the order of declaration.
  void Initialize() {
    for (IRemoteBase* table : All()) table->Initialize();
  }

 private:
  // Inline, so that the header can define it and all who include it share one object.
  static inline const PackagedOnly _packagedOnly;
};

}  // namespace config
