/*
 * Holds the loading steps that deal with scenes: load, unload, make active and wake their scopes.
 * Scenes are looked up by name when a step runs, not when it is made, so a step may name a scene
 * that an earlier one loads. A name that isn't loaded then throws out of the step.
 */
#include "shell/startup/scene_processes.h"

#include <stdexcept>

#include "engine/text.h"
#include "engine/timers.h"
#include "runtime/di/scene_containers.h"
#include "runtime/di/scope.h"

namespace shell {

engine::Scene& SceneUtils::GetSceneByName(std::string_view sceneName) {
  if (engine::Scene* scene = engine::FindScene(sceneName)) return *scene;
  throw std::out_of_range(engine::Format("[SceneUtils] No scene with name: {0}", sceneName));
}

di::Container* SceneUtils::ActiveSceneScope(engine::Scene& scene) {
  for (engine::SceneObject* root : scene.Roots()) {
    const auto* scope = root->GetComponent<di::SceneScope>();
    if (!scope) continue;
    // Has to come before Container(), as waking the scope is what makes the container.
    root->SetActive(true);
    return scope->Container();
  }
  throw std::logic_error(engine::Format("[SceneUtils] No SceneScope on scene: {0}", scene));
}

void AAsyncProcess::Do(std::function<void()> complete) {
  // Kept as a member so that Progress can ask it while it runs.
  _operation = InternalExecuteAsync();
  _operation->OnCompleted(std::move(complete));
}

std::shared_ptr<engine::AsyncOperation> LoadingProcess::InternalExecuteAsync() {
  return engine::LoadScene(_sceneName, _mode);
}

std::shared_ptr<engine::AsyncOperation> SceneUnloadProcess::InternalExecuteAsync() {
  return engine::UnloadScene(SceneUtils::GetSceneByName(_sceneName));
}

std::shared_ptr<engine::AsyncOperation> ResourceUnloadProcess::InternalExecuteAsync() {
  return engine::ReleaseUnusedAssets();
}

void UnloadProcess::Do(std::function<void()> complete) {
  // The order matters: until the scene is gone, its assets still count as used. This object must
  // live until both parts are done.
  _scene.Do([this, complete = std::move(complete)] { _resources.Do(complete); });
}

void SetBackgroundPriorityProcess::Do(std::function<void()> complete) {
  engine::BackgroundLoadingPriority(_priority);
  complete();
}

void SetActiveSceneProcess::Do(std::function<void()> complete) {
  engine::ActiveScene(SceneUtils::GetSceneByName(_name));
  complete();
}

// Its services are made at the end of this frame and start in the next: both take long.
void RunActiveSceneScopesProcess::Do(std::function<void()> complete) {
  // The subscription is kept so that the destructor can cancel a Wake still to come, which would
  // use a destroyed object.
  _waking = engine::AtFrameEnd([this, complete = std::move(complete)] { Wake(complete); });
}

void RunActiveSceneScopesProcess::Wake(const std::function<void()>& complete) {
  di::Container* main = SceneUtils::ActiveSceneScope(SceneUtils::GetSceneByName(_mainSceneName));
  // Returning without complete holds the chain at this step, so nothing after it runs on a scene
  // without services.
  if (!main) return;
  for (const std::string& name : _childSceneNames) {
    engine::Scene& scene = SceneUtils::GetSceneByName(name);
    // Set before the child wakes, because its container is made at that moment. For the same
    // reason the main scene is woken first.
    di::OverrideSceneParentContainer(scene, *main);
    if (!SceneUtils::ActiveSceneScope(scene)) return;
  }
  _isCompleted = true;
  complete();
}

}  // namespace shell
