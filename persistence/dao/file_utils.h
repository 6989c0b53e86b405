// Files in folders that may not exist yet. What fails in the file system throws std::system_error.
#pragma once

#include <cstdint>
#include <filesystem>
#include <span>
#include <string_view>

namespace persistence {

struct FileUtils {
  // The folder of this file. False when the path names none.
  static bool CreateDirectory(const std::filesystem::path& path);
  // These make the folder first; without one they write nothing and return false.
  static bool WriteAllBytes(const std::filesystem::path& path, std::span<const uint8_t> bytes);
  static bool WriteAllText(const std::filesystem::path& path, std::string_view text);
  // Whether it was there. A folder is no file, and stays.
  static bool DeleteIfExists(const std::filesystem::path& path);
};

}  // namespace persistence
