/*
 * Lets a list of nodes act as a single one, and so groups can hold groups. GroupNode::Create makes
 * one animation for each entry, and the group passes each call on to them in the order of the
 * list. It catches nothing itself: an exception ends that call for the rest of the group and goes
 * up to the caller.
 */
#include "media/animator/group_node.h"

#include "engine/log.h"

namespace media {
namespace {

class Group final : public IKelmAnimation {
 public:
  explicit Group(std::vector<std::shared_ptr<IKelmAnimation>> animations)
      : _animations(std::move(animations)) {}

  void Initialize(engine::Transform& root) override {
    for (const auto& animation : _animations) animation->Initialize(root);
  }
  void OnBegin(engine::Transform& root) override {
    for (const auto& animation : _animations) animation->OnBegin(root);
  }
  void OnUpdate(float time, engine::Transform& root) override {
    for (const auto& animation : _animations) animation->OnUpdate(time, root);
  }
  void OnTurn(float endTime, engine::Transform& root) override {
    for (const auto& animation : _animations) animation->OnTurn(endTime, root);
  }

 private:
  std::vector<std::shared_ptr<IKelmAnimation>> _animations;
};

}  // namespace

std::shared_ptr<IKelmAnimation> GroupNode::Create() const {
  std::vector<std::shared_ptr<IKelmAnimation>> animations;
  for (const auto& node : nodes) {
    if (node) {
      animations.push_back(node->Create());
    } else {
      engine::LogError("[GroupNode] Node is NULL. Stub used for avoid exceptions.");
      // The stub fills the gap, so the loops of Group can call each entry without a null check.
      animations.push_back(KelmAnimationStub::Instance());
    }
  }
  return std::make_shared<Group>(std::move(animations));
}

}  // namespace media
