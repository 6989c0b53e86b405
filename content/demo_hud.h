// What a thumb and an eye need: a joystick, a button and a text.
#pragma once

#include "engine/ref.h"

namespace engine {
class Joystick;
}

namespace content {

engine::Ref<engine::Joystick> BuildDemoHud();

}  // namespace content
