// Wipes what the player has saved; for the debug tools.
#pragma once

namespace foundation {

struct DataHelper {
  static void PlayerPrefsDeleteAll();
  static void DeleteGameDataInPersistentDataPath();
  static void DeleteAll();
};

}  // namespace foundation
