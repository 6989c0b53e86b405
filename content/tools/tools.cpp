/*
 * Builds the tools that characters hold and registers each under its name. A row of the table
 * joins a mesh, its pose in the hand and a function that makes the particle settings of its
 * effect. Build turns a row into a root with the view, a model below it and the effect below the
 * model, so that the effect follows the pose. The view then drives everything through four bound
 * handlers: show and hide scale the model, the attack pair starts and stops the effect.
 */
#include "content/tools/tools.h"

#include "content/character_model.h"
#include "content/palette.h"
#include "content/tools/tool_models.h"
#include "engine/particle_effect.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "media/animator/ease.h"
#include "presentation/weapons/weapon_model_view.h"

namespace content {
namespace {

using engine::Color;
using engine::ParticleSettings;
using engine::Quaternion;
using engine::Vector3;
using namespace palette;

// The places are in metres and the rotations in degrees. The effect is a function, so each tool
// built gets settings of its own. Rows that leave out shake keep 0 and do not shake.
struct Tool {
  const char* name;
  MeshHandle (*mesh)();
  // How it lies in the hand, which looks down the forearm along -y, the thumb towards z.
  Vector3 place;
  Vector3 rotation;
  // What it does to the air and the ground while it works, seen from the tool.
  Vector3 effectPlace;
  Vector3 effectRotation;
  ParticleSettings (*effect)();
  float shake = 0;
};

// The common start of all effects here: endless and without gravity. Whoever needs a fall sets
// gravity afterwards.
ParticleSettings Stream() {
  ParticleSettings stream;
  stream.loop = true;
  stream.gravity = {};
  return stream;
}

ParticleSettings Dust() {
  ParticleSettings dust = Stream();
  dust.rate = 26;
  dust.lifetime = {0.35f, 0.6f};
  dust.speed = {0.3f, 0.9f};
  dust.size = {0.10f, 0.20f};
  dust.endSize = 1.8f;
  dust.radius = 0.16f;
  dust.spread = 80;
  dust.drag = 2;
  dust.colors = {Sand.WithAlpha(0.55f), Lerp(Sand, Earth, 0.3f).WithAlpha(0.5f)};
  return dust;
}

ParticleSettings Bubbles() {
  ParticleSettings bubbles = Stream();
  bubbles.rate = 24;
  bubbles.lifetime = {0.4f, 0.8f};
  bubbles.speed = {0.2f, 0.6f};
  bubbles.size = {0.04f, 0.10f};
  bubbles.endSize = 1.2f;
  bubbles.radius = 0.12f;
  // With 180 degrees they leave in all directions, and the slight gravity lets them sink.
  bubbles.spread = 180;
  bubbles.gravity = {0, -0.6f, 0};
  bubbles.colors = {White.WithAlpha(0.9f), Color{0.80f, 0.93f, 0.98f, 0.85f}};
  return bubbles;
}

ParticleSettings Drops() {
  ParticleSettings drops = Stream();
  drops.rate = 18;
  drops.lifetime = {0.3f, 0.5f};
  drops.speed = {0.4f, 1};
  drops.size = {0.035f, 0.06f};
  drops.endSize = 0.6f;
  drops.radius = 0.14f;
  drops.spread = 180;
  drops.gravity = {0, -5, 0};
  drops.colors = {Teal, Lerp(Teal, White, 0.4f)};
  return drops;
}

ParticleSettings Wind() {
  ParticleSettings wind = Stream();
  wind.rate = 75;
  wind.lifetime = {0.25f, 0.4f};
  // Fast but short: without drag a puff would get between 1.5 and 3.2 metres far.
  wind.speed = {6, 8};
  wind.size = {0.07f, 0.12f};
  wind.endSize = 3.5f;
  wind.radius = 0.05f;
  wind.spread = 14;
  wind.drag = 1.5f;
  wind.colors = {White.WithAlpha(0.75f), Color{0.88f, 0.95f, 1, 0.6f}};
  return wind;
}

// What a quick tip leaves behind.
ParticleSettings Trail() {
  ParticleSettings trail = Stream();
  // At 240 a second and 0.13 s each, about 31 are alive at once. With no speed of their own they
  // stay close together and look like a streak.
  trail.rate = 240;
  trail.lifetime = 0.13f;
  trail.speed = 0;
  trail.size = 0.11f;
  trail.colors = {White.WithAlpha(0.55f)};
  return trail;
}

ParticleSettings Chips() {
  // Starts from the dust, so its lifetime, growth, radius and drag hold here too. A change to Dust
  // changes the chips as well.
  ParticleSettings chips = Dust();
  chips.rate = 40;
  chips.speed = {0.8f, 2.2f};
  chips.size = {0.05f, 0.14f};
  chips.spread = 65;
  chips.gravity = {0, -5, 0};
  chips.colors = {Stone, StoneDark, Sand.WithAlpha(0.6f)};
  return chips;
}

// The templates keep references to these rows, so the table has to stay for the whole run. The
// sponge's effect is turned over by 180 degrees, because its bubbles come from the underside.
const Tool Tools[] = {
    {"HeldBroom", BroomMesh, {}, {32.6f, 84.3f, 71.6f}, {0, -1.05f, 0}, {}, Dust},
    {"HeldSponge", SpongeMesh, {0, -0.07f, 0}, {}, {0, -0.08f, 0}, {180, 0, 0}, Bubbles},
    {"HeldHammer", HammerMesh, {}, {112, 0, 0}, {0, 0.38f, 0.15f}, {}, Trail},
    {"HeldRoller", RollerMesh, {}, {120, 0, 0}, {0, 0.4f, 0}, {}, Drops},
    {"HeldLeafBlower",
     LeafBlowerMesh,
     {},
     {67.8f, 27.7f, 12.3f},
     {0, -0.2f, 0.66f},
     {68, 0, 0},
     Wind},
    {"HeldCrowbar", CrowbarMesh, {}, {122, 0, 0}, {0, 0.6f, 0.08f}, {}, Trail},
    // Stands before its holder, who keeps it there with both hands.
    {"HeldJackhammer", JackhammerMesh, {0, 0.78f, 0.34f}, {}, {0, -0.7f, 0}, {}, Chips, 0.02f},
};

// Goes a little beyond full size and settles back.
float PopsUp(float time) {
  return media::EaseManager::Evaluate(media::EEaseType::OutBack, time, 1, 1.7f, 0);
}

presentation::WeaponModelView& Build(const Tool& tool) {
  engine::SceneObject& root = engine::NewObject(tool.name);
  engine::SceneObject& model = engine::NewObject("Model", &root);
  // The pose is set on the model and not on the root, so whoever attaches the root can place it
  // freely without losing the pose.
  model.Transform().LocalPosition(tool.place);
  model.Transform().LocalRotation(Quaternion::Euler(tool.rotation));
  // As the hand that holds it.
  model.AddComponent<engine::MeshRenderer>(tool.mesh(), PersonMaterial());

  engine::SceneObject& tip = engine::NewObject("Effect", &model);
  tip.Transform().LocalPosition(tool.effectPlace);
  tip.Transform().LocalRotation(Quaternion::Euler(tool.effectRotation));
  const engine::Ref effect(tip.AddComponent<engine::ParticleEffect>(tool.effect()));

  auto& view = root.AddComponent<presentation::WeaponModelView>();
  const engine::Ref size(model.Transform());
  view.onShow.Bind([size] {
    // Jumps to a fifth of the size first, so each showing grows from there, whatever scale the
    // last hiding left.
    size->LocalScale(Vector3::One() * 0.2f);
    engine::ScaleTo(*size, Vector3::One(), 0.22f).Ease(PopsUp).TiedTo(size);
  });
  view.onHide.Bind([size, effect] {
    // The effect stops at once, while the model still takes 0.2 s to shrink. It ends at 0.05 of
    // its size, not at zero.
    effect->Stop();
    engine::ScaleTo(*size, Vector3::One() * 0.05f, 0.2f).TiedTo(size);
  });
  // One hit's effect may begin before the last one's has ended.
  const auto running = std::make_shared<int>(0);
  view.showAttackVfx.Bind([effect, size, running, shake = tool.shake] {
    if (++*running == 1) effect->Play();
    // Outside the count, so every hit shakes the tool anew, even while the effect is still
    // running.
    if (shake > 0) {
      engine::ShakePosition(*size, 0.9f, {.strength = shake, .vibrato = 24}).TiedTo(size);
    }
  });
  view.hideAttackVfx.Bind([effect, running] {
    if (--*running == 0) effect->Stop();
  });
  return view;
}

}  // namespace

void RegisterTools() {
  for (const Tool& tool : Tools) {
    // The captured reference leads to a row of the static table and outlives the loop.
    engine::RegisterTemplate(
        tool.name, [&tool]() -> auto& { return Build(tool); });
  }
}

}  // namespace content
