/*
 * Makes the dirt and the new pieces of a construction and ties effects to the moment they are
 * done. NewPart creates a child object with its place, link and sound, and AddBody hangs the
 * scaled mesh beneath it, so that a body can shrink or fly without moving the part. Two handlers
 * then go to each part: onCompleted sets the final look at once, and onComplete plays the way
 * there with dust. The finished part goes into one of the construction's two lists, whose order
 * counts.
 */
#include "content/constructions/construction_parts.h"

#include "content/palette.h"
#include "engine/particle_effect.h"
#include "engine/tween.h"
#include "presentation/constructions/construction_ep.h"

namespace content {

using engine::NewObject;
using engine::Ref;
using engine::SceneObject;
using engine::Vector3;

namespace {

// Beyond its end, and back.
float Overshoot(float t) {
  // Starts at 0 and ends at exactly 1, since left runs from -1 to 0. In between it rises to about
  // 1.1, near t = 0.58.
  const float left = t - 1;
  return 1 + left * left * (2.7f * left + 1.7f);
}

// Leaves nothing behind, so that parts that lie there for long cost nothing.
void ThrowParticles(const SceneObject& at, Vector3 offset, engine::ParticleSettings settings) {
  // The puff becomes a sibling of the part, not its child. So the offset is counted in the
  // construction's directions, and a turned part has to turn it beforehand. It is destroyed after
  // 1.2, which covers 0.1 of emitting and the longest lifetime used here, 0.9.
  settings.playOnEnable = true;
  settings.duration = 0.1f;
  settings.endTint = {1, 1, 1, 0};
  SceneObject& puff = NewObject("Puff", at.Parent());
  puff.Transform().LocalPosition(at.Transform().LocalPosition() + offset);
  puff.AddComponent<engine::ParticleEffect>(std::move(settings));
  engine::Destroy(puff, 1.2f);
}

void ThrowDust(const SceneObject& at, Vector3 offset, engine::Color color) {
  engine::ParticleSettings dust;
  dust.burst = 7;
  dust.lifetime = {0.45f, 0.8f};
  dust.speed = {0.3f, 1};
  dust.size = {0.35f, 0.7f};
  dust.radius = 0.35f;
  dust.spread = 80;
  dust.gravity = {0, 0.3f, 0};
  dust.drag = 2;
  dust.endSize = 1.6f;
  dust.colors = {color.WithAlpha(0.75f), color.WithAlpha(0.5f)};
  ThrowParticles(at, offset, std::move(dust));
}

void ThrowSparkles(const SceneObject& at, Vector3 offset) {
  engine::ParticleSettings sparkles;
  sparkles.burst = 2;
  sparkles.lifetime = {0.5f, 0.9f};
  sparkles.speed = {0.5f, 1.2f};
  sparkles.size = {0.06f, 0.12f};
  sparkles.radius = 0.4f;
  sparkles.gravity = {0, 0.4f, 0};
  sparkles.endSize = 0.3f;
  sparkles.colors = {palette::White, Lerp(palette::Yellow, palette::White, 0.5f)};
  ThrowParticles(at, offset, std::move(sparkles));
}

template <class T>
T& NewPart(presentation::ConstructionEp& construction, const PartPlace& place,
           const PartLook& look) {
  // The caller still has to add the part to the construction's list.
  SceneObject& object = NewObject("Part", &construction.Owner());
  object.Transform().LocalPosition(place.position);
  object.Transform().LocalRotation(place.rotation);
  object.AddComponent<core::EntityLink>();
  auto& part = object.AddComponent<T>();
  part.completeSound = "Content/Audio/" + look.sound;
  return part;
}

engine::MeshRenderer& AddBody(SceneObject& part, const PartPlace& place, const PartLook& look) {
  SceneObject& body = NewObject("Body", &part);
  // The scale sits on the body alone. The part stays unscaled, so distances within it, such as the
  // way a new piece flies, aren't stretched.
  body.Transform().LocalScale(place.scale);
  return body.AddComponent<engine::MeshRenderer>(look.mesh, look.material);
}

}  // namespace

void AddDirt(presentation::ConstructionEp& construction, const PartPlace& place,
             const PartLook& look) {
  auto& part = NewPart<presentation::DirtyConstructionPartEp>(construction, place, look);
  const Ref<SceneObject> body = AddBody(part.Owner(), place, look).Owner();
  part.onCompleted.Bind([body] { body->SetActive(false); });
  // Squaring t makes the dirt shrink slowly at first. The body is switched off at the end, as
  // onCompleted does without the animation.
  part.onComplete.Bind([body, dust = look.dust, middle = look.middle] {
    ThrowDust(*body->Parent(), middle, dust);
    engine::ScaleTo(body->Transform(), {}, 0.22f)
        .Ease([](float t) { return t * t; })
        .TiedTo(body)
        .OnComplete([body] { body->SetActive(false); });
  });
  construction.dirtyConstructionParts.emplace_back(part);
}

void AddNewPiece(presentation::ConstructionEp& construction, const PartPlace& place,
                 const PartLook& look, Vector3 from) {
  auto& part = NewPart<presentation::FinishConstructionPartEp>(construction, place, look);
  part.autoDestroy = false;
  const Ref<SceneObject> body = AddBody(part.Owner(), place, look).Owner();
  part.visual = body;
  part.onCompleted.Bind([body] { body->SetActive(true); });
  part.onComplete.Bind([body, from, dust = look.dust, middle = look.middle] {
    body->SetActive(true);
    const float seconds = 0.28f;
    // Read before the tween changes it: this is the full size to which the piece has to return.
    const Vector3 size = body->Transform().LocalScale();
    engine::Progress(seconds, [body, from, size](float t) {
      // The piece starts at 0.4 of its size. Its position stops at the goal, since it would
      // otherwise pass through its place; the scale alone goes beyond, up to about 0.4 + 0.6 * 1.1
      // = 1.06, and settles at 1.
      const float there = Overshoot(t);
      body->Transform().LocalPosition(from * (1 - std::min(there, 1.0f)));
      body->Transform().LocalScale(size * (0.4f + 0.6f * there));
    }).TiedTo(body);
    ThrowDust(*body->Parent(), middle, dust);
  });
  // A wave of light runs over what is finished.
  const auto index = static_cast<float>(construction.finishConstructionParts.size());
  // The index is taken before this part joins the list, so the first piece shines at once and the
  // one with index 40 a second later.
  part.onStageComplete.Bind([body, index, middle = look.middle] {
    engine::Sequence shine;
    shine.AppendInterval(0.025f * index).AppendCallback([body, middle] {
      if (body) ThrowSparkles(*body->Parent(), middle);
    });
    shine.TiedTo(body);
  });
  construction.finishConstructionParts.emplace_back(part);
}

}  // namespace content
