/*
 * Ties the steps of a crafting order to changes of its components. Each reactive system names in
 * its constructor the changes that wake it, its Filter decides which orders count, and Execute
 * does the work. The countdown is the centre: while it is set it drives the progress, and its
 * removal both completes the order and may let the station rest. A change to when a component is
 * added or removed therefore reaches several systems at once.
 */
#pragma once

#include "runtime/contexts/craft_context.h"
#include "runtime/core/countdown_system.h"
#include "runtime/ecs/reactive_system.h"

namespace config {
class ICraftBase;
class IStationsBase;
}  // namespace config
namespace ecs {
class FloatingUiContext;
class GameContext;
}  // namespace ecs

namespace economy {

// Orders go on where they were saved. One whose recipe is missing waits until the tables have it
// again, as it is paid.
class CraftInitializeSystem final : public ecs::IInitializeSystem {
 public:
  CraftInitializeSystem(ecs::CraftContext& crafts, const config::ICraftBase& craftBase)
      : _crafts(crafts), _craftBase(craftBase) {}
  // Has to run before CraftService is used, as it creates the set of allowed recipes which that
  // service fills.
  void Initialize() override;

 private:
  ecs::CraftContext& _crafts;
  const config::ICraftBase& _craftBase;
};

// Woken by the claim on an order. It marks the order as destroyed and takes off its completion,
// but doesn't delete the entity itself.
class CraftDestroySystem final : public ecs::ReactiveSystem<ecs::CraftEntity> {
 public:
  explicit CraftDestroySystem(ecs::CraftContext& crafts)
      : ReactiveSystem(crafts, {ecs::CraftMatcher::Claimed().Added()}) {}

 private:
  void Execute(const ecs::Entities<ecs::CraftEntity>& orders) override;
};

// Only chooses the component to count down. The type and the lookup index have to name the same
// one.
class CraftCountdownSystem final
    : public core::ACountdownSystem<ecs::CraftEntity, ecs::CountdownComponent> {
 public:
  CraftCountdownSystem(ecs::CraftContext& crafts, core::ITimeProvider& timeProvider)
      : ACountdownSystem(crafts, timeProvider, ecs::CraftComponentsLookup::Countdown) {}
};

class StationStartProducingCraftSystem final : public ecs::ReactiveSystem<ecs::CraftEntity> {
 public:
  StationStartProducingCraftSystem(ecs::CraftContext& crafts, ecs::GameContext& game,
                                   const config::IStationsBase& stationsBase)
      : ReactiveSystem(crafts, {ecs::CraftMatcher::PrimaryGlobalId().Added()}),
        _game(game),
        _stationsBase(stationsBase) {}

 private:
  // CraftInitializeSystem gives no countdown to an order that is complete or has no recipe. Such
  // an order must not set the station to work.
  bool Filter(ecs::CraftEntity& order) override {
    return ReactiveSystem::Filter(order) && order.HasCountdown();
  }
  void Execute(const ecs::Entities<ecs::CraftEntity>&) override;

  ecs::GameContext& _game;
  const config::IStationsBase& _stationsBase;
};

// Keeps the progress in step with the time left, since CraftInitializeSystem works out the
// remaining time from the progress alone.
class CraftProgressUpdateSystem final : public ecs::ReactiveSystem<ecs::CraftEntity> {
 public:
  explicit CraftProgressUpdateSystem(ecs::CraftContext& crafts)
      : ReactiveSystem(crafts, {ecs::CraftMatcher::Countdown().Added()}) {}

 private:
  // Execute reads the produce time without a check, so orders without one have to be kept out
  // here.
  bool Filter(ecs::CraftEntity& order) override {
    return ReactiveSystem::Filter(order) && order.HasProduceTime();
  }
  void Execute(const ecs::Entities<ecs::CraftEntity>& orders) override;
};

// The removal of the countdown is what finishes an order; the seconds aren't compared with zero
// here.
class CraftProgressCompleteSystem final : public ecs::ReactiveSystem<ecs::CraftEntity> {
 public:
  CraftProgressCompleteSystem(ecs::CraftContext& crafts, const config::ICraftBase& craftBase)
      : ReactiveSystem(crafts, {ecs::CraftMatcher::Countdown().Removed()}), _craftBase(craftBase) {}

