// The story that a new player sees while the game loads.
#pragma once

#include "engine/scene_object.h"
#include "shell/startup/process.h"

namespace shell {

// Plays the template "IntroCanvas" to the end of its timeline.
class StartPlayableIntroProcess final : public IProcess {
 public:
  ~StartPlayableIntroProcess() override { _stopped.Dispose(); }
  void Do(std::function<void()> complete) override;

 private:
  engine::Subscription _stopped;
};

// Counts the pictures seen. Stands on the template, whose timeline calls it.
class IntroManager final : public engine::Component {
 public:
  void OnFrameChanged();

 private:
  int32_t _frameNumber = 0;
};

}  // namespace shell
