/*
 * Swaps the objects under root when a value falls into another state. Set destroys the old state's
 * instances, then creates the new ones at the root's origin.
 */
#include "media/behaviours/visual_state_behaviour.h"

#include "engine/transform.h"

namespace media {

void VisualStateBehaviour::OnCreated() {
  if (!root) root = Transform();
}

void VisualStateBehaviour::Set(float value) {
  // Searches from the lowest state up: with states 100, 50 and 0, a value of 30 passes 0 and stops
  // at 50.
  auto index = static_cast<int32_t>(states.size()) - 1;
  while (index >= 0 && states[index].value < value) --index;
  if (index < 0 || index == _currentState) return;

  for (const auto& instance : _instances) {
    if (instance) engine::Destroy(*instance);
  }
  _instances.clear();
  _currentState = index;
  for (const engine::Template<>& prefab : states[index].prefabs) {
    if (!prefab) continue;
    engine::SceneObject& instance = engine::Instantiate(prefab, {.parent = &root->Owner()});
    instance.Transform().LocalPosition({});
    instance.Transform().LocalRotation({});
    _instances.push_back(instance);
  }
}

}  // namespace media
