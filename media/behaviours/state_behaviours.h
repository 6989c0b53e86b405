#pragma once

namespace media {

// Lets animator controllers name this library's state behaviours: AudioEventStateMachine and
// CounterStateMachine.
void RegisterStateBehaviours();

}  // namespace media
