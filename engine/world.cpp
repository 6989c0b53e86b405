/*
 * Keeps the scenes' object trees and decides when their components' hooks run. Changes to the tree
 * or its flags go through RefreshActive(), which works out who is active and then creates and
 * enables components; RunStarted() starts those that are live, and only live, started ones get the
 * frame hooks. Destroying just marks and queues, and RunDestroy() later calls the last hooks and
 * frees. Loads and unloads queue as well: RunSceneRequests() builds a scene in slices over several
 * calls and keeps its objects asleep until the last one.
 */
#include "engine/world.h"

#include <chrono>
#include <unordered_set>

#include "engine/application.h"
#include "engine/assets.h"
#include "engine/log.h"
#include "engine/text.h"
#include "engine/transform.h"

namespace engine {
namespace {

// What a hook throws is logged here, so the components after it still get their turn.
void CallHook(Component& component, void (Component::*hook)()) {
  try {
    (component.*hook)();
  } catch (...) {
    LogException(std::current_exception(), &component);
  }
}

}  // namespace

World& World::Current() {
  return *Application::Current()._world;
}

World::World() {
  // The lasting scene stays at index 0 and counts as loaded from the start; loops over the loaded
  // scenes therefore begin at 1.
  _scenes.push_back(std::make_unique<Scene>("Lasting"));
  _active = _scenes.front().get();
  _active->_loaded = true;
}

World::~World() {
  DestroyEverything();
}

void World::Release() {
  if (--_held > 0) return;
  // The list is taken out first, because the hooks that run here may hold again and add to it. An
  // empty Ref is a root that died while it slept.
  for (const Ref<SceneObject>& root : std::exchange(_sleepingRoots, {})) {
    if (root) RefreshActive(*root);
  }
}

void World::Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene& scene) {
  SceneObject& adopted = *object;
  adopted._parent = parent;
  const auto enter = [&](auto& self, SceneObject& entering) -> void {
    // Every object keeps its own scene pointer, so the whole subtree has to be rewritten, not just
    // its root.
    entering._scene = &scene;
    for (const auto& child : entering._children) self(self, *child);
  };
  enter(enter, adopted);
  (parent ? parent->_children : scene._roots).push_back(std::move(object));
}

// Hands the subtree to the caller. Its _parent and _scene keep their old values until Adopt() sets
// new ones.
std::unique_ptr<SceneObject> World::TakeOut(SceneObject& object) {
  ++TreeVersion();
  auto& siblings = object._parent ? object._parent->_children : object._scene->_roots;
  const auto place = siblings.begin() + static_cast<ptrdiff_t>(object.SiblingIndex());
  std::unique_ptr<SceneObject> taken = std::move(*place);
  siblings.erase(place);
  return taken;
}

void World::Place(SceneObject& object, SceneObject* parent, Scene& scene) {
  // A parent's own scene wins over the argument, which counts only for roots.
  Adopt(TakeOut(object), parent, parent ? parent->Scene() : scene);
  object.Transform().Moved();
  RefreshActive(object);
}

void World::CollectComponents(SceneObject& object, std::vector<Component*>& into) const {
  for (const auto& component : object._components) into.push_back(component.get());
  for (const auto& child : object._children) CollectComponents(*child, into);
}

void World::RefreshActive(SceneObject& object) {
  ++TreeVersion();
  if (_held > 0) {
    _sleepingRoots.push_back(&object);
    return;
  }
  const auto refresh = [&](auto& self, SceneObject& refreshed) -> void {
    // Reads the parent's fresh result, so parents must be refreshed before their children.
    refreshed._active = refreshed._activeSelf && refreshed._scene->_loaded &&
                        (!refreshed._parent || refreshed._parent->_active);
    for (const auto& child : refreshed._children) self(self, *child);
  };
  refresh(refresh, object);

  // Gathered before any hook runs, since hooks may change the tree. Two passes let every component
  // here be created before the first one is enabled.
  std::vector<Component*> components;
  CollectComponents(object, components);
  for (Component* component : components) Create(*component);
  for (Component* component : components) RefreshLive(*component);
}

void World::Wake(Component& component) {
  Create(component);
  RefreshLive(component);
}

