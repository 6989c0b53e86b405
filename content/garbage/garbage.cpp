#include "content/garbage/garbage.h"

#include "config/design_text.h"
#include "content/effects.h"
#include "content/garbage/garbage_models.h"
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
#include "runtime/core/entity_link.h"
#include "world/garbage/garbage_group.h"

namespace content {
namespace {

using engine::NewObject;
using engine::SceneObject;

struct Kind {
  const char* name;
  const char* garbage;  // in the design tables
  MeshHandle (*mesh)();
  engine::Vector3 size;  // what nobody walks through
  std::vector<engine::Color> chunks;
  const char* sound;
};

const std::vector<Kind>& Kinds() {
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
  volume.center = {0, size.y / 2, 0};
  volume.size = size;
  volume.surfaces = engine::NavMesh::MaskOf(engine::NavMesh::AreaFromName(surface));
  return volume;
}

// Whoever comes near takes the right tool.
presentation::EquipWeaponEp& AddEquipZone(SceneObject& garbage, float radius) {
  SceneObject& object = NewObject("EquipZone", &garbage);
  object.AddComponent<core::EntityLink>();
  auto& zone = object.AddComponent<presentation::EquipWeaponEp>();
  zone.interactable.values->ignoreInteractingOnAwake = false;
  zone.interactable.values->multipleInteracting = true;  // one may pay and trade beside it
  zone.interactable.values->sphereTrigger.triggerRadius = radius;
  return zone;
}

// Its pieces still fly when it is broken.
void BreakApart(SceneObject& garbage, presentation::HitReaction& reaction,
                engine::Transform& pile) {
  reaction.React();
  engine::ScaleTo(pile, {}, 0.18f).Delay(0.06f);
  engine::Destroy(garbage, 1.2f);
}

presentation::OutsideGarbageEp& BuildGarbage(const Kind& kind) {
  SceneObject& object = NewObject(kind.name);
  object.AddComponent<core::EntityLink>();
  auto& garbage = object.AddComponent<presentation::OutsideGarbageEp>();
  garbage.id = config::IdNamed(kind.garbage);
  garbage.navMeshPlayerModifiersVolume.values = AddObstacle(object, kind.size, "Walkable");
  garbage.navMeshTrajectoryModifiersVolume.values = AddObstacle(object, kind.size, "Trajectory");
  garbage.ownedPresents = {AddEquipZone(object, kind.size.x / 2 + 1.7f)};

  garbage.floatingUi.values = std::make_shared<presentation::FloatingUiValues>();
  for (const char* panel : {"HealthBarFloatingUi", "DamageFloatingView"}) {
    garbage.floatingUi.values->floatings.push_back(
        {engine::Template<presentation::FloatingUiView>(panel), 0, {0, kind.size.y + 0.5f, 0}});
  }

  SceneObject& body = NewObject("Body", &object);
  // The blow squashes the body; what vanishes in the end is inside.
  SceneObject& pile = NewObject("Pile", &body);
  pile.AddComponent<engine::MeshRenderer>(kind.mesh());
  auto& reaction = AddHitReaction(body, kind.chunks, kind.sound);
  garbage.damageViewBehavior.onDamage.Bind(
      [reaction = engine::Ref(reaction)](float) { reaction->React(); });
  garbage.onHighlight.Bind([place = engine::Ref(body.Transform())] {
    engine::PunchScale(*place, engine::Vector3::One() * 0.15f, 0.5f, 4);
  });
  garbage.autoDestroy = false;
  garbage.onDead.Bind([object = engine::Ref(object), reaction = engine::Ref(reaction),
                       pile = engine::Ref(pile.Transform()), isBig = kind.size.x > 1] {
    BreakApart(*object, *reaction, *pile);
    if (isBig) ShakeCamera();
  });
  return garbage;
}

}  // namespace

void RegisterGarbage() {
  for (const Kind& kind : Kinds()) {
    engine::RegisterTemplate(
        kind.name, [&kind]() -> presentation::OutsideGarbageEp& { return BuildGarbage(kind); });
  }
  engine::RegisterTemplate("GarbageGroup", []() -> world::GarbageGroup& {
    return NewObject("GarbageGroup").AddComponent<world::GarbageGroup>();
  });
}

}  // namespace content
