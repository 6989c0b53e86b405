#pragma once

namespace engine {
class Button;
}
namespace ui {
class UiRewardedSmartButton;
}

namespace content {

// Marks the button as one that shows an advertisement. While there is none it says that it waits.
ui::UiRewardedSmartButton& MakeRewarded(engine::Button& button);

}  // namespace content
