#pragma once

#include "runtime/core/linkable_view.h"

namespace core {

// A view of the canvas; TView is the window framework's UiView. OnUnsubscribe runs only when it
// leaves an entity that lives on.
template <class TView, class TEntity>
class LinkableUiView : public ALinkableView<TView> {
 protected:
  virtual void Subscribe(TEntity& entity, engine::SubscriptionSet& unsubscribe) = 0;
  virtual void OnUnsubscribe(TEntity&) {}

 private:
  void Subscribe(ecs::Entity& entity, engine::SubscriptionSet& unsubscribe) final {
    Subscribe(dynamic_cast<TEntity&>(entity), unsubscribe);
  }
  void OnLeave(ecs::Entity& entity, bool isEntityDying) final {
    if (!isEntityDying) OnUnsubscribe(static_cast<TEntity&>(entity));
  }
};

}  // namespace core
