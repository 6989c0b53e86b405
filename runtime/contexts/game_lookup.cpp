/*
 * Finds a component's index by class and throws instead of returning a negative one. After a
 * throw, the static in GameLookup::Index stays unset, so the next call looks again.
 */
#include "runtime/contexts/game_lookup.h"

#include "engine/text.h"
#include "runtime/contexts/game_components.h"
#include "runtime/ecs/exceptions.h"

namespace ecs {

int FindGameComponent(const std::type_info& type) {
  const int index = GameComponentsLookup::GetComponentIndex(type);
  if (index >= 0) return index;
  throw VarnetException(
      engine::Format("[GameLookup] GameComponentsLookup doesn't contain component '{0}'",
                     engine::FullTypeName(type)));
}

}  // namespace ecs
