#pragma once

namespace content {

// What VfxBase names, and "TrajectoryArrow", which lies on the ground and points forward.
void RegisterEffects();

}  // namespace content
