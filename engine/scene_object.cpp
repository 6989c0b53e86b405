/*
 * Builds and changes the tree of scene objects, each owned by its parent's child list or by its
 * scene's root list. The links are changed here or through the current World, which also works out
 * what is active and wakes components. A new object is adopted first and refreshed after, while a
 * component added to an active object wakes at once. Destroying only marks the target through the
 * World.
 */
#include "engine/scene_object.h"

#include "engine/timers.h"
#include "engine/transform.h"
#include "engine/world.h"

namespace engine {

Transform& Component::Transform() const {
  return _owner->Transform();
}
std::string Component::ScenePath() const {
  return _owner ? _owner->ScenePath() : "";
}
bool Component::IsActive() const {
  return _enabled && _owner && _owner->ActiveInHierarchy();
}

void Component::Enabled(bool enabled) {
  _enabled = enabled;
  // Without an owner there is nothing to refresh yet; the flag alone is kept for later.
  if (_owner) World::Current().RefreshLive(*this);
}

bool Component::IsDestroyPending() const {
  return _destroyed || _owner->IsDestroyPending();
}

SubscriptionSet& Component::Lifetime() {
  if (!_lifetime) _lifetime = std::make_unique<SubscriptionSet>();
  return *_lifetime;
}

SceneObject::SceneObject(std::string name, std::unique_ptr<engine::Transform> transform)
    : _name(std::move(name)), _transform(transform.get()) {
  // The transform skips Add, so it gets no hook bits and no wake here; it must stay the first
  // component.
  transform->_owner = this;
  _components.push_back(std::move(transform));
}

SceneObject::~SceneObject() = default;

std::string SceneObject::ScenePath() const {
  return (_parent ? _parent->ScenePath() : "") + "/" + _name;
}

void SceneObject::SetActive(bool active) {
  if (_activeSelf == active) return;
  _activeSelf = active;
  World::Current().RefreshActive(*this);
}

// Looks up through all ancestors, so marking a parent counts for its whole subtree without
// touching the children.
bool SceneObject::IsDestroyPending() const {
  return _destroyed || (_parent && _parent->IsDestroyPending());
}

SubscriptionSet& SceneObject::Lifetime() const {
  if (!_lifetime) _lifetime = std::make_unique<SubscriptionSet>();
  return *_lifetime;
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace) {
  // Walks from the new parent up to its root, which also catches an object given as its own
  // parent.
  for (const SceneObject* above = parent; above; above = above->_parent) {
    if (above == this) throw std::invalid_argument("An object can't be its own ancestor");
  }
  // Read before the move, because world values depend on the parent.
  const Vector3 position = _transform->Position();
  const Quaternion rotation = _transform->Rotation();
  const Vector3 scale = _transform->WorldScale();
  World& world = World::Current();
  world.Hold();
  world.Place(*this, parent, *_scene);
  if (keepWorldPlace) {
    _transform->Place(position, rotation);
    const Vector3 outer = parent ? parent->Transform().WorldScale() : Vector3::One();
    // World scale 6 under a parent of scale 2 becomes local scale 3. An axis where the parent's
    // scale is 0 keeps the world value, as no local scale could restore it.
    const auto divide = [](float value, float by) { return by == 0 ? value : value / by; };
    _transform->LocalScale(
        {divide(scale.x, outer.x), divide(scale.y, outer.y), divide(scale.z, outer.z)});
  }
  world.Release();
}

size_t SceneObject::SiblingIndex() const {
  const auto& siblings = _parent ? _parent->_children : _scene->_roots;
  const auto found = std::ranges::find(siblings, this, &std::unique_ptr<SceneObject>::get);
  return static_cast<size_t>(found - siblings.begin());
}

void SceneObject::SetSiblingIndex(size_t index) {
  auto& siblings = _parent ? _parent->_children : _scene->_roots;
  // Taken out first, so the index counts among the others: moving A to 1 in A, B, C gives B, A, C.
  std::unique_ptr<SceneObject> self = World::Current().TakeOut(*this);
  siblings.insert(siblings.begin() + static_cast<ptrdiff_t>(std::min(index, siblings.size())),
                  std::move(self));
}

SceneObject* SceneObject::Find(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view name = path.substr(0, slash);
  for (const auto& child : _children) {
    if (child->_name != name) continue;
    if (slash == std::string_view::npos) return child.get();
    // When several children share a name, the next one is tried if this one lacks the rest of the
    // path.
    if (SceneObject* found = child->Find(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

void SceneObject::SurviveSceneLoads() {
  if (_parent) throw std::logic_error("Only a root object can survive scene loads");
  World& world = World::Current();
  world.Adopt(world.TakeOut(*this), nullptr, world.Lasting());
}

void SceneObject::Add(std::unique_ptr<Component> component, uint8_t hooks) {
  Component& added = *component;
  added._owner = this;
  added._hooks = hooks;
  _components.push_back(std::move(component));
  // Both versions grow before the wake, so hooks that search again already find the new component.
  ++_componentsVersion;
  ++TreeVersion();
  if (_active) World::Current().Wake(added);
}

SceneObject& NewObject(std::string name, SceneObject* parent) {
  return NewObject(std::move(name), parent, std::make_unique<Transform>());
}

SceneObject& NewObject(std::string name, SceneObject* parent,
                       std::unique_ptr<Transform> transform) {
  World& world = World::Current();
  auto object = std::make_unique<SceneObject>(std::move(name), std::move(transform));
  SceneObject& made = *object;
  world.Adopt(std::move(object), parent, parent ? parent->Scene() : world.Active());
  // Only after adoption, since the object starts inactive and its state depends on where it hangs.
  world.RefreshActive(made);
  return made;
}

uint64_t& TreeVersion() {
  static uint64_t version = 1;
  return version;
}

void Destroy(SceneObject& object) {
  World::Current().MarkDestroyed(object);
}
void Destroy(Component& component) {
  World::Current().MarkDestroyed(component);
}
void Destroy(SceneObject& object, float seconds) {
  (void)After(seconds, [dying = Ref<SceneObject>(object)] {
    // The object may have been freed during the wait; then nothing is left to do.
    if (dying) Destroy(*dying);
  });
}

}  // namespace engine
