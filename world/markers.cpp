#include "world/markers.h"

#include "engine/transform.h"
#include "runtime/contexts/marker_context.h"
#include "runtime/core/uid_generator.h"

namespace world {

ecs::MarkerEntity& CreateIndicator(ecs::MarkerContext& markers, engine::Transform& target,
                                   core::Uid ownerUid) {
  ecs::MarkerEntity& marker = markers.CreateEntity();
  marker.AddUid(core::UidGenerator::Next());
  marker.AddType(presentation::EMarkerType::Indicator);
  marker.AddOwner(ownerUid);
  marker.AddTargetTransform(target);
  marker.IsVisible(true);
  return marker;
}

}  // namespace world
