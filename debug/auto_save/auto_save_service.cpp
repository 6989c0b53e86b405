/*
 * Keeps copies of the save files for a run that is being recorded. Initialize makes the folder of
 * the run and copies what is already saved; after that SaveProgress adds a copy of the named file
 * and has the replay service write its recording beside it. An empty _actualPathDirectory means
 * that there is no run to keep, and SaveProgress then does nothing. ReplayInputService must be
 * initialized earlier, because its mode decides whether there is a folder.
 */
#include "debug/auto_save/auto_save_service.h"

#include <algorithm>
#include <ctime>

#include "debug/auto_save/auto_save_settings.h"
#include "debug/auto_save/replay_input_service.h"
#include "engine/assets.h"
#include "engine/background_file.h"
#include "engine/log.h"
#include "engine/storage.h"
#include "engine/text.h"
#include "engine/time.h"
#include "runtime/di/binding.h"

namespace debug {
namespace {

namespace fs = std::filesystem;

constexpr const char* FolderName = "AutoSave_";

std::string LocalTime() {
  const std::time_t now = std::chrono::system_clock::to_time_t(engine::Time::UtcNow());
  std::tm local{};
  localtime_r(&now, &local);
  char text[32];
  // The largest unit comes first and numbers are padded with zeros, so sorting by name sorts by
  // time: 09 stands before 10.
  std::strftime(text, sizeof text, "%Y-%m-%d--%H-%M-%S", &local);
  return text;
}

}  // namespace

fs::path CreateSessionFolder(const fs::path& parent, int maxSessionCount) {
  const fs::path folder = parent / (FolderName + LocalTime());
  fs::create_directory(folder);
  std::vector<fs::path> folders;
  for (const auto& entry : fs::directory_iterator(parent)) {
    const bool isRun = entry.path().filename().string().starts_with(FolderName);
    if (isRun && entry.is_directory() && !entry.is_symlink()) folders.push_back(entry.path());
  }
  // By their names, that is by time.
  std::ranges::sort(folders, std::greater{});
  // The newest is at index 0. With 7 folders and a limit of 5, indices 5 and 6 are removed. The
  // lower bound of 1 protects the folder just made from a limit of zero or less.
  for (size_t i = std::max(maxSessionCount, 1); i < folders.size(); ++i) fs::remove_all(folders[i]);
  return folder;
}

// The run begins with what is saved now.
void AutoSaveService::Initialize() {
  if (!_replayInputService.IsRecording()) return;
  const fs::path& saves = engine::DataFolder();
  try {
    _actualPathDirectory = CreateSessionFolder(
        saves, engine::Load<AutoSaveSettings>(AutoSaveSettings::ASSET)->maxSessionCount);
    for (const auto& entry : fs::directory_iterator(saves)) {
      const fs::path name = entry.path().filename();
      // A file to be replayed, such as "replay_input.data_0", has the extension ".data_0" and is
      // therefore not copied.
      if (name.extension() == ".data" || name == "uid") AutoSave(name.string());
    }
  } catch (const fs::filesystem_error& error) {
    // If making the folder failed, the path is still empty and later calls of SaveProgress do
    // nothing.
    engine::LogError(engine::Format("[AutoSaveService] {0}", error.what()));
  }
}

void AutoSaveService::SaveProgress(const std::string& fileName) {
  if (_actualPathDirectory.empty()) return;
  AutoSave(fileName);
  _replayInputService.SaveProgress(_actualPathDirectory);
}

void AutoSaveService::AutoSave(const std::string& fileName) {
  const fs::path source = engine::DataFolder() / fileName;
  const fs::path copy =
      _actualPathDirectory / engine::Format("{0}_AutoSave_{1}_{2}", fileName, ++_counters[fileName],
                                            _replayInputService.SaveInputDataCount());
  // In the line of all saves: the one to copy is written just before.
  engine::BackgroundFile([source, copy](std::string_view) {
    // This runs later, so the paths are captured by value, and either the file or the folder may
    // have gone by then.
    if (fs::exists(source) && fs::exists(copy.parent_path())) fs::copy_file(source, copy);
  }).Save("");
}

BOUND_AS(AutoSaveService, world::IAutoSaveService)

}  // namespace debug
