// Signs that lead the player to something. How they look is up to presentation.
#pragma once

#include "runtime/core/uid.h"

namespace ecs {
class MarkerContext;
class MarkerEntity;
}  // namespace ecs
namespace engine {
class Transform;
}

namespace presentation {

enum class EMarkerType : uint8_t {
  Indicator = 0,  // the next thing to do
  ToolUpgrade,    // where a tool that is too weak gets better
};

}  // namespace presentation

namespace world {

// Of a mission, or of nobody.
ecs::MarkerEntity& CreateIndicator(
    ecs::MarkerContext& markers, engine::Transform& target, core::Uid ownerUid = core::Uid::Empty,
    presentation::EMarkerType type = presentation::EMarkerType::Indicator);
// All that the owner has.
void DestroyMarkers(ecs::MarkerContext& markers, core::Uid ownerUid);
// The one that points there, or null.
ecs::MarkerEntity* GetTargetMarkerWithOwner(ecs::MarkerContext& markers, core::Uid ownerUid,
                                            const engine::Transform& target);

}  // namespace world
