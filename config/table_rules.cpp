/*
 * Tests loaded design tables against rules that tie their values together and collects a
 * TableProblem for what breaks them. CheckRules makes one Rules object per pass, and Run hands
 * each check the table it asks for by name, passing over tables that are absent. The checks walk
 * the Json through small helpers that treat a missing object or array as empty, and mostly report
 * through Require, which also looks for a remote table that shares the blame. Mistakes that many
 * entries share are told once through the set _told, so the order of the checks decides which
 * entry is named. The tables themselves are only read.
 */
#include "config/table_rules.h"

#include <algorithm>
#include <set>

#include "config/aim_params.h"
#include "config/assets_base.h"
#include "config/buffs_base.h"
#include "config/design_text.h"
#include "config/remote_base.h"
#include "engine/template.h"

namespace config {
namespace {

using engine::Format;
using engine::Json;

// None for a value that is left out.
const Json::Object& MembersOf(const Json& json) {
  // Static because a reference to it is returned and must outlive the call.
  static const Json::Object none;
  return json.IsObject() ? json.Members() : none;
}
const Json::Array& ItemsOf(const Json& json) {
  static const Json::Array none;
  return json.IsArray() ? json.Items() : none;
}

// Lives for one pass. It holds references to the tables and to the caller's list, so both must
// outlive it.
class Rules {
 public:
  Rules(const DesignTables& tables, std::vector<TableProblem>& problems)
      : _tables(tables), _problems(problems) {}

  // The order matters where checks share keys in _told: the first to meet a shared mistake tells
  // it and the later ones stay silent. WeaponsData and ActionGraphData come twice, so an exception
  // in one of their checks doesn't keep the other from running.
  void Run() {
    Check("FactoriesData", &Rules::CheckFactories);
    Check("BlueprintData", &Rules::CheckBlueprints);
    Check("DecorSlotData", &Rules::CheckDecorSlots);
    Check("PlayerLevelData", &Rules::CheckPlayerLevels);
    Check("LocationsData", &Rules::CheckLocations);
    Check("CharactersData", &Rules::CheckPlayer);
    Check("ConstructionsData", &Rules::CheckConstructions);
    Check("GarbageData", &Rules::CheckGarbage);
    Check("WeaponsData", &Rules::CheckWeapons);
    Check("WeaponsData", &Rules::CheckAims);
    Check("BuffsData", &Rules::CheckBuffs);
    Check("WeaponLootData", &Rules::CheckWeaponLoot);
    Check("WeaponUpgradesData", &Rules::CheckWeaponUpgrades);
    Check("ActionGraphData", &Rules::CheckConstructionActions);
    Check("ActionGraphData", &Rules::CheckActionOrder);
    Check("MissionsData", &Rules::CheckMissions);
  }

 private:
  // An absent table is no problem here, its check just doesn't run. An exception ends this one
  // check at the entry that threw it, while problems found before it stay in the list and the next
  // checks still run.
  void Check(const char* name, void (Rules::*check)(const DesignTable&)) {
    const auto found = _tables.find(name);
    if (found == _tables.end()) return;
    try {
      (this->*check)(found->second);
    } catch (const std::exception& exception) {  // an empty id or amount where there must be one
      _problems.push_back({found->second.table, nullptr, exception.what()});
    }
  }

  // The others have part in the rule: a mistake may lie in any that is remote.
  void Require(bool isFine, const DesignTable& table, const std::string& id, std::string_view rule,
               std::initializer_list<const char*> others = {}) {
    // Callers build the rule text before this test, so it costs its formatting even when all is
    // fine.
    if (isFine) return;
    RemoteBase* target = nullptr;
    for (const char* other : others) {
      const auto found = _tables.find(other);
      // The first remote table among the others wins, in the order the caller lists them. Packaged
      // or absent ones are passed over, and with no remote one the target stays null.
      if (!target && found != _tables.end() && found->second.table->IsRemote()) {
        target = found->second.table;
      }
    }
    _problems.push_back({table.table, target, Format("{0}: {1}", id, rule)});
  }

