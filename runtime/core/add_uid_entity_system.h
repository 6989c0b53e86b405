/*
 * Listens for new entities of one context and gives each the next value of UidGenerator. Entities
 * created before Initialize or after TearDown get no uid from here.
 */
#pragma once

#include "engine/delegate.h"
#include "runtime/contexts/shared_components.h"
#include "runtime/core/uid_generator.h"
#include "runtime/ecs/context.h"
#include "runtime/ecs/systems.h"

namespace core {

// Gives every new entity a uid, before its creator adds anything else.
template <ecs::IUidEntity TEntity>
class AAddUidEntitySystem : public ecs::IInitializeSystem, public ecs::ITearDownSystem {
 public:
  explicit AAddUidEntitySystem(ecs::Context<TEntity>& context) : _context(context) {}

  void Initialize() override { _context.OnEntityCreated().AddListener(Listener()); }
  void TearDown() override { _context.OnEntityCreated().RemoveListener(Listener()); }

 private:
  // Bound anew on each call; TearDown can remove what Initialize added because both bind the same
  // method to the same object.
  auto Listener() { return engine::Bind<&AAddUidEntitySystem::OnEntityCreated>(this); }
  void OnEntityCreated(ecs::ContextBase&, ecs::Entity& entity) {
    static_cast<TEntity&>(entity).AddUid(UidGenerator::Next());
  }

  ecs::Context<TEntity>& _context;
};

}  // namespace core
