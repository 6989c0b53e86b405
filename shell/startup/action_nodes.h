// Steps that a scene takes when it starts, one leading to the next.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/log.h"
#include "engine/scene_object.h"

namespace shell {

class IActionNode {
 public:
  virtual ~IActionNode() = default;
  virtual void Invoke() = 0;
};

struct ActionNode final : IActionNode {
  std::string name;
  std::shared_ptr<IActionNode> output;

  void Invoke() override {
    engine::Log("[ActionNode] Invoked: " + name);
    if (output) output->Invoke();
  }
};

struct ActionNodeRoot {
  std::vector<std::shared_ptr<IActionNode>> actions;

  // The first one leads to all others.
  void Invoke() const {
    if (!actions.empty()) actions[0]->Invoke();
  }
};

struct ActionNodeBehavior final : engine::Component {
  shell::ActionNodeRoot actionNodeRoot;

  void OnStarted() override { actionNodeRoot.Invoke(); }
};

}  // namespace shell
