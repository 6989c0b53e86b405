/*
 * Keeps a scene object in step with one entity: Init binds and activates it, OnUpdate copies the
 * entity's text to its name, and the entity's release puts it back into the pool for another Init.
 */
#include "runtime/core/entity_behaviour.h"

#include "runtime/ecs/entity.h"

namespace core {

void EntityBehaviour::Init(ecs::ContextBase& context, ecs::Entity& entity, Pool& pool) {
  _context = &context;
  _entity = &entity;
  _entityBehaviourPool = &pool;
  entity.OnEntityReleased().AddListener(engine::Bind<&EntityBehaviour::OnEntityReleased>(this));
  Owner().SetActive(true);
  OnUpdate();
}

void EntityBehaviour::OnUpdate() {
  if (!_entity) return;
  std::string name = _entity->ToString();
  if (name == _cachedName) return;
  Owner().Name(name);
  _cachedName = std::move(name);
}

void EntityBehaviour::OnEntityReleased(ecs::Entity& entity) {
  entity.OnEntityReleased().RemoveListener(engine::Bind<&EntityBehaviour::OnEntityReleased>(this));
  _entity = nullptr;
  Owner().SetActive(false);
  // Cleared along with the object's name; otherwise a next entity with the same text would look
  // unchanged and leave the object nameless.
  _cachedName.clear();
  Owner().Name("");
  _entityBehaviourPool->push_back(this);
}

void EntityBehaviour::OnDestroyed() {
  if (!_entity) return;
  _entity->OnEntityReleased().RemoveListener(
      engine::Bind<&EntityBehaviour::OnEntityReleased>(this));
}

}  // namespace core
