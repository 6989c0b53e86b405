#pragma once

#include <stdexcept>
#include <string>
#include <typeinfo>
#include <vector>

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

class MemberInjectorException : public std::runtime_error {
 public:
  MemberInjectorException(const std::type_info& type, const std::exception& inner);
};

// Tells all that could not be made, not only the first.
class ContainerException : public std::runtime_error {
 public:
  ContainerException(const std::string& container, const std::vector<std::string>& failures);
};

}  // namespace di
