// What the entity framework throws when it is used wrongly.
#pragma once

#include <exception>
#include <stdexcept>
#include <string>
#include <string_view>
#include <typeinfo>

namespace ecs {

// The root of them: a message and, on the next line, a hint.
class VarnetException : public std::runtime_error {
 public:
  // With an empty hint no newline is added and what() is the message alone; message "a" with hint
  // "b" gives "a", a newline, then "b".
  explicit VarnetException(const std::string& message, const std::string& hint = "")
      : std::runtime_error(hint.empty() ? message : message + "\n" + hint) {}
};

class EntityIsNotEnabledException : public VarnetException {
 public:
  explicit EntityIsNotEnabledException(const std::string& message);
};

class EntityAlreadyHasComponentException : public VarnetException {
 public:
  // The hint has no default here, unlike in the base class, so each caller has to pass one.
  EntityAlreadyHasComponentException(int index, const std::string& message,
                                     const std::string& hint);
};

class EntityDoesNotHaveComponentException : public VarnetException {
 public:
  EntityDoesNotHaveComponentException(int index, const std::string& message,
                                      const std::string& hint);
};

class EntityIsAlreadyRetainedByOwnerException : public VarnetException {
 public:
  // Both sides come as ready text, so this header needs neither the entity nor the owner type.
  EntityIsAlreadyRetainedByOwnerException(const std::string& entity, const std::string& owner);
};

class EntityIsNotRetainedByOwnerException : public VarnetException {
 public:
  EntityIsNotRetainedByOwnerException(const std::string& entity, const std::string& owner);
};

class EntityIsNotDestroyedException : public VarnetException {
 public:
  explicit EntityIsNotDestroyedException(const std::string& message);
};

class ContextStillHasRetainedEntitiesException : public VarnetException {
 public:
  ContextStillHasRetainedEntitiesException(const std::string& context, const std::string& entities);
};

class ContextEntityIndexDoesAlreadyExistException : public VarnetException {
 public:
  ContextEntityIndexDoesAlreadyExistException(const std::string& context, int id);
};

class ContextEntityIndexDoesNotExistException : public VarnetException {
 public:
  ContextEntityIndexDoesNotExistException(const std::string& context, int id);
};

class GroupSingleEntityException : public VarnetException {
 public:
  // GroupBase::Single throws this for two or more members and passes their texts in entities, one
  // after another on separate lines.
  GroupSingleEntityException(const std::string& group, int count, const std::string& entities);
};

class EntityIndexException : public VarnetException {
 public:
  using VarnetException::VarnetException;
};

// Names the system whose exception is being handled, and holds that exception.
class SystemException : public VarnetException, public std::nested_exception {
 public:
  // Construct it inside a catch block: the nested_exception base takes std::current_exception() at
  // that moment. Built elsewhere it would hold nothing, and rethrow_nested() would end the
  // program.
  explicit SystemException(const std::type_info& system);
};

// Derives from std::runtime_error directly, so a handler for VarnetException does not catch it.
class MatcherException : public std::runtime_error {
 public:
  // Takes the number of distinct indices found in a matcher where exactly one was needed.
  explicit MatcherException(size_t indices);
};

}  // namespace ecs
