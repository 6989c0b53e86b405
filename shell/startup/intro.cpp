/*
 * Puts the intro on the screen, completes the loading step when its timeline stops, and later
 * fades the intro out.
 */
#include "shell/startup/intro.h"

#include "engine/template.h"
#include "engine/timeline.h"
#include "engine/tween.h"
#include "engine/ui/canvas.h"
#include "services/analytic_events.h"

namespace shell {

void StartPlayableIntroProcess::Do(std::function<void()> complete) {
  engine::SceneObject& intro = engine::Instantiate(engine::Template<>("IntroCanvas"));
  intro.SurviveSceneLoads();
  *_played = intro.GetComponent<IntroManager>();
  const auto end = [this, complete = std::move(complete)] {
    // Unsubscribes first, so that another stop can't complete the step twice.
    _stopped.Dispose();
    complete();
  };
  auto* timeline = intro.GetComponentInChildren<engine::TimelinePlayer>();
  if (!timeline) return end();
  // Subscribed before Play, so that a stop during that call isn't missed.
  _stopped = timeline->OnStopped().Subscribe(end);
  timeline->Play();
}

void IntroManager::OnFrameChanged() {
  services::AnalyticEvents::TutorialStep("intro", engine::Format("frame {0}", ++_frameNumber));
}

void IntroManager::Leave() {
  auto& group = Owner().AddComponent<engine::CanvasGroup>();
  // What lies behind can be touched during the fade already, which ends 0.5 + 0.8 = 1.3 after the
  // call.
  group.BlocksTouches(false);
  // The loading window below it dissolves first.
  engine::FadeTo(group, 0, 0.8f).Delay(0.5f).TiedTo(Owner()).OnComplete([this] {
    engine::Destroy(Owner());
  });
}

}  // namespace shell
