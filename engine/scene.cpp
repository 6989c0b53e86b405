/*
 * Maps scene names to builders and passes loading, unloading and the choice of the active scene on
 * to the current World. A builder that runs in one call is wrapped as a stepped one, so the map
 * holds a single kind. An operation keeps its callbacks until Complete raises them.
 */
#include "engine/scene.h"

#include "engine/assets.h"
#include "engine/log.h"
#include "engine/text.h"
#include "engine/world.h"

namespace engine {

// Built on first use, so other files may register scenes while their own statics are set up.
std::map<std::string, std::function<SceneSteps()>, std::less<>>& SceneBuilders() {
  static std::map<std::string, std::function<SceneSteps()>, std::less<>> builders;
  return builders;
}

std::string Scene::ToString() const {
  return Format("{0} ({1})", _name, InstanceId());
}

// The list is a copy, so roots may come or go while a caller walks it; the scene still owns the
// objects.
std::vector<SceneObject*> Scene::Roots() const {
  std::vector<SceneObject*> roots;
  for (const auto& root : _roots) roots.push_back(root.get());
  return roots;
}

void AsyncOperation::OnCompleted(std::function<void()> callback) {
  if (_done) {
    Guarded(callback);
  } else {
    (void)_completed.Subscribe(std::move(callback));
  }
}

void AsyncOperation::Complete() {
  _progress = 1;
  // Set before the callbacks run: one that adds another callback gets it run at once, instead of
  // subscribed and then dropped below.
  _done = true;
  _completed.Raise();
  _completed.UnsubscribeAll();
}

void RegisterScene(std::string name, std::function<void()> build) {
  RegisterSceneInSteps(std::move(name), [build = std::move(build)] {
    // The step only refers to the build held by the enclosing function, so that function must stay
    // in place until the step has run.
    return [&build] {
      build();
      return 1.0f;
    };
  });
}
void RegisterSceneInSteps(std::string name, std::function<SceneSteps()> begin) {
  // A name registered twice keeps the later builder.
  SceneBuilders()[std::move(name)] = std::move(begin);
}

std::shared_ptr<AsyncOperation> LoadScene(const std::string& name, SceneLoadMode mode,
                                          std::function<void()> betweenScenes) {
  return World::Current().Load(name, mode, std::move(betweenScenes));
}
std::shared_ptr<AsyncOperation> UnloadScene(Scene& scene) {
  return World::Current().Unload(scene);
}
std::shared_ptr<AsyncOperation> ReleaseUnusedAssets() {
  ForgetUnusedAssets();
  return World::Current().Finish();
}
LoadingPriority BackgroundLoadingPriority() {
  return World::Current().loadingPriority;
}
void BackgroundLoadingPriority(LoadingPriority priority) {
  World::Current().loadingPriority = priority;
}
std::vector<Scene*> LoadedScenes() {
  return World::Current().Loaded();
}
Scene& ActiveScene() {
  return World::Current().Active();
}
void ActiveScene(Scene& scene) {
  World::Current().Active(scene);
}
Signal<Scene&>& OnSceneUnloaded() {
  return World::Current().OnUnloaded();
}

Scene* FindScene(std::string_view name) {
  for (Scene* scene : LoadedScenes()) {
    if (scene->Name() == name) return scene;
  }
  return nullptr;
}

}  // namespace engine
