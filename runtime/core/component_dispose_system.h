/*
 * Works in two stages: the context's creation event leads to a listener on each new entity, and
 * that listener disposes a component when the entity reports its removal.
 */
#pragma once

#include "runtime/ecs/context.h"
#include "runtime/ecs/systems.h"

namespace core {

// Disposes components that leave entities created from now on.
template <class TEntity>
class ComponentDisposeSystem final : public ecs::IInitializeSystem {
 public:
  explicit ComponentDisposeSystem(ecs::Context<TEntity>& context) : _context(context) {}
  void Initialize() override {
    _context.OnEntityCreated().AddListener(engine::Bind<&ComponentDisposeSystem::OnCreated>(this));
  }

 private:
  void OnCreated(ecs::ContextBase&, ecs::Entity& entity) {
    // Removal is an event of the single entity, so each one needs its own listener.
    entity.OnComponentRemoved().AddListener(engine::Bind<&ComponentDisposeSystem::OnRemoved>(this));
  }
  void OnRemoved(ecs::Entity&, int, ecs::IComponent& component) { component.Dispose(); }

  ecs::Context<TEntity>& _context;
};

}  // namespace core
