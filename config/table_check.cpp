/*
 * Checks the design tables against each other and puts remote tables that don't fit back to their
 * packaged data. A Checker turns each table into its design JSON, looks for ids shared by world
 * objects, then walks the JSON and tests members by name: needed values, references and currency
 * amounts. CheckRules gets the same tables and problem list last. RefuseUnfitRemoteTables repeats
 * all this after a round with replacements, because the packaged data of one table may clash with
 * the remote data of another.
 */
#include "config/table_check.h"

#include <algorithm>
#include <set>

#include "config/remote_base.h"
#include "config/table_rules.h"
#include "engine/log.h"

namespace config {
namespace {

using engine::Format;
using engine::Json;

// Names a member of a table and serves as key in sets and maps. It only views its texts, so places
// kept in _ids must be made of literals, as the constants here are.
struct Place {
  std::string_view table;
  std::string_view member;
  auto operator<=>(const Place&) const = default;
};

constexpr Place Currencies{"CurrenciesData", "dict"};
constexpr Place Weapons{"WeaponsData", "weaponById"};
constexpr Place Aims{"WeaponsData", "aimById"};
constexpr Place Attributes{"AttributesData", "dict"};
constexpr Place Buffs{"BuffsData", "buffs"};
// Lies deeper than the other places, under dict and a location, so IdsAt handles it apart.
constexpr Place Actions{"ActionGraphData", "actions"};  // of any location

// Members that hold an id or a list of ids, in every table and in packed records.
const std::map<std::string_view, Place> References = {
    {"cleanWeaponId", Weapons},
    {"installWeaponId", Weapons},
    {"weaponId", Weapons},
    {"weaponIds", Weapons},
    {"WeaponId", Weapons},
    {"aimId", Aims},
    {"attributeId", Attributes},
    {"factoryBuffId", Buffs},
    {"equippedBuffId", Buffs},
    {"xpCurrency", Currencies},
    {"StartCurrencyId", Currencies},
    {"blueprintRewardID", {"BlueprintData", "dict"}},
    {"ShowRateAppOnCompleteActionId", Actions},
    {"ConstructionId", {"ConstructionsData", "dict"}},
    {"BlockageId", {"BlockagesData", "dict"}},
    {"RepairableId", {"RepairableData", "dict"}},
    {"FactoryId", {"FactoriesData", "dict"}},
    {"GeneratorId", {"GeneratorsData", "dict"}},
    {"StationId", {"StationsData", "stationsById"}},
    {"DecorSlotId", {"DecorSlotData", "dict"}},
    {"DecorSlotIds", {"DecorSlotData", "dict"}},
    {"WeaponUpgradeId", {"WeaponUpgradesData", "dict"}},
    {"WeaponLootId", {"WeaponLootData", "weaponLootById"}},
    {"CraftId", {"CraftData", "craftById"}},
};

// Members that hold amounts, by currency.
const std::set<std::string_view> Amounts = {
    "price",          "priceAmount",         "priceCurrency",    "inCurrencyAmount",
    "inCurrency",     "outCurrencyAmount",   "outCurrency",      "cleanDropCurrency",
    "reward",         "installDropCurrency", "produceCurrency",  "requiredCurrencies",
    "rewardCurrency", "rewardCurrencies",    "consumedCurrency", "currencies",
    "moneyAmount",    "walletLimits",        "costAmounts",      "rewardAmounts",
};

// Members without which a record does nothing, and numbers and amounts that must be above 0.
const std::set<Place> Needed = {
    {"BlueprintData", "orderTimeS"},
    {"BuffsData", "type"},
    {"CharactersData", "attributeId"},
    {"ConstructionsData", "cleanWeaponId"},
    {"ConstructionsData", "installWeaponId"},
    {"ConvertersData", "inCurrency"},
    {"ConvertersData", "outCurrency"},
    {"CraftData", "outCurrency"},
    {"FactoriesData", "attributeId"},
    {"FactoriesData", "inCurrencyAmount"},
    {"FactoriesData", "outCurrencyAmount"},
    {"FactoriesData", "produceDelayS"},
    {"GameSettingsData", "RotationSpeed"},
    {"GarbageData", "attributeId"},
    {"GarbageData", "currencies"},
    {"GarbageData", "finalDropMax"},
    {"GeneratorsData", "maxAmount"},
    {"GeneratorsData", "produceCurrency"},
    {"GeneratorsData", "produceTimeS"},
    {"LocationsData", "xpCurrency"},
    {"LocationsData", "xpTotal"},
    {"PlayerLevelData", "levelById"},
    {"PlayerLevelData", "xpCurrency"},
    {"PlayerLevelData", "xpTotal"},
    {"WeaponLootData", "weaponId"},
    {"WeaponUpgradesData", "levels"},
    {"WeaponUpgradesData", "weaponId"},
    {"WeaponsData", "aimId"},
    {"WeaponsData", "array"},
    {"WeaponsData", "strategy"},
    {"WeaponsData", "type"},  // of an aim
};

// Null for a value with which things work.
const char* WhatIsWrong(const Json& value) {
  constexpr const char* TooLow = "must be above 0";
  if (value.IsNumber()) return value.AsNumber() > 0 ? nullptr : TooLow;
  if (value.IsObject() && !value.Members().empty()) {
    // One bad amount spoils the whole: {"gold": 5, "wood": 0} is too low. Values that aren't
    // numbers pass.
    const auto isTooLow = [](const auto& amount) {
      return amount.second.IsNumber() && amount.second.AsNumber() <= 0;
    };
    return std::ranges::any_of(value.Members(), isTooLow) ? TooLow : nullptr;
  }
  // An empty object ends up here too and counts as missing, as do null, true and false.
  const bool isThere = value.IsText()    ? !value.AsText().empty() && value.AsText() != "None"
                       : value.IsArray() ? !value.Items().empty()
                                         : false;
  return isThere ? nullptr : "is missing";
}

// Things that stand in the world are found by id alone, so they share one space of ids.
const Place WorldObjects[] = {
    {"ConstructionsData", "dict"},  {"DecorSlotData", "dict"},
    {"FactoriesData", "dict"},      {"GeneratorsData", "dict"},
    {"ConvertersData", "dict"},     {"StationsData", "stationsById"},
    {"WeaponUpgradesData", "dict"}, {"WeaponLootData", "weaponLootById"},
    {"BlockagesData", "dict"},      {"RepairableData", "dict"},
};

class Checker {
 public:
  explicit Checker(std::span<IRemoteBase* const> tables) {
    for (IRemoteBase* base : tables) {
      auto* table = dynamic_cast<RemoteBase*>(base);
      // A base that isn't a RemoteBase has no design JSON to check.
      if (!table) continue;
      try {
        // The JSON is made before the entry, so a table that throws here gets none, and references
        // to it are not checked.
        _tables[table->ResourceName()] = {table, table->ToDesignJson()};
      } catch (const std::exception& exception) {  // of packed records, which only now are read
        _problems.push_back({table, nullptr, exception.what()});
      }
    }
  }

