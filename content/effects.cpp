/*
 * Makes the effects that other content attaches or spawns: a hopping arrow, a dust cloud, a
 * direction arrow on the ground and a camera shake. The hopping arrow is registered as a template
 * and built on demand, while AddDustCloud and AddTrajectory build at once under a given parent. In
 * both arrow effects the mesh sits on a child object, so it can be moved or hidden without
 * touching the root.
 */
#include "content/effects.h"

#include <cmath>

#include "content/palette.h"
#include "content/shadowless_material.h"
#include "engine/camera.h"
#include "engine/mesh_builder.h"
#include "engine/particle_effect.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "media/effects/vfx_object.h"
#include "presentation/trajectories/trajectory_ep.h"

namespace content {
namespace {

using engine::MeshBuilder;
using engine::SceneObject;
using engine::Vector2;

std::shared_ptr<engine::Mesh> Arrow() {
  return engine::SharedMesh("TrajectoryArrow", [](MeshBuilder& arrow) {
    // Two chevrons, one behind the other.
    arrow.Faces({palette::Yellow, palette::Orange, palette::Orange});
    for (const float z : {-0.28f, 0.16f}) {
      // Six points around one chevron that points along positive z. For z = -0.28 the tip is at
      // 0.14 and the notch at -0.1; the next chevron has its notch at 0.34, which leaves a gap of
      // 0.2 between them.
      const Vector2 outline[] = {{0, z + 0.42f}, {0.42f, z},          {0.42f, z - 0.24f},
                                 {0, z + 0.18f}, {-0.42f, z - 0.24f}, {-0.42f, z}};
      arrow.Extrude(outline, 0, 0.06f, 0.02f);
    }
  });
}

std::shared_ptr<engine::Mesh> Pointer() {
  return engine::SharedMesh("PingArrow", [](MeshBuilder& arrow) {
    // The cone widens from 0.02 to 0.30 on its way up, so it points down with its tip at the
    // origin. The shaft starts at 0.34, a little inside the cone.
    arrow.Faces({palette::Yellow, palette::Orange, palette::Orange})
        .Cone({0, 0, 0}, 0.02f, 0.30f, 0.36f, 0.015f)
        .Cylinder({0, 0.34f, 0}, 0.13f, 0.40f);
  });
}

// Hops above what it points at.
media::VfxObject& BuildPingArrow() {
  constexpr float Seconds = 2.4f, Height = 1.9f, Hop = 0.35f;
  SceneObject& ping = engine::NewObject("PingArrow");
  SceneObject& arrow = engine::NewObject("Arrow", &ping);
  arrow.AddComponent<engine::MeshRenderer>(Pointer());
  arrow.Transform().LocalPosition({0, Height, 0});

  auto& effect = ping.AddComponent<media::VfxObject>();
  effect.lifeTime = Seconds;
  effect.play.Bind([place = engine::Ref(arrow.Transform())] {
    engine::Progress(Seconds, [place](float t) {
      // The absolute sine turns two full waves into four hops, 0.6 seconds each. The arrow rises
      // from 1.9 to 2.25 and is back at 1.9 when t reaches 1, so the next play starts without a
      // jump.
      place->LocalPosition({0, Height + Hop * std::abs(std::sin(4 * engine::Pi * t)), 0});
    }).TiedTo(place);
  });
  return effect;
}

}  // namespace

void ShakeCamera() {
  const engine::Camera* camera = engine::Camera::Main();
  // Without a main camera, or with one that has no CameraBrain, nothing happens.
  auto* brain = camera ? camera->Owner().GetComponent<engine::CameraBrain>() : nullptr;
  if (brain) brain->Shake(0.16f, 0.45f);
}

engine::ParticleEffect& AddDustCloud(SceneObject& parent, Vector2 size) {
  engine::ParticleSettings dust;
  // Larger ground gets more particles: 2 by 3 gives 12 + 24 = 36. The cast drops fractions, so 0.5
  // by 0.5 gives 13.
  dust.burst = 12 + static_cast<int>(4 * size.x * size.y);
  dust.duration = 0.2f;
  dust.lifetime = {0.6f, 1.1f};
  dust.speed = {0.4f, 1.4f};
  dust.size = {0.3f, 0.6f};
  dust.endSize = 1.8f;
  // Half the longer side, so 2 by 3 gives a radius of 1.5 and the dust reaches past the two long
  // edges.
  dust.radius = std::max(size.x, size.y) / 2;
  dust.spread = 80;
  dust.gravity = {0, 0.2f, 0};
  dust.drag = 2;
  dust.colors = {palette::Sand.WithAlpha(0.55f),
                 Lerp(palette::Sand, palette::Earth, 0.3f).WithAlpha(0.45f)};
  return engine::NewObject("Dust", &parent).AddComponent<engine::ParticleEffect>(std::move(dust));
}

presentation::TrajectoryEp& AddTrajectory(SceneObject& parent) {
  SceneObject& object = engine::NewObject("Trajectory", &parent);
  object.AddComponent<core::EntityLink>();
  SceneObject& turned = engine::NewObject("Direction", &object);
  SceneObject& arrow = engine::NewObject("Arrow", &turned);
  arrow.AddComponent<engine::MeshRenderer>(Arrow(), ShadowlessMaterial());
  // Hidden from the start, until the trajectory shows it.
  arrow.SetActive(false);

  auto& trajectory = object.AddComponent<presentation::TrajectoryEp>();
  trajectory.arrowTransform = turned.Transform();
  trajectory.arrowGo = arrow;
  trajectory.groundDistance = 0.06f;
  trajectory.nearest = 1.1f;
  trajectory.beside = 0.85f;
  trajectory.farthest = 2.8f;
  // Holds a plain reference, which works because the arrow is a descendant of the trajectory's own
  // object.
  trajectory.onHide.Bind([&arrow] { arrow.SetActive(false); });
  return trajectory;
}

void RegisterEffects() {
  engine::RegisterTemplate("PingArrow", BuildPingArrow);
}

}  // namespace content
