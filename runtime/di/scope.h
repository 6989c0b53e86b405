// Scene components that build a container from the installers around them and drive its services.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/scene_object.h"
#include "runtime/di/container_builder.h"

namespace di {

class MonoScope : public engine::Component {
 public:
  // Installers that are no components; they come first.
  std::vector<std::shared_ptr<IInstaller>> scriptableInstallers;

  // Also those of the components on this object and below it.
  void InstallBindings(ContainerBuilder& builder);
  // Null until built.
  di::Container* Container() const { return _container; }

  // When a service fails to initialize, nothing of this scope runs. Later, an error of one service
  // ends the pass; what was created during a pass comes in the next.
  void OnStarted() override;
  void OnUpdate() override;
  void OnLateUpdate() override;
  void OnFixedUpdate() override;

 protected:
  // Runs a part of the start. If it fails, the scope drives nothing.
  void Start(const std::function<void()>& part);

 private:
  void Register(const Instance& instance);
  bool IsDriving() const { return _container && !_container->IsDisposed(); }

  di::Container* _container = nullptr;
  std::vector<IUpdatable*> _updatables;
  std::vector<ILateUpdatable*> _lateUpdatables;
  std::vector<IFixedUpdatable*> _fixedUpdatables;
  std::vector<IInitializable*> _initializables;
  bool _isInitialized = false;
};

// Of the whole run.
class ProjectScope final : public MonoScope {
 public:
  void OnCreated() override;
};

// Of one scene, whose container it makes when it wakes.
class SceneScope final : public MonoScope {
 public:
  void OnCreated() override;
};

}  // namespace di
