// Furniture is ordered for a slot, awaited and unpacked.
//
//   Locked -> free -> BlueprintId and Countdown (ordered) -> BlueprintId (ready) -> Complete
#pragma once

#include "engine/events.h"
#include "runtime/contexts/game_context.h"
#include "runtime/core/command_buffers.h"
#include "runtime/ecs/command_system.h"
#include "runtime/ecs/reactive_system.h"
#include "world/object_reward.h"

namespace config {
class IBlueprintBase;
class IDecorSlotBase;
}  // namespace config
namespace ecs {
class MissionContext;
}
namespace services {
class IAdsService;
}

namespace world {

class ILocationViewHolder;
class INavigationService;

// Prepares the slots when a location starts. A view whose id the tables don't know is logged and
// left unbound, and the others go on.
class InitializeDecorSlotSystem final : public ecs::IInitializeSystem {
 public:
  InitializeDecorSlotSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder,
                            const config::IDecorSlotBase& decorSlotBase,
                            const config::IBlueprintBase& blueprintBase)
      : _game(game),
        _locationViewHolder(locationViewHolder),
        _decorSlotBase(decorSlotBase),
        _blueprintBase(blueprintBase) {}
  void Initialize() override;

 private:
  // Works on the entity alone and needs no view, which lets it run before the two are bound.
  void Restore(ecs::GameEntity& slot) const;

  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
  const config::IDecorSlotBase& _decorSlotBase;
  const config::IBlueprintBase& _blueprintBase;
};

// Turns an awaited order into a ready one. There is no flag for ready: it shows as a BlueprintId
// without a Countdown on a slot that isn't complete.
class CountdownRemovedDecorSlotSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  CountdownRemovedDecorSlotSystem(ecs::GameContext& game,
                                  const config::IDecorSlotBase& decorSlotBase,
                                  const config::IBlueprintBase& blueprintBase)
      : ReactiveSystem(game, {ecs::GameMatcher::Countdown().Removed()}),
        _decorSlotBase(decorSlotBase),
        _blueprintBase(blueprintBase) {}

 private:
  // The BlueprintId test matters at the start of a location: Restore also removes the countdown of
  // a slot whose order is lost, but takes the id away first, so that slot isn't reported as ready.
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.IsDecorSlotPresent() &&
           entity.HasBlueprintId() && !entity.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& slots) override;

  const config::IDecorSlotBase& _decorSlotBase;
  const config::IBlueprintBase& _blueprintBase;
};

// Keeps Progress in step with Countdown. Progress is what Restore reads to continue the wait, so
// an order without it would start again from its full time.
class ProgressDecorSlotSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  ProgressDecorSlotSystem(ecs::GameContext& game, const config::IBlueprintBase& blueprintBase)
      : ReactiveSystem(game, {ecs::GameMatcher::Countdown().Added()}),
        _blueprintBase(blueprintBase) {}

 private:
  // Without an order there is no total time to measure the countdown against.
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.IsDecorSlotPresent() && entity.HasBlueprintId();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& slots) override;

  const config::IBlueprintBase& _blueprintBase;
};

// The parcel stands there now, and nobody can order twice.
class SetBlueprintDecorSlotSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  SetBlueprintDecorSlotSystem(ecs::GameContext& game, INavigationService& navigationService)
      : ReactiveSystem(game, {ecs::GameMatcher::BlueprintId().Added()}),
        _game(game),
        _navigationService(navigationService) {}

 private:
  // A complete slot is left out because its furniture is placed, and the nav mesh updated, by
  // CompleteDecorSlotSystem.
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.IsDecorSlotPresent() && !entity.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& slots) override;

  ecs::GameContext& _game;
  INavigationService& _navigationService;
};

