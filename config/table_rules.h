// What must hold between the values of the tables, beyond that every name is known: else a thing
// never works, or the story stops.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "config/table_check.h"
#include "engine/json.h"

namespace config {

struct DesignTable {
  RemoteBase* table;
  engine::Json data;  // in readable form
};
using DesignTables = std::map<std::string, DesignTable>;  // by the names of their files

void CheckRules(const DesignTables& tables, std::vector<TableProblem>& problems);

}  // namespace config
