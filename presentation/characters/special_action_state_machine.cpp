/*
 * Shows or hides the backpack, if there is one, together with all animator layers but layer 0,
 * which keeps its weight.
 */
#include "presentation/characters/special_action_state_machine.h"

namespace presentation {

void SpecialActionStateMachine::ShowRest(engine::Animator& animator, bool show) {
  if (auto* backpack = animator.Owner().GetComponentInChildren<IBackpackView>()) {
    backpack->SetVisible(show);
  }
  for (int32_t layer = 1; layer < animator.LayerCount(); ++layer) {
    animator.LayerWeight(layer, show ? 1.0f : 0.0f);
  }
}

}  // namespace presentation
