/*
 * Reports an attempt to set a unique component that an entity of the context already has. For the
 * name Score, the hint reads "Test HasScore first, or call ReplaceScore."
 */
#include "runtime/contexts/context_code.h"

#include "engine/text.h"
#include "runtime/ecs/exceptions.h"

namespace ecs {

void ThrowUniqueIsSet(const ContextBase& context, const std::string& name,
                      const std::type_info& type) {
  throw VarnetException(engine::Format("Could not set {0}!\n{1} already has an entity with {2}!",
                                       name, context, engine::FullTypeName(type)),
                        engine::Format("Test Has{0} first, or call Replace{0}.", name));
}

}  // namespace ecs
