// Whether the packaged data makes a game: what it names exists, and its numbers let things work.
#include "tests/config/data_set.h"

#include <gmock/gmock.h>
#include <map>
#include <set>

#include "config/action_type.h"
#include "config/assets_base.h"
#include "config/character_type.h"
#include "config/currency_assets.h"
#include "config/currency_data.h"
#include "config/design_text.h"
#include "config/location_scenes_data.h"
#include "config/table_check.h"
#include "config/weapon_visual_data.h"
#include "media/audio/audio_data.h"

namespace {

using config::CurrencyAmount;
using config::EActionType;
using engine::Json;
using foundation::GlobalId;

// Failures are added without stopping, so one run lists every problem. The log is captured from
// before the tables load, so any message from loading fails the test too.
TEST_F(DataSet, TablesFitTogether) {
  for (const config::TableProblem& problem : config::FindTableProblems(tables.All())) {
    ADD_FAILURE() << problem.ToString();
  }
  for (const engine::LogMessage& message : log.Messages()) ADD_FAILURE() << message.message;
}

// Walks the whole tree and gathers the texts of all members with that name, at any depth: {"icon":
// "a", "x": [{"icon": "b"}]} gives a and b for "icon". Values that are not text are searched but
// not kept, and the set drops repeats.
void CollectTexts(const Json& json, std::string_view member, std::set<std::string>& texts) {
  if (json.IsObject()) {
    for (const auto& [name, value] : json.Members()) {
      if (name == member && value.IsText()) texts.insert(value.AsText());
      CollectTexts(value, member, texts);
    }
  } else if (json.IsArray()) {
    for (const Json& item : json.Items()) CollectTexts(item, member, texts);
  }
}

TEST_F(DataSet, NamedAssetsExist) {
  std::set<std::string> icons, visuals;
  for (config::IRemoteBase* base : tables.All()) {
    // Each table must derive from RemoteBase; the result of the cast is used unchecked.
    CollectTexts(dynamic_cast<config::RemoteBase*>(base)->ToDesignJson(), "icon", icons);
  }
  CollectTexts(tables.weapons.ToDesignJson(), "visualId", visuals);
  // Guards the loops below: if the member had another name, the set would be empty and they would
  // pass without looking at anything.
  EXPECT_GT(icons.size(), 10u);
  for (const std::string& icon : icons) EXPECT_TRUE(config::IconAssets::Get(icon)) << icon;
  for (const std::string& visual : visuals) {
    const auto& data = config::WeaponVisualAssets::Get(visual);
    // Stops here on failure, because the next lines dereference the data.
    ASSERT_TRUE(data) << visual;
    EXPECT_FALSE(data->comboAttacks.empty()) << visual;
    for (const config::ComboAttack& combo : data->comboAttacks) {
      EXPECT_FALSE(combo.hits.empty()) << visual;
      for (const config::HitSetting& hit : combo.hits) EXPECT_GT(hit.duration, 0) << visual;
    }
  }
  for (const GlobalId id : tables.currencies.CurrencyIds()) {
    const config::CurrencyData& currency = *config::CurrencyAssets::Get(id);
    EXPECT_TRUE(currency.icon.Get()) << config::NameOfId(id);
    EXPECT_TRUE(currency.profitSound.Get()) << config::NameOfId(id);
    // Hidden currencies are excused from the spending sound alone; icon and profit sound are
    // checked before this line.
    if (currency.hideInUi) continue;
    EXPECT_TRUE(currency.spentSound.Get()) << config::NameOfId(id);
  }
  // Templates are registered by higher folders.
  EXPECT_EQ(log.Errors(), log.Errors("[Assets] No template"));
}

TEST_F(DataSet, LocationsAreKnownEverywhere) {
  const auto scenes = engine::LoadSingle<config::LocationScenesData>();
  // The scenes are dereferenced from here on, so the test cannot go on without them.
  ASSERT_TRUE(scenes);
  EXPECT_THAT(scenes->LevelNames(), testing::Contains(scenes->FirstLocation()));
  // Looks into the JSON instead of asking the table for the entry, so a missing location is
  // reported by table and name.
  const auto has = [](const config::RemoteBase& table, const std::string& location) {
    EXPECT_FALSE(table.ToDesignJson()["dict"][location].IsNull())
        << table.ResourceName() << " lacks " << location;
  };
  for (const std::string& name : scenes->LevelNames()) {
    EXPECT_FALSE(scenes->GetScene(name).empty());
    has(tables.locations, name);
    has(tables.actionGraph, name);
    has(tables.missions, name);
    // The checks below need entries that may be missing. HasFailure speaks for the whole test, so
    // after the first failure the later locations get the simple checks alone.
    if (HasFailure()) continue;
    EXPECT_EQ(tables.locations.Get(name).name, name);
    EXPECT_FALSE(tables.actionGraph.GetActions(name).empty());
    EXPECT_TRUE(tables.missions.HasMissionIndex(name, 0)) << name << " has no missions";
  }
}

TEST_F(DataSet, NumbersLetThingsWork) {
  for (const auto& [id, factory] : tables.factories.Data.dict) {
    // The attribute id leads to another table. A speed of 0 would leave a countdown that does not
    // advance.
    EXPECT_GT(tables.attributes.Get(factory.attributeId).countdownSpeed, 0) << factory.name;
  }

  const config::CharacterVo player = tables.characters.Get(config::ECharacterType::Player);
  const config::AttributesVo& attributes = tables.attributes.Get(player.attributeId);
  // These act as factors or speeds, so a single 0 would stop the matching activity for the player.
  for (const float value : {attributes.moveSpeed, attributes.attackSpeed, attributes.damage,
                            attributes.interactSpeed, attributes.countdownSpeed}) {
    EXPECT_GT(value, 0);
  }
  for (const auto& [id, construction] : tables.constructions.Data.dict) {
    // The player does this work himself, so both tools of a construction must be among those he
    // has.
    EXPECT_THAT(player.weaponIds, testing::Contains(construction.cleanWeaponId));
    EXPECT_THAT(player.weaponIds, testing::Contains(construction.installWeaponId));
  }

  for (const auto& [id, generator] : tables.generators.Data.dict) {
    EXPECT_GT(generator.price.size(), 0u) << generator.name;
    EXPECT_GT(generator.produceCurrency.value, 0) << generator.name;
    EXPECT_GT(generator.produceTimeS, 0) << generator.name;
    EXPECT_GT(generator.maxAmount, 0) << generator.name;
  }

  for (const auto& [id, weapon] : tables.weapons.Data.weaponById) {
    EXPECT_TRUE(weapon.HasLevel(1)) << weapon.name;
  }
  for (const auto& [id, building] : tables.weaponUpgrades.Data.dict) {
    for (const auto& [weaponId, upgrade] : building.weapons) {
      // The id is stored twice, as the key and in the value, and the two must agree.
      EXPECT_EQ(upgrade.weaponId, weaponId);
      for (const config::UpgradeVo& level : upgrade.levels) {
        // Each level on offer must exist for the weapon, or the upgrade would lead to a level
        // without numbers.
        EXPECT_TRUE(tables.weapons.GetWeapon(weaponId).HasLevel(level.level)) << building.name;
      }
    }
  }
  for (const auto& [id, garbage] : tables.garbage.Garbages()) {
    EXPECT_GT(tables.attributes.Get(garbage.attributeId).health, 0) << garbage.name;
    // Each amount is judged by itself: 3 with a share of 0.25 gives 0.75 and fails, while 4 gives
    // 1 and passes.
    for (const CurrencyAmount& amount : garbage.currencies) {
      // A share that rounds to nothing would be lost.
      EXPECT_GE(static_cast<float>(amount.value) * garbage.finalDropPercent, 1) << garbage.name;
    }
  }

  for (const auto& [id, slot] : tables.decorSlots.GetData()) {
    const auto blueprints = tables.blueprints.GetByBlueprintType(slot.blueprintType);
    // One default of the right type is enough. A slot whose type has no blueprints fails as well,
    // since any_of is false for an empty list.
    EXPECT_TRUE(std::ranges::any_of(blueprints, [&](GlobalId blueprint) {
      return tables.blueprints.Get(blueprint).isDefault;
    })) << slot.name;
  }
  for (const auto& [id, blueprint] : tables.blueprints.Blueprints()) {
    EXPECT_EQ(blueprint.id, id);
    // There is no room for more in the order window.
    EXPECT_EQ(blueprint.costAmounts.size(), 1u) << blueprint.name;
    EXPECT_EQ(blueprint.rewardAmounts.size(), 1u) << blueprint.name;
  }

  int64_t total = 0;
  // Totals must rise strictly from above 0: 100, 250, 400 passes, while 100, 100 fails at the
  // second level.
  EXPECT_GE(tables.playerLevels.GetAllLevelsData().size(), 3u);
  for (const config::PlayerLevelVo& level : tables.playerLevels.GetAllLevelsData()) {
    EXPECT_GT(level.xpTotal, total);
    total = level.xpTotal;
  }
}

// The workbench forgets a recipe when a stage that asked for its product closes, whoever else still
// asks for it. So such stages must come one after the other.
void ExpectStagesInTurn(const config::Tables& tables, const std::string& location) {
  const auto& actions = tables.actionGraph.GetActions(location);
  // The arguments of an action are read from the JSON, where ids stand as names; NameOfId and
  // IdNamed lead from one form to the other.
  const Json graph = tables.actionGraph.ToDesignJson();
  std::map<GlobalId, std::set<GlobalId>> before;  // all that an action waits for
  // Follows the requirements all the way back and keeps each result: if C needs B and B needs A,
  // then C gets A and B. References into a std::map stay valid while others are added, so the
  // recursion may fill the map during the loop.
  const std::function<const std::set<GlobalId>&(GlobalId)> allBefore =
      [&](GlobalId id) -> const std::set<GlobalId>& {
    // The entry is made before the recursion. Should actions require each other in a circle, the
    // second visit finds it and returns instead of going on for ever.
    const auto [found, isNew] = before.try_emplace(id);
    if (!isNew) return found->second;
    for (const GlobalId required : actions.At(id).requiredActionIds) {
      found->second.insert(required);
      // Merge moves nodes out of its source, so it is given a copy; the kept set of the required
      // action must stay whole.
      found->second.merge(std::set(allBefore(required)));
    }
    return found->second;
  };
  std::map<GlobalId, std::set<GlobalId>> stagesByProduct;
  for (const auto& [id, action] : actions) {
    const Json& args = graph["dict"][location]["actions"][config::NameOfId(id)]["args"];
    // Stays empty for the other types of action, which then add nothing below.
    std::vector<CurrencyAmount> price;
    if (action.type == EActionType::InstallConstruction) {
      const auto& asked =
          tables.constructions.Get(config::IdNamed(args["ConstructionId"].AsText())).price;
      price.assign(asked.begin(), asked.end());
    } else if (action.type == EActionType::UnlockBlockage) {
      const auto& asked =
          tables.blockages.Get(config::IdNamed(args["BlockageId"].AsText())).requiredCurrencies;
      price.assign(asked.begin(), asked.end());
    }
    for (const CurrencyAmount& amount : price) {
      // Only what can be crafted matters to the workbench; other currencies may be asked for by
      // several stages at once.
      if (tables.crafts.TryGetCraftId(amount.id) != GlobalId::Empty) {
        stagesByProduct[amount.id].insert(action.stageId);
      }
    }
  }
  // True when every action of the later stage waits, directly or through others, for every action
  // of the earlier one. A single pair without such a link is enough for the stages to be open
  // together.
  const auto comesAfter = [&](GlobalId later, GlobalId earlier) {
    for (const auto& [id, action] : actions) {
      for (const auto& [other, otherAction] : actions) {
        if (action.stageId == later && otherAction.stageId == earlier &&
            !allBefore(id).contains(other)) {
          return false;
        }
      }
    }
    return true;
  };
  for (const auto& [product, stages] : stagesByProduct) {
    for (const GlobalId a : stages) {
      for (const GlobalId b : stages) {
        // Either order will do, as long as there is one. Both loops run over all stages, so a
        // stage meets itself, which is allowed, and a bad pair is reported twice.
        EXPECT_TRUE(a == b || comesAfter(a, b) || comesAfter(b, a))
            << config::NameOfId(product) << " " << config::NameOfId(a) << " "
            << config::NameOfId(b);
      }
    }
  }
}

// Each location has its own graph, so stages are compared within a location and not across them.
TEST_F(DataSet, StagesAskForTheSameProductInTurn) {
  for (const auto& [location, graph] : tables.actionGraph.Data.dict) {
    ExpectStagesInTurn(tables, location);
  }
}

}  // namespace
