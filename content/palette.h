// The game's colours: warm and a little faded, so that what matters can be brighter.
#pragma once

#include "engine/math.h"

namespace content::palette {

using engine::Color;

// Red, green and blue, each from 0 to 1. The constants are inline, so all files that include them
// share one definition, and a changed value shows wherever it is used.
inline constexpr Color Grass{0.55f, 0.76f, 0.38f};
inline constexpr Color GrassDark{0.43f, 0.66f, 0.34f};
inline constexpr Color Leaf{0.38f, 0.66f, 0.33f};
inline constexpr Color LeafLight{0.58f, 0.78f, 0.36f};
inline constexpr Color Earth{0.62f, 0.45f, 0.33f};
inline constexpr Color Sand{0.93f, 0.84f, 0.66f};
inline constexpr Color Stone{0.76f, 0.76f, 0.78f};
inline constexpr Color StoneDark{0.58f, 0.59f, 0.64f};
inline constexpr Color Wood{0.80f, 0.57f, 0.36f};
inline constexpr Color WoodLight{0.91f, 0.72f, 0.48f};
inline constexpr Color WoodDark{0.55f, 0.36f, 0.25f};
inline constexpr Color Iron{0.42f, 0.45f, 0.52f};
inline constexpr Color Plaster{0.98f, 0.93f, 0.84f};
// Roof tiles mix this with WoodDark, row by row at 0.15 and 0.35, which takes red from 0.85 to
// about 0.81 and 0.75.
inline constexpr Color Brick{0.85f, 0.49f, 0.38f};
inline constexpr Color White{0.99f, 0.98f, 0.96f};
inline constexpr Color Red{0.93f, 0.36f, 0.32f};
inline constexpr Color Orange{0.98f, 0.63f, 0.24f};
inline constexpr Color Yellow{0.99f, 0.82f, 0.30f};
inline constexpr Color Teal{0.30f, 0.70f, 0.68f};
inline constexpr Color Blue{0.34f, 0.58f, 0.88f};
inline constexpr Color Pink{0.96f, 0.60f, 0.66f};

}  // namespace content::palette
