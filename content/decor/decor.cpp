/*
 * Registers the furniture and the slot in which a piece of it can be placed. Each furniture
 * template is made from a row of one table. A slot is put together from a standing ring with an
 * icon, a box with its own obstacle, floating panels and a camera target. On completion the slot
 * frees the way and may turn the camera to itself.
 */
#include "content/decor/decor.h"

#include "content/decor/furniture_models.h"
#include "content/shadowless_material.h"
#include "content/solid.h"
#include "content/standing_ring.h"
#include "content/world_canvas.h"
#include "engine/navigation.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "media/animator/kelm_animator.h"
#include "presentation/camera/camera_glance.h"
#include "presentation/decor/decor_panels.h"
#include "presentation/decor/decor_slot_ep.h"
#include "runtime/core/entity_link.h"
#include "ui/theme.h"

namespace content {
namespace {

using engine::NewObject;
using engine::SceneObject;

// The mesh is given as a function, so that the table can be constant and nothing is built until a
// piece is made.
struct Furniture {
  const char* name;  // as the blueprints call it
  MeshHandle (*mesh)();
  // For carpets: one walks over them, so they get no obstacle, and they cast no shadow.
  bool isFlat = false;
};
constexpr Furniture AllFurniture[] = {
    {"GardenChair", GardenChair},
    {"Armchair", Armchair},
    {"StripedCarpet", StripedCarpet, true},
    {"RoundCarpet", RoundCarpet, true},
    {"WoodenTable", WoodenTable},
    {"StoneTable", StoneTable},
    {"SimpleBed", SimpleBed},
    {"CanopyBed", CanopyBed},
    {"OakCloset", OakCloset},
};

presentation::FurnitureModel& BuildFurniture(const Furniture& kind) {
  SceneObject& object = NewObject(kind.name);
  auto& model = object.AddComponent<presentation::FurnitureModel>();
  // Nobody has to walk around a preview.
  if (!kind.isFlat) MakeSolid(object, kind.mesh()).Enabled(false);
  // Grows, while the obstacle is as large as it will be.
  SceneObject& body = NewObject("Body", &object);
  // The animator sits on this child, so what it does to the body leaves the obstacle on the parent
  // as it is.
  body.AddComponent<engine::MeshRenderer>(
      kind.mesh(), kind.isFlat ? ShadowlessMaterial() : engine::DefaultMaterial());
  model.animator = body.AddComponent<media::KelmAnimator>("Animations/Building");
  return model;
}

presentation::DecorSlotEp& BuildSlot() {
  constexpr float Radius = 1.05f;  // who stands at a chair isn't asked about the table
  constexpr float Shown = 0.6f;    // no wider than the porch
  SceneObject& object = NewObject("DecorSlot");
  object.AddComponent<core::EntityLink>();
  auto& slot = object.AddComponent<presentation::DecorSlotEp>();
  slot.completedSound = std::string("Content/Audio/RenovationComplete");
  slot.floatingUi.values->floatings = {
      presentation::FloatingPanel<presentation::OpenDecorChooseFloatingUiView>({0, 2.1f, 0}),
      presentation::FloatingPanel<presentation::DecorTimerFloatingUi>({0, 2.1f, 0})};
  // Wider than the ring that is shown: the slot reacts from 1.05 away, while the ring reaches to
  // 0.6.
  slot.interactable.values->sphereTrigger.triggerRadius = Radius;
  SceneObject& ring = AddStandingRing(object, Shown);
  presentation::ViewOf(*slot.interactable.values).interactingPlaceGo = ring;
  slot.kindIcon = ui::theme::AddIcon(AddGroundCanvas(ring, {1, 1}), "", 90);

  SceneObject& box = NewObject("Box", &object);
  box.AddComponent<engine::MeshRenderer>(FurnitureBox());
  box.AddComponent<media::KelmAnimator>("Animations/Building");
  slot.decorBox = box;
  // Kept as a reference of its own, so that the way can be freed while the box is still visible.
  const engine::Ref obstacle(MakeSolid(box, FurnitureBox()));

  // The window covers what lies south of the slot.
  SceneObject& target = NewObject("Look", &object);
  target.Transform().LocalPosition({0, 0, -1.5f});
  slot.cameraTarget.values->target = target.Transform();

  auto& glance = object.AddComponent<presentation::CameraGlance>();
  // Slot and glance are components of the same object as the event, so they are captured by
  // reference. The way is freed in either case, but the camera turns only if the slot is
  // configured.
  slot.onCompleted.Bind([&slot, &glance, obstacle] {
    obstacle->Enabled(false);  // though it is still opening
    if (slot.IsConfigured()) glance.Look();
  });
  return slot;
}

}  // namespace

void RegisterDecor() {
  // The templates keep a reference to their row. This works because the table is static; rows of a
  // local table would be gone by the time a template is used.
  for (const Furniture& kind : AllFurniture) {
    engine::RegisterTemplate(
        std::string("Content/Furniture/") + kind.name,
        [&kind]() -> presentation::FurnitureModel& { return BuildFurniture(kind); });
  }
  engine::RegisterTemplate("DecorSlot", BuildSlot);
}

}  // namespace content
