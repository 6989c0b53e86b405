/*
 * Connects a container's services to the engine's frame callbacks. InstallBindings subscribes to
 * the builder, so the scope learns of its container once that is built, and Register then sorts
 * each reported service into lists by the interfaces it has. The callbacks run through these lists
 * as long as the container is there and not disposed.
 */
#include "runtime/di/scope.h"

#include "engine/scene.h"
#include "engine/text.h"
#include "runtime/di/hollin_logger.h"
#include "runtime/di/scene_containers.h"

namespace di {
namespace {

template <class T>
void ForEach(const std::vector<T*>& services, void (T::*operation)()) {
  // Services created during the pass are appended to this same list. The fixed count leaves them
  // for the next pass, and the index stays valid when the vector reallocates.
  const size_t count = services.size();
  for (size_t i = 0; i < count; ++i) (services[i]->*operation)();
}

}  // namespace

void MonoScope::InstallBindings(ContainerBuilder& builder) {
  (void)builder.OnContainerBuilt().Subscribe([this](di::Container& container) {
    _container = &container;
    (void)container.OnCreated().Subscribe([this](const Instance& made) { Register(made); });
  });
  for (const auto& installer : scriptableInstallers) installer->InstallBindings(builder);
  for (IInstaller* installer : Owner().GetComponentsInChildren<IInstaller>()) {
    installer->InstallBindings(builder);
  }
  HollinLogger::Log(engine::Format("[{0}] {1} - Bindings Installed",
                                   engine::TypeName(typeid(*this)), Owner().Scene().Name()),
                    LogLevel::Info, &Owner());
}

void MonoScope::Register(const Instance& instance) {
  if (instance.updatable) _updatables.push_back(instance.updatable);
  if (instance.lateUpdatable) _lateUpdatables.push_back(instance.lateUpdatable);
  if (instance.fixedUpdatable) _fixedUpdatables.push_back(instance.fixedUpdatable);
  if (!instance.initializable) return;
  if (_isInitialized) {
    instance.initializable->Initialize();
  } else {
    _initializables.push_back(instance.initializable);
  }
}

void MonoScope::Start(const std::function<void()>& part) {
  try {
    part();
  } catch (...) {
    // Without a container IsDriving is false, so the update callbacks do nothing from here on,
    // even for listeners of the signal below.
    _container = nullptr;
    OnStartFailed().Raise();
    throw;
  }
}

void MonoScope::OnStarted() {
  // Set before the queue runs: a service created by another's Initialize is then initialized at
  // once by Register and not put into a list that nobody reads again.
  _isInitialized = true;
  if (!IsDriving()) return;
  Start([&] { ForEach(std::exchange(_initializables, {}), &IInitializable::Initialize); });
}

void MonoScope::OnUpdate() {
  if (IsDriving()) ForEach(_updatables, &IUpdatable::Update);
}

void MonoScope::OnLateUpdate() {
  if (IsDriving()) ForEach(_lateUpdatables, &ILateUpdatable::LateUpdate);
}

void MonoScope::OnFixedUpdate() {
  if (IsDriving()) ForEach(_fixedUpdatables, &IFixedUpdatable::FixedUpdate);
}

void ProjectScope::OnCreated() {
  Owner().SurviveSceneLoads();
}

void SceneScope::OnCreated() {
  Start([&] { CreateSceneContainer(*this); });
}

}  // namespace di
