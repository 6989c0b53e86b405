#pragma once

#include "config/design_text.h"
#include "engine/level.h"
#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/camera/camera_zones.h"

namespace presentation {

// Where the player is seen through another camera: {"camera": "glance", "id": "gardenView"}. One
// with an id is closed until an action opens it, see actionCameraDict in ActionGraphData.json.
class CameraZoneEp final : public AObjectEp,
                           public world::ICameraZoneView,
                           public engine::LevelConfigurable {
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
  void Configure(const engine::Json& options) override {
    cameraId.values->cameraId = options["camera"].AsText();
    if (options.Find("id")) id = config::IdAt(options, "id");
    interactable.values->ignoreInteractingOnAwake = id != foundation::GlobalId::Empty;
  }

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override {
    AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
    entity.AddInteractHandler(std::make_shared<world::InteractHandlerValues>(
        world::InteractHandlerValues{world::EInteractHandler::CameraZone}));
    if (id != foundation::GlobalId::Empty) entity.AddPrimaryGlobalId(id);
  }
};

}  // namespace presentation
