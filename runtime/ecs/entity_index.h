/*
 * Keeps lookups from keys to entities in step with a group. The base class listens to the group,
 * derives a key from the component that came or left, and hands key and entity to the virtual
 * methods of the two final classes, of which one stores a set for each key and the other a single
 * entity. Both retain an entity while they hold it, so its object can't become another entity
 * while a key still leads to it.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "engine/text.h"
#include "foundation/ordered_map.h"
#include "runtime/ecs/exceptions.h"
#include "runtime/ecs/group.h"

namespace ecs {

// Lets a context own indices of different entity and key types in one list. It can't be copied,
// since the group's listeners are bound to the address of the index.
class IEntityIndex {
 public:
  explicit IEntityIndex(int id) : _id(id) {}
  virtual ~IEntityIndex() = default;
  IEntityIndex(const IEntityIndex&) = delete;
  IEntityIndex& operator=(const IEntityIndex&) = delete;

  int Id() const { return _id; }

 private:
  int _id;
};

// Finds the entities of a group by a key taken from a component. The key changes only by replacing
// the component: a field written in place is not noticed.
template <class TEntity, class TKey>
class AbstractEntityIndex : public IEntityIndex {
 public:
  // The component is the one that came or left, null for entities found in the group at the start.
  using GetKey = TKey (*)(const TEntity& entity, const IComponent* component);

  // Calls the virtual AddEntity for entities already in the group, so it has to wait until the
  // derived class is constructed.
  void Activate() {
    _group.OnEntityAdded().AddListener(engine::Bind<&AbstractEntityIndex::OnAdded>(this));
    _group.OnEntityRemoved().AddListener(engine::Bind<&AbstractEntityIndex::OnRemoved>(this));
    for (TEntity& entity : _group.GetEntities()) AddEntity(_getKey(entity, nullptr), entity);
  }
  void Deactivate() {
    _group.OnEntityAdded().RemoveListener(engine::Bind<&AbstractEntityIndex::OnAdded>(this));
    _group.OnEntityRemoved().RemoveListener(engine::Bind<&AbstractEntityIndex::OnRemoved>(this));
    // The listeners are gone by now, so the group can't fill the index again while it lets go of
    // its entities. A later Activate starts afresh from the group's members.
    Clear();
  }

 protected:
  AbstractEntityIndex(int id, Group<TEntity>& group, GetKey getKey)
      : IEntityIndex(id), _group(group), _getKey(getKey) {}

  virtual void AddEntity(const TKey& key, TEntity& entity) = 0;
  virtual void RemoveEntity(const TKey& key, TEntity& entity) = 0;
  virtual void Clear() = 0;

 private:
  void OnAdded(GroupBase&, Entity& entity, int, IComponent& component) {
    auto& typed = static_cast<TEntity&>(entity);
    AddEntity(_getKey(typed, &component), typed);
  }
  void OnRemoved(GroupBase&, Entity& entity, int, IComponent& component) {
    auto& typed = static_cast<TEntity&>(entity);
    // The key has to come from the component that left, as the entity may hold another value by
    // now. Its fields are still readable, because Entity::Exchange disposes of a component only
    // after the context was told.
    RemoveEntity(_getKey(typed, &component), typed);
  }

  // A reference, so the group must live as long as the index uses it.
  Group<TEntity>& _group;
  GetKey _getKey;
};

// Any number of entities for a key.
template <class TEntity, class TKey>
class EntityIndex final : public AbstractEntityIndex<TEntity, TKey> {
 public:
  EntityIndex(int id, Group<TEntity>& group,
              typename AbstractEntityIndex<TEntity, TKey>::GetKey getKey)
      : AbstractEntityIndex<TEntity, TKey>(id, group, getKey) {
    // The members of this class exist by now and AddEntity resolves to its own version; in the
    // base constructor neither would hold.
    this->Activate();
  }

  Entities<TEntity> GetEntities(const TKey& key) const {
    const Holders* holders = _index.Find(key);
    return holders ? Entities<TEntity>(holders->Snapshot()) : Entities<TEntity>();
  }

 private:
  struct Holders {
    foundation::OrderedSet<Entity*> entities;
    mutable EntityArray snapshot;
    mutable bool isSnapshotStale = true;

    EntityArray Snapshot() const {
      // Renew makes a new array if a caller still holds the last one, so a running loop keeps its
      // content. Without changes in between, callers share one array.
      if (isSnapshotStale) Renew(snapshot).assign(entities.begin(), entities.end());
      isSnapshotStale = false;
      return snapshot;
    }
  };

  void AddEntity(const TKey& key, TEntity& entity) override {
    Holders* holders = _index.Find(key);
    if (!holders) {
      // The spare is moved into the index first and popped afterwards, so only an emptied shell is
      // dropped.
      holders = &_index.Add(key, _spares.empty() ? Holders() : std::move(_spares.back()));
      if (!_spares.empty()) _spares.pop_back();
    }
    // An entity already under this key is not retained again, so one Release in RemoveEntity is
    // enough.
    if (!holders->entities.Add(&entity)) return;
    holders->isSnapshotStale = true;
    entity.Retain(this);
  }
  void RemoveEntity(const TKey& key, TEntity& entity) override {
    Holders* holders = _index.Find(key);
    if (!holders || !holders->entities.Remove(&entity)) return;
    holders->isSnapshotStale = true;
    if (holders->entities.empty()) {
      // Most keys are uids, which never come again; their memory serves the next.
      holders->entities.Clear();
      // Moved out before the key is removed, because the pointer leads into the index.
      _spares.push_back(std::move(*holders));
      _index.Remove(key);
    }
    // Comes last, since it may free the entity and call its listeners, who then find the index
    // already up to date.
    entity.Release(this);
  }
  void Clear() override {
    // Emptied before the first Release, so listeners called by it see no entity that is being let
    // go.
    const auto index = std::exchange(_index, {});
    for (const auto& [key, holders] : index) {
      for (Entity* entity : holders.entities) entity->Release(this);
    }
  }

  foundation::OrderedMap<TKey, Holders> _index;
  // A new Holders is made only when no spare is left, so spares and keys together never exceed the
  // most keys held at one time.
  std::vector<Holders> _spares;
};

// One entity for a key.
template <class TEntity, class TKey>
class PrimaryEntityIndex final : public AbstractEntityIndex<TEntity, TKey> {
 public:
  PrimaryEntityIndex(int id, Group<TEntity>& group,
                     typename AbstractEntityIndex<TEntity, TKey>::GetKey getKey)
      : AbstractEntityIndex<TEntity, TKey>(id, group, getKey) {
    this->Activate();
  }

  // Null when there is none.
  TEntity* GetEntity(const TKey& key) const {
    // Find returns a pointer to the stored pointer, hence the second step.
    TEntity* const* entity = _index.Find(key);
    return entity ? *entity : nullptr;
  }

 private:
  void AddEntity(const TKey& key, TEntity& entity) override {
    if (!_index.TryAdd(key, &entity)) {
      throw EntityIndexException(engine::Format("Entity for key '{0}' already exists!", key),
                                 "A primary key belongs to one entity.");
    }
    // Reached only when the key was free, so a refused entity is never retained.
    entity.Retain(this);
  }
  void RemoveEntity(const TKey& key, TEntity& entity) override {
    // An entity refused for its taken key must not take the rightful one along.
    if (GetEntity(key) != &entity) return;
    _index.Remove(key);
    entity.Release(this);
  }
  void Clear() override {
    const auto index = std::exchange(_index, {});
    for (const auto& [key, entity] : index) entity->Release(this);
  }

  foundation::OrderedMap<TKey, TEntity*> _index;
};

}  // namespace ecs
