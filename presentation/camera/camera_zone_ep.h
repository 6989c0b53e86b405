#pragma once

#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/camera/camera_zones.h"

namespace presentation {

// Where the player is seen through another camera, while the story wants that.
class CameraZoneEp final : public AObjectEp, public world::ICameraZoneView {
 public:
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  core::CpInit<ecs::CameraIdComponent> cameraId{*this};
  foundation::GlobalId id;

  // With the default values, for the template to change.
  CameraZoneEp() {
    interactable.values = std::make_shared<world::InteractableValues>();
    ViewOf(*interactable.values);
    cameraId.values = std::make_shared<world::CameraIdValues>();
  }
  core::EntityPresent& Present() override { return *this; }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.AddInteractHandler(std::make_shared<world::InteractHandlerValues>(
        world::InteractHandlerValues{world::EInteractHandler::CameraZone}));
    entity.AddPrimaryGlobalId(id);
  }
};

}  // namespace presentation