  // Null for a table that isn't there.
  const Json& Data(const char* table) const {
    // Lets callers chain members onto an absent table, as in Data("WeaponsData")["weaponById"],
    // without asking first whether it is there.
    static const Json none;
    const auto found = _tables.find(table);
    return found == _tables.end() ? none : found->second.data;
  }

  void CheckFactories(const DesignTable& table) {
    for (const auto& [id, factory] : MembersOf(table.data["dict"])) {
      // Looks at the first currency alone; with no currencies the amount is 0.
      const auto amount = [&factory = factory](const char* member) {
        const Json::Object& amounts = MembersOf(factory[member]);
        return amounts.empty() ? 0 : amounts[0].second.AsInteger();
      };
      // Strictly above, unlike the rule for the input below: with an outCurrencyAmount of 5 a
      // stack of 5 is refused and 6 passes. Without a currency the stack must still be above 0.
      Require(factory["maxOutStackAmount"].AsInteger() > amount("outCurrencyAmount"), table, id,
              "maxOutStackAmount must exceed outCurrencyAmount");
      // Equal is enough here: a maxInAmount of 5 holds an inCurrencyAmount of 5.
      Require(factory["maxInAmount"].AsInteger() >= amount("inCurrencyAmount"), table, id,
              "maxInAmount must hold one inCurrencyAmount");
      RequireAttributes(factory, {"countdownSpeed"});
    }
  }

  void CheckBlueprints(const DesignTable& table) {
    for (const auto& [id, blueprint] : MembersOf(table.data["dict"])) {
      // One key too few gives all that follow the name of another.
      Require(blueprint["id"] == Json(id), table, id, "its id must be its name");
      const std::string model =
          std::string(FurnitureAssets::ResourcePath) + blueprint["visualId"].AsText();
      // Without any templates loaded nothing could be found, so the rule is passed over instead of
      // failing for every blueprint.
      Require(!engine::HasTemplates() || engine::FindTemplate(model), table, id,
              Format("its visualId needs the template {0}", model));
    }
  }

  void CheckDecorSlots(const DesignTable& table) {
    const Json::Object& blueprints = MembersOf(Data("BlueprintData")["dict"]);
    // Without blueprints each type would look unserved, so nothing is told.
    if (blueprints.empty()) return;
    for (const auto& [id, slot] : MembersOf(table.data["dict"])) {
      const Json& type = slot["blueprintType"];
      // One default blueprint of the type is enough, and others of the same type may lack
      // isDefault.
      const bool isServed = std::ranges::any_of(blueprints, [&](const auto& blueprint) {
        return blueprint.second["blueprintType"] == type &&
               blueprint.second["isDefault"] == Json(true);
      });
      // The insert runs only for a type that isn't served. It fails when the type was told before,
      // so ten slots of one bad type give one problem, under the first slot.
      if (isServed || !_told.insert("blueprintType " + type.AsText()).second) continue;
      Require(false, table, id,
              Format("no blueprint of the type \"{0}\" has isDefault", type.AsText()),
              {"BlueprintData"});
    }
  }

  void CheckPlayerLevels(const DesignTable& table) {
    CheckCurve(table, "levelById", table.data["levelById"]);
  }
  void CheckLocations(const DesignTable& table) {
    for (const auto& [name, location] : MembersOf(table.data["dict"])) {
      CheckCurve(table, name, location["levels"]);
    }
  }
  // Equal totals pass, and starting from 0 also refuses a negative first total. Each level is
  // measured against the one just before it, even after a fall: 0, 100, 50, 80 gives one problem,
  // at 50, since 80 is above 50.
  void CheckCurve(const DesignTable& table, const std::string& name, const Json& levels) {
    int64_t before = 0;
    for (const Json& level : ItemsOf(levels)) {
      const int64_t total = level["xpTotal"].AsInteger();
      Require(total >= before, table, name, "xpTotal must not fall from level to level");
      before = total;
    }
  }

  void CheckPlayer(const DesignTable& table) {
    const Json& player = table.data["dict"]["Player"];
    Require(!player.IsNull(), table, "dict", "there is no Player");
    // A missing Player was told in the line above, so it isn't told again as one without weapons.
    Require(player.IsNull() || !Tools().empty(), table, "Player", "must have weaponIds");
    RequireAttributes(player,
                      {"moveSpeed", "attackSpeed", "damage", "interactSpeed", "countdownSpeed"});
  }

