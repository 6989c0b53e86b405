// Shows other objects for other levels of a value: an empty, a half and a full crate.
#pragma once

#include <vector>

#include "engine/scene_object.h"
#include "engine/template.h"

namespace media {

class VisualStateBehaviour : public engine::Component {
 public:
  struct State {
    float value = 0;  // holds up to this value
    std::vector<engine::Template<>> prefabs;
  };

  engine::Ref<engine::Transform> root;  // its own transform unless set
  std::vector<State> states;            // from the highest value to the lowest

  // A value above all states changes nothing.
  void Set(float value);

  void OnCreated() override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> _instances;
  int32_t _currentState = -1;
};

}  // namespace media
