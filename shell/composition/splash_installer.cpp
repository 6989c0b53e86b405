/*
 * Makes the splash canvas in the installer's own scene, binds its window controller, then binds
 * the classes on the splash list.
 */
#include "shell/composition/splash_installer.h"

#include "engine/ui/canvas.h"
#include "runtime/core/build_setting.h"
#include "shell/composition/scope_installers.h"
#include "shell/composition/window_controller_binding.h"
#include "ui/startup/splash_window.h"

namespace shell {

void SplashInstaller::InstallBindings(di::ContainerBuilder& builder) {
  auto& canvas = engine::Instantiate(engine::Template<engine::Canvas>("SplashCanvas"),
                                     {.scene = &Owner().Scene()});
  BindWindowController<ui::SplashWindowController, ui::ISplashWindowController>(builder,
                                                                                canvas.Owner());
  // Taken from the parent, as this scope's container is still being built. Here every type but
  // Release counts as debug, while ProjectInstaller asks for Debug itself.
  const auto buildType = builder.Parent()->Resolve<core::IBuildSetting>().BuildType();
  SplashScopeInstaller::Install(builder, buildType != core::EBuildType::Release);
}

}  // namespace shell
