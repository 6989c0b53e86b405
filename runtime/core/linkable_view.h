// Views that show one entity, through the EntityLink of their object. When the entity or the object
// is destroyed, or on Unlink, these run in this order:
//
//   the subscriptions collected while linked end
//   OnUnsubscribe   the entity is still whole
//   OnClear         unless the object is being destroyed
//   OnViewDestroyed only if it is, linked or not
#pragma once

#include "engine/log.h"
#include "engine/scene_object.h"
#include "engine/transform.h"
#include "runtime/core/entity_link.h"
#include "runtime/core/linkable.h"
#include "runtime/ecs/entity_ref.h"

namespace core {

// What views of the world and of the canvas share. TView is the component that they are.
template <class TView>
class ALinkableView : public TView, public ILinkable {
 public:
  // Logs an error when the object has no EntityLink.
  void Link(ecs::Entity& entity) override;
  void Unlink() override {
    if (ecs::Entity* entity = _linked.Get()) Leave(*entity, false);
  }
  uint64_t Hash() const override { return this->Transform().InstanceId(); }

  void OnDestroyed() final;

  // Looked up at the first link when empty.
  engine::Ref<EntityLink> entityLink;

 protected:
  virtual void Subscribe(ecs::Entity& entity, engine::SubscriptionSet& unsubscribe) = 0;
  virtual void OnLeave(ecs::Entity& entity, bool isEntityDying) = 0;
  virtual void OnClear() {}
  virtual void OnViewDestroyed() {}

 private:
  void OnDestroyEntity(ecs::Entity& entity) { Leave(entity, true); }
  void Leave(ecs::Entity& entity, bool isEntityDying);

  ecs::EntityRef<ecs::Entity> _linked;
  engine::SubscriptionSet _unsubscribe;
  bool _watchesOwnEnd = false;
  bool _destroyed = false;
};

class LinkableView : public ALinkableView<engine::Component> {
 protected:
  virtual void OnUnsubscribe() {}

 private:
  void OnLeave(ecs::Entity&, bool) final { OnUnsubscribe(); }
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

template <class TView>
void ALinkableView<TView>::Link(ecs::Entity& entity) {
  if (!entityLink) entityLink = this->Owner().template GetComponent<EntityLink>();
  if (!entityLink) {
    engine::LogError("[LinkableView] Cannot get EntityLink component.", this);
    return;
  }
  if (!entityLink->Link(entity)) return;
  if (!std::exchange(_watchesOwnEnd, true)) {
    // Objects that never woke are not told of their end.
    this->Lifetime().Add(engine::Subscription::Of([this] { OnDestroyed(); }));
  }
  _linked = ecs::EntityRef(entity);
  entity.OnBeforeDestroyEntity().AddListener(engine::Bind<&ALinkableView::OnDestroyEntity>(this));
  Subscribe(entity, _unsubscribe);
}

template <class TView>
void ALinkableView<TView>::Leave(ecs::Entity& entity, bool isEntityDying) {
  if (!std::exchange(_linked, {})) return;
  if (entityLink && entityLink->Entity()) entityLink->Unlink();
  entity.OnBeforeDestroyEntity().RemoveListener(
      engine::Bind<&ALinkableView::OnDestroyEntity>(this));
  _unsubscribe.Clear();
  OnLeave(entity, isEntityDying);
  if (!_destroyed) OnClear();
}

template <class TView>
void ALinkableView<TView>::OnDestroyed() {
  if (std::exchange(_destroyed, true)) return;
  Unlink();
  OnViewDestroyed();
  TView::OnDestroyed();
}

extern template class ALinkableView<engine::Component>;

}  // namespace core
