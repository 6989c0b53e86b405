/*
 * Finds the folder for the program's data, reads and replaces whole files in it, and keeps
 * preferences as a JSON object. All of it shares one state: the root is settled on first use or by
 * DataLocation, and preferences are read into memory when first touched. Setters change only that
 * memory; Save writes it out. File helpers report most failures by throwing filesystem_error,
 * which the preferences turn into log lines.
 */
#include "engine/storage.h"

#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <nlohmann/json.hpp>
#include <pwd.h>
#include <sys/stat.h>
#include <unistd.h>

#include "engine/log.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

using PreferenceValue = std::variant<int32_t, std::string>;

struct StorageState {
  fs::path root;  // ours alone: data folder and preferences lie in it
  fs::path dataFolder;
  // Unset until first needed; set but empty means that reading was already tried.
  std::optional<std::map<std::string, PreferenceValue, std::less<>>> preferences;
  // They may be sound at the next start, so nothing takes their place in this run.
  bool arePreferencesUnreadable = false;
};

StorageState& State() {
  static StorageState state;
  return state;
}

// Takes the error as a number, because clean-up calls before the throw may overwrite errno.
[[noreturn]] void ThrowFileError(const char* what, const fs::path& path, int error) {
  throw fs::filesystem_error(what, path, std::error_code(error, std::generic_category()));
}

// Empty when neither the environment nor the user database names a home; callers must check for
// that.
fs::path HomeFolder() {
  if (const char* home = std::getenv("HOME"); home && *home) return home;
  if (const passwd* user = getpwuid(getuid()); user && user->pw_dir) return user->pw_dir;
  return {};
}

fs::path UserDataFolder() {
  // A relative path in the variable is to be ignored, says its standard.
  if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data == '/') return data;
  const fs::path home = HomeFolder();
  return home.empty() ? fs::temp_directory_path() : home / ".local" / "share";
}

const fs::path& Root() {
  if (State().root.empty()) DataLocation({});
  return State().root;
}

fs::path PreferencesFile() {
  return Root() / "preferences.json";
}

auto& Preferences() {
  auto& preferences = State().preferences;
  if (preferences) return *preferences;
  // Set before reading, so every early return below hands out a usable empty map and the file
  // isn't read again.
  preferences.emplace();
  const fs::path path = PreferencesFile();
  nlohmann::json json;
  try {
    if (!PrepareFile(path)) return *preferences;
    // With false, broken text yields a discarded value instead of an exception; that is no object,
    // so it ends in the damaged case, where a later Save may replace the file.
    json = nlohmann::json::parse(ReadFile(path), nullptr, false);
  } catch (const fs::filesystem_error& error) {
    State().arePreferencesUnreadable = true;
    LogWarning(Format("[Preferences] Changes are not kept in this run: {0}", error.what()));
    return *preferences;
  }
  if (!json.is_object()) {
    LogWarning("[Preferences] The file is damaged, starting without preferences");
    return *preferences;
  }
  // Other kinds, such as booleans and fractions, are passed over, so the next Save drops them.
  for (const auto& [key, value] : json.items()) {
    if (value.is_string()) {
      preferences->emplace(key, value.get<std::string>());
    } else if (value.is_number_integer()) {
      preferences->emplace(key, value.get<int32_t>());
    }
  }
  return *preferences;
}

template <class T>
T Get(std::string_view key, T defaultValue) {
  const auto& preferences = Preferences();
  const auto found = preferences.find(key);
  if (found == preferences.end()) return defaultValue;
  // A value stored as the other type counts as missing: GetInt on a key that holds the string "5"
  // returns the default.
  const T* value = std::get_if<T>(&found->second);
  return value ? *value : defaultValue;
}

// Compares whole path elements, so /home/user is within /home but /home2 is not. A path is within
// itself.
bool IsWithin(const fs::path& inner, const fs::path& outer) {
  return std::mismatch(outer.begin(), outer.end(), inner.begin(), inner.end()).first == outer.end();
}

}  // namespace

const fs::path& DataFolder() {
  const fs::path& root = Root();
  State().dataFolder = root / "data";
  std::error_code ignored;
  // A failure isn't reported here; it shows when the caller uses the folder.
  fs::create_directories(State().dataFolder, ignored);
  return State().dataFolder;
}

// Drops preferences held in memory without writing them, so call Save first if changes matter. The
// path is made absolute, so a later change of the working directory doesn't move it.
void DataLocation(const fs::path& parent) {
  State().root = fs::absolute(parent.empty() ? UserDataFolder() : parent) / "renovation";
  State().preferences.reset();
  State().arePreferencesUnreadable = false;
}

void EmptyFolder(const fs::path& folder) {
  const auto refuse = [&](const char* why) { ThrowFileError(why, folder, EPERM); };
  if (folder.empty()) refuse("No folder to empty");
  fs::path path = fs::absolute(folder).lexically_normal();
  if (!path.has_filename()) path = path.parent_path();  // a slash at the end would follow a link
  // Must come before the path is made canonical, which would resolve the link and hide it.
  if (fs::is_symlink(path)) refuse("Won't empty a linked folder");
  path = fs::weakly_canonical(path);
  const fs::path home = HomeFolder();
  // Refuses the home folder and everything above it: with home /home/user, /home is refused and
  // /home/user/games is not.
  if (path == path.root_path() || (!home.empty() && IsWithin(fs::weakly_canonical(home), path))) {
    refuse("Won't empty the root or home folder");
  }
  fs::create_directories(path);
  for (const fs::directory_entry& entry : fs::directory_iterator(path)) fs::remove_all(entry);
}

