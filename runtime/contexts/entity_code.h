// For the generated sources of entities: what all components of a kind have in common.
#pragma once

#include <span>

#include "runtime/contexts/component_values.h"
#include "runtime/contexts/listener_component.h"
#include "runtime/ecs/context.h"
#include "runtime/ecs/entity_ref.h"
#include "runtime/ecs/exceptions.h"

namespace ecs {

// A flag holds nothing, so one object serves all entities.
template <class T>
T& SharedFlag() {
  static T flag;
  return flag;
}

void SetFlag(Entity& entity, int index, bool value, IComponent& shared);
bool TryRemoveComponent(Entity& entity, int index);
// Tells that a component changed which was written in place.
void TouchComponent(Entity& entity, int index);

// Arrays are copied, whatever else is shared stays shared.
template <class T>
const T& CopyOf(const T& value) {
  return value;
}
template <class T>
foundation::ArrayRef<T> CopyOf(const foundation::ArrayRef<T>& array) {
  return array.Clone();
}

template <class TEntity>
void CopyComponents(const TEntity& from, TEntity& to) {
  for (int index = 0; index < from.TotalComponents(); ++index) {
    if (!from.HasComponent(index)) continue;
    if (to.HasComponent(index)) {
      const std::string& name = from.Context().Info().componentNames[index];
      throw EntityAlreadyHasComponentException(
          index, engine::Format("Cannot copy component '{0}' to {1}!", name, to),
          "Call CopyTo with `replaceExisting` true to replace it.");
    }
    to.CopyComponentTo(from.FindComponent(index));
  }
}

template <class TEntity>
void CopyComponent(const TEntity& from, TEntity& to, bool replaceExisting, int index) {
  if (!from.HasComponent(index) || (to.HasComponent(index) && !replaceExisting)) return;
  to.CopyComponentTo(from.FindComponent(index));
}

template <class TEntity>
void CopyComponents(const TEntity& from, TEntity& to, bool replaceExisting) {
  for (int index = 0; index < from.TotalComponents(); ++index) {
    CopyComponent(from, to, replaceExisting, index);
  }
}

template <class TEntity>
void CopyComponents(const TEntity& from, TEntity& to, bool replaceExisting,
                    std::span<const int> indices) {
  for (int index : indices) {
    if (index < 0 || index >= from.TotalComponents()) {
      throw std::out_of_range(engine::Format("No component has the index {0}", index));
    }
    CopyComponent(from, to, replaceExisting, index);
  }
}

template <class TEntity, class Callback>
void Unsubscribe(TEntity& entity, int index, int creationIndex, const Callback& callback) {
  if (!entity.IsEnabled() || entity.CreationIndex() != creationIndex) return;
  if (!entity.HasComponent(index)) return;
  auto& listener = static_cast<ListenerComponent<TEntity, Callback>&>(*entity.FindComponent(index));
  listener.RemoveListener(callback);
  if (listener.IsEmpty()) {
    entity.RemoveComponent(index);
  } else {
    entity.ReplaceComponent(index, listener);
  }
}

// The handle may outlive the entity and its context.
template <class TEntity, class Callback>
struct EntitySubscription : engine::SubscriptionState {
  EntitySubscription(TEntity& entity, int index, Callback callback)
      : entity(entity), index(index), callback(std::move(callback)) {}

  void OnDispose() override {
    TEntity* alive = entity.Get();
    if (alive) Unsubscribe(*alive, index, alive->CreationIndex(), callback);
  }

  EntityRef<TEntity> entity;
  int index;
  Callback callback;
};

// The listener is the one on the entity, or a new one.
template <class TEntity, class Callback>
engine::Subscription Subscribe(TEntity& entity, int index,
                               ListenerComponent<TEntity, Callback>& listener,
                               const Callback& callback) {
  listener.AddListener(callback);
  entity.ReplaceComponent(index, listener);
  return engine::Subscription(
      std::make_shared<EntitySubscription<TEntity, Callback>>(entity, index, callback));
}

// The first call, made while subscribing. If it throws, the subscriber is not there to be called
// again.
template <class TEntity, class Callback, class... Values>
void InvokeFirst(engine::Subscription& subscription, const Callback& callback, TEntity& entity,
                 Values... values) {
  try {
    callback(entity, values...);
  } catch (...) {
    subscription.Dispose();
    throw;
  }
}

}  // namespace ecs
