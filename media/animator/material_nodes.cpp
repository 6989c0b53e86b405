/*
 * Animates material properties of renderers. With each update the property animations write their
 * values for the given eased time into one block, which then goes to the chosen material slots.
 * The property animations keep no state of their own: what they write depends on the time and
 * their settings alone.
 */
#include "media/animator/material_nodes.h"

#include "engine/json.h"

namespace media {

void RegisterTypes(engine::JsonTypes<IPropertyAnimation>& types) {
  // The strings are the names that data uses for these types, so renaming a class must not change
  // them.
  types.Add<ColorPropertyAnimation>("ColorPropertyAnimation");
  types.Add<FloatPropertyAnimation>("FloatPropertyAnimation");
  types.Add<VectorPropertyAnimation>("VectorPropertyAnimation");
}

void ColorPropertyAnimation::Update(float time, engine::PropertyBlock& block) const {
  block.SetColor(propertyName, (useHdr ? hdrGradient : gradient).Evaluate(time));
}

void FloatPropertyAnimation::Update(float time, engine::PropertyBlock& block) const {
  block.SetFloat(propertyName, valueCurve.Evaluate(time));
}

void VectorPropertyAnimation::Update(float time, engine::PropertyBlock& block) const {
  // Gives all four components the same value: 3 becomes (3, 3, 3, 3).
  const auto overall = [](float value) { return engine::Vector4{value, value, value, value}; };
  switch (type) {
    case EAnimationType::ConstantOverall:
      return block.SetVector(propertyName, overall(rangeOverall.At(time)));
    case EAnimationType::ConstantByAxis:
      return block.SetVector(propertyName,
                             {rangeX.At(time), rangeY.At(time), rangeZ.At(time), rangeW.At(time)});
    case EAnimationType::CurveOverall:
      return block.SetVector(propertyName, overall(curveOverall.Evaluate(time)));
    case EAnimationType::CurveByAxis:
      return block.SetVector(propertyName, {curveX.Evaluate(time), curveY.Evaluate(time),
                                            curveZ.Evaluate(time), curveW.Evaluate(time)});
  }
  // Reached when the type is none of the cases above, which a number in the data can bring about,
  // as ReadJson casts it unchecked. The exception leaves the node's update before the block is
  // handed to the renderer.
  throw std::out_of_range(engine::Format("No such animation type: {0}", type));
}

class MaterialPropertyChangeNode::Animation final : public AComponentsAnimation {
 public:
  explicit Animation(const MaterialPropertyChangeNode& node)
      : AComponentsAnimation(node), _node(node) {}

 protected:
  void OnUpdate(float time, engine::Transform&, engine::Renderer& renderer) override {
    for (const auto& property : _node.properties) {
      if (property) property->Update(time, _propertyBlock);
    }
    const size_t count = renderer.MaterialCount();
    if (_node.allMaterials) {
      for (size_t slot = 0; slot < count; ++slot) renderer.Properties(slot, _propertyBlock);
    } else {
      for (const uint16_t slot : _node.materialIndexes) {
        // Renderers may have fewer materials than the node lists: with 2 materials and the indexes
        // 0 and 3, only slot 0 is set.
        if (slot < count) renderer.Properties(slot, _propertyBlock);
      }
    }
  }

 private:
  const MaterialPropertyChangeNode& _node;
  // Kept between updates and filled anew by the properties before it is handed on.
  engine::PropertyBlock _propertyBlock;
};

std::shared_ptr<IKelmAnimation> MaterialPropertyChangeNode::Create() const {
  return std::make_shared<Animation>(*this);
}

}  // namespace media
