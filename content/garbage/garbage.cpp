/*
 * Defines the kinds of garbage and builds two templates from each: one for outside, and one with
 * the prefix "House" for rooms. Both take their id from the design tables and share AddBody and
 * BreakApart, so they look alike and break alike. The outside one also blocks navigation, equips
 * tools and carries floating panels. Health and damage arrive through callbacks bound while
 * building, and these hold references to the objects they animate.
 */
#include "content/garbage/garbage.h"

#include "config/design_text.h"
#include "content/effects.h"
#include "content/garbage/garbage_models.h"
#include "content/new_present.h"
#include "content/palette.h"
#include "content/tools/hit_effects.h"
#include "content/yard_props.h"
#include "engine/navigation.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "presentation/floating_ui/floating_ui_view.h"
#include "presentation/garbage/garbage_ep.h"
#include "presentation/weapons/equip_weapon_ep.h"
#include "world/garbage/garbage_group.h"

namespace content {
namespace {

using engine::NewObject;
using engine::SceneObject;

// One row of the table below. The name must be unique, since templates are registered under it;
// the garbage id need not be, as the sofa and the closet share "oldFurniture".
struct Kind {
  const char* name;
  const char* garbage;  // in the design tables
  MeshHandle (*mesh)();
  // Also sets the trigger radius, the height of the floating panels and whether the camera shakes
  // at the end.
  engine::Vector3 size;  // what nobody walks through
  std::vector<engine::Color> chunks;
  const char* sound;
};

const std::vector<Kind>& Kinds() {
  // Static, because the registered builders keep references to these rows. Returning a copy, or
  // changing the list after registration, would leave them dangling.
  static const std::vector<Kind> kinds = {
      {"LeafPile",
       "leaves",
       LeafPile,
       {0.5f, 0.4f, 0.5f},
       {palette::Orange, palette::Yellow, palette::Red},
       "Sweep"},
      {"Crate",
       "crate",
       Crate,
       {0.8f, 0.8f, 0.8f},
       {palette::Wood, palette::WoodLight, palette::WoodDark},
       "HitWood"},
      {"RubblePile",
       "rubble",
       RubblePile,
       {0.9f, 0.7f, 0.9f},
       {palette::Brick, palette::Stone, palette::Plaster},
       "HitStone"},
      {"ScrapPile",
       "scrap",
       ScrapPile,
       {0.9f, 0.7f, 0.9f},
       {palette::Iron, palette::Stone, palette::Wood},
       "HitStone"},
      {"ConcreteBlock",
       "concrete",
       ConcreteBlock,
       {1.2f, 0.8f, 0.9f},
       {palette::Stone, palette::Plaster},
       "HitStone"},
      {"OldSofa",
       "oldFurniture",
       OldSofa,
       {1, 0.7f, 0.9f},
       {palette::Wood, palette::Plaster, palette::Iron},
       "HitWood"},
      {"OldCloset",
       "oldFurniture",
       OldCloset,
       {1, 1, 0.9f},
       {palette::Wood, palette::WoodDark, palette::Iron},
       "HitWood"},
  };
  return kinds;
}

engine::NavMeshModifierVolume& AddObstacle(SceneObject& object, engine::Vector3 size,
                                           std::string_view surface) {
  auto& volume = object.AddComponent<engine::NavMeshModifierVolume>();
  // Raised by half the height so that the volume stands on the ground: 0.8 high gives a centre at
  // 0.4.
  volume.center = {0, size.y / 2, 0};
  volume.size = size;
  volume.surfaces = engine::NavMesh::MaskOf(engine::NavMesh::AreaFromName(surface));
  return volume;
}

// Whoever comes near takes the right tool.
presentation::EquipWeaponEp& AddEquipZone(SceneObject& garbage, float radius) {
  auto& zone = NewPresent<presentation::EquipWeaponEp>("EquipZone", &garbage);
  zone.interactable.values->ignoreInteractingOnAwake = false;
  zone.interactable.values->multipleInteracting = true;  // one may pay and trade beside it
  zone.interactable.values->sphereTrigger.triggerRadius = radius;
  return zone;
}

// Its pieces still fly when it is broken.
void BreakApart(SceneObject& garbage, presentation::HitReaction& reaction,
                engine::Transform& pile) {
  // The chunks start first. The pile has shrunk to nothing after 0.06 + 0.18 = 0.24 seconds, and
  // the object stays until 1.2 so that the reaction can play out.
  reaction.React();
  engine::ScaleTo(pile, {}, 0.18f).Delay(0.06f);
  engine::Destroy(garbage, 1.2f);
}

struct Body {
  presentation::HitReaction& reaction;
  engine::Transform& pile;  // vanishes in the end
};

// The blow squashes the body; what vanishes is inside.
Body AddBody(SceneObject& garbage, const Kind& kind) {
  // Two nested objects keep two animations apart: the hit reaction sits on the outer one, and the
  // final shrinking scales only the inner one, which carries the mesh.
  SceneObject& body = NewObject("Body", &garbage);
  SceneObject& pile = NewObject("Pile", &body);
  pile.AddComponent<engine::MeshRenderer>(kind.mesh());
  return {AddHitReaction(body, kind.chunks, kind.sound), pile.Transform()};
}

// In houses. Nobody has to walk around it.
presentation::GarbageEp& BuildHouseGarbage(const Kind& kind) {
  auto& garbage = NewPresent<presentation::GarbageEp>("House" + std::string(kind.name));
  garbage.id = config::IdNamed(kind.garbage);
  garbage.interactable.values->ignoreInteractingOnAwake = false;
  garbage.interactable.values->multipleInteracting = true;
  garbage.interactable.values->sphereTrigger.triggerRadius = kind.size.x / 2 + 1.7f;
  const Body body = AddBody(garbage.Owner(), kind);
  garbage.healthViewBehavior.onHealthNormalized.Bind([object = engine::Ref(garbage.Owner()),
                                                      reaction = engine::Ref(body.reaction),
                                                      pile = engine::Ref(body.pile)](float left) {
    // Zero or less breaks it, anything below 1 is a hit, and exactly 1 does nothing, so a report
    // of full health causes no reaction.
    if (left <= 0) return BreakApart(*object, *reaction, *pile);
    if (left < 1) reaction->React();
  });
  return garbage;
}

presentation::OutsideGarbageEp& BuildGarbage(const Kind& kind) {
  auto& garbage = NewPresent<presentation::OutsideGarbageEp>(kind.name);
  SceneObject& object = garbage.Owner();
  garbage.id = config::IdNamed(kind.garbage);
  // Two volumes of the same size on one object, one for each surface, so that walking and the
  // trajectory are blocked separately.
  garbage.navMeshPlayerModifiersVolume.values = AddObstacle(object, kind.size, "Walkable");
  garbage.navMeshTrajectoryModifiersVolume.values = AddObstacle(object, kind.size, "Trajectory");
  // The zone reaches 1.7 beyond half the width: a crate of 0.8 gets a radius of 2.1.
  garbage.ownedPresents = {AddEquipZone(object, kind.size.x / 2 + 1.7f)};

  garbage.floatingUi.values = std::make_shared<presentation::FloatingUiValues>();
  for (const char* panel : {"HealthBarFloatingUi", "DamageFloatingView"}) {
    // Both panels float 0.5 above the top of the garbage, which is 1.3 for a crate.
    garbage.floatingUi.values->floatings.push_back({panel, 0, {0, kind.size.y + 0.5f, 0}});
  }

  const Body body = AddBody(object, kind);
  garbage.damageViewBehavior.onDamage.Bind(
      [reaction = engine::Ref(body.reaction)](float) { reaction->React(); });
  // Punches the scale of the outer body, so a highlight doesn't disturb the shrinking of the pile.
  garbage.onHighlight.Bind([place = engine::Ref(body.reaction.Transform())] {
    engine::PunchScale(*place, engine::Vector3::One() * 0.15f, 0.5f, 4);
  });
  // The size test is strict: the concrete block with 1.2 shakes the camera, the sofa and the
  // closet with exactly 1 do not. Its result is copied, so the callback needs nothing from the
  // row.
  garbage.onDead.Bind([object = engine::Ref(object), reaction = engine::Ref(body.reaction),
                       pile = engine::Ref(body.pile), isBig = kind.size.x > 1] {
    BreakApart(*object, *reaction, *pile);
    if (isBig) ShakeCamera();
  });
  return garbage;
}

}  // namespace

void RegisterGarbage() {
  for (const Kind& kind : Kinds()) {
    // The return type is spelled out because a lambda would otherwise deduce a value and try to
    // copy the component. The captured row outlives the call, as it lives in the static table.
    engine::RegisterTemplate(
        kind.name, [&kind]() -> presentation::OutsideGarbageEp& { return BuildGarbage(kind); });
    engine::RegisterTemplate(
        "House" + std::string(kind.name),
        [&kind]() -> presentation::GarbageEp& { return BuildHouseGarbage(kind); });
  }
  engine::RegisterTemplate("GarbageGroup", []() -> world::GarbageGroup& {
    return NewObject("GarbageGroup").AddComponent<world::GarbageGroup>();
  });
}

}  // namespace content
