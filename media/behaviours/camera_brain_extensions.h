// The cameras that a camera brain switches to, as a stream.
#pragma once

#include <functional>

#include "engine/events.h"

namespace engine {
class CameraBrain;
class VirtualCamera;
}  // namespace engine

namespace media {

struct CameraActivatedEvent {
  engine::VirtualCamera* NewCamera = nullptr;
  engine::VirtualCamera* PreviousCamera = nullptr;  // null for none
};

engine::Subscription OnCameraActivatedAsObservable(
    engine::CameraBrain& brain, std::function<void(const CameraActivatedEvent&)> observer);

}  // namespace media
