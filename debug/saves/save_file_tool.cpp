#include "debug/saves/save_file_tool.h"

#include <algorithm>
#include <set>

#include "config/location_scenes_data.h"
#include "engine/storage.h"
#include "engine/text.h"
#include "foundation/data_helper.h"
#include "foundation/scriptable_singleton.h"
#include "persistence/dao/bytes_storage_dao.h"
#include "persistence/dao/versioned_bytes.h"
#include "persistence/serializer/base64.h"
#include "persistence/serializer/bytes.h"
#include "persistence/serializer/values.h"
#include "persistence/states/general_state_vo.h"
#include "persistence/states/location_state_vo.h"

namespace debug {
namespace {

namespace fs = std::filesystem;

constexpr const char* FileExtension = ".data";
// Far more than there are locations.
constexpr size_t MostFiles = 100;
constexpr const char* GeneralState = "generalState";

// Whether this is what the game saves; it names its version in every record.
template <class T>
bool Holds(std::span<const uint8_t> payload) {
  persistence::ByteReader reader(payload);
  T record;
  persistence::FromByte(record, reader);
  return !record.AppVersion.empty();
}

}  // namespace

engine::Json SaveFileTool::ConvertToJObject() {
  persistence::FinishSaves();
  std::set<fs::path> paths;
  for (const fs::directory_entry& entry : fs::directory_iterator(engine::DataFolder())) {
    if (entry.is_regular_file() && entry.path().extension() == FileExtension) paths.insert(entry);
  }
  engine::Json::Object files;
  for (const fs::path& path : paths) {
    files.emplace_back(path.stem().string(),
                       persistence::ToBase64(persistence::AsBytes(engine::ReadFile(path))));
  }
  return files;
}

std::function<void()> SaveFileTool::ExportFromJObject(const engine::Json& bundle) {
  const engine::Json::Object& members = bundle.Members();
  if (members.empty() || members.size() > MostFiles) {
    throw std::runtime_error(engine::Format("No save has {0} files", members.size()));
  }
  const auto& locations =
      foundation::ScriptableSingleton<config::LocationScenesData>::Instance()->LevelNames();
  const auto isThere = [&](const std::string& name) { return bundle.Find(name) != nullptr; };
  if (!isThere(GeneralState) || std::ranges::none_of(locations, isThere)) {
    throw std::runtime_error("A save has a file for the game and one for each location");
  }
  std::vector<std::pair<std::string, std::vector<uint8_t>>> files;
  for (const auto& [name, text] : members) {
    // Throws for what is no plain name: it must not lead out of the folder.
    const persistence::BytesStorageDao file(name + FileExtension);
    const auto& [_, bytes] =
        files.emplace_back(file.FileName(), persistence::FromBase64(text.AsText()));
    const std::span<const uint8_t> payload = persistence::VersionedBytes::Read(bytes).Data;
    const bool isSound = name == GeneralState ? Holds<persistence::GeneralStateVo>(payload)
                         : std::ranges::count(locations, name) > 0
                             ? Holds<persistence::LocationStateVo>(payload)
                             : true;
    if (!isSound) throw std::runtime_error(engine::Format("{0} holds no progress", name));
  }

  // Beside the saves until those are gone: moving them is all that is left to do then.
  const fs::path waiting = engine::DataFolder().parent_path() / "import";
  engine::EmptyFolder(waiting);
  for (const auto& [name, bytes] : files) {
    engine::ReplaceFile(waiting / name, persistence::AsText(bytes), engine::Flush::Now);
  }
  return [waiting] {
    persistence::FinishSaves();
    // The whole folder at once, so that there is never a part of the one and of the other.
    const fs::path data = engine::DataFolder(), replaced = data.parent_path() / "replaced";
    engine::EmptyFolder(replaced);
    fs::rename(data, replaced / "data");
    try {
      fs::rename(waiting, data);
    } catch (const fs::filesystem_error&) {
      fs::rename(replaced / "data", data);
      throw;
    }
    foundation::DataHelper::PlayerPrefsDeleteAll();
    fs::remove_all(replaced);
  };
}

}  // namespace debug
