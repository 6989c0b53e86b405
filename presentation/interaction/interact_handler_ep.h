// Places that do something of their own when somebody comes or goes.
#pragma once

#include "engine/level.h"
#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/camera/camera_zones.h"
#include "world/interaction/interact_handler_values.h"

namespace presentation {

// {"handler": "ShowHouseIssue"}
class InteractHandlerEp final : public AObjectEp, public engine::LevelConfigurable {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::InteractHandlerComponent> interactHandler{*this};

  // With the default values, for the template to change.
  InteractHandlerEp() {
    // The values have to exist before ViewOf, which dereferences them and puts an InteractableCv
    // into their view if there is none.
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
    interactHandler.values = std::make_shared<world::InteractHandlerValues>();
  }

  void Configure(const engine::Json& options) override { ReadValue(options, *this); }
  template <class V>
  void Fields(V& v) {
    // Refers to the field inside the values made by the constructor, so interactHandler.values
    // must not be null by the time the options are read.
    v("handler", interactHandler.values->handlerType);
  }
};

// {"camera": "player"}
class LeaveHouseZoneEp final : public AObjectEp, public engine::LevelConfigurable {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::CameraIdComponent> cameraId{*this};

  // With the default values, for the template to change.
  LeaveHouseZoneEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
    cameraId.values = std::make_shared<world::CameraIdValues>();
  }

  void Configure(const engine::Json& options) override { ReadValue(options, *this); }
  template <class V>
  void Fields(V& v) {
    // Only the camera comes from the level; what the zone does is fixed in OnSubscribe.
    v("camera", cameraId.values->cameraId);
  }

 protected:
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AObjectEp::OnSubscribe(entity, unsubscribe);
    // Each binding gives the entity fresh handler values of the type LeaveHouseZone.
    // InteractHandlerEp holds its values in a CpInit member instead, since there the level chooses
    // the type.
    entity.AddInteractHandler(std::make_shared<world::InteractHandlerValues>(
        world::InteractHandlerValues{world::EInteractHandler::LeaveHouseZone}));
  }
};

}  // namespace presentation
