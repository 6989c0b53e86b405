/*
 * Builds the object of the house tour and gives its two events something to see and hear. A room
 * gets a small burst of confetti and a short sound, the whole house a big burst and another sound.
 * Both effects are made up front and are moved to the reported place whenever an event comes.
 */
#include "content/level/house_tour.h"

#include "content/palette.h"
#include "engine/mesh_builder.h"
#include "engine/particle_effect.h"
#include "engine/transform.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"
#include "presentation/camera/house_tour.h"

namespace content {

using engine::Vector3;

namespace {

// Strips of paper that sail down.
engine::ParticleEffect& AddConfetti(engine::SceneObject& parent, int count, float radius) {
  engine::ParticleSettings paper;
  paper.burst = count;
  paper.duration = 0.1f;
  paper.lifetime = {1.6f, 2.8f};
  paper.speed = {2, 4.5f};
  paper.size = {0.16f, 0.26f};
  paper.spin = {-420, 420};
  paper.radius = radius;
  paper.spread = 60;
  paper.gravity = {0, -3.2f, 0};
  paper.drag = 1.4f;
  paper.endSize = 0.4f;
  paper.endTint = {1, 1, 1, 1};
  paper.colors = {palette::Yellow, palette::Orange, palette::Red, palette::Teal, palette::White};
  // Both effects ask for the same mesh by name; their settings differ just in count and radius.
  paper.mesh = engine::SharedMesh("Confetti", [](engine::MeshBuilder& piece) {
    piece.Box({}, {1, 0.08f, 0.55f}, 0);
  });
  return engine::NewObject("Confetti", &parent).AddComponent<engine::ParticleEffect>(paper);
}

void Play(std::string_view sound) {
  media::KelmAudio::Play(media::AudioLayers::SFX, sound);
}

}  // namespace

presentation::HouseTour& BuildHouseTour() {
  constexpr float OverTheFloor = 1.6f;
  engine::SceneObject& object = engine::NewObject("HouseTour");
  auto& tour = object.AddComponent<presentation::HouseTour>();
  // The handlers below keep references to these effects, which sit on children of the tour's own
  // object.
  engine::ParticleEffect& some = AddConfetti(object, 40, 1.4f);
  engine::ParticleEffect& much = AddConfetti(object, 240, 6);
  tour.onRoom.Bind([&some](Vector3 room) {
    // Moved before it plays, so that the burst starts over this room and not over the last one.
    some.Transform().Position(room + Vector3{0, OverTheFloor, 0});
    some.Play();
    Play(media::AudioNames::CLAIM_BUTTON);
  });
  tour.onWhole.Bind([&much](Vector3 house) {
    much.Transform().Position(house + Vector3{0, OverTheFloor, 0});
    much.Play();
    Play("StoryComplete");
  });
  return tour;
}

}  // namespace content
