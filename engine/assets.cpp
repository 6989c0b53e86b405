#include "engine/assets.h"

#include <future>
#include <set>

#include "engine/log.h"
#include "engine/storage.h"
#include "engine/texture.h"
#include "engine/worker_threads.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

using AssetKey = std::pair<std::string, std::type_index>;

struct AssetState {
  fs::path folder;
  std::map<AssetKey, std::shared_ptr<void>> loaded;
  std::map<AssetKey, std::future<std::shared_ptr<void>>> prepared;
  WorkerThreads readers;
};

AssetState& State() {
  static AssetState state;
  return state;
}

fs::path FindAssetsFolder() {
  std::error_code error;
  const fs::path program = fs::read_symlink("/proc/self/exe", error).parent_path();
  // Beside the program or, in a build tree, beside the project that holds it.
  fs::path place = program;
  for (int i = 0; i < 4 && !place.empty(); ++i, place = place.parent_path()) {
    if (fs::is_directory(place / "assets", error)) return place / "assets";
  }
  const fs::path installed = program / ".." / "share" / "renovation" / "assets";
  return fs::is_directory(installed, error) ? installed : fs::path("assets");
}

// The one way to write a path below the assets; none for a path that leads out of them.
std::optional<std::string> Normal(std::string_view path) {
  if (path.find_first_of(std::string_view("\\\0", 2)) != std::string_view::npos) return {};
  const fs::path relative(path);
  if (relative.is_absolute()) return {};
  for (const fs::path& part : relative) {
    if (part == "..") return {};
  }
  return relative.lexically_normal().string();
}

bool LiesInAssets(const fs::path& file) {
  std::error_code error;
  const fs::path real = fs::canonical(file, error);
  if (error) return false;
  const fs::path folder = fs::canonical(AssetsFolder(), error);
  return !error && std::mismatch(folder.begin(), folder.end(), real.begin(), real.end()).first ==
                       folder.end();
}

std::string LoadPath(const fs::path& file) {
  return file.lexically_relative(AssetsFolder()).replace_extension().generic_string();
}

// Path by path, each once though files may differ by extension only.
std::set<std::string> FilesIn(const fs::path& folder, const detail::AssetType& type) {
  std::set<std::string> paths;
  std::error_code error;
  if (!fs::is_directory(folder, error) || !LiesInAssets(folder)) return paths;
  for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
    const std::string extension = entry.path().extension().string();
    if (std::ranges::find(type.extensions, extension) != type.extensions.end()) {
      paths.insert(LoadPath(entry.path()));
    }
  }
  return paths;
}

std::optional<fs::path> FindFile(const std::string& path, const detail::AssetType& type) {
  for (const std::string_view extension : type.extensions) {
    fs::path file = AssetsFolder() / path;
    file += extension;
    std::error_code error;
    if (fs::is_regular_file(file, error) && LiesInAssets(file)) return file;
  }
  return {};
}

}  // namespace

const fs::path& AssetsFolder() {
  if (State().folder.empty()) State().folder = FindAssetsFolder();
  return State().folder;
}

void AssetsFolder(const fs::path& folder) {
  State().folder = folder;
  State().loaded.clear();
  State().prepared.clear();
}

void ForgetUnusedAssets() {
  // One asset may have been the last to hold another.
  while (std::erase_if(State().loaded,
                       [](const auto& entry) { return entry.second.use_count() == 1; })) {
  }
}

namespace detail {

std::shared_ptr<void> LoadAsset(std::string_view path, const AssetType& type) {
  const std::optional<std::string> normal = Normal(path);
  if (!normal) return nullptr;
  AssetState& state = State();
  const AssetKey key(*normal, type.type);
  if (const auto found = state.loaded.find(key); found != state.loaded.end()) return found->second;
  auto prepared = state.prepared.extract(key);
  const std::optional<fs::path> file = prepared ? std::nullopt : FindFile(*normal, type);
  if (!prepared && !file) return nullptr;
  try {
    std::shared_ptr<void> asset = prepared ? prepared.mapped().get() : type.read(*file);
    if (asset) return state.loaded.emplace(key, std::move(asset)).first->second;
    LogError(Format("[Assets] {0} holds no {1}", *normal, type.name));
  } catch (const std::exception& exception) {
    LogError(Format("[Assets] {0}: {1}", *normal, exception.what()));
  }
  return nullptr;
}

bool PrepareAsset(std::string_view path, const AssetType& type) {
  const std::optional<std::string> normal = Normal(path);
  if (!normal) return false;
  const AssetKey key(*normal, type.type);
  if (State().loaded.contains(key) || State().prepared.contains(key)) return true;
  const std::optional<fs::path> file = FindFile(*normal, type);
  if (!file) return false;
  std::packaged_task<std::shared_ptr<void>()> read(
      [file = *file, &type] { return type.read(file); });
  State().prepared.emplace(key, read.get_future());
  State().readers.Add(std::move(read));
  return true;
}

void PrepareAssets(std::string_view folder, const AssetType& type) {
  const std::optional<std::string> normal = Normal(folder);
  if (!normal) return;
  for (const std::string& path : FilesIn(AssetsFolder() / *normal, type)) PrepareAsset(path, type);
}

std::vector<std::shared_ptr<void>> LoadAssets(std::string_view folder, const AssetType& type) {
  std::vector<std::shared_ptr<void>> assets;
  const std::optional<std::string> normal = Normal(folder);
  if (!normal) return assets;
  for (const std::string& path : FilesIn(AssetsFolder() / *normal, type)) {
    if (auto asset = LoadAsset(path, type)) assets.push_back(std::move(asset));
  }
  return assets;
}

std::shared_ptr<void> LoadSingleAsset(const AssetType& type) {
  std::optional<std::string> single;
  for (const std::string& path : FilesIn(AssetsFolder(), type)) {
    if (fs::path(path).filename() != type.name) continue;
    if (single) throw std::runtime_error(Format("More than one asset of type {0}", type.name));
    single = path;
  }
  return single ? LoadAsset(*single, type) : nullptr;
}

void LogMissingAsset(std::string_view path, std::string_view typeName) {
  LogError(Format("[Assets] No {0} at {1}", typeName, path));
}

void LogUnreadMembers(const fs::path& file, const UnreadMembers& unread) {
  for (const std::string& place : unread.Places()) {
    LogError(Format("{0}: {1}: nothing has such a member", file.filename().string(), place));
  }
}

Json ReadJsonFile(const fs::path& file) {
  return Json::Parse(ReadFile(file));
}

}  // namespace detail

std::shared_ptr<std::string> AssetFormat<std::string>::Read(const fs::path& file) {
  return std::make_shared<std::string>(ReadFile(file));
}

std::shared_ptr<Texture> AssetFormat<Texture>::Read(const fs::path& file) {
  return Texture::FromFile(file.string());
}

std::shared_ptr<Sprite> AssetFormat<Sprite>::Read(const fs::path& file) {
  auto sprite = std::make_shared<Sprite>();
  sprite->name = file.stem().string();
  sprite->texture = Load<Texture>(LoadPath(file));
  return sprite->texture ? sprite : nullptr;
}

}  // namespace engine
