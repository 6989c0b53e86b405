/*
 * Registers the templates for houses and what belongs in them. House, room, furniture and action
 * place are bare presents made by the generic Register, while the breakage place is put together
 * by hand with a trigger, a ring, a mesh and a notification. Its onBroken and onFixed callbacks
 * switch the damage and the notification on and off.
 */
#include "content/houses/houses.h"

#include "content/new_present.h"
#include "content/notification.h"
#include "content/palette.h"
#include "content/standing_ring.h"
#include "engine/assets.h"
#include "engine/mesh_builder.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "presentation/characters/notification_world_ui_view.h"
#include "presentation/houses/house_ep.h"
#include "presentation/houses/house_places.h"
#include "world/interaction/interactable_actions.h"

namespace content {
namespace {

using engine::NewObject;
using engine::Ref;
using engine::SceneObject;

std::shared_ptr<engine::Mesh> BurstPipe() {
  return engine::SharedMesh("BurstPipe", [](engine::MeshBuilder& pipe) {
    pipe.Color(palette::Blue)
        .Cylinder({0.1f, 0, -0.1f}, 0.55f, 0.03f, 0.01f)
        .Color(palette::Iron)
        .Capsule({-0.5f, 0.12f, 0.2f}, {-0.05f, 0.12f, 0.2f}, 0.08f)
        .Capsule({0.1f, 0.2f, 0.15f}, {0.5f, 0.12f, 0.25f}, 0.08f);
  });
}

// The player mends it by standing there.
presentation::BreakagePlaceEp& BuildBreakage() {
  constexpr float Radius = 1.2f;
  auto& place = NewPresent<presentation::BreakagePlaceEp>("BreakagePlace");
  world::InteractableValues& values = *place.interactable.values;
  values.ignoreInteractingOnAwake = false;
  values.multipleInteracting = true;
  values.sphereTrigger.triggerRadius = Radius;
  values.interactType = world::EInteractType::Timeout;
  // The ring is drawn with a radius of 0.8 inside a trigger of 1.2, so whoever stands on it is
  // well within reach.
  presentation::ViewOf(values).interactingPlaceGo = AddStandingRing(place.Owner(), Radius - 0.4f);

  SceneObject& damage = NewObject("Damage", &place.Owner());
  damage.AddComponent<engine::MeshRenderer>(BurstPipe());
  const Ref notification(AddNotification(place.Owner(), {0, 1.6f, 0}));
  place.onBroken.Bind([place = Ref(place), damage = Ref(damage), notification] {
    // Needs the entity of the place to exist already. The place is set to go once the interaction
    // is done, and only then is the damage shown.
    place->Entity()->IsDestroyOnInteracted(true);
    place->Entity()->ReplaceInteractableAction(world::EInteractableActions::Interact);
    damage->SetActive(true);
    notification->Show(engine::Load<engine::Sprite>("Content/Icons/Hammer"));
  });
  place.onFixed.Bind([damage = Ref(damage), notification] {
    // Both references are tested, so a call that comes after either object is gone does nothing to
    // it.
    if (damage) damage->SetActive(false);
    if (notification) notification->Hide();
  });
  return place;
}

template <class TPresent>
void Register(const char* name) {
  // The name serves both the template and the new object. Only the pointer is captured, so pass a
  // literal or another string that lives as long as the template.
  engine::RegisterTemplate(name, [name]() -> TPresent& { return NewPresent<TPresent>(name); });
}

}  // namespace

void RegisterHouses() {
  Register<presentation::HouseEp>("House");
  Register<presentation::RoomEp>("Room");
  Register<presentation::RoomFurnitureEp>("RoomFurniture");
  Register<presentation::ActionPlaceEp>("ActionPlace");
  engine::RegisterTemplate("BreakagePlace", BuildBreakage);
}

}  // namespace content