  // Several things may share them.
  void RequireAttributes(const Json& owner, std::initializer_list<const char*> names) {
    // Gives up quietly when the owner has no attributeId as text or when no attributes stand under
    // it, since there is no value to judge.
    const auto attributes = _tables.find("AttributesData");
    if (attributes == _tables.end() || !owner["attributeId"].IsText()) return;
    const std::string& id = owner["attributeId"].AsText();
    const Json& values = attributes->second.data["dict"][id];
    if (values.IsNull()) return;
    for (const char* name : names) {
      // A good value ends the test before the insert, so _told takes in just the bad ones. The key
      // is the attribute set with the member, so two owners of one set give one problem per
      // member.
      if (values[name].AsNumber() > 0 || !_told.insert(id + name).second) continue;
      // Filed under AttributesData, where the value stands, and not under the table of the owner.
      // The tables of possible owners are the ones that may share the blame.
      Require(false, attributes->second, id, Format("{0} must be above 0", name),
              {"CharactersData", "FactoriesData", "GarbageData"});
    }
  }

  // What the player begins with or finds. None when he begins without any, which is told.
  std::set<std::string> Tools() const {
    std::set<std::string> tools = TextsIn(Data("CharactersData")["dict"]["Player"]["weaponIds"]);
    // Loot isn't added to an empty start, so callers can take an empty set as a sign to skip their
    // check. Otherwise a player without weaponIds would bring a second flood of problems about
    // tools.
    if (tools.empty()) return tools;
    for (const auto& [id, loot] : MembersOf(Data("WeaponLootData")["weaponLootById"])) {
      tools.merge(TextsIn(loot["weaponId"]));
    }
    return tools;
  }

  void CheckConstructions(const DesignTable& table) {
    const std::set<std::string> tools = Tools();
    if (tools.empty()) return;
    for (const auto& [id, construction] : MembersOf(table.data["dict"])) {
      for (const char* member : {"cleanWeaponId", "installWeaponId"}) {
        for (const std::string& tool : TextsIn(construction[member])) {
          // The key is the tool alone, so a tool that many constructions need, for cleaning or for
          // installing, is told once, under the first of them.
          if (tools.contains(tool) || !_told.insert(tool).second) continue;
          Require(false, table, id, Format("the player never gets its {0} {1}", member, tool),
                  {"CharactersData", "WeaponLootData"});
        }
      }
    }
  }

  void CheckGarbage(const DesignTable& table) {
    const std::set<std::string> tools = Tools();
    if (tools.empty()) return;
    const Json& attributes = Data("AttributesData")["dict"];
    for (const auto& [name, garbage] : MembersOf(table.data["garbageById"])) {
      // Comes before the search for a tool, so health is checked even for garbage that the loop
      // then passes over.
      RequireAttributes(garbage, {"health"});
      const Json& id = garbage["attributeId"];
      // Without a text id this takes the id value itself, which is null when it was left out and
      // is then passed over below.
      const Json& own = id.IsText() ? attributes[id.AsText()] : id;
      if (own.IsNull() ||
          std::ranges::any_of(tools, [&](const std::string& tool) { return Breaks(tool, own); })) {
        continue;
      }
      const std::string& group = own["targetGroup"].AsText();
      // One problem per target group: further garbage of the same group isn't told in this pass,
      // even when it asks for another level.
      if (!_told.insert("targetGroup " + group).second) continue;
      Require(false, table, name, Format("no tool of the player breaks {0} of this level", group),
              {"CharactersData", "WeaponLootData", "WeaponsData", "AttributesData"});
    }
  }