fs::path PlaceAside(const fs::path& path) {
  const std::string aside = path.string() + ".damaged";
  fs::path free = aside;
  // Tries x.damaged, x.damaged2, x.damaged3 and so on. Looking at the link itself makes a dangling
  // link count as taken.
  for (int i = 2; fs::exists(fs::symlink_status(free)); ++i) free = aside + std::to_string(i);
  return free;
}

// True only when a regular file is there to read. Anything else found under the name is renamed
// out of the way if possible, and the answer is false, as for a missing file.
bool PrepareFile(const fs::path& path) {
  const fs::file_status status = fs::status(path);
  if (!fs::exists(status) || fs::is_regular_file(status)) return fs::exists(status);
  const fs::path aside = PlaceAside(path);
  std::error_code error;
  fs::rename(path, aside, error);
  LogWarning(Format("[Storage] {0} is no file: {1}", path.string(),
                    error ? error.message() : "moved to " + aside.filename().string()));
  return false;
}

std::string ReadFile(const fs::path& path) {
  // Without O_NONBLOCK, opening a pipe that has no writer would hang; the check below then turns
  // away whatever isn't a regular file.
  const int file = open(path.c_str(), O_RDONLY | O_NONBLOCK | O_CLOEXEC);
  if (file < 0) ThrowFileError("Can't open", path, errno);
  std::string content;
  struct stat status {};
  int error = fstat(file, &status) != 0 ? errno : S_ISREG(status.st_mode) ? 0 : EINVAL;
  if (!error) content.resize(static_cast<size_t>(status.st_size));
  // Until the end is met: the size may be wrong, as it is for files the system makes up.
  for (size_t size = 0; !error;) {
    // A read into no space returns 0 and would pass for the end. A 10-byte file fills its 10
    // bytes, grows to 4106, reads 0 and shrinks back to 10.
    if (size == content.size()) content.resize(size + 4096);
    const ssize_t taken = read(file, content.data() + size, content.size() - size);
    if (taken > 0) {
      size += static_cast<size_t>(taken);
    } else if (taken == 0) {
      content.resize(size);
      break;
    } else if (errno != EINTR) {
      error = errno;
    }
  }
  close(file);
  if (error) ThrowFileError("Can't read", path, error);
  return content;
}

// Writes a neighbour file and renames it over the target, so a reader meets the old content or the
// new, never half. Being in the same folder keeps both on one file system, which rename needs. On
// failure the old file stays.
void ReplaceFile(const fs::path& path, std::string_view content, Flush flush) {
  fs::path temporary = path;
  temporary += ".tmp";
  const int file =
      open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_NONBLOCK | O_CLOEXEC, 0644);
  if (file < 0) {
    const int error = errno;
    unlink(temporary.c_str());  // what is in the way, for the next time
    ThrowFileError("Can't write", path, error);
  }
  int error = 0;
  while (!content.empty() && !error) {
    const ssize_t written = write(file, content.data(), content.size());
    if (written >= 0) {
      // A write may take only part of the content; the loop goes on with the rest.
      content.remove_prefix(written);
    } else if (errno != EINTR) {
      error = errno;
    }
  }
  // Before the rename, so the name doesn't come to stand for content that hasn't reached the disk.
  if (!error && flush == Flush::Now && fsync(file) != 0) error = errno;
  // Closed even after an error, but the first error is the one reported.
  if (close(file) != 0 && !error) error = errno;
  if (!error && rename(temporary.c_str(), path.c_str()) != 0) error = errno;
  if (!error) return;
  unlink(temporary.c_str());
  ThrowFileError("Can't write", path, error);
}

namespace preferences {

int32_t GetInt(std::string_view key, int32_t defaultValue) {
  return Get(key, defaultValue);
}
std::string GetString(std::string_view key, std::string_view defaultValue) {
  return Get(key, std::string(defaultValue));
}
void SetInt(std::string_view key, int32_t value) {
  Preferences().insert_or_assign(std::string(key), value);
}
void SetString(std::string_view key, std::string_view value) {
  Preferences().insert_or_assign(std::string(key), std::string(value));
}
void DeleteAll() {
  Preferences().clear();
  // Cleared after Preferences(), which may itself set it when it reads the file just now. From
  // here Save may write over the unreadable file.
  State().arePreferencesUnreadable = false;
}

void Save() {
  nlohmann::json json = nlohmann::json::object();
  for (const auto& [key, value] : Preferences()) {
    std::visit([&, &name = key](const auto& held) { json[name] = held; }, value);
  }
  // Checked only after the loop, since its call to Preferences() may be the first read, the one
  // that finds the file unreadable.
  if (State().arePreferencesUnreadable) return;
  const fs::path path = PreferencesFile();
  try {
    fs::create_directories(path.parent_path());
    // Invalid UTF-8 is written as replacement characters; the default would throw a JSON error,
    // which the handler below doesn't catch.
    ReplaceFile(path, json.dump(2, ' ', false, nlohmann::json::error_handler_t::replace),
                Flush::Now);
  } catch (const fs::filesystem_error& error) {
    LogError(Format("[Preferences] {0}", error.what()));
  }
}

}  // namespace preferences
}  // namespace engine
