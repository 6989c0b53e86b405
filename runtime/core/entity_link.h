#pragma once

#include "engine/scene_object.h"

namespace ecs {
class Entity;
}

namespace core {

// Ties a scene object to the entity it shows, and retains that entity.
class EntityLink final : public engine::Component {
 public:
  // Null when unlinked, and when the entity's whole context is gone.
  ecs::Entity* Entity() const { return _context.expired() ? nullptr : _entity; }

  // False when linked to this entity already; throws when linked to another.
  bool Link(ecs::Entity& entity);
  // Throws when unlinked.
  void Unlink();
  std::string ToString() const;

  void OnApplicationQuit() override { _applicationIsQuitting = true; }

 private:
  void WarnIfLinked() const;

  ecs::Entity* _entity = nullptr;
  std::weak_ptr<void> _context;
  bool _watchesOwnEnd = false;
  bool _applicationIsQuitting = false;
};

// For objects without a view of their own. The link is added when missing.
EntityLink& Link(engine::SceneObject& object, ecs::Entity& entity);
void Unlink(engine::SceneObject& object);

}  // namespace core
