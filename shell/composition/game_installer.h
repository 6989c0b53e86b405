// Bind what the lists of the game scene can't: its canvases, views and settings.
#pragma once

#include "engine/scene_object.h"
#include "runtime/di/container_builder.h"

namespace shell {

// Stands before the installer of the systems.
class GameUiInstaller final : public engine::Component, public di::IInstaller {
 public:
  void InstallBindings(di::ContainerBuilder& builder) override;
};

// Stands after it. Also loads the design tables, which systems read when they are made.
class GameInstaller final : public engine::Component, public di::IInstaller {
 public:
  void InstallBindings(di::ContainerBuilder& builder) override;

 protected:
  void OnDestroyed() override;
};

}  // namespace shell
