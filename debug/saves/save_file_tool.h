// A save bundle: all saved files of a device as one JSON object, each under its name without the
// ending, its bytes as Base64.
#pragma once

#include <functional>

#include "engine/json.h"

namespace debug {

struct SaveFileTool {
  // Of the files as the game last wrote them.
  static engine::Json ConvertToJObject();
  // Throws, and has changed nothing, when a part of the bundle is unsound or the disk is full. The
  // function it returns deletes all saved state and preferences of the device and puts the bundle's
  // files in place: to be called when no game is there that would save again.
  [[nodiscard]] static std::function<void()> ExportFromJObject(const engine::Json& bundle);
};

}  // namespace debug