 private:
  // Lets an order be completed once: Execute sets the completion and removes the other two
  // components, so the same order no longer passes. It also makes sure that there is something to
  // remove.
  bool Filter(ecs::CraftEntity& order) override {
    return ReactiveSystem::Filter(order) && order.HasProgress() && order.HasProduceTime() &&
           !order.IsComplete();
  }
  void Execute(const ecs::Entities<ecs::CraftEntity>& orders) override;

  const config::ICraftBase& _craftBase;
};

// The station rests when nothing is being made, also while something waits there.
class StationCompleteProducingCraftSystem final : public ecs::ReactiveSystem<ecs::CraftEntity> {
 public:
  StationCompleteProducingCraftSystem(ecs::CraftContext& crafts, ecs::GameContext& game,
                                      const config::IStationsBase& stationsBase)
      : ReactiveSystem(crafts, {ecs::CraftMatcher::Countdown().Removed()}),
        _producing(crafts.GetGroup(ecs::CraftMatcher::Countdown())),
        _game(game),
        _stationsBase(stationsBase) {}

 private:
  bool Filter(ecs::CraftEntity& order) override {
    return ReactiveSystem::Filter(order) && order.HasPrimaryGlobalId();
  }
  // Ignores the orders it gets and asks the group instead, so two that finish together stop the
  // station just once.
  void Execute(const ecs::Entities<ecs::CraftEntity>&) override;

  // Orders that have a countdown, whether or not they woke the system.
  ecs::Group<ecs::CraftEntity>& _producing;
  ecs::GameContext& _game;
  const config::IStationsBase& _stationsBase;
};

// A claim takes off the completion and sets the destroyed mark, and both are triggers here, so the
// alert is renewed after a claim as well as after a finished order.
class UpdateAlertCraftSystem final : public ecs::ReactiveSystem<ecs::CraftEntity> {
 public:
  UpdateAlertCraftSystem(ecs::CraftContext& crafts, ecs::GameContext& game,
                         ecs::FloatingUiContext& floatingUi,
                         const config::IStationsBase& stationsBase)
      : ReactiveSystem(crafts, {ecs::CraftMatcher::Destroyed().AddedOrRemoved(),
                                ecs::CraftMatcher::Complete().AddedOrRemoved()}),
        _game(game),
        _floatingUi(floatingUi),
        _stationsBase(stationsBase) {}

 private:
  // Asks for the id alone, because the mark that woke the system may have been taken off just as
  // well as set.
  bool Filter(ecs::CraftEntity& order) override { return order.HasPrimaryGlobalId(); }
  void Execute(const ecs::Entities<ecs::CraftEntity>&) override;

  ecs::GameContext& _game;
  ecs::FloatingUiContext& _floatingUi;
  const config::IStationsBase& _stationsBase;
};

// Marks the order that has come farthest. Only a new or a finished order moves the mark.
class UpdateFastestCompleteCraftSystem final : public ecs::ReactiveSystem<ecs::CraftEntity> {
 public:
  explicit UpdateFastestCompleteCraftSystem(ecs::CraftContext& crafts)
      : ReactiveSystem(crafts, {ecs::CraftMatcher::PrimaryGlobalId().Added(),
                                ecs::CraftMatcher::Complete().Added()}),
        _orders(crafts.GetGroup(ecs::CraftMatcher::PrimaryGlobalId())) {}

 private:
  // It doesn't matter which order woke the system, as Execute goes through the whole group. A
  // finished order has to pass too, so that the mark can move on to another.
  bool Filter(ecs::CraftEntity&) override { return true; }
  void Execute(const ecs::Entities<ecs::CraftEntity>&) override;

  // Holds finished and waiting orders as well; Execute skips those that are complete or have no
  // countdown.
  ecs::Group<ecs::CraftEntity>& _orders;
};

}  // namespace economy
