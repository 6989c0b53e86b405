/*
 * Puts together the texts of the container's exceptions, which nest: an outer text carries the
 * whole text of the failure inside it.
 */
#include "runtime/di/exceptions.h"

#include "engine/text.h"

namespace di {

UnknownContractException::UnknownContractException(TypeKey contract)
    : std::runtime_error(engine::Format("Cannot resolve contract '{0}'.", contract->FullName())) {}

CircularDependencyException::CircularDependencyException(TypeKey type)
    : std::runtime_error(
          engine::Format("Cannot resolve type '{0}' with circular dependencies in container {1}",
                         type->FullName(), "Hollin.Container")) {}

// The inner text must stay at the very end. Container::CreateAll drops a failure whose text ends
// with another's, and anything added after it would make one cause appear several times.
ConstructorInjectorException::ConstructorInjectorException(TypeKey type,
                                                           const std::exception& inner)
    : std::runtime_error(
          engine::Format("Error occurred while instantiating object type '{0}'\n\n{1}",
                         type->FullName(), inner.what())) {}

MemberInjectorException::MemberInjectorException(const std::type_info& type,
                                                 const std::exception& inner)
    : std::runtime_error(
          engine::Format("Error occurred while injecting into object type '{0}'\n\n{1}",
                         engine::FullTypeName(type), inner.what())) {}

ContainerException::ContainerException(const std::string& container,
                                       const std::vector<std::string>& failures)
    : std::runtime_error([&] {
        // Built in a lambda, because the base class needs the finished text before the body runs.
        // Two failures give the heading and two paragraphs that start with an asterisk.
        std::string text = engine::Format("Cannot build container {0}", container);
        for (const std::string& failure : failures) text += "\n\n* " + failure;
        return text;
      }()) {}

}  // namespace di
