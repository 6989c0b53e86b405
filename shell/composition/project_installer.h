// Binds the services of the whole run, and prepares what they stand on.
#pragma once

#include "engine/scene_object.h"
#include "runtime/core/build_setting.h"
#include "runtime/di/container_builder.h"

namespace shell {

class ProjectInstaller final : public engine::Component, public di::IInstaller {
 public:
  // Verbose: prints every log line in release builds too, and each analytics event.
  ProjectInstaller(core::BuildSetting buildSetting, bool isVerbose)
      : _buildSetting(buildSetting), _isVerbose(isVerbose) {}
  void InstallBindings(di::ContainerBuilder& builder) override;

 private:
  void SetProjectSettings() const;
  void BindAnalyticsLog(di::ContainerBuilder& builder) const;
  void BindRemoteLogger(di::ContainerBuilder& builder) const;
  static void BindWindows(di::ContainerBuilder& builder);

  core::BuildSetting _buildSetting;
  bool _isVerbose;
};

}  // namespace shell