void World::Create(Component& component) {
  if (component._created || !component._owner->_active) return;
  // Set before the hook, so that a refresh from inside OnCreated does not create it twice. Being
  // disabled does not prevent creation; it only keeps the component from going live.
  component._created = true;
  _starting.push_back(&component);
  if (component._hooks & Component::FixedUpdateHook) _fixedUpdate.push_back(&component);
  if (component._hooks & Component::UpdateHook) _update.push_back(&component);
  if (component._hooks & Component::LateUpdateHook) _lateUpdate.push_back(&component);
  CallHook(component, &Component::OnCreated);
}

void World::RefreshLive(Component& component) {
  const bool live = component._created && component._enabled && component._owner->_active;
  // Hooks tell of changes only: switching off a component whose object is already inactive calls
  // nothing.
  if (live == component._live) return;
  component._live = live;
  _hasWoken |= live;
  CallHook(component, live ? &Component::OnEnabled : &Component::OnDisabled);
}

void World::MarkDestroyed(SceneObject& object) {
  if (std::exchange(object._destroyed, true)) return;
  ++TreeVersion();
  _dyingObjects.push_back(&object);
}

void World::MarkDestroyed(Component& component) {
  if (std::exchange(component._destroyed, true)) return;
  ++component._owner->_componentsVersion;
  ++TreeVersion();
  _dyingComponents.push_back(&component);
}

void World::RunStarted() {
  if (!std::exchange(_hasWoken, false)) return;  // all of them sleep
  // Hooks may wake more; those start in the next frame.
  const size_t count = _starting.size();
  // Sleepers are moved to the front and the rest is cut out. With A, B and C where only B sleeps,
  // B goes to slot 0, waiting is 1 and slots 1 and 2 are erased; whatever the hooks appended stays
  // behind B.
  size_t waiting = 0;
  for (size_t i = 0; i < count; ++i) {
    Component& component = *_starting[i];
    if (!component._live) {
      _starting[waiting++] = &component;
      continue;
    }
    component._started = true;
    if (component._hooks & Component::StartedHook) CallHook(component, &Component::OnStarted);
  }
  _starting.erase(_starting.begin() + static_cast<ptrdiff_t>(waiting),
                  _starting.begin() + static_cast<ptrdiff_t>(count));
}

void World::RunHook(std::vector<Component*>& list, void (Component::*hook)()) {
  // Goes by index and reads the size each time, because a hook may create components and so grow
  // this list. Those are not started yet and are passed over.
  for (size_t i = 0; i < list.size(); ++i) {
    Component& component = *list[i];
    if (component._live && component._started) CallHook(component, hook);
  }
}

// The lists hold plain pointers, so this must come before the components are freed.
void World::Forget(const std::vector<Component*>& components) {
  const std::unordered_set<Component*> gone(components.begin(), components.end());
  for (auto* list : {&_starting, &_fixedUpdate, &_update, &_lateUpdate}) {
    std::erase_if(*list, [&](Component* component) { return gone.contains(component); });
  }
}

// All components are disabled before the first is destroyed, so OnDestroyed never meets a live one
// from the gathered set. Components that were never created hear nothing, but their lifetimes
// still end.
std::vector<std::unique_ptr<SceneObject>> World::KillObjects(
    const std::vector<SceneObject*>& objects) {
  std::vector<Component*> components;
  for (SceneObject* object : objects) {
    // Makes a later MarkDestroyed() on the same object do nothing, even from its own last hooks.
    object->_destroyed = true;
    CollectComponents(*object, components);
  }
  for (Component* component : components) {
    if (std::exchange(component->_live, false)) CallHook(*component, &Component::OnDisabled);
  }
  for (Component* component : components) {
    if (component->_created) CallHook(*component, &Component::OnDestroyed);
    if (component->_lifetime) component->_lifetime->Dispose();
  }
  const auto endLifetime = [](auto& self, SceneObject& object) -> void {
    if (object._lifetime) object._lifetime->Dispose();
    for (const auto& child : object._children) self(self, *child);
  };
  for (SceneObject* object : objects) endLifetime(endLifetime, *object);

  // A hook may have added to the dying tree; what came late goes unheard.
  components.clear();
  for (SceneObject* object : objects) CollectComponents(*object, components);
  Forget(components);
  std::vector<std::unique_ptr<SceneObject>> dead;
  for (SceneObject* object : objects) dead.push_back(TakeOut(*object));
  return dead;
}

