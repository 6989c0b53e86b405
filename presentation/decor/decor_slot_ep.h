#pragma once

#include "engine/assets.h"
#include "engine/level.h"
#include "engine/ui/image.h"
#include "presentation/floating_ui/floating_ui_values.h"
#include "presentation/interaction/interactable_cv.h"
#include "presentation/presenters/object_ep.h"
#include "world/camera/camera_action.h"
#include "world/decor/decor_slot_view.h"

namespace presentation {

// A place for furniture: {"slot": "porchChair"}. What was ordered waits in a box until it is
// unpacked.
class DecorSlotEp final : public AObjectEp,
                          public world::IDecorSlotView,
                          public engine::LevelConfigurable {
 public:
  core::CpInit<ecs::FloatingUiComponent> floatingUi{*this};
  core::CpInit<ecs::InteractableComponent> interactable{*this};
  // How the slot is shown while the player chooses.
  core::CpInit<ecs::CameraActionComponent> cameraTarget{*this};
  foundation::GlobalId decorSlotId;
  engine::Ref<engine::Image> kindIcon;  // lies where one chooses
  // May have an animator with the clip "unpack".
  engine::Ref<engine::SceneObject> decorBox;
  engine::AssetRef<media::AudioData> completedSound;  // not at the start
  engine::TemplateEvent<> onCompleted, onNotCompleted;

  // With the default values, for the template to change.
  DecorSlotEp();

  foundation::GlobalId DecorSlotId() const override { return decorSlotId; }
  core::EntityPresent& Present() override { return *this; }
  void Place(const std::string& visualId) override;
  void ShowKind(const std::string& icon) override;
  void Configure(const engine::Json& options) override;

 protected:
  void OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;
  void OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) override;

 private:
  void OnOrdered(ecs::GameEntity& slot, const foundation::GlobalId&) {
    decorBox->SetActive(!slot.IsComplete());
  }
  void OnCompleted(ecs::GameEntity&);
  void OnCompleteRemoved(ecs::GameEntity&) { onNotCompleted.Invoke(); }
  void Unpack();
};

}  // namespace presentation
