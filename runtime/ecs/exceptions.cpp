/*
 * Puts together the texts of the entity framework's exceptions. Where a caller passes a message,
 * it says what was attempted, and the constructor adds the reason on a second line; the others
 * build the whole message from names, ids and counts. Most also pass on a hint that tells the
 * reader what to do. Entities, owners and contexts arrive as text, so an exception stays readable
 * after the objects have changed.
 */
#include "runtime/ecs/exceptions.h"

#include "engine/text.h"

namespace ecs {

using engine::Format;

// Entity::Describe or Entity::Destroy supplies the first line, which names the entity and the
// refused change.
EntityIsNotEnabledException::EntityIsNotEnabledException(const std::string& message)
    : VarnetException(message + "\nEntity is not enabled!",
                      "The entity is destroyed; destroyed entities can't be changed.") {}

// Only the added line goes through Format; braces in the caller's finished message are left as
// they are. Index 4 gives "Entity already has a component at index 4!".
EntityAlreadyHasComponentException::EntityAlreadyHasComponentException(int index,
                                                                       const std::string& message,
                                                                       const std::string& hint)
    : VarnetException(message + Format("\nEntity already has a component at index {0}!", index),
                      hint) {}

// Reading and removing both end here, so the hint comes from the caller, who knows which of them
// failed.
EntityDoesNotHaveComponentException::EntityDoesNotHaveComponentException(int index,
                                                                         const std::string& message,
                                                                         const std::string& hint)
    : VarnetException(message + Format("\nEntity does not have a component at index {0}!", index),
                      hint) {}

// The entity comes first in the parameters but the owner first in the sentence, so {0} is the
// owner. Both are strings, and the compiler would not notice a swap.
EntityIsAlreadyRetainedByOwnerException::EntityIsAlreadyRetainedByOwnerException(
    const std::string& entity, const std::string& owner)
    : VarnetException(Format("'{0}' cannot retain {1}!\nEntity is already retained by this object!",
                             owner, entity),
                      "This object retains the entity already; release it first.") {}

// An owner that releases twice also gets this, as its first release erased it from the list.
EntityIsNotRetainedByOwnerException::EntityIsNotRetainedByOwnerException(const std::string& entity,
                                                                         const std::string& owner)
    : VarnetException(Format("'{0}' cannot release {1}!\nEntity is not retained by this object!",
                             owner, entity),
                      "Only an object that retains the entity can release it.") {}

EntityIsNotDestroyedException::EntityIsNotDestroyedException(const std::string& message)
    : VarnetException(
          message + "\nEntity is not destroyed yet!",
          "The context releases its entities itself; no one else may release them in its name.") {}

// The list of entities goes into the hint, below the advice, which keeps the message to one line.
ContextStillHasRetainedEntitiesException::ContextStillHasRetainedEntitiesException(
    const std::string& context, const std::string& entities)
    : VarnetException(
          Format("'{0}' detected retained entities although all entities got destroyed!", context),
          "Deactivate the reactive systems and release every entity before destroying them all.\n" +
              entities) {}

// The id fills {0} and the context {1}, the reverse of the parameters.
ContextEntityIndexDoesAlreadyExistException::ContextEntityIndexDoesAlreadyExistException(
    const std::string& context, int id)
    : VarnetException(Format("Cannot add EntityIndex '{0}' to context '{1}'!", id, context),
                      "The context already has an index with this id.") {}

ContextEntityIndexDoesNotExistException::ContextEntityIndexDoesNotExistException(
    const std::string& context, int id)
    : VarnetException(Format("Cannot get EntityIndex '{0}' from context '{1}'!", id, context),
                      "The context has no index with this id.") {}

// The message ends with a colon because the hint continues it with the entities themselves.
GroupSingleEntityException::GroupSingleEntityException(const std::string& group, int count,
                                                       const std::string& entities)
    : VarnetException(Format("Cannot get the single entity from {0}!\nGroup contains {1} entities:",
                             group, count),
                      entities) {}

// Names the system that failed but not the cause, and has no hint.
SystemException::SystemException(const std::type_info& system)
    : VarnetException(engine::Format("{0} failed", engine::TypeName(system))) {}

// Built on std::runtime_error, so a handler for VarnetException does not catch it.
MatcherException::MatcherException(size_t indices)
    : std::runtime_error(Format("matcher.indices.Length must be 1 but was {0}", indices)) {}

}  // namespace ecs