void World::RunDestroy() {
  // The last hooks may mark more, so this repeats until both queues are empty. Each queue is
  // swapped out before it is walked, as those hooks append to it.
  while (!_dyingObjects.empty() || !_dyingComponents.empty()) {
    for (const Ref<Component>& dying : std::exchange(_dyingComponents, {})) {
      if (!dying) continue;
      Component& component = *dying;
      if (std::exchange(component._live, false)) CallHook(component, &Component::OnDisabled);
      if (component._created) CallHook(component, &Component::OnDestroyed);
      if (component._lifetime) component._lifetime->Dispose();
      Forget({&component});
      std::erase_if(component._owner->_components,
                    [&](const auto& owned) { return owned.get() == &component; });
    }
    for (const Ref<SceneObject>& dying : std::exchange(_dyingObjects, {})) {
      // Marking both a parent and its child is fine: once the parent's tree is freed, the child's
      // Ref is empty. The dropped result frees the tree at once.
      if (dying) KillObjects({dying.Get()});
    }
  }
  ReleaseKept();
}

void World::RunQuitHooks() {
  std::vector<Component*> components;
  for (const auto& scene : _scenes) {
    for (const auto& root : scene->_roots) CollectComponents(*root, components);
  }
  for (Component* component : components) {
    if (component->_created) CallHook(*component, &Component::OnApplicationQuit);
  }
}

void World::DestroyEverything() {
  std::vector<Scene*> scenes;
  // Newest first, the lasting scene last: three scenes go as 2, 1, 0.
  for (size_t i = _scenes.size(); i-- > 0;) scenes.push_back(_scenes[i].get());
  _requests.clear();
  UnloadNow(scenes);
  for (const auto& root : _asleep.Roots()) KillObjects({root});
  ReleaseKept();
}

void World::UnloadNow(const std::vector<Scene*>& scenes) {
  // Whoever is told of the unloading may still touch them.
  std::vector<std::unique_ptr<SceneObject>> dead;
  for (Scene* scene : scenes) {
    // Objects made by the last hooks go too; a chain that never ends is cut.
    for (int pass = 0; pass < 8 && !scene->_roots.empty(); ++pass) {
      std::ranges::move(KillObjects(scene->Roots()), std::back_inserter(dead));
    }
    if (scene != &Lasting()) _onUnloaded.Raise(*scene);
  }
  // The objects go before their scenes, to which they still point.
  dead.clear();
  for (Scene* scene : scenes) {
    if (scene == &Lasting()) continue;
    if (_active == scene) _active = &Lasting();
    std::erase_if(_scenes, [&](const auto& owned) { return owned.get() == scene; });
  }
  // Moves on to the first scene that is left. With the lasting scene, A and B, unloading an active
  // A makes B active.
  if (_active == &Lasting() && _scenes.size() > 1) _active = _scenes[1].get();
  ReleaseKept();
}

std::shared_ptr<AsyncOperation> World::Load(const std::string& name, SceneLoadMode mode,
                                            std::function<void()> betweenScenes) {
  return _requests
      .emplace_back(SceneRequest{std::make_shared<AsyncOperation>(), name, mode,
                                 std::move(betweenScenes), nullptr})
      .operation;
}

std::shared_ptr<AsyncOperation> World::Unload(Scene& scene) {
  SceneRequest request{std::make_shared<AsyncOperation>(), "", SceneLoadMode::Additive, nullptr,
                       scene};
  return _requests.emplace_back(std::move(request)).operation;
}

std::shared_ptr<AsyncOperation> World::Finish() {
  // With nothing to load or unload, its turn in the queue merely completes the operation.
  return _requests.emplace_back(SceneRequest{std::make_shared<AsyncOperation>()}).operation;
}

