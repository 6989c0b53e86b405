// Loads what lies below assets/: settings as JSON records, pictures, sounds.
//
// Paths are written without extension: "Content/Icons/Money". Each asset is loaded once and shared,
// so what one writes to it all see. A path may come from outside: one that leads out of the folder
// finds nothing.
#pragma once

#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/json.h"
#include "engine/text.h"

namespace engine {

class AudioClip;
class Texture;
struct Sprite;
template <class T>
class Template;

namespace detail {
template <class T>
constexpr std::string_view RecordExtension() {
  if constexpr (requires { T::FileExtension; }) {
    return T::FileExtension;
  } else {
    return ".json";
  }
}
}  // namespace detail

// Base of settings that need to know their file's name.
struct SettingsAsset {
  std::string assetName;
};

// The folder, found beside the program or the project unless one is set (an empty path searches
// again). Setting it forgets what was loaded.
const std::filesystem::path& AssetsFolder();
void AssetsFolder(const std::filesystem::path& folder);

// How files become a T. Unless told otherwise they hold a record and end in .json or the class's
// FileExtension; that of an abstract class names the real one in its "type" member. A format whose
// Read touches nothing of the engine says `ReadsBeside = true`: then another thread may do it.
template <class T>
struct AssetFormat {
  static constexpr std::string_view Extensions[] = {detail::RecordExtension<T>()};
  static std::shared_ptr<T> Read(const std::filesystem::path& file);
};

// Null when missing, without a word: whoever asked knows what it means. A damaged file is logged.
template <class T>
std::shared_ptr<T> Load(std::string_view path);
// Begins to read a file beside the frames, for the Load that comes later and waits if it must. For
// formats that allow it. False when there is no such file.
template <class T>
bool Prepare(std::string_view path);
// The same for everything of this format in a folder and those below.
template <class T>
void PrepareAll(std::string_view folder);
// Everything of this format in a folder and those below, in order of path.
template <class T>
std::vector<std::shared_ptr<T>> LoadAll(std::string_view folder);
// For settings that exist once: the file, in whatever folder, that is named as its type. Null
// without one; throws when there are several.
template <class T>
std::shared_ptr<T> LoadSingle();

// Forgets assets that nobody else holds. Those that name each other in a ring stay.
void ForgetUnusedAssets();

// A record's field that names another asset, loaded when first asked for.
template <class T>
class AssetRef {
 public:
  AssetRef() = default;
  AssetRef(std::string path) : _path(std::move(path)) {}
  AssetRef(std::shared_ptr<T> asset) : _asset(std::move(asset)) {}

  const std::string& Path() const { return _path; }
  // Null when it names none. One that names a missing asset logs an error, once.
  const std::shared_ptr<T>& Get() const;
  explicit operator bool() const { return Get() != nullptr; }
  // Begins to read it beside the frames. False when there is none, as Get tells.
  bool Prepare() const {
    return (!_asset && !_searched && engine::Prepare<T>(_path)) || Get() != nullptr;
  }

