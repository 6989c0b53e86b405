/*
 * Wipes the preferences and the data folder, apart or together. Preferences are saved right after
 * they are cleared, and each wipe is logged after its calls return.
 */
#include "foundation/data_helper.h"

#include "engine/log.h"
#include "engine/storage.h"

namespace foundation {

void DataHelper::PlayerPrefsDeleteAll() {
  engine::preferences::DeleteAll();
  engine::preferences::Save();
  engine::Log("[DataHelper] Player prefs deleted");
}

void DataHelper::DeleteGameDataInPersistentDataPath() {
  engine::EmptyFolder(engine::DataFolder());
  engine::Log("[DataHelper] Persistent data deleted");
}

void DataHelper::DeleteAll() {
  PlayerPrefsDeleteAll();
  DeleteGameDataInPersistentDataPath();
}

}  // namespace foundation
