// A scene component that shows one entity, through the EntityLink of its object. When the entity or
// the object is destroyed, or on Unlink, these run in this order:
//
//   the subscriptions collected while linked end
//   OnUnsubscribe   the entity is still whole
//   OnClear         unless the object is being destroyed
//   OnViewDestroyed only if it is, linked or not
#pragma once

#include "engine/scene_object.h"
#include "runtime/core/entity_link.h"
#include "runtime/core/linkable.h"
#include "runtime/ecs/entity_ref.h"

namespace core {

class LinkableView : public engine::Component, public ILinkable {
 public:
  // Logs an error when the object has no EntityLink.
  void Link(ecs::Entity& entity) override;
  void Unlink() override;
  uint64_t Hash() const override;

  void OnDestroyed() final;

  // Looked up at the first link when empty.
  engine::Ref<EntityLink> entityLink;

 protected:
  virtual void Subscribe(ecs::Entity& entity, engine::SubscriptionSet& unsubscribe) = 0;
  virtual void OnUnsubscribe() {}
  virtual void OnClear() {}
  virtual void OnViewDestroyed() {}

 private:
  void OnDestroyEntity(ecs::Entity& entity);

  ecs::EntityRef<ecs::Entity> _linked;
  engine::SubscriptionSet _unsubscribe;
  bool _watchesOwnEnd = false;
  bool _destroyed = false;
};

template <class TEntity>
class TypedLinkableView : public LinkableView {
 protected:
  virtual void Subscribe(TEntity& /*entity*/, engine::SubscriptionSet& /*unsubscribe*/) {}

 private:
  void Subscribe(ecs::Entity& entity, engine::SubscriptionSet& unsubscribe) final {
    Subscribe(dynamic_cast<TEntity&>(entity), unsubscribe);
  }
};

}  // namespace core
