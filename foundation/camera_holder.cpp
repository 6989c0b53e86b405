/*
 * Converts points between world and screen through the held camera, which is used without a check.
 */
#include "foundation/camera_holder.h"

#include "engine/camera.h"

namespace foundation {

template <class Interface>
engine::Vector2 ACameraHolder<Interface>::GetScreenPosition(engine::Vector3 worldPosition) const {
  const engine::Vector3 screen = this->Value()->WorldToScreen(worldPosition);
  return {screen.x, screen.y};
}

template <class Interface>
engine::Vector3 ACameraHolder<Interface>::GetWorldPosition(engine::Vector2 screenPosition) const {
  return this->Value()->ScreenToWorld({screenPosition.x, screenPosition.y, 0});
}

// The members are defined in this source, so others can link only to the instances named here;
// another interface needs its own line.
template class ACameraHolder<IGameCameraHolder>;
template class ACameraHolder<IUiCameraHolder>;

}  // namespace foundation
