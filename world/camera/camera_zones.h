// Places in the level where the player is seen through another camera.
#pragma once

#include <string>

#include "runtime/ecs/systems.h"
#include "world/interaction/interact_handlers.h"

namespace core {
class EntityPresent;
}

namespace world {

class ILocationViewHolder;

// What a zone's CameraId component points to. The handler passes the id to SetPlayerCamera as it
// is.
class CameraIdValues {
 public:
  std::string cameraId;
};

class ICameraZoneView {
 public:
  virtual ~ICameraZoneView() = default;
  virtual core::EntityPresent& Present() = 0;
};

// Ties the zone views of the current location to game entities. The view holder must have a
// location before Initialize runs.
class InitializeCameraZoneSystem final : public ecs::IInitializeSystem {
 public:
  InitializeCameraZoneSystem(ecs::GameContext& game, ILocationViewHolder& locationViewHolder)
      : _game(game), _locationViewHolder(locationViewHolder) {}
  void Initialize() override;

 private:
  ecs::GameContext& _game;
  ILocationViewHolder& _locationViewHolder;
};

// One handler serves all camera zones: Initialize is called per zone and adds to the same set of
// subscriptions.
class CameraZoneInteractHandler final : public IInteractHandler {
 public:
  CameraZoneInteractHandler(ecs::GameContext& game, ICameraService& cameraService)
      : _occupied(game.GetGroup(ecs::GameMatcher::AllOf(ecs::GameMatcher::InteractHandler(),
                                                        ecs::GameMatcher::BeginInteract()))),
        _cameraService(cameraService) {}

  EInteractHandler Type() const override { return EInteractHandler::CameraZone; }
  void Initialize(ecs::GameEntity& zone) override;

 private:
  void OnBegin(ecs::GameEntity& zone, const core::Uid&);
  void OnEnd(ecs::GameEntity& zone);

  // Whatever is being interacted with now, of any handler type, so OnEnd has to compare types
  // before it reads a camera id.
  ecs::Group<ecs::GameEntity>& _occupied;
  ICameraService& _cameraService;
  // Two for each zone handed to Initialize, one for its begin and one for its end.
  engine::SubscriptionSet _subscriptions;
};

}  // namespace world
