#pragma once

namespace engine {
class Button;
}

namespace ui {

// Buttons that can't be tapped now are pale.
void SetAvailable(engine::Button& button, bool isAvailable);

}  // namespace ui
