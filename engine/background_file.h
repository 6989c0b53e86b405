// A file that is written again and again without a frame ever waiting for the disk.
#pragma once

#include <functional>
#include <memory>
#include <string_view>

namespace engine {

// Another thread writes all these files one by one, in the order in which their newest content was
// given. Content that is replaced before its turn is never written.
class BackgroundFile {
 public:
  // Runs on the other thread, and may throw.
  using Write = std::function<void(std::string_view content)>;
  explicit BackgroundFile(Write write);

  // Copies the content and returns at once.
  void Save(std::string_view content);
  // Whether all that was given is written. Throws, once, what went wrong since it was last asked.
  bool IsWritten();
  // Waits until it is, then as above.
  void Finish();

  // For those who read, copy or replace the files themselves.
  static void FinishAll();

 private:
  struct File;
  std::shared_ptr<File> _file;
};

}  // namespace engine
