// Whether the tables fit together: every id that one names must stand in the other, and nothing may
// have values with which it never works.
#pragma once

#include <span>
#include <string>
#include <vector>

namespace config {

class IRemoteBase;
class RemoteBase;

struct TableProblem {
  RemoteBase* table;   // that holds the wrong value
  RemoteBase* target;  // where something is missing; null when the value itself is wrong
  std::string text;    // where it stands and what was expected

  std::string ToString() const;
};

// For loaded tables; the reference is only followed when both tables are among them.
std::vector<TableProblem> FindTableProblems(std::span<IRemoteBase* const> tables);

// To be called once all tables are loaded: problems are logged, and remote tables that have part in
// one give way to the packaged ones.
void RefuseUnfitRemoteTables(std::span<IRemoteBase* const> tables);

}  // namespace config
