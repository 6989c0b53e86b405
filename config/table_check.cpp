#include "config/table_check.h"

#include <algorithm>
#include <set>

#include "config/remote_base.h"
#include "engine/log.h"

namespace config {
namespace {

using engine::Format;
using engine::Json;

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
      if (!table) continue;
      try {
        _tables[table->ResourceName()] = {table, table->ToDesignJson()};
      } catch (const std::exception& exception) {  // of packed records, which only now are read
        _problems.push_back({table, nullptr, exception.what()});
      }
    }
  }

  std::vector<TableProblem> Run() {
    CheckWorldIds();
    Check("FactoriesData", &Checker::CheckFactories);
    Check("BlueprintData", &Checker::CheckBlueprints);
    Check("ActionGraphData", &Checker::CheckConstructionActions);
    Check("ActionGraphData", &Checker::CheckActionOrder);
    Check("MissionsData", &Checker::CheckMissions);
    for (const auto& [name, entry] : _tables) {
      _table = entry.table;
      Walk(entry.data, "", "");
    }
    return std::move(_problems);
  }

 private:
  struct Entry {
    RemoteBase* table;
    Json data;
  };

  void CheckWorldIds() {
    std::map<std::string, std::string_view> owners;
    for (const Place& place : WorldObjects) {
      for (const std::string& id : IdsAt(place)) {
        const auto [owner, isNew] = owners.emplace(id, place.table);
        if (isNew) continue;
        _problems.push_back(
            {_tables.at(std::string(place.table)).table,
             _tables.at(std::string(owner->second)).table,
             Format("{0}.{1}: {2} has this id too", place.member, id, owner->second)});
      }
    }
  }

  void Check(const char* name, void (Checker::*check)(const Entry&)) {
    const auto found = _tables.find(name);
    if (found == _tables.end()) return;
    try {
      (this->*check)(found->second);
    } catch (const std::exception& exception) {  // an empty id or amount where there must be one
      _problems.push_back({found->second.table, nullptr, exception.what()});
    }
  }

  // Values that would keep a thing from ever working.
  void Require(bool isFine, const Entry& entry, const std::string& id, std::string_view rule) {
    if (!isFine) _problems.push_back({entry.table, nullptr, Format("{0}: {1}", id, rule)});
  }

  void CheckFactories(const Entry& table) {
    for (const auto& [id, factory] : table.data["dict"].Members()) {
      const auto amount = [&, &id = id, &factory = factory](const char* member) {
        const Json& currency = factory[member];
        const int64_t value = currency.IsNull() ? 0 : currency.Members().at(0).second.AsInteger();
        Require(value > 0, table, id, Format("{0} must be above 0", member));
        return value;
      };
      Require(factory["maxOutStackAmount"].AsInteger() > amount("outCurrencyAmount"), table, id,
              "maxOutStackAmount must exceed outCurrencyAmount");
      Require(factory["maxInAmount"].AsInteger() >= amount("inCurrencyAmount"), table, id,
              "maxInAmount must hold one inCurrencyAmount");
    }
  }

  void CheckBlueprints(const Entry& table) {
    for (const auto& [id, blueprint] : table.data["dict"].Members()) {
      Require(blueprint["orderTimeS"].AsNumber() > 0, table, id, "orderTimeS must be above 0");
      // One key too few gives all that follow the name of another.
      Require(blueprint["id"] == Json(id), table, id, "its id must be its name");
    }
  }

  // Nothing can be installed on what is dirty.
  void CheckConstructionActions(const Entry& table) {
    for (const auto& [location, graph] : table.data["dict"].Members()) {
      const Json& actions = graph["actions"];
      for (const auto& [id, action] : actions.Members()) {
        if (action["type"] != Json("InstallConstruction")) continue;
        std::set<std::string> seen;
        Require(NeedsCleaning(actions, id, action["args"]["ConstructionId"], seen), table, id,
                "must require the CleanConstruction of the same thing");
      }
    }
  }

  static bool NeedsCleaning(const Json& actions, const std::string& id, const Json& construction,
                            std::set<std::string>& seen) {
    const Json& action = actions[id];
    if (action.IsNull() || !seen.insert(id).second) return false;
    if (action["type"] == Json("CleanConstruction") &&
        action["args"]["ConstructionId"] == construction) {
      return true;
    }
    return std::ranges::any_of(TextsIn(action["requiredActionIds"]),
                               [&](const std::string& before) {
                                 return NeedsCleaning(actions, before, construction, seen);
                               });
  }

  // Else the story stops there.
  void CheckActionOrder(const Entry& table) {
    for (const auto& [location, graph] : table.data["dict"].Members()) {
      const Json& actions = graph["actions"];
      for (const auto& [id, action] : actions.Members()) {
        Require(action["id"] == Json(id), table, id, "its id must be its name");
        Require(!action["stageId"].IsNull(), table, id, "must have a stageId");
        std::set<std::string> seen;
        Require(!WaitsFor(actions, id, id, seen), table, id, "must not require itself");
        for (const std::string& before : TextsIn(action["requiredActionIds"])) {
          Require(actions.Find(before), table, id,
                  Format("requires {0}, which is no action of {1}", before, location));
        }
      }
    }
  }

  // Who is sent somewhere must find it open sooner or later.
  void CheckMissions(const Entry& table) {
    const auto graphs = _tables.find("ActionGraphData");
    if (graphs == _tables.end()) return;
    for (const auto& [location, chain] : table.data["dict"].Members()) {
      const Json& graph = graphs->second.data["dict"][location];
      if (graph.IsNull()) continue;  // which is told when the game begins there
      std::set<std::string> opened;
      for (const auto& [id, action] : graph["actions"].Members()) {
        opened.insert(id);
        if (!action["args"].IsObject()) continue;
        for (const auto& [name, thing] : action["args"].Members()) opened.merge(TextsIn(thing));
      }
      for (const Json& mission : chain["missions"].Items()) {
        if (mission["name"] == Json("")) continue;  // stands in for one that can't be read
        const std::string name = Format("{0}.{1}", location, mission["name"].AsText());
        Require(mission["captionTemplate"] != Json(""), table, name, "must have a captionTemplate");
        if (!mission["parameters"].IsObject()) continue;
        for (const auto& [member, things] : mission["parameters"].Members()) {
          if (member == "WeaponId" || member == "CraftId") continue;  // open to all who have them
          for (const std::string& thing : TextsIn(things)) {
            if (opened.contains(thing)) continue;
            _problems.push_back({table.table, graphs->second.table,
                                 Format(member == "ActionId" ? "{0}: {2} has no action {1}"
                                                             : "{0}: no action of {2} opens {1}",
                                        name, thing, location)});
          }
        }
      }
    }
  }

  static std::set<std::string> TextsIn(const Json& json) {
    if (json.IsText()) return {json.AsText()};
    std::set<std::string> texts;
    if (!json.IsArray()) return texts;
    for (const Json& item : json.Items()) texts.merge(TextsIn(item));
    return texts;
  }

  static bool WaitsFor(const Json& actions, const std::string& id, const std::string& other,
                       std::set<std::string>& seen) {
    return std::ranges::any_of(
        TextsIn(actions[id]["requiredActionIds"]), [&](const std::string& before) {
          return before == other ||
                 (seen.insert(before).second && WaitsFor(actions, before, other, seen));
        });
  }

  void Walk(const Json& json, std::string_view member, const std::string& path) {
    if (json.IsObject()) {
      for (const auto& [name, value] : json.Members()) {
        const std::string place = path.empty() ? name : path + "." + name;
        if (Amounts.contains(member)) {
          Expect(name, Currencies, path);
        } else {
          Walk(value, name, place);
        }
      }
    } else if (json.IsArray()) {
      for (const Json& item : json.Items()) Walk(item, member, path);
    } else if (json.IsText()) {
      const auto reference = References.find(member);
      if (reference != References.end()) Expect(json.AsText(), reference->second, path);
    }
  }

  void Expect(const std::string& id, const Place& place, const std::string& path) {
    const auto target = _tables.find(std::string(place.table));
    if (target == _tables.end() || IdsAt(place).contains(id)) return;
    _problems.push_back({_table, target->second.table,
                         Format("{0}: there is no {1} in {2}", path, id, place.table)});
  }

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

  std::map<std::string, Entry> _tables;
  std::map<Place, std::set<std::string>> _ids;
  std::vector<TableProblem> _problems;
  RemoteBase* _table = nullptr;
};

}  // namespace

std::string TableProblem::ToString() const {
  return Format("[{0}] {1}", engine::TypeName(typeid(*table)), text);
}

std::vector<TableProblem> FindTableProblems(std::span<IRemoteBase* const> tables) {
  return Checker(tables).Run();
}

void RefuseUnfitRemoteTables(std::span<IRemoteBase* const> tables) {
  bool replaced = true;
  while (replaced) {
    replaced = false;
    for (const TableProblem& problem : FindTableProblems(tables)) {
      // One that another problem has replaced already may have solved this one too.
      if (replaced && !problem.table->IsRemote()) continue;
      engine::LogError(problem.ToString());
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
