#include "shell/startup/project_configs.h"

#include "config/design_text.h"
#include "engine/assets.h"

namespace shell {

std::shared_ptr<DebugSettingsBase> DebugSettingsBase::Load() {
  auto settings = std::make_shared<DebugSettingsBase>();
  if (const auto json = engine::Load<engine::Json>("Configs/DebugSettings")) {
    config::ReadDesign(*json, *settings);
  }
  return settings;
}

}  // namespace shell
