// For the generated sources of contexts: matchers, indices, and the systems that tell of events and
// clean up.
#pragma once

#include <typeinfo>

#include "runtime/ecs/context.h"
#include "runtime/ecs/entity_index.h"
#include "runtime/ecs/reactive_system.h"
#include "runtime/ecs/systems.h"

namespace ecs {

[[noreturn]] void ThrowUniqueIsSet(const ContextBase& context, const std::string& name,
                                   const std::type_info& type);

// Makes one matcher per name. The position in the list serves as the component index, so the names
// must be in index order.
template <class TEntity>
std::vector<Matcher<TEntity>> ComponentMatchers(const std::vector<std::string>& names) {
  std::vector<Matcher<TEntity>> matchers;
  for (size_t index = 0; index < names.size(); ++index) {
    matchers.push_back(Matcher<TEntity>::Component(static_cast<int>(index), names));
  }
  return matchers;
}

// Reads the key field from the given component, or from the entity's own at Index when none is
// given; the entity must then have it.
template <class TEntity, auto Field, int Index>
auto KeyOf(const TEntity& entity, const IComponent* component) {
  // Called only for its return type, which recovers the component class from the member pointer.
  // The cast below checks nothing, so Index must belong to that same class.
  const auto owner = []<class TComponent, class TKey>(TKey TComponent::*) -> const TComponent* {
    return nullptr;
  }(Field);
  if (!component) component = entity.FindComponent(Index);
  return static_cast<decltype(owner)>(component)->*Field;
}

// Who is told: all listeners of the context, or those on the changed entity.
enum class EventTarget : uint8_t { Any = 0, Self = 1 };
enum class ExecutionType : uint8_t { Update = 0, LateUpdate = 1 };

// One row of the event table: component and listener are component indices, and invoke passes the
// changed entity to the listener.
template <class TEntity>
struct ComponentEvent {
  int component;
  EventType type;
  int listener;
  EventTarget target;
  ExecutionType phase;
  void (*invoke)(TEntity& listener, TEntity& entity);
};

template <class TEntity, template <class> class Base>
class EventSystem final : public Base<TEntity> {
 public:
  // For Self the listeners group stays null, as Execute then takes the branch that tells the
  // entity itself.
  EventSystem(Context<TEntity>& context, const ComponentEvent<TEntity>& event)
      : Base<TEntity>(context, event.component, event.type), _event(event) {
    if (event.target == EventTarget::Self) return;
    const auto& names = context.Info().componentNames;
    _listeners = &context.GetGroup(Matcher<TEntity>::Component(event.listener, names));
  }

 private:
  bool Filter(TEntity& entity) override {
    // Goes by the state at the time of the call: an entity whose component was removed and added
    // again before this runs isn't reported as removed.
    return entity.HasComponent(_event.component) == (_event.type == EventType::Added) &&
           (_event.target == EventTarget::Any || entity.HasComponent(_event.listener));
  }

  void Execute(const Entities<TEntity>& entities) override {
    for (TEntity& entity : entities) {
      if (_event.target == EventTarget::Self) {
        Tell(entity, entity);
        continue;
      }
      // With 2 changed entities and 3 listeners this makes up to 6 calls, entity by entity.
      for (TEntity& listener : _listeners->GetEntities()) Tell(listener, entity);
    }
  }

  // An earlier listener may have changed or destroyed either of them.
  void Tell(TEntity& listener, TEntity& entity) {
    if (!entity.IsEnabled() || !Filter(entity) || !listener.HasComponent(_event.listener)) return;
    _event.invoke(listener, entity);
  }

  ComponentEvent<TEntity> _event;
  Group<TEntity>* _listeners = nullptr;
};

// Adds one system per event in the order of the list. The phase chooses the base class, because
// EventSystem itself is the same for both.
template <class TEntity>
void AddEventSystems(Systems& systems, Context<TEntity>& context,
                     std::initializer_list<ComponentEvent<TEntity>> events) {
  for (const ComponentEvent<TEntity>& event : events) {
    if (event.phase == ExecutionType::Update) {
      systems.Add(std::make_unique<EventSystem<TEntity, ReactiveSystem>>(context, event));
    } else {
      systems.Add(std::make_unique<EventSystem<TEntity, LateReactiveSystem>>(context, event));
    }
  }
}

// Entities flagged while this runs wait for the next frame.
template <class TEntity>
class DestroyEntitiesSystem final : public ICleanupSystem {
 public:
  DestroyEntitiesSystem(Context<TEntity>& context, const Matcher<TEntity>& flagged, int flag)
      : _group(context.GetGroup(flagged)), _flag(flag) {}

  void Cleanup() override {
    for (TEntity& entity : _group.GetEntities()) {
      // Tested again because destroying an earlier entity of this loop may have destroyed this one
      // too or taken its flag.
      if (entity.IsEnabled() && entity.HasComponent(_flag)) entity.Destroy();
    }
  }

 private:
  Group<TEntity>& _group;
  int _flag;
};

// Takes the flag off at cleanup and leaves the entity alive, so the flag lasts no longer than
// until then.
template <class TEntity>
class RemoveFlagSystem final : public ICleanupSystem {
 public:
  // The matcher selects the entities and the index is what gets removed, so both must stand for
  // the same component.
  RemoveFlagSystem(Context<TEntity>& context, const Matcher<TEntity>& flagged, int flag)
      : _group(context.GetGroup(flagged)), _flag(flag) {}

  void Cleanup() override {
    for (TEntity& entity : _group.GetEntities()) {
      // Removing the flag from one entity may already have led to its removal from another.
      if (entity.HasComponent(_flag)) entity.RemoveComponent(_flag);
    }
  }

 private:
  Group<TEntity>& _group;
  int _flag;
};

}  // namespace ecs
