// Shows a player how something is done that his mission asks for the first time. What it shows lies
// over the game and stops nothing: he may do as he is told, find his own way, or leave.
#pragma once

#include <memory>

#include "config/tutorial_id.h"

namespace ecs {
class MissionEntity;
}

namespace progression {

class ITutorial {
 public:
  virtual ~ITutorial() = default;
  // The mission owns it, and is on its panel.
  virtual void Initialize(ecs::MissionEntity& mission) = 0;
  // In every frame, until it flags its mission with TutorialComplete.
  virtual void Execute() = 0;
  // Once, however it came to its end. Leaves nothing behind.
  virtual void Complete() = 0;
};

class ITutorialFactory {
 public:
  virtual ~ITutorialFactory() = default;
  // Null for None and what else is no tutorial.
  virtual std::unique_ptr<ITutorial> Create(config::ETutorialId id) = 0;
};

}  // namespace progression
