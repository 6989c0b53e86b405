/*
 * Compares an identifier with a boxed one; an empty box or another type is unequal.
 */
#include "foundation/global_id.h"

namespace foundation {

bool GlobalId::Equals(const std::any& boxed) const {
  const GlobalId* other = std::any_cast<GlobalId>(&boxed);
  return other && Equals(*other);
}

}  // namespace foundation
