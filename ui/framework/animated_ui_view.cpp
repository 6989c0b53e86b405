#include "ui/framework/animated_ui_view.h"

#include "media/animator/kelm_animator.h"

namespace ui {
namespace {

const std::string TRIGGER_SHOW = "show";
const std::string TRIGGER_HIDE = "hide";

}  // namespace

media::KelmAnimator* AnimatedUiView::GetRootKelmAnimator() {
  if (!std::exchange(_hasCacheRootKelmAnimator, true)) {
    _rootKelmAnimator = Owner().GetComponent<media::KelmAnimator>();
  }
  return _rootKelmAnimator && _rootKelmAnimator->IsActive() ? _rootKelmAnimator.Get() : nullptr;
}

void AnimatedUiView::PlayAnimation(const std::string& key, std::function<void()> onComplete) {
  if (media::KelmAnimator* animator = GetRootKelmAnimator()) {
    animator->Play(key, std::move(onComplete));
  } else if (onComplete) {
    onComplete();
  }
}

void AnimatedUiView::OnPlayShow(std::function<void()> onComplete) {
  // A hide that is under way may complete when it is killed, and would then deactivate the object.
  if (media::KelmAnimator* animator = GetRootKelmAnimator()) animator->Kill();
  _isHiding = false;
  Owner().SetActive(true);
  PlayAnimation(TRIGGER_SHOW, std::move(onComplete));
}

void AnimatedUiView::OnPlayHide(std::function<void()> onComplete) {
  _isHiding = true;
  _onHidden = std::move(onComplete);
  PlayAnimation(TRIGGER_HIDE, [this] { FinishHide(); });
}

void AnimatedUiView::FinishHide() {
  if (std::exchange(_isHiding, false)) UiView::OnPlayHide(std::exchange(_onHidden, nullptr));
}

// Nobody sees the rest of the clip, and the animator would forget to tell its end.
void AnimatedUiView::OnDisabled() {
  if (!IsDestroyPending()) FinishHide();
}

}  // namespace ui
