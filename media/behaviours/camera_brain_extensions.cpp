/*
 * Turns the brain's two-argument activation signal into one CameraActivatedEvent for each call;
 * the observer moves into the callback, and the caller gets the Subscription.
 */
#include "media/behaviours/camera_brain_extensions.h"

#include "engine/camera.h"

namespace media {

engine::Subscription OnCameraActivatedAsObservable(
    engine::CameraBrain& brain, std::function<void(const CameraActivatedEvent&)> observer) {
  return brain.OnActivated().Subscribe(
      [observer = std::move(observer)](engine::VirtualCamera* next,
                                       engine::VirtualCamera* previous) {
        observer({next, previous});
      });
}

}  // namespace media
