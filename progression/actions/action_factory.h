/*
 * Declares the factory through which a handler is obtained by action type alone, without knowing
 * the handler classes.
 */
#pragma once

#include <memory>

#include "config/action_type.h"

namespace di {
class Container;
}

namespace progression {

class IActionHandler;

class IActionFactory {
 public:
  // Needed because factories may be deleted through this interface.
  virtual ~IActionFactory() = default;
  // Null for an unknown kind.
  virtual std::unique_ptr<IActionHandler> Create(config::EActionType type) = 0;
};

class ActionFactory final : public IActionFactory {
 public:
  // The container must outlive the factory: services are resolved at each Create, not here.
  explicit ActionFactory(di::Container& container) : _container(container) {}
  std::unique_ptr<IActionHandler> Create(config::EActionType type) override;

 private:
  di::Container& _container;
};

}  // namespace progression
