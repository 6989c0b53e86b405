/*
 * Plays the level's intro on a start command and shows the joystick tutorial once it stops, or at
 * once without an intro.
 */
#include "world/location/start_intro_system.h"

#include "runtime/di/binding.h"
#include "world/location/location_view.h"

namespace world {

void StartIntroCommandSystem::Execute(std::span<core::StartIntroCmd>) {
  const auto& intro = _locationViewHolder.Value()->introPlayable;
  if (!intro) return ShowTutorial();
  // Subscribed before Play, so that even an immediate stop is heard.
  intro->Lifetime().Add(intro->OnStopped().Subscribe([this] { ShowTutorial(); }));
  intro->Play();
}

void StartIntroCommandSystem::ShowTutorial() {
  if (_joystickTutorial) _joystickTutorial->ShowTutorialView();
}

BOUND_AS(StartIntroCommandSystem, ecs::ISystem)

}  // namespace world
