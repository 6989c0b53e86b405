/*
 * Sets up what floor and wall constructions share: where one enters, pays and takes tools, what
 * shows before and after the work, and where the camera looks. All helper objects become children
 * of the construction, and their places are counted from it. The pay zone and the tool zones also
 * go into ownedPresents. The old mesh is switched by the construction's finished and unfinished
 * events, and the last part triggers the glance.
 */
#include "content/constructions/construction_setup.h"

#include "config/design_text.h"
#include "content/payment/pay_zone.h"
#include "content/shadowless_material.h"
#include "engine/render.h"
#include "engine/transform.h"
#include "presentation/camera/camera_glance.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "presentation/weapons/equip_weapon_ep.h"

namespace content {

using engine::NewObject;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;

namespace {

// Extents reach from the middle to each side, hence the halves: a size of 6 by 5 gives 3 and 2.5.
// The box is 3 high, half of it below the point.
void Fill(world::InteractableValues& values, const SceneObject& middle, Vector2 size) {
  values.triggerType = world::ETriggerType::Box;
  values.boxTrigger.point = middle.Transform();
  values.boxTrigger.bounds.extents = {size.x / 2, 1.5f, size.y / 2};
}

}  // namespace

void AddToolZone(presentation::ConstructionEp& construction, Vector3 place, Vector2 size) {
  SceneObject& object = NewObject("Tools", &construction.Owner());
  object.Transform().LocalPosition(place);
  object.AddComponent<core::EntityLink>();
  auto& zone = object.AddComponent<presentation::EquipWeaponEp>();
  Fill(*zone.interactable.values, object, size);
  construction.ownedPresents.emplace_back(zone);
}

void SetUpConstruction(presentation::ConstructionEp& construction, Vector3 middle, Vector2 size,
                       Vector3 payPlace, const std::shared_ptr<engine::Mesh>& oldMesh) {
  SceneObject& owner = construction.Owner();
  // The owner must already bear its id as its name here, since the design tables are looked up by
  // it.
  construction.constructionId = config::IdNamed(owner.Name());
  SceneObject& center = NewObject("Middle", &owner);
  center.Transform().LocalPosition(middle);
  // Who is sent here has to pay first. The price needn't lie in the middle.
  SceneObject& goal = NewObject("Goal", &owner);
  goal.Transform().LocalPosition(payPlace);
  Fill(*construction.interactable.values, goal, size);
  // The trigger hangs on the goal, so its box is shifted back to cover the whole room. With the
  // price 2 to the right of the middle, the center is at -2.
  construction.interactable.values->boxTrigger.bounds.center = middle - payPlace;
  // Room for three currencies.
  const Vector2 plot{1.8f, std::min(size.y, 1.95f)};
  // The plot is at most 1.95 deep; in a room 1.5 deep it shrinks to 1.5.
  construction.ownedPresents.emplace_back(AddPayZone(owner, payPlace + Vector3{0, 0.04f, 0}, plot));

  SceneObject& old = NewObject("Old", &owner);
  old.AddComponent<engine::MeshRenderer>(oldMesh, ShadowlessMaterial());
  construction.onUnfinished.Bind([old = engine::Ref(old)] { old->SetActive(true); });
  construction.onFinished.Bind([old = engine::Ref(old)] { old->SetActive(false); });

  auto& glance = center.AddComponent<presentation::CameraGlance>();
  glance.seconds = 1.5f;
  // The glance is captured by reference, so the middle object has to live as long as the
  // construction can call this.
  construction.onLastPart.Bind([&glance](float secondsLeft) { glance.Look(secondsLeft); });
}

}  // namespace content
