#pragma once

#include "engine/scene_object.h"

namespace ecs {
class Entity;
}

namespace core {

// Ties a scene object to the entity it shows, and retains that entity.
class EntityLink final : public engine::Component {
 public:
  // Null when unlinked.
  ecs::Entity* Entity() const { return _entity; }

  // False when linked to this entity already; throws when linked to another.
  bool Link(ecs::Entity& entity);
  // Throws when unlinked.
  void Unlink();
  std::string ToString() const;

  void OnApplicationQuit() override { _applicationIsQuitting = true; }
  void OnDestroyed() override;

 private:
  ecs::Entity* _entity = nullptr;
  bool _applicationIsQuitting = false;
};

// For objects without a view of their own. The link is added when missing.
EntityLink& Link(engine::SceneObject& object, ecs::Entity& entity);
void Unlink(engine::SceneObject& object);

}  // namespace core
