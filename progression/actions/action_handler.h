// What the actions of one kind do in the world. A handler serves all actions of its kind, so what
// it keeps is kept by action.
#pragma once

#include <stdexcept>

#include "runtime/contexts/action_entity.h"

namespace config {
struct ActionVo;
}

namespace progression {

// The world lacks what the action names. The action then counts as done.
class ActionHandlerException : public std::runtime_error {
 public:
  using runtime_error::runtime_error;
};

// In this order. It is done when somebody sets the action's Complete flag.
class IActionHandler {
 public:
  virtual ~IActionHandler() = default;
  // These three may throw ActionHandlerException.
  virtual void Configure(const config::ActionVo&, ecs::ActionEntity&) {}
  // Its stage has opened; it may have to wait for others still.
  virtual void StartStage(ecs::ActionEntity&) {}
  virtual void Start(ecs::ActionEntity& action) = 0;
  // In every frame until it is done.
  virtual void Update(ecs::ActionEntity&) {}
  // All actions of its stage are done.
  virtual void CompleteStage(ecs::ActionEntity&) {}
};

// Only joins other actions.
class AutoCompleteActionHandler final : public IActionHandler {
 public:
  void Start(ecs::ActionEntity& action) override { action.IsComplete(true); }
};

}  // namespace progression
