// The panel that shows the current mission, as the rules see it.
#pragma once

namespace ecs {
class MissionEntity;
}

namespace progression {

class IMissionViewController {
 public:
  virtual ~IMissionViewController() = default;
  // Shows it and follows its changes.
  virtual void Init(ecs::MissionEntity& mission) = 0;
  // Adds DestroyAfterSeconds to the mission: as long as the panel celebrates.
  virtual void Complete(ecs::MissionEntity& mission) = 0;
  virtual void HideMission() = 0;
};

}  // namespace progression