void World::RunSceneRequests() {
  std::vector<SceneRequest> waiting;
  bool isBuilding = false;
  for (SceneRequest& request : std::exchange(_requests, {})) {
    // One scene is built at a time, and whatever was asked for after it waits: the order is always
    // the same, however long it takes.
    if (!isBuilding && RunSceneRequest(request)) continue;
    isBuilding = isBuilding || request.steps;
    waiting.push_back(std::move(request));
  }
  // What was left over goes ahead of requests that were added while these ran.
  _requests.insert(_requests.begin(), std::make_move_iterator(waiting.begin()),
                   std::make_move_iterator(waiting.end()));
}

bool World::RunSceneRequest(SceneRequest& request) {
  AsyncOperation& operation = *request.operation;
  if (request.load.empty()) {
    if (request.unload) UnloadNow({request.unload.Get()});
    operation.Complete();
    return true;
  }
  // One frame of loading is always seen, so that progress windows work the same everywhere.
  if (operation._progress == 0) {
    // The first call only shows 0.1, or 0.9 when activation is not allowed yet, and building can
    // begin with the next. Without permission the request stays there, and no present scene is
    // touched.
    operation._progress = operation._allowActivation ? 0.1f : 0.9f;
    return false;
  }
  if (!request.steps) {
    if (!operation._allowActivation) return false;
    BeginScene(request);
  }
  // Without a scene, because the name is unknown or its builder threw, the operation completes all
  // the same, so nobody waits for it forever.
  if (request.scene && !BuildScene(request)) return false;
  operation.Complete();
  return true;
}

void World::BeginScene(SceneRequest& request) {
  const auto builder = SceneBuilders().find(request.load);
  if (builder == SceneBuilders().end()) {
    return LogError(Format("[Scene] No scene with name '{0}'", request.load));
  }
  // Comes after the look-up, so an unknown name leaves the present scenes standing.
  if (request.mode == SceneLoadMode::Single) {
    std::vector<Scene*> old;
    for (size_t i = 1; i < _scenes.size(); ++i) old.push_back(_scenes[i].get());
    UnloadNow(old);
    if (request.betweenScenes) Guarded(request.betweenScenes);
  }
  Guarded([&] { request.steps = builder->second(); });
  if (request.steps) request.scene = *_scenes.emplace_back(std::make_unique<Scene>(request.load));
}

bool World::BuildScene(SceneRequest& request) {
  using Clock = std::chrono::steady_clock;
  const std::chrono::duration<double> slice(Application::Current().Options().loadingSlice);
  const Clock::time_point begin = Clock::now();
  Scene& scene = *request.scene;
  Scene* before = std::exchange(_active, &scene);
  Hold();
  float done = 1;
  // Runs at least one step per call, however short the slice; a slice of 0 or less builds
  // everything in one go.
  do {
    done = 1;  // also when it throws
    Guarded([&] { done = request.steps(); });
  } while (done < 1 && (slice.count() <= 0 || Clock::now() - begin < slice));
  if (!request.scene) {  // a step ended the application
    Release();
    return true;
  }
  // A finished scene stays active if it replaced the others or if only the lasting one was active
  // before. Otherwise the former scene is active again, as it also is between slices.
  if (done == 1 && (request.mode == SceneLoadMode::Single || before == &Lasting())) {
    before = &scene;
  }
  _active = before;
  // Kept with the request between slices, or the Release() below would use them up before the
  // scene is loaded. After the last slice they go back, and _loaded is already set, since
  // RefreshActive() reads it.
  std::ranges::move(std::exchange(_sleepingRoots, {}), std::back_inserter(request.sleepingRoots));
  scene._loaded = done == 1;
  if (scene._loaded) _sleepingRoots = std::move(request.sleepingRoots);
  Release();
  // Never falls back: a step result of 0.05 gives 0.045 and leaves the 0.1 of the first call,
  // while 0.5 gives 0.45.
  request.operation->_progress = std::max(request.operation->_progress, 0.9f * done);
  return scene._loaded;
}

std::vector<Scene*> World::Loaded() const {
  std::vector<Scene*> loaded;
  for (size_t i = 1; i < _scenes.size(); ++i) {
    if (_scenes[i]->_loaded) loaded.push_back(_scenes[i].get());
  }
  return loaded;
}

}  // namespace engine
