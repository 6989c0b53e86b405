/*
 * Sets one alpha on canvas groups and graphics as time goes on. Initialize looks up both lists of
 * targets by the node's paths, and each update asks the node for a value and hands it to every
 * target that still exists. The animation refers to its node instead of copying it, so the node
 * has to live longer.
 */
#include "media/animator/ui_alpha_curve_node.h"

#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "foundation/ui_extensions.h"
#include "media/animator/kelm_animator_utils.h"

namespace media {
namespace {

class AlphaAnimation final : public IKelmAnimation {
 public:
  explicit AlphaAnimation(const UiAlphaCurveNode& node) : _node(node) {}

  void Initialize(engine::Transform& root) override {
    using KelmAnimatorUtils::FindComponents;
    _canvasGroups = FindComponents<engine::CanvasGroup>(root, _node.canvasGroupPaths);
    _graphics = FindComponents<engine::Graphic>(root, _node.graphicPaths);
  }
  void OnUpdate(float time, engine::Transform&) override {
    // Computed before the loops, so an unknown type throws before any target has changed.
    const float alpha = _node.GetValue(time);
    for (const auto& group : _canvasGroups) {
      if (group) group->Alpha(alpha);
    }
    for (const auto& graphic : _graphics) {
      if (graphic) foundation::SetAlpha(*graphic, alpha);
    }
  }

 private:
  const UiAlphaCurveNode& _node;
  std::vector<engine::Ref<engine::CanvasGroup>> _canvasGroups;
  std::vector<engine::Ref<engine::Graphic>> _graphics;
};

}  // namespace

float UiAlphaCurveNode::GetValue(float time) const {
  switch (type) {
    case EAlphaChangeType::Curve:
      return curve.Evaluate(time);
    case EAlphaChangeType::Value:
      // Reversing swaps the ends: with 0.2 and 0.8, a time of 0.25 gives 0.35, or 0.65 when
      // reversed.
      return reversed ? engine::Lerp(fromToValue.y, fromToValue.x, time)
                      : engine::Lerp(fromToValue.x, fromToValue.y, time);
  }
  throw std::out_of_range(engine::Format("No such alpha change type: {0}", type));
}

std::shared_ptr<IKelmAnimation> UiAlphaCurveNode::Create() const {
  return std::make_shared<AlphaAnimation>(*this);
}

}  // namespace media
