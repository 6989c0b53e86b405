#pragma once

#include "config/currency_amount.h"
#include "runtime/core/interval_system.h"

namespace economy {
class ICurrencyService;
class INextStepService;
}  // namespace economy
namespace ecs {
class GameContext;
class GameEntity;
class MissionContext;
class MissionEntity;
}  // namespace ecs

namespace progression {

// Leads the player to what his mission is about. Once the camera has shown him that, he is led to
// where he gets what he lacks for it, until he has enough of everything.
class LeadMissionSystem final : public core::IntervalUpdateSystem {
 public:
  static constexpr float INTERVAL = 0.2f;

  LeadMissionSystem(core::ITimeProvider& timeProvider, ecs::GameContext& game,
                    ecs::MissionContext& missions, economy::ICurrencyService& currencyService,
                    economy::INextStepService& nextSteps)
      : IntervalUpdateSystem(timeProvider, INTERVAL),
        _game(game),
        _missions(missions),
        _currencyService(currencyService),
        _nextSteps(nextSteps) {}

 private:
  void UpdateInterval() override;
  // What he asked for comes first. Empty when he has everything; what was paid already counts.
  config::CurrencyAmount FindMissing(const ecs::MissionEntity& mission) const;

  ecs::GameContext& _game;
  ecs::MissionContext& _missions;
  economy::ICurrencyService& _currencyService;
  economy::INextStepService& _nextSteps;
};

}  // namespace progression