  // True when some level of the tool, from weaponLevel on, lists the garbage's targetGroup. A
  // level below weaponLevel doesn't count even if it lists the group.
  bool Breaks(const std::string& tool, const Json& garbage) const {
    int64_t level = 0;
    return std::ranges::any_of(ItemsOf(LevelsOf(tool)), [&](const Json& at) {
      // Levels are numbered from 1 by their place in the array. The increment stands on the left
      // of the && so that it runs for each level visited. With a weaponLevel of 3 the first two
      // entries give 1 and 2 and fail, and the third is the first that can match.
      return ++level >= garbage["weaponLevel"].AsInteger() &&
             std::ranges::count(ItemsOf(at["targetGroups"]), garbage["targetGroup"]) > 0;
    });
  }
  const Json& LevelsOf(const std::string& tool) const {
    return Data("WeaponsData")["weaponById"][tool]["array"];
  }

  void CheckWeapons(const DesignTable& table) {
    for (const auto& [id, weapon] : MembersOf(table.data["weaponById"])) {
      for (const Json& level : ItemsOf(weapon["array"])) {
        // A level without targetGroups strikes nothing and may have any dps.
        const bool strikes = !ItemsOf(level["targetGroups"]).empty();
        Require(!strikes || level["dps"].AsNumber() > 0, table, id, "dps must be above 0");
      }
    }
  }

  // Of the record that a value holds. Remote texts may come from a newer version, with members that
  // this one doesn't know.
  template <class T, class F>
  void CheckRecord(const DesignTable& table, const std::string& id, const char* member,
                   const Json& json, F&& check) {
    // Caught here and not in Check, so that a record that can't be read costs one problem and the
    // caller's loop goes on to the next. Other kinds of exceptions still end the whole check.
    try {
      T record;
      table.table->IsRemote() ? engine::ReadValue(json, record) : ReadWholeDesign(json, record);
      check(record);
    } catch (const engine::JsonException& exception) {
      // In(member) ties the error to the member that held the record.
      Require(false, table, id, exception.In(member).what());
    }
  }

  void CheckAims(const DesignTable& table) {
    for (const auto& [id, aim] : MembersOf(table.data["aimById"])) {
      const auto require = [&, &id = id](bool isFine, const char* rule) {
        Require(isFine, table, id, rule);
      };
      // The type decides which record parametersJson is read as. All types but FrontRadius are
      // read as a sector.
      if (aim["type"] == Json("FrontRadius")) {
        CheckRecord<FrontRadiusParams>(
            table, id, "parametersJson", aim["parametersJson"],
            [&](const auto& params) { require(params.radius > 0, "radius must be above 0"); });
      } else {
        CheckRecord<SectorRadiusParams>(
            table, id, "parametersJson", aim["parametersJson"], [&](const auto& params) {
              // Strictly above, since equal radii would leave a ring without any width.
              require(params.radiusMax > params.radiusMin, "radiusMax must be above radiusMin");
              require(params.angle > 0, "angle must be above 0");
            });
      }
    }
  }

  void CheckBuffs(const DesignTable& table) {
    for (const auto& [id, buff] : MembersOf(table.data["buffs"])) {
      const auto type = engine::ParseEnum<EBuffType>(buff["type"].AsText());
      // A type that is unknown or None has no share to look up, so the buff is passed over.
      if (!type || type == EBuffType::None) continue;
      CheckRecord<BuffVariables>(
          table, id, "variables", buff["variables"],
          [&, &id = id, &buff = buff](const BuffVariables& variables) {
            const float share = variables.ShareOf(*type);
            const char* name = BuffVariables::NameOfShare(*type);
            // 0 switches it off; left out, it was forgotten.
            Require(!buff["variables"][name].IsNull(), table, id, Format("must have {0}", name));
            // 0 passes here, as a buff that is switched off.
            Require(share >= 0, table, id, Format("{0} must not be below 0", name));
            // The share is a fraction of the speed: 0.3 passes, while 1 would take all of it.
            // Other buffs may go to 1 and beyond.
            Require(type != EBuffType::MoveSpeedSlowdown || share < 1, table, id,
                    "nobody can walk with percents from 1");
          });
    }
  }

  void RequireLevel(const DesignTable& table, const std::string& id, const Json& tool,
                    int64_t level) {
    // A tool without an array of levels is passed over, as there is nothing to count.
    if (!tool.IsText() || !LevelsOf(tool.AsText()).IsArray()) return;
    // Levels count from 1, so an array of 3 takes 1 to 3 and refuses 0 and 4. cmp_less_equal
    // compares the signed level with the unsigned size without converting either.
    Require(level > 0 && std::cmp_less_equal(level, LevelsOf(tool.AsText()).Items().size()), table,
            id, Format("{0} has no level {1}", tool.AsText(), level), {"WeaponsData"});
  }

