#pragma once

#include <string>

namespace persistence {

// A decoded record whose type only its users know.
class IByteConvertable {
 public:
  virtual ~IByteConvertable() = default;
  virtual std::string ToString() const = 0;
};

}  // namespace persistence
