/*
 * Runs steps in list order and skips empty entries and targets.
 */
#include "media/behaviours/k_event.h"

#include "engine/animator.h"

namespace media {

// The loop walks the vector itself, so a node must not add or remove nodes of the same KEvent
// while it runs.
void KEvent::Invoke() const {
  for (const auto& node : nodes) {
    if (node) node->Invoke();
  }
}

AnimatorSetBool::AnimatorSetBool(engine::Ref<engine::Animator> animator, std::string name,
                                 bool value)
    : animator(animator), name(std::move(name)), value(value) {}

void AnimatorSetBool::Invoke() {
  if (animator) animator->SetBool(name, value);
}

GameObjectSetActive::GameObjectSetActive(engine::Ref<engine::SceneObject> go, bool value)
    : go(go), value(value) {}

void GameObjectSetActive::Invoke() {
  if (go) go->SetActive(value);
}

}  // namespace media
