/*
 * Links a scene object to one entity at a time and retains that entity, with the link as its
 * holder, until Unlink. The context's life is watched through a weak pointer, so a link that
 * outlasts the context reads as unlinked. A link still held when the object ends is logged, except
 * while the application quits.
 */
#include "runtime/core/entity_link.h"

#include <stdexcept>

#include "engine/log.h"
#include "runtime/ecs/context.h"

namespace core {

bool EntityLink::Link(ecs::Entity& entity) {
  if (const ecs::Entity* linked = Entity()) {
    // The id alone is not enough: the same number in another context means another entity, and
    // that throws.
    if (linked->Id() == entity.Id() && &linked->Context() == &entity.Context()) return false;
    throw std::logic_error(engine::Format("EntityLink is already linked to {0}!", *linked));
  }
  entity.Retain(this);
  _entity = &entity;
  _context = entity.Context().Life();
  // Link can run many times on one component, but the exchange yields false only the first time,
  // so one warning is registered.
  if (!std::exchange(_watchesOwnEnd, true)) {
    // When all components have ended: those after this one still unlink it.
    Owner().Lifetime().Add(engine::Subscription::Of([self = engine::Ref(this)] {
      if (self) self->WarnIfLinked();
    }));
  }
  return true;
}

void EntityLink::Unlink() {
  ecs::Entity* entity = Entity();
  if (!entity) throw std::logic_error("EntityLink is already unlinked!");
  // Cleared before the release, so whatever the release sets off already finds this link unlinked.
  _entity = nullptr;
  entity->Release(this);
}

std::string EntityLink::ToString() const {
  return engine::Format("EntityLink({0})", Owner().Name());
}

void EntityLink::WarnIfLinked() const {
  const ecs::Entity* linked = Entity();
  if (_applicationIsQuitting || !linked) return;
  engine::LogWarning(
      engine::Format("EntityLink got destroyed but is still linked to {0}!\n"
                     "Unlink it before it is destroyed.",
                     *_entity));
}

EntityLink& Link(engine::SceneObject& object, ecs::Entity& entity) {
  auto* link = object.GetComponent<EntityLink>();
  if (!link) link = &object.AddComponent<EntityLink>();
  link->Link(entity);
  return *link;
}

void Unlink(engine::SceneObject& object) {
  if (auto* link = object.GetComponent<EntityLink>()) link->Unlink();
}

}  // namespace core
