/*
 * Creates marker entities that tie a target transform to an owner's uid, and finds or retires them
 * later through that same uid. The owner is the only key for the lookups.
 */
#include "world/markers.h"

#include "engine/transform.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/core/uid_generator.h"

namespace world {

ecs::MarkerEntity& CreateIndicator(ecs::MarkerContext& markers, engine::Transform& target,
                                   core::Uid ownerUid, presentation::EMarkerType type) {
  ecs::MarkerEntity& marker = markers.CreateEntity();
  marker.AddUid(core::UidGenerator::Next());
  marker.AddType(type);
  marker.AddOwner(ownerUid);
  marker.AddTargetTransform(target);
  marker.IsVisible(true);
  return marker;
}

void DestroyMarkers(ecs::MarkerContext& markers, core::Uid ownerUid) {
  for (ecs::MarkerEntity& marker : GetEntitiesWithOwner(markers, ownerUid)) {
    // Sets just the flag; this loop doesn't remove the entity itself.
    marker.IsDestroyed(true);
  }
}

ecs::MarkerEntity* GetTargetMarkerWithOwner(ecs::MarkerContext& markers, core::Uid ownerUid,
                                            const engine::Transform& target) {
  for (ecs::MarkerEntity& marker : GetEntitiesWithOwner(markers, ownerUid)) {
    // Compares addresses, so another transform at the same spot doesn't match.
    if (marker.HasTargetTransform() && marker.TargetTransform()->Value.Get() == &target) {
      return &marker;
    }
  }
  return nullptr;
}

}  // namespace world
