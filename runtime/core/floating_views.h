// From an entity to the panels that hang over it.
#pragma once

#include "runtime/contexts/floating_ui_context.h"

namespace core {

// The first one that is a TView, or null. TView may be an interface: so the rules reach panels that
// stand in a higher folder.
template <class TView>
TView* GetViewByOwnerFirstOrDefault(ecs::FloatingUiContext& context, Uid ownerUid) {
  for (const ecs::FloatingUiEntity& entity : GetEntitiesWithOwner(context, ownerUid)) {
    if (!entity.HasView()) continue;
    if (auto* view = dynamic_cast<TView*>(entity.View()->Value.AsObject())) return view;
  }
  return nullptr;
}

}  // namespace core
