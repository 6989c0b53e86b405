/*
 * Holds what the two event nodes do to a component when their moment comes. The base
 * AEventAnimation watches the time, collects the components and calls OnEvent for each of them;
 * the classes here only turn the node's fields into a call.
 */
#include "media/animator/component_event_nodes.h"

namespace media {

class KelmAnimatorEventNodeV2::Animation final : public AEventAnimation {
 public:
  explicit Animation(const KelmAnimatorEventNodeV2& node) : AEventAnimation(node), _node(node) {}

 protected:
  void OnEvent(engine::Transform&, KelmAnimator& animator) override {
    // The node's useRoot is on by default, so this may be the animator on the root itself, and the
    // call may change the clip that is being updated.
    if (_node.methodType == EMethodType::Play) animator.Play(_node.clipName);
    if (_node.methodType == EMethodType::Kill) animator.Kill();
  }

 private:
  const KelmAnimatorEventNodeV2& _node;
};

class AnimatorEvent::Animation final : public AEventAnimation {
 public:
  explicit Animation(const AnimatorEvent& node) : AEventAnimation(node), _node(node) {}

 protected:
  void OnEvent(engine::Transform&, engine::Animator& animator) override {
    // Only the value field that fits the type is read; a trigger needs just the name.
    switch (_node.parameterType) {
      case EParameterType::Trigger:
        return animator.SetTrigger(_node.name);
      case EParameterType::Bool:
        return animator.SetBool(_node.name, _node.boolValue);
      case EParameterType::Float:
        return animator.SetFloat(_node.name, _node.floatValue);
      case EParameterType::Int:
        return animator.SetInteger(_node.name, _node.intValue);
    }
  }

 private:
  const AnimatorEvent& _node;
};

std::shared_ptr<IKelmAnimation> KelmAnimatorEventNodeV2::Create() const {
  return std::make_shared<Animation>(*this);
}
std::shared_ptr<IKelmAnimation> AnimatorEvent::Create() const {
  return std::make_shared<Animation>(*this);
}

}  // namespace media
