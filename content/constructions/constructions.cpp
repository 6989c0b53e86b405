/*
 * Registers the templates of floors, room walls and windows together.
 */
#include "content/constructions/constructions.h"

namespace content {

void RegisterConstructions() {
  RegisterFloors();
  RegisterRoomWalls();
  RegisterWindows();
}

}  // namespace content
