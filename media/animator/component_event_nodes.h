// Nodes that steer all animators below this one, at a moment of the clip.
#pragma once

#include "engine/animator.h"
#include "media/animator/component_nodes.h"
#include "media/animator/event_nodes.h"
#include "media/animator/kelm_animator.h"

namespace media {

// Plays a clip on the KelmAnimators it finds, or kills what they play, once the clip's time
// reaches normalizedSpawnTime.
class KelmAnimatorEventNodeV2 final : public AComponentsExecuteEventNode<KelmAnimator> {
 public:
  EMethodType methodType = EMethodType::Play;
  // Read only when methodType is Play.
  std::string clipName;

  std::shared_ptr<IKelmAnimation> Create() const override;

  template <class V>
  void Fields(V& v) {
    // The base adds the fields that choose the components and the moment, so leaving out this call
    // would drop them from the asset.
    AComponentsExecuteEventNode::Fields(v);
    v("methodType", methodType);
    v("clipName", clipName);
  }

 private:
  // Nested because AEventAnimation is a protected member of the base, which a class outside the
  // node could not name.
  class Animation;
};

enum class EParameterType : uint8_t { Trigger, Bool, Float, Int };
ENUM_NAMES(EParameterType, Trigger, Bool, Float, Int)

// Sets a parameter of the engine's animators.
class AnimatorEvent final : public AComponentsExecuteEventNode<engine::Animator> {
 public:
  // Decides which one of the three values below is used, if any.
  EParameterType parameterType = EParameterType::Trigger;
  std::string name;
  bool boolValue = false;
  float floatValue = 0;
  int32_t intValue = 0;

  std::shared_ptr<IKelmAnimation> Create() const override;

  template <class V>
  void Fields(V& v) {
    AComponentsExecuteEventNode::Fields(v);
    v("parameterType", parameterType);
    v("name", name);
    v("boolValue", boolValue);
    v("floatValue", floatValue);
    v("intValue", intValue);
  }

 private:
  class Animation;
};

}  // namespace media
