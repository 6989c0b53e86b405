/*
 * Declares the factory behind an interface, so that the mission systems depend neither on the
 * mission classes nor on the container.
 */
#pragma once

#include <memory>

#include "config/mission_type.h"

namespace di {
class Container;
}

namespace progression {

class IMission;

class IMissionFactory {
 public:
  virtual ~IMissionFactory() = default;
  // Null for an unknown kind.
  virtual std::unique_ptr<IMission> Create(config::EMissionType type) = 0;
};

class MissionFactory final : public IMissionFactory {
 public:
  explicit MissionFactory(di::Container& container) : _container(container) {}
  std::unique_ptr<IMission> Create(config::EMissionType type) override;

 private:
  // Create resolves from it at each call, so it must outlive the factory.
  di::Container& _container;
};

}  // namespace progression
