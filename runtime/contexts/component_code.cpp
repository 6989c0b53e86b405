/*
 * Prints currency amounts as one comma-separated text, empty for an empty array, and throws the
 * exceptions for reading a component that isn't there. The throwing functions stand apart from the
 * templates and take only a type or a name.
 */
#include "runtime/contexts/component_code.h"

#include "runtime/contexts/maybe.h"
#include "runtime/ecs/exceptions.h"

namespace ecs {

std::string TextOf(const foundation::ArrayRef<config::CurrencyAmount>& amounts) {
  std::string text;
  for (const config::CurrencyAmount& amount : amounts) {
    if (!text.empty()) text += ", ";
    text += amount.ToString();
  }
  return text;
}

void ThrowNoComponent(const std::type_info& type) {
  throw VarnetException(engine::Format("The entity has no {0}!", engine::TypeName(type)),
                        "Test for the component before reading it.");
}

void ThrowNoEntity(const char* component) {
  throw VarnetException(engine::Format("No entity has the component {0}!", component),
                        "Test for the entity before reading it.");
}

}  // namespace ecs
