/*
 * Sets up what the whole run shares: static services, frame rate and log filter first, then the
 * bindings of settings, windows, loggers and the classes on the project list. The build type and
 * the verbose switch steer the log filter, the project configs and the analytics log. Whether log
 * messages go to a server depends on the build type, the store type and the logger's own settings.
 */
#include "shell/composition/project_installer.h"

#include "config/location_scenes_data.h"
#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/texture.h"
#include "engine/ui/canvas.h"
#include "foundation/application_state.h"
#include "foundation/scriptable_singleton.h"
#include "media/audio/kelm_audio.h"
#include "persistence/dao/app_version_service.h"
#include "runtime/core/uid_generator.h"
#include "services/analytics_log.h"
#include "services/remote_logger.h"
#include "shell/composition/scope_installers.h"
#include "shell/composition/window_controller_binding.h"
#include "shell/startup/project_configs.h"
#include "ui/startup/black_screen_window.h"
#include "ui/startup/loading_window.h"
#include "ui/startup/ok_modal_window.h"

namespace shell {

void ProjectInstaller::InstallBindings(di::ContainerBuilder& builder) {
  // The static set-up comes before the first binding, so that whatever the container makes later
  // finds it done.
  core::UidGenerator::Init();
  media::KelmAudio::Init();
  // Else the first look at the yard, and at each window, would wait for them.
  engine::PrepareAll<engine::Texture>("Content/Icons");
  foundation::ApplicationState::Init();
  SetProjectSettings();

  // The factory of GeneralState resolves this to learn the first location.
  builder.AddInstance<config::ILocationScenesBase>(
      foundation::ScriptableSingleton<config::LocationScenesData>::Instance());
  BindWindows(builder);
  builder.AddInstance<core::IBuildSetting>(_buildSetting);
  builder.AddSingleton<persistence::AppVersionService, persistence::IAppVersionService>();
  BindRemoteLogger(builder);
  const bool isDebug = _buildSetting.buildType == core::EBuildType::Debug;
  // The flag matters only where NDEBUG is not defined; with it, the debug entries of the list
  // expand to nothing.
  ProjectScopeInstaller::Install(builder, isDebug);
  // A debug build loads its settings at once and binds the one object under both contracts. In
  // other builds this choice binds only IProjectConfigs, made by the container.
  if (isDebug) {
    builder.AddInstance<IDebugSettingsBase, IProjectConfigs>(DebugSettingsBase::Load());
  } else {
    builder.AddSingleton<ReleaseProjectConfigs, IProjectConfigs>();
  }
  if (isDebug || _isVerbose) BindAnalyticsLog(builder);
}

void ProjectInstaller::SetProjectSettings() const {
  engine::Application::Current().TargetFrameRate(60);
  // Both must hold: a debug build shows every line, and so does a verbose release.
  const bool isQuiet = _buildSetting.buildType != core::EBuildType::Debug && !_isVerbose;
  engine::SetLogFilter(isQuiet ? engine::LogFilter::ErrorsOnly : engine::LogFilter::All);
}

void ProjectInstaller::BindWindows(di::ContainerBuilder& builder) {
  engine::SceneObject& canvas =
      engine::Instantiate(engine::Template<engine::Canvas>("ProjectCanvas")).Owner();
  // The controller's factory below holds a reference to this canvas, which would otherwise go with
  // the scene it was made in.
  canvas.SurviveSceneLoads();
  BindWindowController<ui::ProjectWindowController, ui::IProjectWindowController>(builder, canvas);
}

void ProjectInstaller::BindRemoteLogger(di::ContainerBuilder& builder) const {
  const auto settings =
      engine::Load<services::RemoteLoggerSettings>("Configs/RemoteLoggerSettings");
  // One of the two is enough: a release build counts even with the Editor store, and a debug build
  // counts with another store. What remains needs testInEditor to send.
  const bool isOnDevice = _buildSetting.buildType == core::EBuildType::Release ||
                          _buildSetting.storeType != core::EStoreType::Editor;
  if (settings && !settings->host.empty() && (isOnDevice || settings->testInEditor)) {
    builder.AddInstance<services::IRemoteLogger>(
        std::make_shared<services::RemoteLogger>(*settings));
  } else {
    // Keeps the contract bound when nothing is sent, so that classes which take an IRemoteLogger,
    // such as RemoteLoggerCustomProperties, can still be made.
    builder.AddSingleton<services::RemoteLoggerWrapper, services::IRemoteLogger>();
  }
}

void ProjectInstaller::BindAnalyticsLog(di::ContainerBuilder& builder) const {
  // The factory copies the flag rather than holding this installer, so it may run after the
  // installer is gone.
  builder.AddSingleton<services::AnalyticsLog, services::IAnalyticWrapper>(
      [isVerbose = _isVerbose](di::Container&) {
        return std::make_unique<services::AnalyticsLog>(isVerbose);
      });
}

}  // namespace shell
