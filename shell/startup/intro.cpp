#include "shell/startup/intro.h"

#include "engine/template.h"
#include "engine/timeline.h"
#include "services/analytic_events.h"

namespace shell {

void StartPlayableIntroProcess::Do(std::function<void()> complete) {
  engine::SceneObject& intro = engine::Instantiate(engine::Template<>("IntroCanvas"));
  intro.SurviveSceneLoads();
  const auto end = [this, instance = engine::Ref<engine::SceneObject>(intro),
                    complete = std::move(complete)] {
    _stopped.Dispose();
    engine::Destroy(*instance);
    complete();
  };
  auto* timeline = intro.GetComponentInChildren<engine::TimelinePlayer>();
  if (!timeline) return end();
  _stopped = timeline->OnStopped().Subscribe(end);
  timeline->Play();
}

void IntroManager::OnFrameChanged() {
  services::AnalyticEvents::TutorialStep("intro", engine::Format("frame {0}", ++_frameNumber));
}

}  // namespace shell