  // Of what asks for a better tool.
  void RequireSold(const DesignTable& table, const std::string& id, const Json& parameters) {
    // Most demands name no tool, and those have nothing to be sold.
    if (!parameters["WeaponId"].IsText()) return;
    const std::string& tool = parameters["WeaponId"].AsText();
    for (const auto& [name, building] : MembersOf(Data("WeaponUpgradesData")["dict"])) {
      for (const Json& level : ItemsOf(building["weapons"][tool]["levels"])) {
        // One building that sells exactly this level is enough; selling a higher one doesn't
        // count.
        if (level["level"] == parameters["Level"]) return;
      }
    }
    Require(false, table, id,
            Format("nobody sells level {0} of {1}", parameters["Level"].AsInteger(), tool),
            {"WeaponUpgradesData"});
  }

  void CheckWeaponLoot(const DesignTable& table) {
    for (const auto& [id, loot] : MembersOf(table.data["weaponLootById"])) {
      RequireLevel(table, id, loot["weaponId"], loot["level"].AsInteger());
    }
  }

  void CheckWeaponUpgrades(const DesignTable& table) {
    for (const auto& [id, building] : MembersOf(table.data["dict"])) {
      for (const auto& [tool, upgrade] : MembersOf(building["weapons"])) {
        Require(upgrade["weaponId"] == Json(tool), table, id,
                Format("the weaponId of {0} must be its name", tool));
        for (const Json& level : ItemsOf(upgrade["levels"])) {
          // The key stands in for the weaponId, so the level is checked against the tool it is
          // filed under even when the two differ.
          RequireLevel(table, id, Json(tool), level["level"].AsInteger());
        }
      }
    }
  }

  // Nothing can be installed on what is dirty.
  void CheckConstructionActions(const DesignTable& table) {
    for (const auto& [location, graph] : table.data["dict"].Members()) {
      const Json& actions = graph["actions"];
      for (const auto& [id, action] : actions.Members()) {
        if (action["type"] != Json("InstallConstruction")) continue;
        // New for each action, because a walk for another construction must be free to pass
        // through the same actions.
        std::set<std::string> seen;
        Require(NeedsCleaning(actions, id, action["args"]["ConstructionId"], seen), table, id,
                "must require the CleanConstruction of the same thing");
      }
    }
  }