  // Works once for each Checker, as it moves the problems out. Their order here is the order in
  // which RefuseUnfitRemoteTables handles them.
  std::vector<TableProblem> Run() {
    CheckWorldIds();
    for (const auto& [name, entry] : _tables) {
      // Walk and Expect report against this table, so it must be set first.
      _table = entry.table;
      Walk(entry.data, "", "");
    }
    CheckRules(_tables, _problems);
    return std::move(_problems);
  }

 private:
  void CheckWorldIds() {
    std::map<std::string, std::string_view> owners;
    for (const Place& place : WorldObjects) {
      for (const std::string& id : IdsAt(place)) {
        // The first table in the order of WorldObjects owns an id. If constructions and factories
        // both have "mill", the factories' table gets the problem and the constructions' table is
        // its target.
        const auto [owner, isNew] = owners.emplace(id, place.table);
        if (isNew) continue;
        _problems.push_back(
            {_tables.at(std::string(place.table)).table,
             _tables.at(std::string(owner->second)).table,
             Format("{0}.{1}: {2} has this id too", place.member, id, owner->second)});
      }
    }
  }

  // Goes depth first. member is the nearest enclosing member name, by which the tests are chosen;
  // path is the place told in a problem, such as levelById[0].xpCurrency.
  void Walk(const Json& json, std::string_view member, const std::string& path) {
    if (json.IsObject()) {
      for (const auto& [name, value] : json.Members()) {
        const std::string place = path.empty() ? name : path + "." + name;
        const bool isNeeded = Needed.contains({_table->ResourceName(), name});
        if (const char* mistake = isNeeded ? WhatIsWrong(value) : nullptr) {
          _problems.push_back({_table, nullptr, Format("{0}: {1}", place, mistake)});
        }
        // Here the names are currency ids rather than members: "reward": {"gold": 5} looks for
        // gold among the currencies, and the number is not walked.
        if (Amounts.contains(member)) {
          Expect(name, Currencies, path);
        } else {
          Walk(value, name, place);
        }
      }
    } else if (json.IsArray()) {
      size_t index = 0;
      for (const Json& item : json.Items()) {
        const std::string place = Format("{0}[{1}]", path, index++);
        if (item.IsNull()) _problems.push_back({_table, nullptr, place + ": names nothing"});
        // Items keep the name of their list, so a text in weaponIds is tested as a weapon id.
        Walk(item, member, place);
      }
    } else if (json.IsText()) {
      const auto reference = References.find(member);
      if (reference != References.end()) Expect(json.AsText(), reference->second, path);
    }
  }

