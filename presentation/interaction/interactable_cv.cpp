/*
 * Shows the state of an interactable entity through a progress bar, a marked place and template
 * events. OnSubscribe ties the handlers to the entity's components, and for the Timeout type it
 * also feeds the timer's progress to the bar. While interacting is ignored, both place and bar are
 * hidden; when that ends, the place grows back and the bar follows the player again, unless it is
 * to stay visible.
 */
#include "presentation/interaction/interactable_cv.h"

#include "engine/transform.h"
#include "ui/widgets/progress_view.h"

namespace presentation {

void InteractableCv::OnAwake() {
  if (interactingPlaceGo) interactingPlaceGo->SetActive(false);
  ShowProgress(false);
}

void InteractableCv::OnSubscribe(ecs::GameEntity& entity) {
  // Set before the subscriptions, so that they start with the flag already on the entity.
  if (Value().ignoreInteractingOnAwake) entity.IsIgnoreInteracting(true);

  using Cv = InteractableCv;
  const auto subscribe = [&](engine::Subscription subscription) {
    Subscriptions().Add(std::move(subscription));
  };
  subscribe(entity.SubscribeIgnoreInteracting(engine::Bind<&Cv::OnIgnoreInteracting>(this), true));
  subscribe(entity.SubscribeIgnoreInteractingRemoved(
      engine::Bind<&Cv::OnIgnoreInteractingRemoved>(this), true));
  subscribe(entity.SubscribeBeginInteract(engine::Bind<&Cv::OnBeginInteract>(this), true));
  subscribe(
      entity.SubscribeBeginInteractRemoved(engine::Bind<&Cv::OnBeginInteractRemoved>(this), true));
  subscribe(entity.SubscribePlayerNearby(engine::Bind<&Cv::OnPlayerNearby>(this), true));
  subscribe(
      entity.SubscribePlayerNearbyRemoved(engine::Bind<&Cv::OnPlayerNearbyRemoved>(this), false));

  // Other types have no use for the timer, and get no InteractableProgress here.
  if (Value().interactType != world::EInteractType::Timeout) return;
  world::InteractByTimeoutValues& timer = Value().timeoutValues;
  subscribe(timer.Progress().Subscribe([this](float progress) {
    if (progressView) progressView->SetProgress(progress);
  }));
  // A saved one goes on where it stopped.
  const auto progress = entity.InteractableProgress();
  // Progress is a share of the timeout: a saved 0.4 with a timeoutS of 5 resumes at 2 seconds. A
  // timer that resets after exit ignores the saved share.
  if (progress && !timer.resetTimerAfterExit) {
    timer.TimeElapsedS(timer.timeoutS * progress->Value);
  }
  entity.TryAddInteractableProgress(0);
}

void InteractableCv::OnIgnoreInteracting(ecs::GameEntity&) {
  onIgnoreInteracting.Invoke();
  ShowPlace(false);
  ShowProgress(false);
}

void InteractableCv::OnIgnoreInteractingRemoved(ecs::GameEntity& entity) {
  ShowPlace(true);
  if (progressView) {
    if (doNotHideProgress) {
      ShowProgress(true);
    } else {
      // The bar was hidden by OnIgnoreInteracting, so it has to be brought back to match where the
      // player is now.
      ShowPlayerNearby(entity.IsPlayerNearby());
    }
  }
  onInteracting.Invoke();
}

void InteractableCv::ShowPlayerNearby(bool isNearby) {
  (isNearby ? onPlayerNearby : onPlayerFar).Invoke();
  if (!doNotHideProgress) ShowProgress(isNearby);
}

void InteractableCv::ShowProgress(bool isShown) {
  if (progressView) progressView->SetActive(isShown);
}

void InteractableCv::ShowPlace(bool isShown) {
  constexpr float Seconds = 0.25f, Least = 0.05f;
  // A repeated call with the same state ends here, so a running tween is not started over.
  if (!interactingPlaceGo || std::exchange(_isPlaceShown, isShown) == isShown) return;
  const engine::Ref<engine::SceneObject> place = interactingPlaceGo;
  engine::Transform& size = place->Transform();
  // Taken once, before the first tween: later the scale may be that of a half-finished one, and
  // the place would shrink for good.
  if (!_placeSize) _placeSize = size.LocalScale();
  // A hiding tween left running would switch the place off after it was shown again.
  _placeTween.Kill();
  if (isShown) {
    place->SetActive(true);
    // A place of scale 2 starts at 0.1 and grows to 2 in a quarter of a second.
    size.LocalScale(*_placeSize * Least);
    _placeTween = engine::ScaleTo(size, *_placeSize, Seconds);
  } else {
    _placeTween = engine::ScaleTo(size, *_placeSize * Least, Seconds).OnComplete([place] {
      place->SetActive(false);
    });
  }
}

InteractableCv& ViewOf(world::InteractableValues& values) {
  if (!values.view) values.view = std::make_shared<InteractableCv>();
  // Throws std::bad_cast if the values already hold a view of another type.
  return dynamic_cast<InteractableCv&>(*values.view);
}

}  // namespace presentation
