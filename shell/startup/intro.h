// The story that a new player sees while the game loads.
#pragma once

#include <memory>

#include "engine/scene_object.h"
#include "shell/startup/process.h"

namespace shell {

// Counts the pictures seen. Stands on the template, whose timeline calls it.
class IntroManager final : public engine::Component {
 public:
  void OnFrameChanged();
  // The last picture gives way to what is behind it.
  void Leave();

 private:
  int32_t _frameNumber = 0;
};

// Filled while the intro is on the screen.
using PlayedIntro = std::shared_ptr<engine::Ref<IntroManager>>;

// Plays the template "IntroCanvas" to the end of its timeline. Its last picture stays.
class StartPlayableIntroProcess final : public IProcess {
 public:
  explicit StartPlayableIntroProcess(PlayedIntro played) : _played(std::move(played)) {}
  ~StartPlayableIntroProcess() override { _stopped.Dispose(); }
  void Do(std::function<void()> complete) override;

 private:
  PlayedIntro _played;
  engine::Subscription _stopped;
};

}  // namespace shell
