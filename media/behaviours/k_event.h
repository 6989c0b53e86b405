// What a template does on some occasion, as a list of small steps.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ref.h"

namespace engine {
class Animator;
class SceneObject;
}  // namespace engine

namespace media {

class IKEventNode {
 public:
  virtual ~IKEventNode() = default;
  virtual void Invoke() = 0;
};

struct KEvent {
  std::vector<std::shared_ptr<IKEventNode>> nodes;

  void Invoke() const;
};

// Nodes without a target do nothing.
struct AnimatorSetBool final : IKEventNode {
  engine::Ref<engine::Animator> animator;
  std::string name;
  bool value = false;

  AnimatorSetBool() = default;
  AnimatorSetBool(engine::Ref<engine::Animator> animator, std::string name, bool value);
  void Invoke() override;
};

struct GameObjectSetActive final : IKEventNode {
  engine::Ref<engine::SceneObject> go;
  bool value = false;

  GameObjectSetActive() = default;
  GameObjectSetActive(engine::Ref<engine::SceneObject> go, bool value);
  void Invoke() override;
};

}  // namespace media
