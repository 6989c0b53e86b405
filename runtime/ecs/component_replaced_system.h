#pragma once

#include <utility>

#include "foundation/ordered_map.h"
#include "runtime/ecs/context.h"
#include "runtime/ecs/systems.h"

namespace ecs {

// Is told once per update of each entity whose component changed, with a value of the component
// before and after its last change. Without the component the value is Default.
template <class TEntity, class TComponent, class TValue>
class ComponentReplacedReactiveSystem : public IReactiveSystem,
                                        public IUpdateSystem,
                                        private IWatcher {
 public:
  ComponentReplacedReactiveSystem(Context<TEntity>& context, int componentIndex)
      : _context(context), _componentIndex(componentIndex) {
    Activate();
  }
  ~ComponentReplacedReactiveSystem() override { Deactivate(); }

  void Activate() final {
    if (!std::exchange(_isActive, true)) _context.AddWatcher(*this, _componentIndex);
  }
  void Deactivate() final {
    if (std::exchange(_isActive, false)) _context.RemoveWatcher(*this);
    _changes.Clear();
  }

  void Update() override {
    std::swap(_changes, _told);
    _changes.Clear();
    for (const auto& [entity, change] : _told) {
      // One of the calls may have destroyed it and made another of it.
      if (!entity->IsEnabled() || entity->CreationIndex() != change.creationIndex) continue;
      OnReplaced(*entity, change.last, change.next);
    }
  }

 protected:
  virtual TValue Default() const { return TValue{}; }
  virtual TValue GetValue(const TComponent& component) const = 0;
  virtual void OnReplaced(TEntity& entity, const TValue& last, const TValue& next) = 0;

 private:
  struct Change {
    int creationIndex;
    TValue last;
    TValue next;
  };

  TValue ValueOf(const IComponent* component) const {
    return component ? GetValue(static_cast<const TComponent&>(*component)) : Default();
  }
  void OnComponentChanged(Entity& entity, IComponent* previous, IComponent* next) override {
    if (!entity.IsEnabled()) return;
    _changes.Set(static_cast<TEntity*>(&entity),
                 {entity.CreationIndex(), ValueOf(previous), ValueOf(next)});
  }
  void OnDestroyed(Entity& entity) override { _changes.Remove(static_cast<TEntity*>(&entity)); }

  Context<TEntity>& _context;
  int _componentIndex;
  bool _isActive = false;
  foundation::OrderedMap<TEntity*, Change> _changes;
  foundation::OrderedMap<TEntity*, Change> _told;
};

}  // namespace ecs
