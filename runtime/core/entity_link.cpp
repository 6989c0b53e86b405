#include "runtime/core/entity_link.h"

#include <stdexcept>

#include "engine/log.h"
#include "runtime/ecs/entity.h"

namespace core {

bool EntityLink::Link(ecs::Entity& entity) {
  if (_entity && _entity->Id() == entity.Id() && &_entity->Context() == &entity.Context()) {
    return false;
  }
  if (_entity) {
    throw std::logic_error(engine::Format("EntityLink is already linked to {0}!", *_entity));
  }
  entity.Retain(this);
  _entity = &entity;
  return true;
}

void EntityLink::Unlink() {
  if (!_entity) throw std::logic_error("EntityLink is already unlinked!");
  std::exchange(_entity, nullptr)->Release(this);
}

std::string EntityLink::ToString() const {
  return engine::Format("EntityLink({0})", Owner().Name());
}

void EntityLink::OnDestroyed() {
  if (_applicationIsQuitting || !_entity) return;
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
