/*
 * Reads the developer settings from an asset; a missing asset or a JsonException leads to
 * defaults, so neither stops the start.
 */
#include "shell/startup/project_configs.h"

#include "config/design_text.h"
#include "engine/assets.h"
#include "engine/log.h"

namespace shell {

std::shared_ptr<DebugSettingsBase> DebugSettingsBase::Load() {
  try {
    auto settings = std::make_shared<DebugSettingsBase>();
    if (const auto json = engine::Load<engine::Json>("Configs/DebugSettings")) {
      config::ReadWholeDesign(*json, *settings);
    }
    return settings;
  } catch (const engine::JsonException& exception) {
    engine::LogError(engine::Format("[DebugSettings] {0}", exception.what()));
    // A new object, since the first may be half filled when the exception comes.
    return std::make_shared<DebugSettingsBase>();
  }
}

}  // namespace shell
