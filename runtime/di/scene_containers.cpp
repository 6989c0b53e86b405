/*
 * Keeps one container for the project and one for each scene that has a scope, found by the
 * scene's instance id. A parent or extra bindings for a scene are left here beforehand and picked
 * up when its container is created. Containers are stored as soon as they are built, before their
 * first services are made, so these can already find them. Unloading a scene ends its container,
 * and quitting ends them all.
 */
#include "runtime/di/scene_containers.h"

#include <map>
#include <stdexcept>

#include "engine/application.h"
#include "engine/scene.h"
#include "engine/text.h"
#include "runtime/di/hollin_logger.h"
#include "runtime/di/scope.h"

namespace di {
namespace {

struct Containers {
  std::shared_ptr<Container> project;
  std::map<uint64_t, std::shared_ptr<Container>> byScene;
  std::map<uint64_t, std::shared_ptr<Container>> parents;
  std::map<uint64_t, std::function<void(ContainerBuilder&)>> preInstallers;
  engine::Signal<> startFailed;
};

Containers& Current() {
  return engine::Application::Current().Module<Containers>();
}

template <class T>
T Take(std::map<uint64_t, T>& map, uint64_t key) {
  // Taken out of the map, so an entry serves once. A missing key gives an empty value, which the
  // callers test for.
  auto node = map.extract(key);
  return node ? std::move(node.mapped()) : T();
}

// Objects of the scene may touch their services until they are freed themselves.
void End(std::shared_ptr<Container> container) {
  if (!container) return;
  container->Dispose();
  // Holds the memory past the disposal above, even when this was the last pointer.
  engine::KeepUntilFrameEnd(std::move(container));
}

void LogScene(std::string_view pattern, const engine::Scene& scene) {
  HollinLogger::Log(engine::Format(pattern, scene.Name(), scene.InstanceId()),
                    LogLevel::Development);
}

void OnSceneUnloaded(const engine::Scene& scene) {
  LogScene("Scene {0} ({1}) unloaded", scene);
  End(Take(Current().byScene, scene.InstanceId()));
}

void OnQuitting() {
  Containers& current = Current();
  // The move empties the pointer before disposal begins, so ProjectContainer throws from here on.
  End(std::move(current.project));
  // Disposed by their parent already.
  for (auto& [scene, container] : std::exchange(current.byScene, {})) End(std::move(container));
}

}  // namespace

Container& CreateProjectContainer(const std::vector<engine::Template<ProjectScope>>& templates) {
  Containers& current = Current();
  if (current.project) throw std::logic_error("The project container exists already");
  ContainerBuilder builder;
  builder.Name("ProjectContainer");
  for (const auto& source : templates) {
    // An inactive template is skipped entirely: no copy is made and it binds nothing.
    if (!source.Specimen().Owner().ActiveSelf()) continue;
    // The order of templates matters: Resolve takes the first binding of a contract, so an earlier
    // template wins over a later one.
    engine::Instantiate(source).InstallBindings(builder);
  }
  (void)engine::OnSceneUnloaded().Subscribe(OnSceneUnloaded);
  (void)engine::Application::Current().OnQuitting().Subscribe(OnQuitting);
  // Kept even if a service fails: objects may hold what was made before it.
  (void)builder.OnContainerBuilt().Subscribe(
      [&](Container& container) { current.project = container.shared_from_this(); });
  // The reference outlives the returned pointer, because the subscriber above has stored another
  // one in current.project.
  return *builder.Build();
}

Container& ProjectContainer() {
  const auto& project = Current().project;
  if (!project) throw std::logic_error("There is no project container");
  return *project;
}

Container& GetSceneContainer(const engine::Scene& scene) {
  const auto& containers = Current().byScene;
  const auto found = containers.find(scene.InstanceId());
  if (found == containers.end()) {
    throw std::out_of_range(engine::Format("Scene {0} has no container", scene.Name()));
  }
  return *found->second;
}

void CreateSceneContainer(SceneScope& scope) {
  const engine::Scene& scene = scope.Owner().Scene();
  const uint64_t id = scene.InstanceId();
  LogScene("Scene {0} ({1}) loaded", scene);
  // Required even when the scene has a parent of its own.
  Container& project = ProjectContainer();
  Containers& current = Current();
  // Checked before anything is taken from the maps; the emplace below would silently keep the old
  // container.
  if (current.byScene.contains(id)) {
    throw std::logic_error(engine::Format("Scene {0} has a container already", scene.Name()));
  }
  // Held in a local until the new container has its own pointer to it, since the map has let go.
  const std::shared_ptr<Container> parent = Take(current.parents, id);
  (void)(parent ? *parent : project).Scope([&](ContainerBuilder& builder) {
    builder.Name(engine::Format("{0} ({1})", scene.Name(), id));
    // Runs before the scope's own installers, so its bindings are the ones that Resolve finds
    // first.
    if (const auto install = Take(current.preInstallers, id)) install(builder);
    scope.InstallBindings(builder);
    (void)builder.OnContainerBuilt().Subscribe([&current, id](Container& container) {
      // This pointer keeps the container alive, as the one returned by Scope is dropped. It stays
      // even if a service fails afterwards.
      current.byScene.emplace(id, container.shared_from_this());
    });
  });
}

void PreInstallScene(const engine::Scene& scene, std::function<void(ContainerBuilder&)> install) {
  // Must come before the scene's container is created, which is when it is used. A second one is
  // refused and the first stays.
  if (!Current().preInstallers.emplace(scene.InstanceId(), std::move(install)).second) {
    throw std::logic_error(engine::Format("Scene {0} has a pre-installer already", scene.Name()));
  }
}

void OverrideSceneParentContainer(const engine::Scene& scene, Container& parent) {
  // Shares ownership, so the parent lives on until the scene takes it over.
  if (!Current().parents.emplace(scene.InstanceId(), parent.shared_from_this()).second) {
    throw std::logic_error(
        engine::Format("Scene {0} has a parent container already", scene.Name()));
  }
}

engine::Signal<>& OnStartFailed() {
  return Current().startFailed;
}

}  // namespace di
