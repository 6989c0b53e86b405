// Hands what a level's scene holds to the game's services.
#pragma once

#include "engine/scene_object.h"
#include "runtime/di/container_builder.h"

namespace shell {

class LocationInstaller final : public engine::Component, public di::IInstaller {
 public:
  void InstallBindings(di::ContainerBuilder& builder) override;
};

}  // namespace shell
