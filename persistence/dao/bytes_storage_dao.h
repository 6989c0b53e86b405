// One saved file in the data folder, with the save before it as backup.
//
// A save moves the file to its backup's name and puts the new one in its place, so whenever the
// process is killed or the power goes, the last save or the one before it is there. Disks may take
// longer than a frame, so this happens on another thread.
#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>

#include "engine/background_file.h"

namespace persistence {

class BytesStorageDao {
 public:
  // Throws std::invalid_argument for what is no plain file name.
  explicit BytesStorageDao(std::string fileName);

  const std::string& FileName() const { return _fileName; }
  bool Exists() const;
  // Whether the last load could use neither copy, as one of them couldn't even be read. That one
  // may be sound, so both stay as they are until a load succeeds.
  bool IsUnreadable() const;
  // Returns at once. Of saves that come faster than the disk takes them, the newest is written.
  // Does nothing to unreadable files.
  void Save(std::string_view bytes);
  // Throws what went wrong with a save since it was last asked.
  void CheckSaves() { _file.IsWritten(); }
  // Waits for the save that is being written, if any, then checks.
  void Finish() { _file.Finish(); }
  // Hands over the file's content. When it can't be read, or `use` throws, this is logged and the
  // backup is tried. The useless file is kept aside under another name, so that no save ever takes
  // the backup's place with it or is written over it; only unreadable files stay. False when
  // nothing could be used.
  bool Load(const std::function<void(std::string_view bytes)>& use);
  void Remove();

 private:
  std::string _fileName;
  std::filesystem::path _path, _backup;
  engine::BackgroundFile _file;
};

// Waits for the saves of all files: for those who copy or replace the files themselves.
void FinishSaves();

}  // namespace persistence
