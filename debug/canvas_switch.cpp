/*
 * Turns the canvases of the loaded scenes on and off together. Collect fills the list and Flip
 * works through it, so a Flip before Collect changes nothing but the state. Collect appends, so a
 * second call would list the same canvases again.
 */
#include "debug/canvas_switch.h"

#include "debug/debug_views.h"
#include "engine/scene.h"
#include "engine/ui/canvas.h"

namespace debug {

void CanvasSwitch::Collect() {
  for (const engine::Scene* scene : engine::LoadedScenes()) {
    for (const engine::SceneObject* root : scene->Roots()) {
      for (engine::Canvas* canvas :
           root->GetComponentsInChildren<engine::Canvas>(engine::Search::All)) {
        // The panel with the switch stays, or nobody could flip it back.
        if (!canvas->Owner().GetComponentInChildren<RootDebugView>(engine::Search::All)) {
          _canvases.push_back(*canvas);
        }
      }
    }
  }
}

void CanvasSwitch::Flip() {
  _isShown = !_isShown;
  for (const engine::Ref<engine::Canvas>& canvas : _canvases) {
    if (canvas) canvas->Enabled(_isShown);
  }
}

}  // namespace debug
