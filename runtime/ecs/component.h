#pragma once

#include <string>

namespace ecs {

// One piece of an entity's state: plain fields. Contexts own components and use them again, so
// Dispose, called when a component leaves its entity, must drop what the next use may not see.
class IComponent {
 public:
  virtual ~IComponent() = default;
  virtual void Dispose() {}
  virtual std::string ToString() const;
};

}  // namespace ecs
