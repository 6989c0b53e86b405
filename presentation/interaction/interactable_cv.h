// What one sees of a thing that can be interacted with: where to stand, and how far it got.
#pragma once

#include <optional>

#include "engine/scene_object.h"
#include "engine/tween.h"
#include "runtime/core/component_view.h"
#include "world/interaction/interactable_values.h"

namespace ui {
class AProgressView;
}

namespace presentation {

class InteractableCv final : public core::GameCpView<ecs::InteractableComponent> {
 public:
  // Both may be missing.
  engine::Ref<ui::AProgressView> progressView;
  engine::Ref<engine::SceneObject> interactingPlaceGo;
  bool doNotHideProgress = false;  // also while nobody is near
  engine::TemplateEvent<> onBeginInteract, onStopInteract;
  engine::TemplateEvent<> onInteracting, onIgnoreInteracting;  // open and closed
  engine::TemplateEvent<> onPlayerNearby, onPlayerFar;

 protected:
  void OnAwake() override;
  void OnSubscribe(ecs::GameEntity& entity) override;
  void OnUnsubscribe() override { ShowProgress(false); }

 private:
  void OnIgnoreInteracting(ecs::GameEntity&);
  void OnIgnoreInteractingRemoved(ecs::GameEntity& entity);
  void OnPlayerNearby(ecs::GameEntity&) { ShowPlayerNearby(true); }
  void OnPlayerNearbyRemoved(ecs::GameEntity&) { ShowPlayerNearby(false); }
  void OnBeginInteract(ecs::GameEntity&, const core::Uid&) { onBeginInteract.Invoke(); }
  void OnBeginInteractRemoved(ecs::GameEntity&) { onStopInteract.Invoke(); }

  void ShowPlayerNearby(bool isNearby);
  void ShowProgress(bool isShown);
  void ShowPlace(bool isShown);

  bool _isPlaceShown = false;
  std::optional<engine::Vector3> _placeSize;
  engine::Tween _placeTween;
};

// The view of these values, made at the first call.
InteractableCv& ViewOf(world::InteractableValues& values);

}  // namespace presentation
