// The scene tree's engine room: who wakes, runs and dies when. For the engine's own sources.
#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene.h"

namespace engine {

// What begins to build a scene, by its name.
std::map<std::string, std::function<SceneSteps()>, std::less<>>& SceneBuilders();

class World {
 public:
  static World& Current();

  World();
  ~World();

  // While held, new objects sleep; the roots made meanwhile wake at the last release.
  void Hold() { ++_held; }
  void Release();

  void Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene& scene);
  std::unique_ptr<SceneObject> TakeOut(SceneObject& object);
  void Place(SceneObject& object, SceneObject* parent, Scene& scene);
  // Brings the subtree's hooks in line with its flags.
  void RefreshActive(SceneObject& object);
  void RefreshLive(Component& component);
  // The created and enabled hooks of a component added to an active object.
  void Wake(Component& component);
  void MarkDestroyed(SceneObject& object);
  void MarkDestroyed(Component& component);

  void RunStarted();
  void RunFixedUpdate() { RunHook(_fixedUpdate, &Component::OnFixedUpdate); }
  void RunUpdate() { RunHook(_update, &Component::OnUpdate); }
  void RunLateUpdate() { RunHook(_lateUpdate, &Component::OnLateUpdate); }
  void RunDestroy();
  void RunSceneRequests();
  void RunQuitHooks();
  void DestroyEverything();

  std::shared_ptr<AsyncOperation> Load(const std::string& name, SceneLoadMode mode,
                                       std::function<void()> betweenScenes);
  std::shared_ptr<AsyncOperation> Unload(Scene& scene);
  std::shared_ptr<AsyncOperation> Finish();

  LoadingPriority loadingPriority = LoadingPriority::Normal;

  Scene& Active() { return *_active; }
  void Active(Scene& scene) { _active = &scene; }
  // Objects that outlive every load.
  Scene& Lasting() { return *_scenes.front(); }
  // Objects here never wake.
  Scene& Asleep() { return _asleep; }
  std::vector<Scene*> Loaded() const;
  Signal<Scene&>& OnUnloaded() { return _onUnloaded; }

 private:
  struct SceneRequest {
    std::shared_ptr<AsyncOperation> operation;
    std::string load;  // empty: unload
    SceneLoadMode mode = SceneLoadMode::Additive;
    std::function<void()> betweenScenes;
    Ref<Scene> unload;
    // While it is being built.
    SceneSteps steps;
    Ref<Scene> scene;
    std::vector<Ref<SceneObject>> sleepingRoots;
  };

  void Create(Component& component);
  void RunHook(std::vector<Component*>& list, void (Component::*hook)());
  void CollectComponents(SceneObject& object, std::vector<Component*>& into) const;
  // Freed when the result is dropped.
  std::vector<std::unique_ptr<SceneObject>> KillObjects(const std::vector<SceneObject*>& objects);
  void Forget(const std::vector<Component*>& components);
  void UnloadNow(const std::vector<Scene*>& scenes);
  // Whether it is done.
  bool RunSceneRequest(SceneRequest& request);
  void BeginScene(SceneRequest& request);
  bool BuildScene(SceneRequest& request);

  // The lasting scene first, then in loading order.
  std::vector<std::unique_ptr<Scene>> _scenes;
  Scene _asleep{"Asleep"};
  Scene* _active;
  int _held = 0;
  std::vector<Ref<SceneObject>> _sleepingRoots;
  // In waking order.
  std::vector<Component*> _starting, _fixedUpdate, _update, _lateUpdate;
  bool _hasWoken = false;  // any component, since the starting ones were gone through
  std::vector<Ref<SceneObject>> _dyingObjects;
  std::vector<Ref<Component>> _dyingComponents;
  std::vector<SceneRequest> _requests;
  Signal<Scene&> _onUnloaded;
};

}  // namespace engine
