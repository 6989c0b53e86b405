#pragma once

#include "engine/transform.h"
#include "runtime/core/entity_link.h"
#include "runtime/core/linkable.h"
#include "runtime/ecs/entity_ref.h"

namespace core {

// As a LinkableView, for views of the canvas; TView is the window framework's UiView. It hears of
// the entity's end when that has no components any more, so OnUnsubscribe runs only when the view
// leaves a living entity. The template sets the link.
template <class TView, class TEntity>
class LinkableUiView : public TView, public ILinkable {
 public:
  void Link(ecs::Entity& entity) override {
    auto& typed = dynamic_cast<TEntity&>(entity);
    if (!entityLink->Link(entity)) return;
    if (!std::exchange(_watchesOwnEnd, true)) {
      this->Lifetime().Add(engine::Subscription::Of([this] { OnDestroyed(); }));
    }
    _linked = ecs::EntityRef(typed);
    _isLinked = true;
    entity.OnDestroyEntity().AddListener(engine::Bind<&LinkableUiView::OnDestroyEntity>(this));
    Subscribe(typed, _unsubscribe);
  }
  void Unlink() override {
    if (TEntity* entity = _linked.Get()) OnDestroyEntity(*entity);
  }
  uint64_t Hash() const override { return this->Transform().InstanceId(); }

  void OnDestroyed() final {
    if (std::exchange(_destroyed, true)) return;
    Unlink();
    OnViewDestroyed();
    TView::OnDestroyed();
  }

  engine::Ref<EntityLink> entityLink;

 protected:
  virtual void Subscribe(TEntity& entity, engine::SubscriptionSet& unsubscribe) = 0;
  virtual void OnUnsubscribe(TEntity&) {}
  virtual void OnClear() {}
  virtual void OnViewDestroyed() {}

 private:
  void OnDestroyEntity(ecs::Entity& entity) {
    if (!std::exchange(_isLinked, false)) return;
    // Before the link lets go of it: then the object may serve another entity.
    const bool isEnabled = entity.IsEnabled();
    if (isEnabled) {
      entity.OnDestroyEntity().RemoveListener(engine::Bind<&LinkableUiView::OnDestroyEntity>(this));
    }
    if (entityLink && entityLink->Entity()) entityLink->Unlink();
    _unsubscribe.Clear();
    if (isEnabled) OnUnsubscribe(static_cast<TEntity&>(entity));
    if (!_destroyed) OnClear();
  }

  ecs::EntityRef<TEntity> _linked;
  bool _isLinked = false;
  engine::SubscriptionSet _unsubscribe;
  bool _watchesOwnEnd = false;
  bool _destroyed = false;
};

}  // namespace core
