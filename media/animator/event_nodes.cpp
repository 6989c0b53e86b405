/*
 * Switches objects on or off, plays or kills animators and starts effects when a clip passes a
 * mark. A node's Create makes an animation that looks its targets up once, in Initialize. After
 * that the clip's eased time goes through OnUpdate to the mark, which calls OnEvent on passing.
 * The animations refer back to their nodes for settings, so the clip that holds the nodes has to
 * outlive them.
 */
#include "media/animator/event_nodes.h"

#include "media/animator/event_mark.h"
#include "media/animator/kelm_animator.h"
#include "media/animator/kelm_animator_utils.h"
#include "media/effects/vfx_pool.h"

namespace media {
namespace {

using engine::SceneObject;
using engine::Transform;

template <class Node>
class AEventAnimation : public IKelmAnimation {
 public:
  explicit AEventAnimation(const Node& node) : _node(node) {}
  void OnUpdate(float time, Transform& root) final {
    _mark.Update(time, _node.normalizedSpawnTime, root, [&] { OnEvent(root); });
  }
  // Frames seldom land on the end of a turn, so the end is played first. With linear time, a mark
  // at 0.9 and frames at 0.85 and 1.05, it is this call with 1 that fires the event. Rearming
  // before that would lose it.
  void OnTurn(float endTime, Transform& root) final {
    OnUpdate(endTime, root);
    _mark.Rearm();
  }

 protected:
  virtual void OnEvent(Transform& root) = 0;
  const Node& _node;

 private:
  EventMark _mark;
};

class SetActiveAnimation final : public AEventAnimation<GameObjectSetActiveNode> {
 public:
  using AEventAnimation::AEventAnimation;

  void Initialize(Transform& root) override {
    // The list stays empty, which OnEvent takes to mean the animator's own object.
    if (_node.gameObjectPaths.empty()) return;
    const SceneObject& object = root.Owner();
    if (_node.allChild) {
      for (size_t i = 0; i < object.ChildCount(); ++i) _gameObjects.push_back(object.Child(i));
    } else {
      // A path that leads nowhere leaves a null entry. OnEvent skips it, and the list is still not
      // empty, so the root is not switched in its place.
      for (const auto& path : _node.gameObjectPaths) _gameObjects.push_back(object.Find(path));
    }
  }

 protected:
  void OnEvent(Transform& root) override {
    if (_gameObjects.empty()) root.Owner().SetActive(_node.setActive);
    for (const auto& object : _gameObjects) {
      if (object) object->SetActive(_node.setActive);
    }
  }

 private:
  std::vector<engine::Ref<SceneObject>> _gameObjects;
};

class KelmAnimatorAnimation final : public AEventAnimation<KelmAnimatorEventNode> {
 public:
  using AEventAnimation::AEventAnimation;

  void Initialize(Transform& root) override {
    _animators = KelmAnimatorUtils::FindComponents<KelmAnimator>(root, _node.kelmAnimatorPaths);
  }

 protected:
  void OnEvent(Transform&) override {
    for (const auto& animator : _animators) {
      if (!animator) continue;
      // Without paths this is the animator whose clip is running, so the call can end the very
      // play that is being updated. KelmClip is written to allow for that.
      if (_node.methodType == EMethodType::Play) animator->Play(_node.clipName);
      if (_node.methodType == EMethodType::Kill) animator->Kill();
    }
  }

 private:
  std::vector<engine::Ref<KelmAnimator>> _animators;
};

class CreateVfxEffectAnimation final : public AEventAnimation<CreateVfxEffectNode> {
 public:
  using AEventAnimation::AEventAnimation;

  void Initialize(Transform& root) override {
    _parentTransform =
        KelmAnimatorUtils::TryFindComponent<Transform>(root, _node.parentTransformPath);
  }

 protected:
  void OnEvent(Transform&) override {
    if (!_node.prefab || !_parentTransform) return;
    VfxPool::Instance().Play(_node.prefab, *_parentTransform, _node.alignWithParent,
                             _node.attachToParent);
  }

 private:
  engine::Ref<Transform> _parentTransform;
};

}  // namespace

std::shared_ptr<IKelmAnimation> GameObjectSetActiveNode::Create() const {
  return std::make_shared<SetActiveAnimation>(*this);
}
std::shared_ptr<IKelmAnimation> KelmAnimatorEventNode::Create() const {
  return std::make_shared<KelmAnimatorAnimation>(*this);
}
std::shared_ptr<IKelmAnimation> CreateVfxEffectNode::Create() const {
  return std::make_shared<CreateVfxEffectAnimation>(*this);
}

}  // namespace media
