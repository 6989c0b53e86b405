// Where the game keeps its files, and the small store of preferences beside them.
//
// What fails in the file system throws std::system_error (as std::filesystem does), so that callers
// can tell it from other errors.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

// The game's own folder for saved state, made if missing. On a full or locked device there is none:
// then the game is played, but every save fails. It is wiped and bundled as a whole, so
// nothing else may live in it.
const std::filesystem::path& DataFolder();

// Moves data folder and preferences below another place, still into a folder of our own. An empty
// path stands for the user's data folder.
void DataLocation(const std::filesystem::path& parent);

// Removes everything in a folder of the game, making it if missing. Throws for places that can't be
// a folder of ours (no path, the root, the home folder or one above it, a link) and removes links
// found inside without following them.
void EmptyFolder(const std::filesystem::path& folder);

// A free name beside it for what can't be used: NAME.damaged, then NAME.damaged2 and so on.
std::filesystem::path PlaceAside(const std::filesystem::path& path);

// Whether a file is there. A folder or device in its place is moved aside, so that one can be
// written.
bool PrepareFile(const std::filesystem::path& path);

// Only of real files: a pipe or a device might never end.
std::string ReadFile(const std::filesystem::path& path);

// Whoever reads the file, also after a crash, finds the old content or the new, never a part.
// Content that must survive a power cut is flushed, which takes milliseconds.
enum class Flush : uint8_t { Later, Now };
void ReplaceFile(const std::filesystem::path& path, std::string_view content,
                 Flush flush = Flush::Later);

// Small values that outlive the saved state. A value of another kind under the key reads as the
// default. Changes reach the disk with Save. Nothing is worth stopping for when that fails: it is
// logged. A file that can't be read at the moment stays as it is until the next start.
namespace preferences {
int32_t GetInt(std::string_view key, int32_t defaultValue = 0);
std::string GetString(std::string_view key, std::string_view defaultValue = "");
void SetInt(std::string_view key, int32_t value);
void SetString(std::string_view key, std::string_view value);
void DeleteAll();
void Save();
}  // namespace preferences

}  // namespace engine
