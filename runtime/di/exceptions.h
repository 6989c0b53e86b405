#pragma once

#include <stdexcept>
#include <string>

#include "runtime/di/type_key.h"

namespace di {

class UnknownContractException : public std::runtime_error {
 public:
  explicit UnknownContractException(TypeKey contract);
};

class CircularDependencyException : public std::runtime_error {
 public:
  explicit CircularDependencyException(TypeKey type);
};

// One for each object that was being built, so the message tells the whole chain.
class ConstructorInjectorException : public std::runtime_error {
 public:
  ConstructorInjectorException(TypeKey type, const std::exception& inner);
};

}  // namespace di
