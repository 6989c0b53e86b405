// Works on the design tables from the command line.
#include "config/tables.h"

#include <fstream>
#include <iostream>
#include <iterator>
#include <span>

#include "config/table_check.h"
#include "engine/log.h"

namespace {

constexpr const char* Usage = R"(Works on the design tables in assets/RemoteConfigs.

  tables check                    whether the tables fit together
  tables remote TABLE             the table's text for the remote configuration
  tables design TABLE [FILE]      a text of the remote configuration in readable form
  tables pack mission KIND JSON   the packed parameters of a mission
  tables pack action KIND JSON    the packed arguments of an action
  tables unpack mission|action KIND TEXT

TABLE is a file's name, KIND a mission or action type:
  tables remote WeaponsData
  tables pack action UpgradeWeapon '{"WeaponId": "crowbar", "Level": 2}'
)";

std::string ReadAll(const std::string& file) {
  if (file.empty()) return {std::istreambuf_iterator<char>(std::cin), {}};
  std::ifstream stream(file, std::ios::binary);
  if (!stream) throw std::invalid_argument("Can't read " + file);
  return {std::istreambuf_iterator<char>(stream), {}};
}

// The member pointers name the fields that hold kind and text, so one body serves missions and
// actions. PackText and UnpackText rewrite the text inside the record, which is why it is read
// back from the same field. The kind is set first, as the record is all they are given.
template <class TVo, class TKind>
std::string Convert(bool pack, TKind TVo::*kindOf, std::string TVo::*textOf,
                    const std::string& kind, const std::string& text) {
  const auto type = engine::ParseEnum<TKind>(kind);
  if (!type) throw std::invalid_argument("There is no kind " + kind);
  TVo record;
  record.*kindOf = *type;
  record.*textOf = text;
  pack ? PackText(record) : UnpackText(record);
  return record.*textOf;
}

int Run(std::span<const std::string> args) {
  // A missing argument reads as empty text: without a command Run ends at the usage text, and
  // without FILE the design command takes standard input.
  const auto arg = [&](size_t i) { return i < args.size() ? args[i] : ""; };
  const std::string command = arg(0);

  if (command == "pack" || command == "unpack") {
    const bool pack = command == "pack";
    if (arg(1) == "mission") {
      using config::MissionVo;
      std::cout << Convert(pack, &MissionVo::missionType, &MissionVo::parameters, arg(2), arg(3));
    } else if (arg(1) == "action") {
      using config::ActionVo;
      std::cout << Convert(pack, &ActionVo::type, &ActionVo::args, arg(2), arg(3));
    } else {
      throw std::invalid_argument("Expected mission or action");
    }
    std::cout << '\n';
    return 0;
  }

  // The check command initializes the whole set, remote just the table it prints and design none,
  // as its content comes from the given text.
  config::Tables tables;
  if (command == "check") {
    tables.Initialize();
    const auto problems = config::FindTableProblems(tables.All());
    for (const config::TableProblem& problem : problems) std::cout << problem.ToString() << '\n';
    // Errors logged while loading give 1 too, even when the list of problems is empty.
    return problems.empty() && engine::LoggedErrors() == 0 ? 0 : 1;
  }
  if (command == "remote" || command == "design") {
    for (config::IRemoteBase* base : tables.All()) {
      // The cast to a reference throws std::bad_cast for a table of another type, which main turns
      // into code 2.
      auto& table = dynamic_cast<config::RemoteBase&>(*base);
      if (table.ResourceName() != arg(1)) continue;
      if (command == "remote") {
        table.Initialize();
        std::cout << table.ToRemoteJson().Write() << '\n';
      } else {
        table.ReadRemoteJson(engine::Json::Parse(ReadAll(arg(2))));
        std::cout << table.ToDesignJson().Write(2) << '\n';
      }
      return engine::LoggedErrors() == 0 ? 0 : 1;
    }
    throw std::invalid_argument("There is no table " + arg(1));
  }
  std::cout << Usage;
  // Asking for help succeeds; an unknown or missing command gets the same text but code 2.
  return command == "help" || command == "--help" ? 0 : 2;
}

}  // namespace

int main(int argc, char** argv) {
  try {
    return Run(std::vector<std::string>(argv + 1, argv + argc));
  } catch (const std::exception& exception) {
    std::cerr << exception.what() << '\n';
    // Bad arguments and unreadable files end here with 2, which keeps them apart from the 1 of
    // tables with errors.
    return 2;
  }
}
