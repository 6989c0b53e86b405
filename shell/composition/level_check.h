// Tells what a level lacks without which the game can't be played there, or without which some of
// its things never wake. Each mistake is one logged error.
#pragma once

namespace engine {
class Scene;
}

namespace shell {

void CheckLevel(const engine::Scene& level);

}  // namespace shell
