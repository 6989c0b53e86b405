/*
 * Answers a blow with sound, chunks, a squash and a flash, the last two only where a body is set.
 */
#include "presentation/weapons/hit_reaction.h"

#include "engine/transform.h"
#include "media/animator/ease.h"
#include "media/audio/audio_names.h"
#include "media/audio/kelm_audio.h"

namespace presentation {

using engine::Vector3;

namespace {

float Springs(float time) {
  return media::EaseManager::Evaluate(media::EEaseType::OutBack, time, 1, 2.5f, 0);
}

}  // namespace

void HitReaction::React() {
  media::KelmAudio::Play(media::AudioLayers::SFX, sound.Get());
  if (chunks) chunks->Play();
  if (!body) return;

  if (_squash.IsActive()) {
    // A blow may land during the last squash. The resting size must be back before it is read
    // below, or the squashed one would be taken for it and quick blows would deform the body for
    // good.
    _squash.Kill();
    body->LocalScale(_size);
  }
  _size = body->LocalScale();
  engine::Sequence squash;
  squash.Append(engine::ScaleTo(*body, Scale(_size, {1.08f, 0.86f, 1.08f}), 0.05f))
      .Append(engine::ScaleTo(*body, _size, 0.2f).Ease(Springs))
      .InsertCallback(0.06f, [this] { Flash(false); })
      .TiedTo(this);
  _squash = squash;
  Flash(true);
}

void HitReaction::Flash(bool on) {
  // Left empty when switching off, so that no colour of the flash is carried over.
  engine::PropertyBlock look;
  if (on) look.SetColor("Emission", {0.40f, 0.37f, 0.30f, 1});
  for (engine::MeshRenderer* part : body->Owner().GetComponentsInChildren<engine::MeshRenderer>()) {
    for (size_t slot = 0; slot < part->MaterialCount(); ++slot) part->Properties(slot, look);
  }
}

}  // namespace presentation
