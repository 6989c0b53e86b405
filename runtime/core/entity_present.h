// A presenter: the component at the root of a scene object that stands for one Game entity. Binding
// gives the entity the components that the template configured, and starts the views that watch
// them.
#pragma once

#include <memory>
#include <vector>

#include "runtime/contexts/game_entity.h"
#include "runtime/core/component_view.h"
#include "runtime/core/linkable_view.h"

namespace ecs {
class GameContext;
}

namespace media {
class AudioData;
}

namespace core {

// Part of a presenter, as a field of it: ViewBehavior<DamageViewBehavior> damageVb{*this}. Disposed
// with its object when it is disposable.
class IViewBehavior {
 public:
  virtual ~IViewBehavior() = default;
  // Once, at the presenter's first binding.
  virtual void Initialize(engine::SceneObject& object) = 0;
};

template <class T>
class ViewBehavior final : public T {
 public:
  explicit ViewBehavior(EntityPresent& present);
  ViewBehavior(const ViewBehavior&) = delete;
};

class EntityPresent : public TypedLinkableView<ecs::GameEntity> {
 public:
  // Presenters of parts of this object. Each is bound to an entity of its own, owned by this one's.
  std::vector<engine::Ref<EntityPresent>> ownedPresents;
  // The object is destroyed when its entity is; otherwise it can be bound again.
  bool autoDestroy = true;

  // Null when unbound.
  ecs::GameEntity* Entity() const { return _entity; }
  // Not while still binding.
  bool IsConfigured() const { return _isConfigured; }

  // The first registered one that is a T, or null.
  template <class T>
  T* GetBehavior() const {
    for (IViewBehavior* behavior : _viewBehaviors) {
      if (auto* found = dynamic_cast<T*>(behavior)) return found;
    }
    return nullptr;
  }
  // Direct children only.
  template <class TPresent>
  std::vector<TPresent*> FindPresents() const {
    std::vector<TPresent*> found;
    for (const auto& owned : ownedPresents) {
      if (auto* present = dynamic_cast<TPresent*>(owned.Get())) found.push_back(present);
    }
    return found;
  }

  // Of the entity if there is one.
  void SetPosition(engine::Vector3 position);
  void DestroyAfterDelay(float delay);
  // As a sound of the user interface: equally loud wherever the object stands.
  void PlaySfx(const std::shared_ptr<media::AudioData>& data) const;

 protected:
  // Before and after the entity got the configured components.
  virtual void OnBeforeSubscribe(ecs::GameEntity&, engine::SubscriptionSet& /*unsubscribe*/) {}
  virtual void OnSubscribe(ecs::GameEntity&, engine::SubscriptionSet& /*unsubscribe*/) {}

  // Overrides call these.
  void OnUnsubscribe() override;
  void OnClear() override;
  void OnViewDestroyed() override;

 private:
  friend ICpInit;
  template <class T>
  friend class ViewBehavior;

  void Subscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) final;
  void AwakePresent();

  // In the order of the fields, a base's first. Disabled initializers are dropped for good at the
  // first binding.
  std::vector<ICpInit*> _componentInitializers;
  std::vector<IViewBehavior*> _viewBehaviors;
  ecs::GameEntity* _entity = nullptr;
  bool _isConfigured = false;
  bool _isAwakened = false;
};

template <class T>
ViewBehavior<T>::ViewBehavior(EntityPresent& present) {
  present._viewBehaviors.push_back(this);
}

// Binds the presenter and, depth first, those it owns. The entity needs its uid already.
void Initialize(EntityPresent& present, ecs::GameEntity& entity, ecs::GameContext& context);
// To a new entity.
ecs::GameEntity& Initialize(EntityPresent& present, ecs::GameContext& context);
void InitializeOwned(EntityPresent& present, ecs::GameEntity& ownerEntity,
                     ecs::GameContext& context);

}  // namespace core
