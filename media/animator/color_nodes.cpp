/*
 * Runs the nodes that fade or tint pictures. An update passes down three layers:
 * ATimeRangeAnimation turns the clip's time into a fraction of the node's range, AColorAnimation
 * turns that into an alpha or a colour, and SpriteColorAnimation writes it to the pictures.
 * Initialize has to come first, as it fills the lists of pictures. Each layer keeps a reference to
 * the node, which must therefore outlive the animation.
 */
#include "media/animator/color_nodes.h"

#include "engine/render.h"
#include "engine/ui/image.h"
#include "media/animator/kelm_animator_utils.h"

namespace media {
namespace {

using engine::Color;
using engine::Transform;

class ATimeRangeAnimation : public IKelmAnimation {
 public:
  explicit ATimeRangeAnimation(const ATimeRangeNode& node) : _node(node) {}
  void OnUpdate(float time, Transform& root) final {
    const auto [start, end] = _node.timeRange;
    // One update may go beyond the end, then it rests until the clip's time is back.
    if (time < start) _finalTime = 0;
    // With a range of 0.2 to 0.6, a step from 0.55 to 0.7 still passes and gives 1.25, so the end
    // is not missed. Further times above 0.6 are then skipped.
    if (time < start || (_finalTime >= 1 && time > end)) return;
    // A range without length counts as finished at once, which also avoids dividing by zero.
    // Otherwise time 0.4 in a range of 0.2 to 0.6 gives 0.5.
    _finalTime = end - start > 0 ? (time - start) / (end - start) : 1;
    UpdateInternal(_finalTime, root);
  }

 protected:
  virtual void UpdateInternal(float time, Transform& root) = 0;

 private:
  const ATimeRangeNode& _node;
  float _finalTime = 0;
};

class AColorAnimation : public ATimeRangeAnimation {
 public:
  explicit AColorAnimation(const AColorNode& node) : ATimeRangeAnimation(node), _node(node) {}

 protected:
  void UpdateInternal(float time, Transform&) final {
    // A gradient ignores valueType, which only chooses where an alpha comes from.
    if (_node.colorChange == EColorChange::Gradient) {
      UpdateColor(_node.colorGradient.Evaluate(time));
    } else if (_node.colorChange == EColorChange::Alpha && _node.valueType == EValueType::Curve) {
      UpdateAlpha(_node.alphaCurve.Evaluate(time));
    } else if (_node.colorChange == EColorChange::Alpha &&
               _node.valueType == EValueType::Constant) {
      UpdateAlpha(engine::Lerp(_node.alphaRange.x, _node.alphaRange.y, time));
    } else {
      throw std::out_of_range(
          engine::Format("No such colour change: {0}, {1}", _node.colorChange, _node.valueType));
    }
  }
  virtual void UpdateAlpha(float value) = 0;
  virtual void UpdateColor(Color value) = 0;

 private:
  const AColorNode& _node;
};

class SpriteColorAnimation final : public AColorAnimation {
 public:
  explicit SpriteColorAnimation(const SpriteColor& node) : AColorAnimation(node), _node(node) {}

  void Initialize(Transform& root) override {
    Find(root, _node.imagePaths, _images);
    Find(root, _node.spriteRendererPaths, _spriteRenderers);
  }

 protected:
  void UpdateAlpha(float value) override {
    // Keeps each picture's own red, green and blue, whereas a gradient replaces the whole colour,
    // alpha included.
    ForEach([&](auto& picture) { picture.Color(picture.Color().WithAlpha(value)); });
  }
  void UpdateColor(Color value) override {
    ForEach([&](auto& picture) { picture.Color(value); });
  }

 private:
  template <class T>
  void Find(Transform& root, const std::vector<std::string>& paths,
            std::vector<engine::Ref<T>>& into) {
    into = KelmAnimatorUtils::FindComponents<T>(root, paths);
    // The root may lack this component, which leaves an empty entry; ForEach tests each one before
    // use.
    if (_node.useRoot) into.push_back(root.Owner().GetComponent<T>());
  }
  template <class Action>
  void ForEach(Action action) {
    for (const auto& image : _images) {
      if (image) action(*image);
    }
    for (const auto& sprite : _spriteRenderers) {
      if (sprite) action(*sprite);
    }
  }

  const SpriteColor& _node;
  std::vector<engine::Ref<engine::Image>> _images;
  std::vector<engine::Ref<engine::SpriteRenderer>> _spriteRenderers;
};

}  // namespace

std::shared_ptr<IKelmAnimation> SpriteColor::Create() const {
  return std::make_shared<SpriteColorAnimation>(*this);
}

}  // namespace media
