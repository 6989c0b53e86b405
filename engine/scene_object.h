// What stands in a scene: a tree of named objects that carry components.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events.h"
#include "engine/ref.h"

namespace engine {

class Scene;
class SceneObject;
class Transform;
class World;

// Behaviour of a scene object. Override the hooks you need; only those are called each frame.
class Component : public Object {
 public:
  SceneObject& Owner() const { return *_owner; }
  engine::Transform& Transform() const;
  std::string ScenePath() const override;

  // Enabled and its object active in the hierarchy.
  bool IsActive() const;
  bool Enabled() const { return _enabled; }
  void Enabled(bool enabled);
  // Destroyed at the end of this frame, itself or with its object.
  bool IsDestroyPending() const;
  // Subscriptions that end when this is destroyed.
  SubscriptionSet& Lifetime();

  // Once ever, when first active in the hierarchy.
  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  // Once, at the next frame's start, before the first per-frame hook.
  virtual void OnStarted() {}
  virtual void OnFixedUpdate() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDisabled() {}
  // All components of the object are still readable. Not called if never created.
  virtual void OnDestroyed() {}
  virtual void OnApplicationQuit() {}
  virtual void OnBecameVisible() {}
  virtual void OnBecameInvisible() {}

 private:
  friend class SceneObject;
  friend class World;
  enum Hook : uint8_t { FixedUpdateHook = 1, UpdateHook = 2, LateUpdateHook = 4, StartedHook = 8 };

  // Which per-frame hooks T overrides.
  template <class T>
  static constexpr uint8_t HooksOf() {
    uint8_t hooks = 0;
    if (!std::is_same_v<decltype(&T::OnFixedUpdate), void (Component::*)()>)
      hooks |= FixedUpdateHook;
    if (!std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>) hooks |= UpdateHook;
    if (!std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()>) hooks |= LateUpdateHook;
    if (!std::is_same_v<decltype(&T::OnStarted), void (Component::*)()>) hooks |= StartedHook;
    return hooks;
  }

  SceneObject* _owner = nullptr;
  std::unique_ptr<SubscriptionSet> _lifetime;
  uint8_t _hooks = 0;
  bool _enabled = true;
  bool _created = false, _live = false, _started = false, _destroyed = false;
};

// Which objects a search looks at below its start.
enum class Search : uint8_t { ActiveOnly, All };

class SceneObject final : public Object {
 public:
  ~SceneObject() override;

  const std::string& Name() const { return _name; }
  void Name(std::string name) { _name = std::move(name); }
  std::string ScenePath() const override;
  engine::Transform& Transform() const { return *_transform; }
  engine::Scene& Scene() const { return *_scene; }

  bool ActiveSelf() const { return _activeSelf; }
  bool ActiveInHierarchy() const { return _active; }
  // Runs the created and enabled (or disabled) hooks of the whole subtree before it returns.
  void SetActive(bool active);
  bool IsDestroyPending() const;
  SubscriptionSet& Lifetime() const;

  SceneObject* Parent() const { return _parent; }
  // None makes it a root of its scene.
  void SetParent(SceneObject* parent, bool keepWorldPlace = true);
  size_t ChildCount() const { return _children.size(); }
  SceneObject& Child(size_t index) const { return *_children.at(index); }
  size_t SiblingIndex() const;
  // Grows when components come or go, for those who keep what a search found.
  uint32_t ComponentsVersion() const { return _componentsVersion; }
  // Beyond the end means last.
  void SetSiblingIndex(size_t index);
  // By names, inactive ones included: "Roof/Chimney". Null when missing.
  SceneObject* Find(std::string_view path) const;
  // Lives on when scenes are loaded and unloaded. Roots only.
  void SurviveSceneLoads();

  template <class T, class... Args>
  T& AddComponent(Args&&... args) {
    auto component = std::make_unique<T>(std::forward<Args>(args)...);
    T& added = *component;
    Add(std::move(component), Component::HooksOf<T>());
    return added;
  }

  // T may be an interface. The object itself comes first, then depth first in child order.
  template <class T>
  T* GetComponent() const {
    for (const auto& component : _components) {
      if (component->_destroyed) continue;
      if (T* found = dynamic_cast<T*>(component.get())) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetComponents() const {
    std::vector<T*> found;
    Collect(found);
    return found;
  }
  template <class T>
  T* GetComponentInChildren(Search search = Search::ActiveOnly) const {
    if (search == Search::ActiveOnly && !_active) return nullptr;
    if (T* found = GetComponent<T>()) return found;
    for (const auto& child : _children) {
      if (T* found = child->GetComponentInChildren<T>(search)) return found;
    }
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetComponentsInChildren(Search search = Search::ActiveOnly) const {
    std::vector<T*> found;
    CollectInChildren(found, search);
    return found;
  }
  // Adds to a list that the caller keeps, for searches in every frame.
  template <class T>
  void GetComponentsInChildren(std::vector<T*>& found, Search search = Search::ActiveOnly) const {
    CollectInChildren(found, search);
  }
  template <class T>
  T* GetComponentInParent() const {
    for (const SceneObject* object = this; object; object = object->_parent) {
      if (T* found = object->GetComponent<T>()) return found;
    }
    return nullptr;
  }

  // Asleep until its parent, or the scene, takes it; use NewObject.
  SceneObject(std::string name, std::unique_ptr<engine::Transform> transform);

 private:
  friend class Component;
  friend class World;
  friend class Scene;

  template <class T>
  void Collect(std::vector<T*>& found) const {
    for (const auto& component : _components) {
      if (component->_destroyed) continue;
      if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
    }
  }
  template <class T>
  void CollectInChildren(std::vector<T*>& found, Search search) const {
    if (search == Search::ActiveOnly && !_active) return;
    Collect(found);
    for (const auto& child : _children) child->CollectInChildren(found, search);
  }
  void Add(std::unique_ptr<Component> component, uint8_t hooks);

  std::string _name;
  std::vector<std::unique_ptr<Component>> _components;  // the transform first
  std::vector<std::unique_ptr<SceneObject>> _children;
  engine::Transform* _transform;
  SceneObject* _parent = nullptr;
  engine::Scene* _scene = nullptr;
  mutable std::unique_ptr<SubscriptionSet> _lifetime;
  uint32_t _componentsVersion = 1;
  bool _activeSelf = true, _active = false, _destroyed = false;
};

// In the active scene when there is no parent. Wakes at once, unless a template is being built.
SceneObject& NewObject(std::string name, SceneObject* parent = nullptr);
// With a transform of another kind.
SceneObject& NewObject(std::string name, SceneObject* parent, std::unique_ptr<Transform> transform);

// Grows with every change of the tree, of what is active in it, or of a place on a canvas: layouts
// are brought up to date on reading.
uint64_t& TreeVersion();

// Only marks: until the frame's end the target is whole and its handles hold. Then it is disabled,
// told, and freed. Twice does no harm.
void Destroy(SceneObject& object);
void Destroy(Component& component);
// After some seconds of game time.
void Destroy(SceneObject& object, float seconds);

}  // namespace engine
