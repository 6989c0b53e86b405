// Binds the contexts, the systems and what runs them in the game's scope.
#pragma once

#include <functional>

#include "engine/scene_object.h"
#include "runtime/di/container_builder.h"
#include "runtime/ecs/systems.h"

namespace ecs {
class Contexts;
}

namespace core {

// Destroys flagged entities at the end of a frame, context by context.
class CleanupSystems final : public ecs::Systems {
 public:
  explicit CleanupSystems(ecs::Contexts& contexts);
};

// Tells listeners on entities what changed. Silent while saved state is loaded.
class EventSystems final : public ecs::Systems {
 public:
  explicit EventSystems(ecs::Contexts& contexts);
};

class GameEcsInstaller final : public engine::Component, public di::IInstaller {
 public:
  // Binds the game's own systems and services, which come first in every phase.
  using InstallSystems = std::function<void(di::ContainerBuilder& builder, bool isDebug)>;

  explicit GameEcsInstaller(InstallSystems installSystems)
      : _installSystems(std::move(installSystems)) {}
  void InstallBindings(di::ContainerBuilder& builder) override;

 private:
  InstallSystems _installSystems;
};

}  // namespace core
