// A hosted database in which developers share saves: each is one child of a single node, under a
// name of its own. Asked over HTTP; nothing is kept here between two calls.
#pragma once

#include <stdexcept>
#include <string>
#include <vector>

#include "engine/json.h"
#include "engine/task.h"

namespace debug {

class CloudStorageWebRequestException : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Every task throws the exception above when the server can't be reached, is silent for too long or
// refuses.
class ICloudStorageProvider {
 public:
  virtual ~ICloudStorageProvider() = default;
  // In place of what had this name. The database knows some characters that no name can hold.
  virtual engine::Task<> Save(const std::string& id, std::string json) = 0;
  // "null" when there is none.
  virtual engine::Task<std::string> Load(const std::string& id) = 0;
  // Throws engine::JsonException for an empty store.
  virtual engine::Task<std::vector<std::string>> GetFileNames() = 0;
};

// Where the database is stands in the file "saveStore.json" beside the folder of the saves:
//
//   {"projectId": "my-database", "domain": "databases.example.com", "token": "..."}
//
// The token opens it to everybody who knows it and is part of every address, so neither is ever
// shown or logged. Without the file every task throws, and nothing is sent.
class FirebaseCloudStorage final : public ICloudStorageProvider {
 public:
  engine::Task<> Save(const std::string& id, std::string json) override;
  engine::Task<std::string> Load(const std::string& id) override;
  engine::Task<std::vector<std::string>> GetFileNames() override;
  // An object with the child whose name comes last.
  engine::Task<engine::Json> LoadLast();
};

}  // namespace debug
