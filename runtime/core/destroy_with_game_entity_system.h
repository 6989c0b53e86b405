// Things of other contexts that describe a Game entity go with it, in the same frame.
#pragma once

#include "runtime/contexts/game_context.h"
#include "runtime/ecs/systems.h"

namespace core {

// In the cleanup phase, takes the uid of each Game entity flagged Destroyed and passes it to a
// derived class. The two templates below turn that uid into one or several entities, found by the
// concrete system, and flag those as well. Only the flag is set here, so the order relative to the
// systems that destroy flagged entities matters.
class DestroyWithGameEntityBase : public ecs::ICleanupSystem {
 public:
  void Cleanup() final {
    for (ecs::GameEntity& entity : _destroyed.GetEntities()) {
      // Without a uid there is nothing to look up by, so such an entity is passed over.
      if (entity.HasUid()) DestroyWith(entity.Uid()->Value);
    }
  }

 protected:
  explicit DestroyWithGameEntityBase(ecs::GameContext& game)
      : _destroyed(game.GetGroup(ecs::GameMatcher::Destroyed())) {}

 private:
  virtual void DestroyWith(Uid uid) = 0;

  ecs::Group<ecs::GameEntity>& _destroyed;
};

template <class TEntity>
class ADestroyWithGameEntitySystem : public DestroyWithGameEntityBase {
 protected:
  using DestroyWithGameEntityBase::DestroyWithGameEntityBase;
  // Null when there is none.
  virtual TEntity* GetDestroyableEntity(Uid uid) = 0;

 private:
  void DestroyWith(Uid uid) final {
    if (TEntity* entity = GetDestroyableEntity(uid)) entity->IsDestroyed(true);
  }
};

// For cases where several entities may describe the same uid; an empty result flags nothing.
template <class TEntity>
class ADestroyMultipleWithGameEntitySystem : public DestroyWithGameEntityBase {
 protected:
  using DestroyWithGameEntityBase::DestroyWithGameEntityBase;
  virtual ecs::Entities<TEntity> GetDestroyableEntity(Uid uid) = 0;

 private:
  void DestroyWith(Uid uid) final {
    for (TEntity& entity : GetDestroyableEntity(uid)) entity.IsDestroyed(true);
  }
};

}  // namespace core
