// What a replay needs beside the input (input.h) to go as the recorded run went.
#pragma once

namespace engine {

// The next frame takes this many seconds, whatever the clock says.
void NextFrameSeconds(float seconds);

}  // namespace engine
