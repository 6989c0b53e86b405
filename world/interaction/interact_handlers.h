// Things that do something of their own when somebody comes or goes. Each names its handler, which
// then listens to it as long as it is there.
#pragma once

#include <vector>

#include "engine/events.h"
#include "foundation/ordered_map.h"
#include "runtime/contexts/game_context.h"
#include "runtime/ecs/reactive_system.h"
#include "world/interaction/interact_handler_values.h"

namespace economy {
class ICurrencyService;
}

namespace world {

class ICameraService;

class IInteractHandler {
 public:
  virtual ~IInteractHandler() = default;
  virtual EInteractHandler Type() const = 0;
  virtual void Initialize(ecs::GameEntity& entity) = 0;
};

class InteractHandlerSystem final : public ecs::ReactiveSystem<ecs::GameEntity> {
 public:
  InteractHandlerSystem(ecs::GameContext& game, const std::vector<IInteractHandler*>& handlers)
      : ReactiveSystem(game, {ecs::GameMatcher::InteractHandler().Added()}) {
    for (IInteractHandler* handler : handlers) _handlers.Add(handler->Type(), handler);
  }

 private:
  void Execute(const ecs::Entities<ecs::GameEntity>& entities) override;

  foundation::OrderedMap<EInteractHandler, IInteractHandler*> _handlers;
};

// Whoever leaves the zone of a house has left his building materials there.
class RetrieveHouseMaterialsInteractHandler final : public IInteractHandler {
 public:
  RetrieveHouseMaterialsInteractHandler(ecs::GameContext& game,
                                        economy::ICurrencyService& currencyService)
      : _game(game), _currencyService(currencyService) {}

  EInteractHandler Type() const override { return EInteractHandler::RetrieveHouseMaterials; }
  void Initialize(ecs::GameEntity& zone) override;

 private:
  void HandOver(const ecs::GameEntity& zone, core::Uid characterUid);

  ecs::GameContext& _game;
  economy::ICurrencyService& _currencyService;
  // Zones lose their components when the game ends too, and then this is gone.
  engine::SubscriptionSet _subscriptions;
};

// The camera looks at everything that is broken in the house.
class ShowHouseIssueInteractHandler final : public IInteractHandler {
 public:
  ShowHouseIssueInteractHandler(ecs::GameContext& game, ICameraService& cameraService)
      : _game(game), _cameraService(cameraService) {}

  EInteractHandler Type() const override { return EInteractHandler::ShowHouseIssue; }
  void Initialize(ecs::GameEntity& zone) override;

 private:
  void OnInteracted(ecs::GameEntity& zone, const core::Uid&);

  ecs::GameContext& _game;
  ICameraService& _cameraService;
  engine::SubscriptionSet _subscriptions;
};

}  // namespace world