 private:
  std::string _path;
  mutable std::shared_ptr<T> _asset;
  mutable bool _searched = false;
};
template <class T>
void ReadJson(const Json& json, AssetRef<T>& reference) {
  reference = AssetRef<T>(json.AsText());
}
template <class T>
Json WriteJson(const AssetRef<T>& reference) {
  return reference.Path();
}

// Templates stand in records by their name.
template <class T>
void ReadJson(const Json& json, Template<T>& source);
template <class T>
Json WriteJson(const Template<T>& source) {
  return source.Name();
}

// ---- how it works ----

namespace detail {

struct AssetType {
  std::type_index type;
  std::string_view name;
  std::span<const std::string_view> extensions;
  std::shared_ptr<void> (*read)(const std::filesystem::path&);
};

template <class T>
const AssetType& AssetTypeOf() {
  static const AssetType type{typeid(T), TypeName<T>(), AssetFormat<T>::Extensions,
                              [](const std::filesystem::path& file) -> std::shared_ptr<void> {
                                return AssetFormat<T>::Read(file);
                              }};
  return type;
}

std::shared_ptr<void> LoadAsset(std::string_view path, const AssetType& type);
bool PrepareAsset(std::string_view path, const AssetType& type);
void PrepareAssets(std::string_view folder, const AssetType& type);
std::vector<std::shared_ptr<void>> LoadAssets(std::string_view folder, const AssetType& type);
std::shared_ptr<void> LoadSingleAsset(const AssetType& type);
void LogMissingAsset(std::string_view path, std::string_view typeName);
void LogMissingTemplate(std::string_view name);
Json ReadJsonFile(const std::filesystem::path& file);
void LogUnreadMembers(const std::filesystem::path& file, const UnreadMembers& unread);

}  // namespace detail

template <class T>
std::shared_ptr<T> AssetFormat<T>::Read(const std::filesystem::path& file) {
  const Json json = detail::ReadJsonFile(file);
  const UnreadMembers unread(json);
  std::shared_ptr<T> asset;
  if constexpr (std::is_abstract_v<T>) {
    ReadValue(json, asset);
  } else {
    asset = std::make_shared<T>();
    ReadValue(json, *asset);
  }
  // Whoever loads plain JSON reads it later.
  if constexpr (!std::is_same_v<Json, T>) detail::LogUnreadMembers(file, unread);
  if constexpr (std::is_base_of_v<SettingsAsset, T>) {
    if (asset) asset->assetName = file.stem().string();
  }
  return asset;
}

// The file's text as it stands.
template <>
struct AssetFormat<std::string> {
  static constexpr std::string_view Extensions[] = {".json", ".txt"};
  static std::shared_ptr<std::string> Read(const std::filesystem::path& file);
};
template <>
struct AssetFormat<Texture> {
  static constexpr std::string_view Extensions[] = {".png"};
  static constexpr bool ReadsBeside = true;
  static std::shared_ptr<Texture> Read(const std::filesystem::path& file);
};
template <>
struct AssetFormat<Sprite> {
  static constexpr std::string_view Extensions[] = {".png"};
  static std::shared_ptr<Sprite> Read(const std::filesystem::path& file);
};
template <>
struct AssetFormat<AudioClip> {
  static constexpr std::string_view Extensions[] = {".wav", ".ogg"};
  static constexpr bool ReadsBeside = true;
  static std::shared_ptr<AudioClip> Read(const std::filesystem::path& file);
};

template <class T>
std::shared_ptr<T> Load(std::string_view path) {
  return std::static_pointer_cast<T>(detail::LoadAsset(path, detail::AssetTypeOf<T>()));
}

template <class T>
bool Prepare(std::string_view path) {
  static_assert(AssetFormat<T>::ReadsBeside);
  return detail::PrepareAsset(path, detail::AssetTypeOf<T>());
}

template <class T>
void PrepareAll(std::string_view folder) {
  static_assert(AssetFormat<T>::ReadsBeside);
  detail::PrepareAssets(folder, detail::AssetTypeOf<T>());
}

template <class T>
std::vector<std::shared_ptr<T>> LoadAll(std::string_view folder) {
  std::vector<std::shared_ptr<T>> assets;
  for (const auto& asset : detail::LoadAssets(folder, detail::AssetTypeOf<T>())) {
    assets.push_back(std::static_pointer_cast<T>(asset));
  }
  return assets;
}

template <class T>
std::shared_ptr<T> LoadSingle() {
  return std::static_pointer_cast<T>(detail::LoadSingleAsset(detail::AssetTypeOf<T>()));
}

template <class T>
const std::shared_ptr<T>& AssetRef<T>::Get() const {
  if (!_asset && !_searched && !_path.empty()) {
    _searched = true;
    _asset = Load<T>(_path);
    if (!_asset) detail::LogMissingAsset(_path, TypeName<T>());
  }
  return _asset;
}

template <class T>
void ReadJson(const Json& json, Template<T>& source) {
  const std::string& name = json.AsText();
  source = Template<T>(std::string_view(name));
  if (!source && !name.empty()) detail::LogMissingTemplate(name);
}

}  // namespace engine