// Shortens the wait by the amount in the blueprint. It writes a smaller Countdown and doesn't
// remove it, even at 0, so the step to ready is left to whatever removes the component.
class SpeedUpDecorSlotCommandSystem final
    : public ecs::CommandUpdateSystem<core::DecorSlotSpeedUpCmd> {
 public:
  SpeedUpDecorSlotCommandSystem(core::IGameCommandBuffer& commandBuffer, ecs::GameContext& game,
                                ecs::MissionContext& missions,
                                const config::IBlueprintBase& blueprintBase)
      : CommandUpdateSystem(commandBuffer),
        _game(game),
        _missions(missions),
        _blueprintBase(blueprintBase) {}

 private:
  void Execute(std::span<core::DecorSlotSpeedUpCmd> commands) override;

  ecs::GameContext& _game;
  // Asked once per batch whether a tutorial is active, so the commands of one batch are treated
  // alike.
  ecs::MissionContext& _missions;
  const config::IBlueprintBase& _blueprintBase;
};

// Opens a free slot for ordering. Restore closes slots at the start and
// SetBlueprintDecorSlotSystem closes them again with an order, so this is where these systems let
// the player back in.
class UnlockDecorSlotSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  explicit UnlockDecorSlotSystem(ecs::GameContext& game)
      : ReactiveSystem(game, {ecs::GameMatcher::Locked().Removed()}) {}

 private:
  // A slot that already has an order or its furniture stays closed when its lock goes, or a second
  // order could be placed over the first.
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.IsDecorSlotPresent() &&
           !entity.HasBlueprintId() && !entity.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& slots) override {
    for (ecs::GameEntity& slot : slots) slot.IsIgnoreInteracting(false);
  }
};

// Hands out the reward of an order and marks the slot complete. It doesn't touch the view;
// CompleteDecorSlotSystem reacts to Complete and shows the furniture. An interstitial follows
// after a short delay, so it doesn't cover the moment of unpacking.
class UnpackDecorSlotCommandSystem final
    : public ecs::CommandUpdateSystem<core::DecorSlotUnpackCmd> {
 public:
  UnpackDecorSlotCommandSystem(core::IGameCommandBuffer& commandBuffer, ecs::GameContext& game,
                               economy::ICurrencyService& currencyService,
                               economy::ICurrencyDropService& currencyDropService,
                               services::IAdsService& adsService,
                               const config::IDecorSlotBase& decorSlotBase,
                               const config::IBlueprintBase& blueprintBase)
      : CommandUpdateSystem(commandBuffer),
        _game(game),
        _reward(game, currencyService, currencyDropService),
        _adsService(adsService),
        _decorSlotBase(decorSlotBase),
        _blueprintBase(blueprintBase) {}
  // The delayed callback holds this object's address, so it must be cancelled before the object
  // goes.
  ~UnpackDecorSlotCommandSystem() override { _advertisement.Dispose(); }

 private:
  void Execute(std::span<core::DecorSlotUnpackCmd> commands) override;

  ecs::GameContext& _game;
  ObjectReward _reward;
  services::IAdsService& _adsService;
  const config::IDecorSlotBase& _decorSlotBase;
  const config::IBlueprintBase& _blueprintBase;
  // Holds the one delayed advertisement. While it is active no other is scheduled, so overwriting
  // it can't leave a callback behind that the destructor doesn't reach.
  engine::Subscription _advertisement;
};

// Places the furniture, also that of earlier visits.
class CompleteDecorSlotSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  CompleteDecorSlotSystem(ecs::GameContext& game, const config::IBlueprintBase& blueprintBase,
                          INavigationService& navigationService)
      : ReactiveSystem(game, {ecs::GameMatcher::Complete().Added()}),
        _blueprintBase(blueprintBase),
        _navigationService(navigationService) {}

 private:
  // Complete alone isn't enough, since the look of the furniture comes from the blueprint. The id
  // therefore has to stay on the slot after unpacking, or the furniture couldn't be shown on a
  // later visit.
  bool Filter(ecs::GameEntity& entity) override {
    return ReactiveSystem::Filter(entity) && entity.IsDecorSlotPresent() && entity.HasBlueprintId();
  }
  void Execute(const ecs::Entities<ecs::GameEntity>& slots) override;

  const config::IBlueprintBase& _blueprintBase;
  INavigationService& _navigationService;
};

}  // namespace world
