#pragma once

#include <string>
#include <vector>

#include "engine/scene_object.h"

namespace ecs {
class ContextBase;
class Entity;
}  // namespace ecs

namespace core {

// For inspection: a scene object that is named as its entity. Once the entity is released, the
// object sleeps in the pool it was given.
class EntityBehaviour final : public engine::Component {
 public:
  using Pool = std::vector<engine::Ref<EntityBehaviour>>;

  void Init(ecs::ContextBase& context, ecs::Entity& entity, Pool& pool);
  ecs::ContextBase* Context() const { return _context; }
  ecs::Entity* Entity() const { return _entity; }

  void OnUpdate() override;
  void OnDestroyed() override;

 private:
  void OnEntityReleased(ecs::Entity& entity);

  std::string _cachedName;
  ecs::ContextBase* _context = nullptr;
  ecs::Entity* _entity = nullptr;
  Pool* _entityBehaviourPool = nullptr;
};

}  // namespace core
