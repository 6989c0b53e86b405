#pragma once

#include "runtime/core/uid.h"

namespace core {

// The entity with this uid, or null; also null once it is flagged destroyed.
template <class TContext>
auto* TryGetNotDestroyedEntity(TContext& context, Uid uid) {
  auto* entity = GetEntityWithUid(context, uid);
  return entity && !entity->IsDestroyed() ? entity : nullptr;
}

}  // namespace core
