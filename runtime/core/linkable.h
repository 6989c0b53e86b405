#pragma once

#include <cstdint>

namespace ecs {
class Entity;
}

namespace core {

class IEntityHashHolder {
 public:
  virtual ~IEntityHashHolder() = default;
  // That of the transform.
  virtual uint64_t Hash() const = 0;
};

// Shows one entity at a time.
class ILinkable : public IEntityHashHolder {
 public:
  virtual void Link(ecs::Entity& entity) = 0;
  virtual void Unlink() = 0;
};

}  // namespace core
