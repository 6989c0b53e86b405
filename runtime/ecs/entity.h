#pragma once

#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/delegate.h"
#include "runtime/ecs/component.h"
#include "runtime/ecs/component_mask.h"
#include "runtime/ecs/component_store.h"
#include "runtime/ecs/event.h"
#include "runtime/ecs/gen_id.h"
#include "runtime/ecs/owner.h"

namespace ecs {

class ContextBase;
class Entity;

using EntityComponentChanged = engine::Delegate<void(Entity&, int index, IComponent&)>;
using EntityComponentReplaced =
    engine::Delegate<void(Entity&, int index, IComponent& previous, IComponent& next)>;
using EntityEvent = engine::Delegate<void(Entity&)>;

// An identity with at most one component per component index of its context. Each context has its
// own class of entities, which adds named accessors.
//
// Contexts make the objects, keep them for life and use them again once destroyed and released by
// all owners; whoever keeps a pointer across frames holds an EntityRef instead.
// Two share a cache line, so that a loop over many waits little for memory.
class alignas(32) Entity {
 public:
  Entity() = default;
  virtual ~Entity() = default;
  Entity(const Entity&) = delete;
  Entity& operator=(const Entity&) = delete;

  const GenId& Id() const { return _id; }
  int CreationIndex() const { return _id.creationIndex; }
  // From creation until Destroy.
  bool IsEnabled() const { return _details->isEnabled; }
  ContextBase& Context() const { return *_details->home->context; }
  std::string ToString() const;

  int TotalComponents() const;
  bool HasComponent(int index) const { return FindComponent(index) != nullptr; }
  // Which ones it has.
  const ComponentMask& Components() const { return _details->components; }
  bool HasComponents(std::span<const int> indices) const {
    for (int index : indices) {
      if (!HasComponent(index)) return false;
    }
    return true;
  }
  bool HasAnyComponent(std::span<const int> indices) const {
    for (int index : indices) {
      if (HasComponent(index)) return true;
    }
    return false;
  }
  // Null when there is none.
  IComponent* FindComponent(int index) const { return _cells[index * BlockSize]; }
  // Throws when there is none.
  IComponent& GetComponent(int index) const;
  // In order of their indices.
  std::vector<IComponent*> GetComponents() const;

  // A component to fill and then add: the one that left last, with the values it had, or a new one.
  template <class T>
  T& CreateComponent(int index) {
    ComponentStore& store = Store(index);
    if (store.left.empty()) return store.blocks.New<T>();
    IComponent* component = store.left.back();
    store.left.pop_back();
    return static_cast<T&>(*component);
  }
  // Components that left entities of this context. One that many entities share may lie in it
  // several times.
  std::vector<IComponent*>& GetComponentPool(int index) const { return Store(index).left; }

  void AddComponent(int index, IComponent& component);
  void RemoveComponent(int index);
  // Adds when there is none.
  void ReplaceComponent(int index, IComponent& component);
  void RemoveAllComponents();

  void Destroy();

  // Owners keep a destroyed entity from being used again, nothing else.
  void Retain(Owner owner) {
    if (_details->extras && _details->extras->owners) AddOwner(owner);
    ++_details->retainCount;
  }
  void Release(Owner owner) {
    if (_details->extras && _details->extras->owners) RemoveOwner(owner);
    if (--_details->retainCount == 0) Free();
  }
  int RetainCount() const { return _details->retainCount; }

  // The context and its groups know of a change before these listeners do.
  Event<EntityComponentChanged>& OnComponentAdded() { return GetExtras().componentAdded; }
  Event<EntityComponentChanged>& OnComponentRemoved() { return GetExtras().componentRemoved; }
  Event<EntityComponentReplaced>& OnComponentReplaced() { return GetExtras().componentReplaced; }
  // The entity is still whole.
  Event<EntityEvent>& OnBeforeDestroyEntity() { return GetExtras().beforeDestroy; }
  Event<EntityEvent>& OnDestroyEntity() { return GetExtras().destroy; }
  // The last owner let go of the destroyed entity.
  Event<EntityEvent>& OnEntityReleased() { return GetExtras().released; }

 private:
  friend class ContextBase;

  // What few entities have.
  struct Extras {
    std::optional<std::vector<Owner>> owners;  // in contexts that track them
    Event<EntityComponentChanged> componentAdded, componentRemoved;
    Event<EntityComponentReplaced> componentReplaced;
    Event<EntityEvent> beforeDestroy, destroy, released;
  };
  // What loops over many entities don't read.
  struct Details {
    EntityHome* home;
    int retainCount = 0;
    bool isEnabled = false;
    bool isSlotFree = false;
    ComponentMask components;  // the same as the cells that aren't null
    std::unique_ptr<Extras> extras;
  };
  // Entities of a block have their cells for one component side by side. These fill an odd number
  // of cache lines: with a power of two the components of an entity would push each other out.
  static constexpr size_t BlockSize = 248;

  ComponentStore& Store(int index) const { return _details->home->components[index]; }
  Extras& GetExtras() {
    if (!_details->extras) _details->extras = std::make_unique<Extras>();
    return *_details->extras;
  }

  void CheckEnabled(std::string_view pattern, int index) const;
  std::string Describe(std::string_view pattern, int index) const;
  [[noreturn]] void FailToAdd(int index) const;
  [[noreturn]] void FailToRemove(int index) const;
  void Exchange(int index, IComponent* next);
  void AddOwner(Owner owner);
  void RemoveOwner(Owner owner);
  void Free();

  GenId _id;
  IComponent** _cells = nullptr;  // the one for component i at i * BlockSize
  Details* _details = nullptr;
};

}  // namespace ecs
