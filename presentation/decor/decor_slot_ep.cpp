/*
 * Presents a place for furniture: sets up its camera target, puts the chosen model in as a child
 * and shows the box while an order waits. The slot's entity drives the box through its blueprint
 * id and completion, while the model and the kind's icon are set through calls from outside.
 */
#include "presentation/decor/decor_slot_ep.h"

#include "config/assets_base.h"
#include "config/design_text.h"
#include "engine/navigation.h"
#include "media/animator/kelm_animator.h"
#include "media/audio/audio_data.h"

namespace presentation {

DecorSlotEp::DecorSlotEp() {
  floatingUi.values = std::make_shared<FloatingUiValues>();
  interactable.values = std::make_shared<world::InteractableValues>();
  ViewOf(*interactable.values);
  auto look = std::make_shared<world::CameraAction>();
  // Set before the move below, which leaves the pointer empty.
  look->operation = world::ECameraOperation::FocusOn;
  cameraTarget.values = std::move(look);
}

void DecorSlotEp::Configure(const engine::Json& options) {
  decorSlotId = config::IdAt(options, "slot");
  // The camera looks from the south, however the place is turned.
  if (const auto& look = cameraTarget.values->target) {
    // The local offset is added unturned: a slot at (10, 0, 5) with an offset of (0, 8, -6) gives
    // (10, 8, -1) at any rotation.
    look->Position(Transform().Position() + look->LocalPosition());
  }
}

void DecorSlotEp::Place(const std::string& visualId) {
  const auto& furniture = config::FurnitureAssets::Get(visualId);
  if (!furniture) return;
  // As a child of the slot the model can be found by OnCompleted(), so it must be placed before
  // that for its "build" clip to play.
  const FurnitureModel& placed = engine::Instantiate(furniture, {.parent = &Owner()});
  if (auto* obstacle = placed.Owner().GetComponent<engine::NavMeshSource>()) {
    obstacle->Enabled(true);
  }
}

void DecorSlotEp::ShowKind(const std::string& icon) {
  if (!kindIcon) return;
  kindIcon->Sprite(config::IconAssets::Get(icon));
  kindIcon->Transform().Parent()->Rotation(engine::Quaternion::Euler(90, 0, 0));
}

void DecorSlotEp::OnBeforeSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnBeforeSubscribe(entity, unsubscribe);
  entity.TryAddPrimaryGlobalId(decorSlotId);
  entity.IsDecorSlotPresent(true);
}

void DecorSlotEp::OnSubscribe(ecs::GameEntity& entity, engine::SubscriptionSet& unsubscribe) {
  AObjectEp::OnSubscribe(entity, unsubscribe);
  unsubscribe.Add(entity.SubscribeBlueprintId(engine::Bind<&DecorSlotEp::OnOrdered>(this), true));
  unsubscribe.Add(entity.SubscribeComplete(engine::Bind<&DecorSlotEp::OnCompleted>(this), true));
  unsubscribe.Add(
      entity.SubscribeCompleteRemoved(engine::Bind<&DecorSlotEp::OnCompleteRemoved>(this), true));
  // With an order, OnOrdered() decides about the box; this covers the slot that has none.
  if (!entity.HasBlueprintId()) decorBox->SetActive(false);
}

void DecorSlotEp::OnCompleted(ecs::GameEntity&) {
  onCompleted.Invoke();
  // The event goes out in either case, but sound, unpacking and clip wait until the presenter is
  // configured.
  if (!IsConfigured()) return;
  PlaySfx(completedSound.Get());
  Unpack();
  const auto* furniture = Owner().GetComponentInChildren<FurnitureModel>();
  if (furniture && furniture->animator) furniture->animator->Play("build");
}

void DecorSlotEp::Unpack() {
  const auto hide = [box = decorBox] {
    if (box) box->SetActive(false);
  };
  auto* animator = decorBox->GetComponent<media::KelmAnimator>();
  // Without an animator, or when the box can't be seen, there is no clip to wait for.
  if (!animator || !decorBox->ActiveInHierarchy()) return hide();
  animator->Play("unpack", hide);
}

}  // namespace presentation
