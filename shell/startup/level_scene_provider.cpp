/*
 * Binds LevelSceneProvider, written wholly in its header, to its interface.
 */
#include "shell/startup/level_scene_provider.h"

#include "runtime/di/binding.h"

namespace shell {

BOUND_AS(LevelSceneProvider, ILevelSceneProvider)

}  // namespace shell
