#pragma once

#include "engine/storage.h"
#include "tests/engine/temporary_folder.h"

// Saves and preferences go to a fresh folder while it lives.
struct TemporaryDataFolder : TemporaryFolder {
  TemporaryDataFolder() { engine::DataLocation(path); }
  ~TemporaryDataFolder() { engine::DataLocation({}); }
};
