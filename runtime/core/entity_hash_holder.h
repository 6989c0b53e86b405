#pragma once

#include "engine/scene_object.h"
#include "engine/transform.h"
#include "runtime/core/linkable.h"

namespace core {

// Lets a part of an object, such as its collider, answer with the hash of the view it belongs to.
class EntityHashHolder final : public engine::Component, public IEntityHashHolder {
 public:
  // That of the view; set by the template.
  engine::Ref<engine::Transform> EntityTransform;

  uint64_t Hash() const override { return EntityTransform->InstanceId(); }
};

}  // namespace core
