// Scenes: named sets of root objects that are loaded, shown and unloaded together.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/events.h"
#include "engine/scene_object.h"

namespace engine {

class Scene final : public Object {
 public:
  explicit Scene(std::string name) : _name(std::move(name)) {}

  const std::string& Name() const { return _name; }
  // Complete; until then nothing in it wakes.
  bool IsLoaded() const { return _loaded; }
  std::string ToString() const;
  // In the order they came.
  std::vector<SceneObject*> Roots() const;
  template <class T>
  T* FindComponent(Search search = Search::ActiveOnly) const {
    for (SceneObject* root : Roots()) {
      if (T* found = root->GetComponentInChildren<T>(search)) return found;
    }
    return nullptr;
  }

 private:
  friend class World;
  friend class SceneObject;

  std::string _name;
  std::vector<std::unique_ptr<SceneObject>> _roots;
  bool _loaded = false;
};

// Something that takes some frames. Callbacks come in the frame's scene step, never inside the
// call.
class AsyncOperation {
 public:
  float Progress() const { return _progress; }
  bool IsDone() const { return _done; }
  // While false a scene stops at 0.9 and doesn't wake.
  bool AllowActivation() const { return _allowActivation; }
  void AllowActivation(bool allow) { _allowActivation = allow; }
  // Comes once; at once when already done.
  void OnCompleted(std::function<void()> callback);

 private:
  friend class World;
  void Complete();

  float _progress = 0;
  bool _done = false, _allowActivation = true;
  Signal<> _completed;
};

enum class SceneLoadMode : uint8_t { Single, Additive };

// The builder makes the scene's root objects; they wake after it returns, in the order made.
void RegisterScene(std::string name, std::function<void()> build);
// For scenes too large for one frame. Each load begins with `begin`; the function it returns is
// called again and again, makes a few objects, and returns the part that is done, 1 at the end.
// Then all wake together.
using SceneSteps = std::function<float()>;
void RegisterSceneInSteps(std::string name, std::function<SceneSteps()> begin);

// An unknown name logs an error, and the operation completes without a scene. With Single, the
// callback runs when the old scenes are gone and before the new one wakes.
std::shared_ptr<AsyncOperation> LoadScene(const std::string& name, SceneLoadMode mode,
                                          std::function<void()> betweenScenes = nullptr);
std::shared_ptr<AsyncOperation> UnloadScene(Scene& scene);
// Caches of assets nobody holds any more.
std::shared_ptr<AsyncOperation> ReleaseUnusedAssets();

// Kept for platforms that load beside the frames; ours loads within them.
enum class LoadingPriority : uint8_t { Low, BelowNormal, Normal, High };
LoadingPriority BackgroundLoadingPriority();
void BackgroundLoadingPriority(LoadingPriority priority);

std::vector<Scene*> LoadedScenes();
Scene* FindScene(std::string_view name);
// Where objects without parent are born.
Scene& ActiveScene();
void ActiveScene(Scene& scene);

// After the destroyed hooks of its objects, before their memory is freed.
Signal<Scene&>& OnSceneUnloaded();

}  // namespace engine
