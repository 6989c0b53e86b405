// What clips are made of. A node is the part of the asset that designers write; each animator that
// plays the clip has a running form of its own, which finds its targets below the animator.
#pragma once

#include <memory>
#include <vector>

namespace engine {
class Transform;
template <class Base>
class JsonTypes;
}  // namespace engine

namespace media {

class IKelmAnimation {
 public:
  virtual ~IKelmAnimation() = default;
  // Once, before the first play.
  virtual void Initialize(engine::Transform& /*root*/) {}
  // At every play.
  virtual void OnBegin(engine::Transform& /*root*/) {}
  // With the clip's eased time: 0..1, beyond with easings that overshoot.
  virtual void OnUpdate(float time, engine::Transform& root) = 0;
  // Between two turns of a loop, with the time at which a turn ends: updates may have missed it.
  virtual void OnTurn(float /*endTime*/, engine::Transform& /*root*/) {}
};

class KelmAnimationStub final : public IKelmAnimation {
 public:
  static const std::shared_ptr<KelmAnimationStub>& Instance();
  void OnUpdate(float, engine::Transform&) override {}
};

// Lives at least as long as its running forms.
class IKelmAnimationNode {
 public:
  virtual ~IKelmAnimationNode() = default;
  virtual std::shared_ptr<IKelmAnimation> Create() const = 0;
};

class KANode : public IKelmAnimationNode {};

using KelmAnimationNodes = std::vector<std::shared_ptr<IKelmAnimationNode>>;

// The names of all nodes in assets.
void RegisterTypes(engine::JsonTypes<IKelmAnimationNode>& types);

}  // namespace media
