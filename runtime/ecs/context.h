#pragma once

#include <memory>
#include <optional>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/delegate.h"
#include "runtime/ecs/entities.h"
#include "runtime/ecs/entity.h"
#include "runtime/ecs/event.h"
#include "runtime/ecs/group.h"
#include "runtime/ecs/matcher.h"

namespace ecs {

class ContextBase;
class IEntityIndex;

using ContextEntityChanged = engine::Delegate<void(ContextBase&, Entity&)>;

enum class EventType : uint8_t { Added = 0, Removed = 1 };

struct ContextInfo {
  std::string name;
  std::vector<std::string> componentNames;  // by component index
  std::vector<std::type_index> componentTypes;
};

// Tracking owners finds who forgets to release an entity, or does it twice. The game only counts.
enum class RetainCounting : uint8_t { CountOnly, TrackOwners };

// Told of every change of one component, after the groups and before the entity's own listeners:
// one list for each component, instead of listeners on each entity.
class IWatcher {
 public:
  virtual ~IWatcher() = default;
  // Previous is null when the component was added, next when it was removed.
  virtual void OnComponentChanged(Entity& entity, IComponent* previous, IComponent* next) = 0;
  virtual void OnDestroyed(Entity& entity) = 0;
};

// Owns all entities of one kind and their components, and tells groups, collectors and listeners
// of every change.
class ContextBase {
 public:
  ContextBase(ContextInfo info, int startCreationIndex, RetainCounting retainCounting);
  virtual ~ContextBase();
  ContextBase(const ContextBase&) = delete;
  ContextBase& operator=(const ContextBase&) = delete;

  const ContextInfo& Info() const { return _info; }
  int TotalComponents() const { return static_cast<int>(_info.componentNames.size()); }
  std::string ToString() const { return _info.name; }

  // Fails when somebody still retains a destroyed entity.
  void DestroyAllEntities();
  void ResetCreationIndex() { _creationIndex = 0; }
  void Reset();

  void AddEntityIndex(std::unique_ptr<IEntityIndex> entityIndex);
  IEntityIndex& GetEntityIndex(int id) const;

  Event<ContextEntityChanged>& OnEntityCreated() { return _onEntityCreated; }
  Event<ContextEntityChanged>& OnBeforeEntityDestroyed() { return _onBeforeEntityDestroyed; }
  Event<ContextEntityChanged>& OnEntityDestroyed() { return _onEntityDestroyed; }

  // Without a component index the watcher is only told of destroyed entities.
  void AddWatcher(IWatcher& watcher, std::optional<int> componentIndex = std::nullopt);
  void RemoveWatcher(IWatcher& watcher);

  // Expires with the context.
  std::weak_ptr<void> Life() const { return _life; }

 protected:
  virtual Entity& NewEntity(Blocks<Entity>& blocks) const = 0;
  virtual std::unique_ptr<GroupBase> NewGroup(const MatcherBase& matcher) const = 0;

  Entity& CreateEntityBase();
  EntityArray Snapshot() const;
  GroupBase& GetGroupBase(const MatcherBase& matcher);

 private:
  friend class Entity;

  void AddSlot();
  void ComponentChanged(Entity& entity, int index, IComponent* previous, IComponent* next);
  void UpdateGroups(Entity& entity, int index, IComponent& component);
  void BeforeDestroy(Entity& entity);
  void Destroyed(Entity& entity);
  void Released(Entity& entity);

  ContextInfo _info;
  RetainCounting _retainCounting;
  int _creationIndex;
  std::shared_ptr<void> _life = std::make_shared<char>();

  // What entities of consecutive slots point into.
  struct EntityBlock {
    std::unique_ptr<Entity::Details[]> details;
    std::unique_ptr<IComponent*[], void (*)(void*)> cells;
  };

  EntityHome _home{this};
  std::vector<EntityBlock> _blocks;
  Blocks<Entity> _entityBlocks;
  std::vector<Entity*> _entities;  // by slot, free ones too
  std::vector<int> _freeSlots;     // the last is used first
  mutable EntityArray _snapshot;

  std::unordered_map<MatcherBase, std::unique_ptr<GroupBase>> _groups;
  std::vector<GroupBase*> _groupsOfEmpty;  // where an entity without components may be
  std::vector<IWatcher*> _watchers;
  std::vector<std::unique_ptr<IEntityIndex>> _entityIndices;  // by id

  Event<ContextEntityChanged> _onEntityCreated;
  Event<ContextEntityChanged> _onBeforeEntityDestroyed;
  Event<ContextEntityChanged> _onEntityDestroyed;
};

template <class TEntity>
class Context : public ContextBase {
 public:
  explicit Context(ContextInfo info, int startCreationIndex = 0,
                   RetainCounting retainCounting = RetainCounting::CountOnly)
      : ContextBase(std::move(info), startCreationIndex, retainCounting) {}

  TEntity& CreateEntity() { return static_cast<TEntity&>(CreateEntityBase()); }
  // Also destroyed ones that somebody retains.
  Entities<TEntity> GetEntities() const { return Entities<TEntity>(Snapshot()); }
  // Equal matchers get the same group.
  Group<TEntity>& GetGroup(const Matcher<TEntity>& matcher) {
    return static_cast<Group<TEntity>&>(GetGroupBase(matcher));
  }

 private:
  Entity& NewEntity(Blocks<Entity>& blocks) const override { return blocks.New<TEntity>(); }
  std::unique_ptr<GroupBase> NewGroup(const MatcherBase& matcher) const override {
    return std::make_unique<Group<TEntity>>(matcher);
  }
};

}  // namespace ecs