  void Expect(const std::string& id, const Place& place, const std::string& path) {
    const auto target = _tables.find(std::string(place.table));
    // A table that isn't among those given can't be judged, so ids that point to it pass.
    if (target == _tables.end() || IdsAt(place).contains(id)) return;
    // The table lacking the id goes along as target, since its remote data may be what doesn't
    // fit.
    _problems.push_back({_table, target->second.table,
                         Format("{0}: there is no {1} in {2}", path, id, place.table)});
  }

  // Collects a place's ids on first use and keeps them for later questions. std::map leaves its
  // nodes in place, so a returned reference stays valid as other places are added.
  const std::set<std::string>& IdsAt(const Place& place) {
    const auto [found, isNew] = _ids.try_emplace(place);
    const auto table = _tables.find(std::string(place.table));
    if (!isNew || table == _tables.end()) return found->second;
    const auto addAll = [&](const Json& map) {
      if (!map.IsObject()) return;
      for (const auto& [id, value] : map.Members()) found->second.insert(id);
    };
    const Json& data = table->second.data;
    if (place == Actions) {
      for (const auto& [name, location] : data["dict"].Members()) addAll(location["actions"]);
    } else {
      addAll(data[place.member]);
    }
    return found->second;
  }

  DesignTables _tables;
  std::map<Place, std::set<std::string>> _ids;
  std::vector<TableProblem> _problems;
  RemoteBase* _table = nullptr;
};

}  // namespace

// typeid of the object gives the concrete table class, so table must not be null.
std::string TableProblem::ToString() const {
  return Format("[{0}] {1}", engine::TypeName(typeid(*table)), text);
}

std::vector<TableProblem> FindTableProblems(std::span<IRemoteBase* const> tables) {
  return Checker(tables).Run();
}

// Ends because a replaced table doesn't become remote again here, and a round without replacement
// is the last. If remote player levels name a currency that the remote currencies lack, the levels
// go back to packaged first; if those name a lacking one too, the next round replaces the
// currencies.
void RefuseUnfitRemoteTables(std::span<IRemoteBase* const> tables) {
  bool replaced = true;
  while (replaced) {
    replaced = false;
    for (const TableProblem& problem : FindTableProblems(tables)) {
      // One that another problem has replaced already may have solved this one too.
      if (replaced && !problem.table->IsRemote()) continue;
      engine::LogError(problem.ToString());
      // The target is replaced only when the table with the problem is packaged already. One
      // replacement for a problem is enough to judge again.
      for (RemoteBase* table : {problem.table, problem.target}) {
        if (!table || !table->IsRemote()) continue;
        table->UsePackaged();
        replaced = true;
        break;
      }
    }
  }
}

}  // namespace config
