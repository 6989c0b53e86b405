// Fades canvas groups and graphics.
#pragma once

#include <string>
#include <vector>

#include "engine/curve.h"
#include "engine/enum_names.h"
#include "media/animator/animation_node.h"

namespace media {

enum class EAlphaChangeType : uint8_t { Curve, Value };
ENUM_NAMES(EAlphaChangeType, Curve, Value)

class UiAlphaCurveNode final : public KANode {
 public:
  // "changeType" in assets, where "type" names the node.
  EAlphaChangeType type = EAlphaChangeType::Curve;
  bool reversed = false;  // of the values, not of the curve
  engine::Vector2 fromToValue{0, 1};
  engine::Curve curve = engine::Curve::Constant(1);
  std::vector<std::string> canvasGroupPaths;  // none: the animator's own
  std::vector<std::string> graphicPaths;      // the same

  std::shared_ptr<IKelmAnimation> Create() const override;
  // Throws std::out_of_range for an unknown type.
  float GetValue(float time) const;

  template <class V>
  void Fields(V& v) {
    v("changeType", type);
    v("reversed", reversed);
    v("fromToValue", fromToValue);
    v("curve", curve);
    v("canvasGroupPaths", canvasGroupPaths);
    v("graphicPaths", graphicPaths);
  }
};

}  // namespace media
