#pragma once

namespace content {

// What characters hold: "HeldBroom" and the like, named by Content/Weapons.
void RegisterTools();

}  // namespace content
