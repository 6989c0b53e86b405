// For scenes in which movements are tried out: the player turns to a thing, wherever it is moved.
//
//   {"template": "Experiment", "options": {"player": "player", "target": "crate"}}
#pragma once

#include "engine/level.h"
#include "engine/transform.h"
#include "presentation/characters/player_ep.h"

namespace debug {

class ExperimentBehavior final : public engine::Component, public engine::LevelConfigurable {
 public:
  engine::Ref<presentation::PlayerEp> playerEp;
  engine::Ref<engine::Transform> target;

  void OnUpdate() override {
    playerEp->GetBehavior<world::IFocusOnTargetIKViewBehavior>()->FocusOn(target->Position());
  }

  void Configure(const engine::Json& options) override { ReadValue(options, *this); }
  template <class V>
  void Fields(V& v) {
    v("player", playerEp);
    v("target", target);
  }
};

}  // namespace debug
