#pragma once

#include <functional>

#include "engine/events.h"

namespace ecs {
class Entity;
}

namespace core {

// Tells that the entity was destroyed. The handle may outlive the entity.
engine::Subscription OnDestroyEntityAsObservable(ecs::Entity& entity,
                                                 std::function<void(ecs::Entity&)> callback);

}  // namespace core
