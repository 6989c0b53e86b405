/*
 * Ties names to the concrete node classes, so that a list of IKelmAnimationNode read from JSON can
 * hold different kinds. It includes the header of each kind it registers.
 */
#include "media/animator/animation_node.h"

#include "engine/json.h"
#include "media/animator/color_nodes.h"
#include "media/animator/component_event_nodes.h"
#include "media/animator/event_nodes.h"
#include "media/animator/group_node.h"
#include "media/animator/material_nodes.h"
#include "media/animator/transform_nodes.h"
#include "media/animator/ui_alpha_curve_node.h"

namespace media {

// The strings belong to the asset format: a class may be renamed freely, but a changed string no
// longer fits assets that hold the old one. A new node class needs its own entry.
void RegisterTypes(engine::JsonTypes<IKelmAnimationNode>& types) {
  types.Add<PositionCurveXYZNode>("PositionCurveXYZNode");
  types.Add<RotationXYZNode>("RotationXYZNode");
  types.Add<ScaleXYZNode>("ScaleXYZNode");
  types.Add<UiAlphaCurveNode>("UiAlphaCurveNode");
  types.Add<GroupNode>("GroupNode");
  types.Add<GameObjectSetActiveNode>("GameObjectSetActiveNode");
  types.Add<KelmAnimatorEventNode>("KelmAnimatorEventNode");
  types.Add<CreateVfxEffectNode>("CreateVfxEffectNode");
  types.Add<KelmAnimatorEventNodeV2>("KelmAnimatorEventNodeV2");
  types.Add<AnimatorEvent>("AnimatorEvent");
  types.Add<MaterialPropertyChangeNode>("MaterialPropertyChangeNode");
  types.Add<SpriteColor>("SpriteColor");
}

}  // namespace media
