// What the player is to do next. A mission watches the world for its goal, and tells the player how
// far he is and where to go.
#pragma once

#include <stdexcept>
#include <vector>

#include "config/currency_amount.h"
#include "engine/events.h"
#include "foundation/global_id.h"
#include "runtime/contexts/mission_entity.h"

namespace config {
struct MissionVo;
}

namespace progression {

// The world lacks what the mission is about. It is tried again for a while, then passed over.
class MissionInitializationException : public std::runtime_error {
 public:
  using runtime_error::runtime_error;
};

class IMission {
 public:
  virtual ~IMission() = default;
  // Throws std::logic_error when its parameters are damaged.
  virtual void Configure(ecs::MissionEntity& mission) = 0;
  // May throw MissionInitializationException. What is done already completes it here.
  virtual void Initialize() = 0;
  // In every frame until it is complete.
  virtual void Execute() = 0;
  // The camera has led the player's eye there.
  virtual void OnTargetShown() {}
  virtual void OnComplete() = 0;
  // What the player is still to collect, if that is his goal.
  virtual config::CurrencyAmount Wanted() const { return {}; }
};

// What a mission names, unpacked.
struct MissionParams {
  std::vector<foundation::GlobalId> ids;  // at least one
  int32_t number = 0;                     // a level or an amount
};
// Throws std::logic_error for a damaged text, an unknown kind and for no ids.
MissionParams ReadParams(const config::MissionVo& missionVo);

class AMission : public IMission {
 public:
  void Configure(ecs::MissionEntity& mission) final;
  void OnComplete() override { subscriptions.Clear(); }

 protected:
  ecs::MissionEntity& Mission() const { return *_mission; }
  const MissionParams& Params() const { return _params; }
  foundation::GlobalId Id() const { return _params.ids.front(); }
  void Complete() { _mission->IsComplete(true); }

  engine::SubscriptionSet subscriptions;

 private:
  ecs::MissionEntity* _mission = nullptr;  // which owns this
  MissionParams _params;
};

}  // namespace progression
