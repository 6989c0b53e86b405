/*
 * Registers the builders of four obstacles that are paid for to open a way. BuildObstacle makes
 * what they share: the blockage component, its pay zone and the closed piece of navigation mesh.
 * BuildDoors and BuildHeap add the look and the ending, and ShowBehind a camera glance for the
 * heaps. Endings are bound twice: onCompleted plays the animation, while onCompletedState sets the
 * final state at once, so a change to one needs its match in the other.
 */
#include "content/blockages/blockages.h"

#include "config/design_text.h"
#include "content/blockages/blockage_models.h"
#include "content/effects.h"
#include "content/palette.h"
#include "content/payment/pay_zone.h"
#include "content/tools/hit_effects.h"
#include "engine/navigation.h"
#include "engine/render.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "media/animator/ease.h"
#include "presentation/blockages/blockage_ep.h"
#include "presentation/payment/currency_drop_place_ep.h"
#include "runtime/core/entity_link.h"

namespace content {
namespace {

using engine::NewObject;
using engine::Quaternion;
using engine::Ref;
using engine::SceneObject;
using engine::Vector2;
using engine::Vector3;
using presentation::BlockageEp;

struct Obstacle {
  const char* name;
  const char* blockage;  // in the design tables
  Vector2 size;          // of the ground that is closed
  Vector3 payPlace;
  int prices;  // lines that the price takes
};

BlockageEp& BuildObstacle(const Obstacle& kind) {
  SceneObject& object = NewObject(kind.name);
  object.AddComponent<core::EntityLink>();
  auto& blockage = object.AddComponent<BlockageEp>();
  blockage.blockageId = config::IdNamed(kind.blockage);
  // The zone grows by 0.5 with each price line: one line makes it 1.05 deep, two make it 1.55.
  const Vector2 paySize{1.8f, 0.55f + 0.5f * static_cast<float>(kind.prices)};
  blockage.ownedPresents = {AddPayZone(object, kind.payPlace, paySize)};

  auto& closed = object.AddComponent<engine::NavMeshModifierVolume>();
  closed.center = {0, 0.5f, 0};
  // The flat size's y is depth along z. With a height of 1 around y = 0.5 the volume stands on the
  // ground.
  closed.size = {kind.size.x, 1, kind.size.y};
  // Bound to both events, so the way is free after either. On completion it opens at once, without
  // waiting for the animation.
  const auto open = [closed = Ref(closed)] { closed->Enabled(false); };
  blockage.onCompleted.Bind(open);
  blockage.onCompletedState.Bind(open);
  return blockage;
}

// While the story waits, the camera looks at the end of it, then at what lies behind.
void ShowBehind(BlockageEp& blockage, Vector3 place) {
  // Falls outlasts the breaking of a heap: three blows of 0.32 and a last shrink of 0.2 make 1.16,
  // so the camera rests 0.34 longer before it moves on.
  constexpr float Falls = 1.5f, Goes = 0.9f, Stays = 0.6f;
  SceneObject& target = NewObject("Look", &blockage.Owner());
  blockage.onCompleted.Bind([look = Ref(target.Transform()), place] {
    // The rotation turns place from the obstacle's own axes into the world's, so the glance still
    // goes behind an obstacle that is placed at an angle.
    engine::MoveTo(*look, look->Position() + look->Rotation() * place, Goes).Delay(Falls);
  });
  auto look = std::make_shared<world::CameraAction>();
  look->target = target.Transform();
  look->cameraId = "glance";
  // Comes to 2.1. The 0.9 taken off is the camera's own way there and not Goes, though the two are
  // equal now; change them separately.
  look->preview.duration = Falls + Goes + Stays - 0.9f;  // which it takes to get there
  blockage.cameraTarget.values = std::move(look);
  blockage.cameraTarget.enabled = true;
}

float SwingsOpen(float time) {
  // OutBack passes its goal before it settles, so a wing swings a little too far and comes back.
  return media::EaseManager::Evaluate(media::EEaseType::OutBack, time, 1, 1.2f, 0);
}

// Its two wings fly open, away from who has paid.
BlockageEp& BuildDoors(const Obstacle& kind, MeshHandle (*posts)(), MeshHandle (*wing)()) {
  BlockageEp& blockage = BuildObstacle(kind);
  SceneObject& object = blockage.Owner();
  SceneObject& body = NewObject("Body", &object);
  body.AddComponent<engine::MeshRenderer>(posts());
  auto& reaction = AddHitReaction(body, {palette::Wood, palette::WoodLight}, "HitWood");
  const Ref dust(AddDustCloud(object, {2, 0.5f}));

  // The wing mesh reaches along x from its hinge. The left one is used as it is, the right one is
  // turned by 180 degrees, so the two meet in the middle.
  for (const bool isLeft : {true, false}) {
    SceneObject& hinge = NewObject("Hinge", &body);
    hinge.Transform().LocalPosition({isLeft ? -1.0f : 1.0f, 0, 0.13f});
    hinge.Transform().LocalRotation(Quaternion::Euler(0, isLeft ? 0 : 180, 0));
    hinge.AddComponent<engine::MeshRenderer>(wing());
    // Mirror images: the left wing goes from 0 to -168, the right from 180 to 348, which is the
    // same as -12. Each turns by 168 degrees.
    const Quaternion open = Quaternion::Euler(0, isLeft ? -168 : -12, 0);
    const Ref place(hinge.Transform());
    blockage.onCompletedState.Bind([place, open] { place->LocalRotation(open); });
    blockage.onCompleted.Bind([place, open] {
      engine::RotateLocalTo(*place, open, 0.7f).Delay(0.15f).Ease(SwingsOpen).TiedTo(place);
    });
  }
  // Shake and dust come at once, 0.15 before the wings begin to move.
  blockage.onCompleted.Bind([reaction = Ref(reaction), dust] {
    reaction->React();
    dust->Play();
  });
  return blockage;
}

// Breaks to pieces, blow by blow, and is gone.
BlockageEp& BuildHeap(const Obstacle& kind, MeshHandle (*mesh)(), std::vector<engine::Color> chunks,
                      const char* sound) {
  constexpr int Blows = 3;
  constexpr float Pause = 0.32f;
  BlockageEp& blockage = BuildObstacle(kind);
  // The shrinking acts on this object, so it takes the body along but not the pay zone or the
  // dust, which are added to the blockage's own object.
  SceneObject& heap = NewObject("Heap", &blockage.Owner());
  SceneObject& body = NewObject("Body", &heap);
  body.AddComponent<engine::MeshRenderer>(mesh());
  const Ref reaction(AddHitReaction(body, std::move(chunks), sound));
  const Ref dust(AddDustCloud(blockage.Owner(), kind.size));

  blockage.onCompletedState.Bind([heap = Ref(heap)] { heap->SetActive(false); });
  blockage.onCompleted.Bind([heap = Ref(heap), reaction, dust] {
    engine::Sequence end;
    for (int blow = 0; blow < Blows; ++blow) {
      // Leaves 0.78, 0.56 and 0.34 of the width after the blows. The height takes the square,
      // about 0.61, 0.31 and 0.12, so the heap sinks faster than it narrows.
      const float left = 1 - 0.22f * static_cast<float>(blow + 1);
      // Added ahead of the scaling, so chips and dust start with the blow and not after it.
      end.AppendCallback([reaction, dust] {
        reaction->React();
        dust->Play();
      });
      end.Append(engine::ScaleTo(heap->Transform(), {left, left * left, left}, Pause));
    }
    end.AppendCallback([dust] {
      dust->Play();
      ShakeCamera();
    });
    end.Append(engine::ScaleTo(heap->Transform(), {}, 0.2f));
    // Its last pieces still fly.
    end.AppendInterval(1).AppendCallback([heap] { heap->SetActive(false); });
    end.TiedTo(heap);
  });
  return blockage;
}

BlockageEp& BuildGate() {
  return BuildDoors({"Gate", "gate", {2.2f, 0.6f}, {0, 0, -1.3f}, 1}, GatePosts, GateWing);
}
BlockageEp& BuildFrontDoor() {
  return BuildDoors({"FrontDoor", "frontDoor", {2.2f, 0.6f}, {0, 0.04f, -1.2f}, 2}, DoorPosts,
                    DoorWing);
}
BlockageEp& BuildFallenTree() {
  BlockageEp& tree =
      BuildHeap({"FallenTree", "fallenTree", {4.4f, 1.4f}, {0, 0, -1.6f}, 1}, FallenTree,
                {palette::Wood, palette::Leaf, palette::WoodDark}, "HitWood");
  // The trunk lies along x and is paid for at negative z, so what it hides is on the positive
  // side.
  ShowBehind(tree, {0, 0, 5});
  return tree;
}
BlockageEp& BuildLandslide() {
  BlockageEp& slide =
      BuildHeap({"Landslide", "landslide", {2, 4.2f}, {-2.1f, 0, -1.6f}, 2}, Landslide,
                {palette::Stone, palette::StoneDark, palette::Earth}, "HitStone");
  // This heap lies along z, so the way crosses it along x: paid for at x = -2.1, it opens towards
  // x = 4.
  ShowBehind(slide, {4, 0, 2});
  return slide;
}

}  // namespace

void RegisterBlockages() {
  // Has to run before a template is asked for by one of these names.
  engine::RegisterTemplate("GateBlockage", BuildGate);
  engine::RegisterTemplate("FrontDoorBlockage", BuildFrontDoor);
  engine::RegisterTemplate("FallenTreeBlockage", BuildFallenTree);
  engine::RegisterTemplate("LandslideBlockage", BuildLandslide);
}

}  // namespace content
