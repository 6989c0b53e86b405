// Nodes that fade or tint pictures during a part of the clip.
#pragma once

#include <string>
#include <vector>

#include "engine/curve.h"
#include "engine/enum_names.h"
#include "media/animator/animation_node.h"

namespace media {

class ATimeRangeNode : public KANode {
 public:
  engine::Vector2 timeRange{0, 1};

  template <class V>
  void Fields(V& v) {
    v("timeRange", timeRange);
  }
};

enum class EColorChange : uint8_t { Alpha, Gradient };
ENUM_NAMES(EColorChange, Alpha, Gradient)
enum class EValueType : int32_t { Constant, Curve };
ENUM_NAMES(EValueType, Constant, Curve)

class AColorNode : public ATimeRangeNode {
 public:
  EColorChange colorChange = EColorChange::Alpha;
  EValueType valueType = EValueType::Constant;  // of the alpha
  engine::Vector2 alphaRange;
  engine::Curve alphaCurve;
  engine::Gradient colorGradient;

  template <class V>
  void Fields(V& v) {
    ATimeRangeNode::Fields(v);
    v("colorChange", colorChange);
    v("valueType", valueType);
    v("alphaRange", alphaRange);
    v("alphaCurve", alphaCurve);
    v("colorGradient", colorGradient);
  }
};

// Of images on canvases and of sprites in the world; without paths of a kind, the animator's own.
class SpriteColor final : public AColorNode {
 public:
  bool useRoot = false;
  std::vector<std::string> imagePaths;
  std::vector<std::string> spriteRendererPaths;

  std::shared_ptr<IKelmAnimation> Create() const override;

  template <class V>
  void Fields(V& v) {
    AColorNode::Fields(v);
    v("useRoot", useRoot);
    v("imagePaths", imagePaths);
    v("spriteRendererPaths", spriteRendererPaths);
  }
};

}  // namespace media
