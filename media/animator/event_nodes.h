// Nodes that do something once, at a moment of the clip.
#pragma once

#include <string>
#include <vector>

#include "engine/assets.h"
#include "engine/enum_names.h"
#include "engine/template.h"
#include "media/animator/animation_node.h"

namespace media {

class VfxObject;

class AExecuteEventNode : public KANode {
 public:
  // In eased time. A mark at 1 never fires.
  float normalizedSpawnTime = 0;

  template <class V>
  void Fields(V& v) {
    v("normalizedSpawnTime", normalizedSpawnTime);
  }
};

// Without paths the animator's own object.
class GameObjectSetActiveNode final : public AExecuteEventNode {
 public:
  bool setActive = true;
  // All objects right below the animator take the place of those named.
  bool allChild = false;
  std::vector<std::string> gameObjectPaths;

  std::shared_ptr<IKelmAnimation> Create() const override;

  template <class V>
  void Fields(V& v) {
    AExecuteEventNode::Fields(v);
    v("setActive", setActive);
    v("allChild", allChild);
    v("gameObjectPaths", gameObjectPaths);
  }
};

enum class EMethodType : uint8_t { Play, Kill };
ENUM_NAMES(EMethodType, Play, Kill)

class KelmAnimatorEventNode final : public AExecuteEventNode {
 public:
  std::vector<std::string> kelmAnimatorPaths;  // none: the animator itself
  EMethodType methodType = EMethodType::Play;
  std::string clipName;

  std::shared_ptr<IKelmAnimation> Create() const override;

  template <class V>
  void Fields(V& v) {
    AExecuteEventNode::Fields(v);
    v("kelmAnimatorPaths", kelmAnimatorPaths);
    v("methodType", methodType);
    v("clipName", clipName);
  }
};

class CreateVfxEffectNode final : public AExecuteEventNode {
 public:
  engine::Template<VfxObject> prefab;
  std::string parentTransformPath;  // empty: the animator's own
  bool attachToParent = false;
  bool alignWithParent = false;

  std::shared_ptr<IKelmAnimation> Create() const override;

  template <class V>
  void Fields(V& v) {
    AExecuteEventNode::Fields(v);
    v("prefab", prefab);
    v("parentTransformPath", parentTransformPath);
    v("attachToParent", attachToParent);
    v("alignWithParent", alignWithParent);
  }
};

}  // namespace media
