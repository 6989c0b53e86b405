// Nodes that change what materials look like on single renderers, without copying materials.
#pragma once

#include <string>
#include <vector>

#include "engine/curve.h"
#include "engine/render.h"
#include "media/animator/component_nodes.h"
#include "media/animator/transform_nodes.h"

namespace media {

// Describes how material properties change over a clip's time. A node that works on renderers
// holds a list of property animations, and each of these writes into the block it is handed.
// Update is const, so the running state has to live outside these objects. The list owns its items
// through pointers to this interface, which is why the destructor is virtual.
class IPropertyAnimation {
 public:
  virtual ~IPropertyAnimation() = default;
  virtual void Update(float normalizedTime, engine::PropertyBlock& propertyBlock) const = 0;
};
void RegisterTypes(engine::JsonTypes<IPropertyAnimation>& types);

// Both gradients go through Fields whatever useHdr says, so switching the flag back and forth
// loses neither of them.
class ColorPropertyAnimation final : public IPropertyAnimation {
 public:
  std::string propertyName;
  bool useHdr = false;
  engine::Gradient gradient, hdrGradient;

  void Update(float normalizedTime, engine::PropertyBlock& propertyBlock) const override;

  template <class V>
  void Fields(V& v) {
    v("propertyName", propertyName);
    v("useHdr", useHdr);
    v("gradient", gradient);
    v("hdrGradient", hdrGradient);
  }
};

class FloatPropertyAnimation final : public IPropertyAnimation {
 public:
  std::string propertyName;
  engine::Curve valueCurve;

  void Update(float normalizedTime, engine::PropertyBlock& propertyBlock) const override;

  // The quoted keys are what assets contain. A member can be renamed freely, but a changed key no
  // longer matches the assets already written.
  template <class V>
  void Fields(V& v) {
    v("propertyName", propertyName);
    v("valueCurve", valueCurve);
  }
};

class VectorPropertyAnimation final : public IPropertyAnimation {
 public:
  std::string propertyName;
  // "animationType" in assets, where "type" names the class.
  EAnimationType type = EAnimationType::CurveByAxis;
  Range rangeOverall, rangeX, rangeY, rangeZ, rangeW;
  // Members are initialized in the order of declaration, so curveOverall has to stay ahead of the
  // four curves that copy it.
  engine::Curve curveOverall = engine::Curve::Line(0, 0, 1, 0), curveX = curveOverall,
                curveY = curveOverall, curveZ = curveOverall, curveW = curveOverall;

  // Throws std::out_of_range for an unknown type.
  void Update(float normalizedTime, engine::PropertyBlock& propertyBlock) const override;

  template <class V>
  void Fields(V& v) {
    v("propertyName", propertyName);
    v("animationType", type);
    v("rangeOverall", rangeOverall);
    v("rangeX", rangeX);
    v("rangeY", rangeY);
    v("rangeZ", rangeZ);
    v("rangeW", rangeW);
    v("curveOverall", curveOverall);
    v("curveX", curveX);
    v("curveY", curveY);
    v("curveZ", curveZ);
    v("curveW", curveW);
  }
};

class MaterialPropertyChangeNode final : public ComponentsKANode<engine::Renderer> {
 public:
  bool allMaterials = true;
  std::vector<uint16_t> materialIndexes;  // otherwise; those a renderer doesn't have are skipped
  std::vector<std::shared_ptr<IPropertyAnimation>> properties;

  std::shared_ptr<IKelmAnimation> Create() const override;

  template <class V>
  void Fields(V& v) {
    // Qualified with the base's name, since a plain Fields(v) would find this method again and
    // recurse without end.
    ComponentsKANode::Fields(v);
    v("allMaterials", allMaterials);
    v("materialIndexes", materialIndexes);
    v("properties", properties);
  }

 private:
  // Only the name is declared here. Being nested, the class may still read the node's private
  // members.
  class Animation;
};

}  // namespace media
