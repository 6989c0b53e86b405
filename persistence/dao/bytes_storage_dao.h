// One saved file in the data folder, with the save before it as backup.
//
// A save moves the file to its backup's name and puts the new one in its place, so whenever the
// process is killed the last complete save or the one before it is there. What a power cut may
// take is only the newest save: it is flushed to the disk on another thread, since that takes
// longer than a frame, and it has arrived there before it becomes the backup.
#pragma once

#include <filesystem>
#include <functional>
#include <future>
#include <string>
#include <string_view>

namespace persistence {

class BytesStorageDao {
 public:
  explicit BytesStorageDao(std::string fileName);

  const std::string& FileName() const { return _fileName; }
  bool Exists() const;
  // Throws std::system_error, as do the operations below.
  void Save(std::string_view bytes);
  // Hands over the file's content. When it can't be read, or `use` throws, this is logged, the file
  // is kept aside under another name, so that no save ever takes the backup's place with it, and
  // the backup is tried. False when nothing could be used.
  bool Load(const std::function<void(std::string_view bytes)>& use);
  void Remove();

 private:
  std::string _fileName;
  std::filesystem::path _path, _backup;
  // The outcome of the last flush: 0 or an error number.
  std::future<int> _flushed;
};

}  // namespace persistence
