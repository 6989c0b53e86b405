#pragma once

#include <string>

namespace world {

// Keeps every state of a tester's run. Players have none.
class IAutoSaveService {
 public:
  virtual ~IAutoSaveService() = default;
  // A file of the data folder is being saved.
  virtual void SaveProgress(const std::string& fileName) = 0;
};

}  // namespace world