  // Walks back through requiredActionIds, at any distance: if an install requires B and B requires
  // the cleaning of the same ConstructionId, it is true.
  static bool NeedsCleaning(const Json& actions, const std::string& id, const Json& construction,
                            std::set<std::string>& seen) {
    const Json& action = actions[id];
    // An id that isn't in the graph ends its branch. The insert fails on an action already
    // visited, which keeps a circle of requirements from recursing forever.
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
  void CheckActionOrder(const DesignTable& table) {
    for (const auto& [location, graph] : table.data["dict"].Members()) {
      const Json& actions = graph["actions"];
      for (const auto& [id, action] : actions.Members()) {
        Require(action["id"] == Json(id), table, id, "its id must be its name");
        Require(!action["stageId"].IsNull(), table, id, "must have a stageId");
        RequireSold(table, id, action["args"]);
        // Must start empty for each action, or actions reached from an earlier one would be
        // skipped and a circle could go unseen.
        std::set<std::string> seen;
        // In a circle of A and B both are told. An action that merely requires A isn't, as the
        // walk never comes back to it.
        Require(!WaitsFor(actions, id, id, seen), table, id, "must not require itself");
        for (const std::string& before : TextsIn(action["requiredActionIds"])) {
          Require(actions.Find(before), table, id,
                  Format("requires {0}, which is no action of {1}", before, location));
        }
      }
    }
  }

  // Who is sent somewhere must find it open sooner or later.
  void CheckMissions(const DesignTable& table) {
    const auto graphs = _tables.find("ActionGraphData");
    if (graphs == _tables.end()) return;
    for (const auto& [location, graph] : MembersOf(graphs->second.data["dict"])) {
      // Goes from the graphs to the missions; the loop below goes the other way.
      Require(table.data["dict"].Find(location), table, location, "has no missions",
              {"ActionGraphData"});
    }
    for (const auto& [location, chain] : table.data["dict"].Members()) {
      const Json& graph = graphs->second.data["dict"][location];
      if (graph.IsNull()) continue;  // which is told when the game begins there
      // What the location's actions can open: their own ids together with all texts in their args,
      // in one set whatever they name.
      std::set<std::string> opened;
      for (const auto& [id, action] : graph["actions"].Members()) {
        opened.insert(id);
        if (!action["args"].IsObject()) continue;
        for (const auto& [name, thing] : action["args"].Members()) opened.merge(TextsIn(thing));
      }
      for (const Json& mission : ItemsOf(chain["missions"])) {
        if (mission["name"] == Json("")) continue;  // stands in for one that can't be read
        const std::string name = Format("{0}.{1}", location, mission["name"].AsText());
        Require(mission["captionTemplate"] != Json(""), table, name, "must have a captionTemplate");
        Require(IsCaptionFilled(mission), table, name,
                "nothing is put into a place in its captionTemplate");
        if (!mission["parameters"].IsObject()) continue;
        // A tool is checked by who sells it, which is why WeaponId is left out of the search among
        // the opened things below.
        RequireSold(table, name, mission["parameters"]);
        for (const auto& [member, things] : mission["parameters"].Members()) {
          if (member == "WeaponId" || member == "CraftId") continue;  // open to all who have them
          for (const std::string& thing : TextsIn(things)) {
            if (opened.contains(thing)) continue;
            // Pushed directly, since Require would name the action graph as target only if it is
            // remote. Here it is named in either case, as the thing is missing there.
            _problems.push_back({table.table, graphs->second.table,
                                 Format(member == "ActionId" ? "{0}: {2} has no action {1}"
                                                             : "{0}: no action of {2} opens {1}",
                                        name, thing, location)});
          }
        }
      }
    }
  }

  // Some name their product.
  static bool IsCaptionFilled(const Json& mission) {
    const std::set<std::string> withProduct = {"CraftRecipe", "FactoryProduceCurrency",
                                               "GeneratorCollectCurrency"};
    const std::string& caption = mission["captionTemplate"].AsText();
    const bool hasProduct =
        mission["missionType"].IsText() && withProduct.contains(mission["missionType"].AsText());
    // Fills the first place when the type is one with a product, then looks for an opening brace.
    // "Make {0}" thus passes for CraftRecipe and fails for a type outside the list.
    return (hasProduct ? Format(caption, "") : caption).find('{') == std::string::npos;
  }

  // A text gives itself, an array all texts in it at any depth, and anything else none. Members
  // that hold one id or a list of them can so be read alike, and an id named twice comes once.
  static std::set<std::string> TextsIn(const Json& json) {
    if (json.IsText()) return {json.AsText()};
    std::set<std::string> texts;
    if (!json.IsArray()) return texts;
    for (const Json& item : json.Items()) texts.merge(TextsIn(item));
    return texts;
  }

  // Whether id requires other, directly or through further actions. The comparison comes before
  // the insert, so that other is recognised even when it is also the start.
  static bool WaitsFor(const Json& actions, const std::string& id, const std::string& other,
                       std::set<std::string>& seen) {
    return std::ranges::any_of(
        TextsIn(actions[id]["requiredActionIds"]), [&](const std::string& before) {
          return before == other ||
                 (seen.insert(before).second && WaitsFor(actions, before, other, seen));
        });
  }

  const DesignTables& _tables;
  std::vector<TableProblem>& _problems;
  // Keys of different kinds share this set, which is why some carry a prefix such as "targetGroup
  // ".
  std::set<std::string> _told;  // of what many things share
};

}  // namespace

// Adds to problems and leaves what is already in it. What was told is forgotten between calls, so
// a second call on the same list repeats its problems.
void CheckRules(const DesignTables& tables, std::vector<TableProblem>& problems) {
  Rules(tables, problems).Run();
}

}  // namespace config
