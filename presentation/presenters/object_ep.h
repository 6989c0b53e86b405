// The bases of all presenters of Game entities. Binding gives the entity its Linkable and
// Transform; then the object stands where the entity is, or the entity where the object is if it
// has no place yet.
#pragma once

#include "presentation/presenters/model_view.h"
#include "presentation/presenters/poolable.h"
#include "runtime/core/entity_present.h"

namespace presentation {

class AObjectEp : public core::EntityPresent {
 protected:
  // Overrides call these.
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnUnsubscribe() override;

  virtual void OnPosition(ecs::GameEntity& entity, const engine::Vector3& value);
  virtual void OnRotation(ecs::GameEntity& entity, const engine::Quaternion& value);
};

// Carries the entity's ModelView.
class AModelGameEp : public AObjectEp {
 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;

  virtual void OnModelView(ecs::GameEntity& entity, const engine::Ref<AModelView>& value);
  virtual void OnModelViewRemoved(ecs::GameEntity& /*entity*/) {}
};

// Unbound on its way back to the pool, and also when its entity lets it go. Its object outlives its
// entity as long as it has a pool.
class APoolableGameEp : public Poolable<AObjectEp> {
 public:
  void Reset() override {
    Unlink();
    OnReset();
  }

 protected:
  void OnClear() override {
    if (HasPool()) autoDestroy = false;
    AObjectEp::OnClear();
  }
};

}  // namespace presentation
