/*
 * Passes each state behaviour to the engine as a template argument, so a new one needs its own
 * line here.
 */
#include "media/behaviours/state_behaviours.h"

#include "media/audio/audio_data.h"
#include "media/behaviours/audio_event_state_machine.h"
#include "media/behaviours/counter_state_machine.h"

namespace media {

void RegisterStateBehaviours() {
  engine::RegisterStateBehaviour<AudioEventStateMachine>();
  engine::RegisterStateBehaviour<CounterStateMachine>();
}

}  // namespace media
