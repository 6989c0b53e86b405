// Callbacks at a later time. All run on the frame's timer step, never between update and cleanup.
#pragma once

#include <functional>

#include "engine/events.h"

namespace engine {

enum class TimeBase : uint8_t { Game, Real };

// Once; with no delay at the next timer step.
Subscription After(double seconds, std::function<void()> callback, TimeBase base = TimeBase::Game);
// First after one whole interval, at most once a frame.
Subscription Every(double seconds, std::function<void()> callback, TimeBase base = TimeBase::Game);

// Streams: the first call comes in the next frame.
Subscription EveryUpdate(std::function<void()> callback);
Subscription EveryFixedUpdate(std::function<void()> callback);
Subscription EveryLateUpdate(std::function<void()> callback);
Subscription AtNextUpdate(std::function<void()> callback);
// Once, when this frame has been drawn; from inside such a callback, the next one.
Subscription AtFrameEnd(std::function<void()> callback);

}  // namespace engine
