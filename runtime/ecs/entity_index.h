#pragma once

#include <string>
#include <unordered_map>

#include "engine/text.h"
#include "runtime/ecs/exceptions.h"
#include "runtime/ecs/group.h"

namespace ecs {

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

  void Activate() {
    _group.OnEntityAdded().AddListener(engine::Bind<&AbstractEntityIndex::OnAdded>(this));
    _group.OnEntityRemoved().AddListener(engine::Bind<&AbstractEntityIndex::OnRemoved>(this));
    for (TEntity& entity : _group.GetEntities()) AddEntity(_getKey(entity, nullptr), entity);
  }
  void Deactivate() {
    _group.OnEntityAdded().RemoveListener(engine::Bind<&AbstractEntityIndex::OnAdded>(this));
    _group.OnEntityRemoved().RemoveListener(engine::Bind<&AbstractEntityIndex::OnRemoved>(this));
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
    RemoveEntity(_getKey(typed, &component), typed);
  }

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
    this->Activate();
  }

  Entities<TEntity> GetEntities(const TKey& key) const {
    const auto found = _index.find(key);
    return found == _index.end() ? Entities<TEntity>()
                                 : Entities<TEntity>(found->second.Snapshot());
  }

 private:
  void AddEntity(const TKey& key, TEntity& entity) override {
    if (_index[key].Add(entity)) entity.Retain(this);
  }
  void RemoveEntity(const TKey& key, TEntity& entity) override {
    if (_index[key].Remove(entity)) entity.Release(this);
  }
  void Clear() override {
    for (auto& [key, entities] : _index) {
      for (Entity* entity : entities.Members()) entity->Release(this);
    }
    _index.clear();
  }

  std::unordered_map<TKey, EntitySet> _index;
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
    const auto found = _index.find(key);
    return found == _index.end() ? nullptr : found->second;
  }

 private:
  void AddEntity(const TKey& key, TEntity& entity) override {
    if (!_index.emplace(key, &entity).second) {
      throw EntityIndexException(engine::Format("Entity for key '{0}' already exists!", key),
                                 "A primary key belongs to one entity.");
    }
    entity.Retain(this);
  }
  void RemoveEntity(const TKey& key, TEntity& entity) override {
    const auto found = _index.find(key);
    // An entity refused for its taken key must not take the rightful one along.
    if (found == _index.end() || found->second != &entity) return;
    _index.erase(found);
    entity.Release(this);
  }
  void Clear() override {
    for (const auto& [key, entity] : _index) entity->Release(this);
    _index.clear();
  }

  std::unordered_map<TKey, TEntity*> _index;
};

}  // namespace ecs
