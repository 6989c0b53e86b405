/*
 * Hands the loaded frame rate for iOS or Android to the application; on other platforms the target
 * rate is left as it was.
 */
#include "config/game_settings_base.h"

#include "config/remote_table_code.h"
#include "engine/application.h"

namespace config {

template class ARemoteBase<GameSettingsVo, IGameSettingsBase>;

void GameSettingsBase::OnDataLoaded() {
  const std::string platform = engine::Application::Platform();
  if (platform == "iOS") engine::Application::Current().TargetFrameRate(Data.Common.iOSFps);
  if (platform == "Android") engine::Application::Current().TargetFrameRate(Data.Common.AndroidFps);
}

}  // namespace config
