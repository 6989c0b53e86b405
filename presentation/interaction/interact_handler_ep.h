// Places that do something of their own when somebody comes or goes.
#pragma once

#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/camera/camera_zones.h"
#include "world/interaction/interact_handler_values.h"

namespace presentation {

class InteractHandlerEp final : public AObjectEp {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::InteractHandlerComponent> interactHandler{*this};

  // With the default values, for the template to change.
  InteractHandlerEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
    interactHandler.values = std::make_shared<world::InteractHandlerValues>();
  }
};

class LeaveHouseZoneEp final : public AObjectEp {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::CameraIdComponent> cameraId{*this};

  // With the default values, for the template to change.
  LeaveHouseZoneEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
    cameraId.values = std::make_shared<world::CameraIdValues>();
  }

 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AObjectEp::OnSubscribe(entity, unsubscribe);
    entity.AddInteractHandler(std::make_shared<world::InteractHandlerValues>(
        world::InteractHandlerValues{world::EInteractHandler::LeaveHouseZone}));
  }
};

}  // namespace presentation
