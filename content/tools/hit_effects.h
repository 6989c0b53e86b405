#pragma once

#include <string>
#include <vector>

#include "engine/math.h"
#include "presentation/weapons/hit_reaction.h"

namespace content {

// Lets this body answer blows. Its chunks have these colours; the sound is "HitWood", "HitStone" or
// another one of Content/Audio.
presentation::HitReaction& AddHitReaction(engine::SceneObject& body,
                                          std::vector<engine::Color> chunkColors,
                                          const std::string& sound);

}  // namespace content
