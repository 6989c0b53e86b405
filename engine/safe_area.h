// Where the device covers the screen: a camera, round corners, the system's bar.
#pragma once

namespace engine {

struct Margins {
  float left = 0, bottom = 0, right = 0, top = 0;

  bool operator==(const Margins&) const = default;
};

// In pixels. Displays that know of any tell it; all canvases on the screen keep clear of them.
const Margins& ScreenInsets();
void ScreenInsets(const Margins& insets);

}  // namespace engine
