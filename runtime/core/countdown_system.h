// Counts components with Seconds down to zero, then removes them.
#pragma once

#include "runtime/core/time_provider.h"
#include "runtime/ecs/context.h"
#include "runtime/ecs/systems.h"

namespace core {

template <class TEntity, class TComponent>
class ACountdownSystem : public ecs::IUpdateSystem {
 public:
  // The index is that of TComponent: GameComponentsLookup::Countdown.
  ACountdownSystem(ecs::Context<TEntity>& context, ITimeProvider& timeProvider, int componentIndex)
      : _group(context.GetGroup(ecs::Matcher<TEntity>::AllOf({componentIndex}))),
        _timeProvider(timeProvider),
        _componentIndex(componentIndex) {}

  void Update() override {
    const float deltaTime = _timeProvider.DeltaTime();
    for (TEntity& entity : _group.GetEntities()) {
      // What elapsed earlier in this loop may have taken it away.
      if (!entity.IsEnabled() || !entity.HasComponent(_componentIndex) || !Filter(entity)) continue;
      // By value: once removed, the component may serve another entity.
      const TComponent component =
          static_cast<const TComponent&>(entity.GetComponent(_componentIndex));
      const float remaining = component.Seconds - deltaTime * GetCountdownSpeedMul(entity);
      if (remaining > 0) {
        auto& next = entity.template CreateComponent<TComponent>(_componentIndex);
        next = component;
        next.Seconds = remaining;
        entity.ReplaceComponent(_componentIndex, next);
        continue;
      }
      if (CleanupComponent()) entity.RemoveComponent(_componentIndex);
      OnCountdownElapsed(component, entity);
    }
  }

 protected:
  // False leaves the elapsed component, which elapses again in the next frame.
  virtual bool CleanupComponent() const { return true; }
  // False stops the time of this entity.
  virtual bool Filter(TEntity&) { return true; }
  virtual float GetCountdownSpeedMul(TEntity&) { return 1; }
  virtual void OnCountdownElapsed(const TComponent& /*removedComponent*/, TEntity&) {}

 private:
  ecs::Group<TEntity>& _group;
  ITimeProvider& _timeProvider;
  int _componentIndex;
};

// Flags the entity Destroyed when its time is over; TComponent is DestroyAfterSecondsComponent.
template <class TEntity, class TComponent>
class ADestroyAfterSecondsSystem : public ACountdownSystem<TEntity, TComponent> {
 public:
  using ACountdownSystem<TEntity, TComponent>::ACountdownSystem;

 protected:
  void OnCountdownElapsed(const TComponent&, TEntity& entity) override { entity.IsDestroyed(true); }
};

}  // namespace core
