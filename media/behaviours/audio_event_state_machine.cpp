/*
 * Plays a sound in the update whose step of normalized time reaches its event.
 */
#include "media/behaviours/audio_event_state_machine.h"

#include "media/audio/kelm_audio.h"

namespace media {

void AudioEventStateMachine::OnStateEnter(engine::Animator&) {
  // So that the first update includes 0.
  _elapsedNormTime = -std::numeric_limits<float>::min();
}

void AudioEventStateMachine::OnStateUpdate(engine::Animator&, float normalizedTime) {
  for (const AudioEvent& event : events) {
    // Open below and closed above: a step from 0.4 to 0.5 plays an event at 0.5, and the next step
    // leaves it out.
    if (_elapsedNormTime < event.time && event.time <= normalizedTime) {
      KelmAudio::Play(event.audioLayer, event.audioData.Get());
    }
  }
  _elapsedNormTime = normalizedTime;
}

}  // namespace media
