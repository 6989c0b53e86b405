// Input written in a file, for scripted runs and tests.
#pragma once

#include <string_view>

namespace engine {

// Plays a text file of timed input on top of the present source. One action a line: the game's
// second at which it begins, what, and where; places in pixels from the lower left, or in percent
// of the screen. A wrong line throws std::runtime_error with its number.
//
//   1.5  tap 640 360
//   2    drag 20% 25% 30% 40% 1.5    held, and moved there within 1.5 seconds
//   4    hold 50% 10% 0.8
//   5    key W 2                     held for 2 seconds; without a number it is just pressed
//   7    text Hello
//   # a comment
void PlayInputFile(std::string_view content);

}  // namespace engine
