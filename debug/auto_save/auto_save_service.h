// Gives each recorded run a folder beside the saves: what was recorded, and a copy of every save. A
// copy "Yard.data_AutoSave_3_1520" is the third of its file, made when 1520 frames were recorded.
#pragma once

#include <filesystem>
#include <map>

#include "runtime/di/services.h"
#include "world/location/auto_save_service.h"

namespace debug {

class ReplayInputService;

class AutoSaveService final : public world::IAutoSaveService,
                              public di::INonLazy,
                              public di::IInitializable {
 public:
  explicit AutoSaveService(ReplayInputService& replayInputService)
      : _replayInputService(replayInputService) {}

  void Initialize() override;
  void SaveProgress(const std::string& fileName) override;

 private:
  void AutoSave(const std::string& fileName);

  ReplayInputService& _replayInputService;
  std::filesystem::path _actualPathDirectory;  // none when nothing is recorded
  std::map<std::string, int> _counters;
};

// Makes the folder of a run that starts now, and deletes all but the newest runs.
std::filesystem::path CreateSessionFolder(const std::filesystem::path& parent, int maxSessionCount);

}  // namespace debug
