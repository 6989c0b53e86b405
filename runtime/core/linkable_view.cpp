#include "runtime/core/linkable_view.h"

#include "engine/log.h"
#include "engine/transform.h"

namespace core {

void LinkableView::Link(ecs::Entity& entity) {
  if (!entityLink) entityLink = Owner().GetComponent<EntityLink>();
  if (!entityLink) {
    engine::LogError("[LinkableView] Cannot get EntityLink component.", this);
    return;
  }
  if (!entityLink->Link(entity)) return;
  if (!std::exchange(_watchesOwnEnd, true)) {
    // Objects that never woke are not told of their end.
    Lifetime().Add(engine::Subscription::Of([this] { OnDestroyed(); }));
  }
  _linked = ecs::EntityRef(entity);
  entity.OnBeforeDestroyEntity().AddListener(engine::Bind<&LinkableView::OnDestroyEntity>(this));
  Subscribe(entity, _unsubscribe);
}

void LinkableView::Unlink() {
  if (ecs::Entity* entity = _linked.Get()) OnDestroyEntity(*entity);
}

uint64_t LinkableView::Hash() const {
  return Transform().InstanceId();
}

void LinkableView::OnDestroyEntity(ecs::Entity& entity) {
  if (!std::exchange(_linked, {})) return;
  if (entityLink && entityLink->Entity()) entityLink->Unlink();
  entity.OnBeforeDestroyEntity().RemoveListener(engine::Bind<&LinkableView::OnDestroyEntity>(this));
  _unsubscribe.Clear();
  OnUnsubscribe();
  if (!_destroyed) OnClear();
}

void LinkableView::OnDestroyed() {
  if (std::exchange(_destroyed, true)) return;
  Unlink();
  OnViewDestroyed();
}

}  // namespace core
