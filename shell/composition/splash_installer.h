// Binds what the first scene needs.
#pragma once

#include "engine/scene_object.h"
#include "runtime/di/container_builder.h"

namespace shell {

class SplashInstaller final : public engine::Component, public di::IInstaller {
 public:
  void InstallBindings(di::ContainerBuilder& builder) override;
};

}  // namespace shell
