// Hands the cameras of a level to the game's services.
#pragma once

#include "engine/camera.h"
#include "runtime/di/container_builder.h"

namespace shell {

class LocationInstaller final : public engine::Component, public di::IInstaller {
 public:
  explicit LocationInstaller(engine::Camera& camera) : _camera(camera) {}
  void InstallBindings(di::ContainerBuilder& builder) override;

 private:
  engine::Ref<engine::Camera> _camera;
};

}  // namespace shell
