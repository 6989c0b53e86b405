// A view that plays the clips "show" and "hide" of its object's animator, if it has one.
#pragma once

#include <string>

#include "ui/framework/ui_view.h"

namespace media {
class KelmAnimator;
}

namespace ui {

class AnimatedUiView : public UiView {
 public:
  // Without an animator, or with one that is disabled, it completes at once.
  void PlayAnimation(const std::string& key, std::function<void()> onComplete = nullptr);

  // Overrides call the base.
  void OnDisabled() override;

 protected:
  void OnPlayShow(std::function<void()> onComplete) override;
  void OnPlayHide(std::function<void()> onComplete) override;
  // Null when there is none or it can't play now.
  media::KelmAnimator* GetRootKelmAnimator();

 private:
  void FinishHide();

  engine::Ref<media::KelmAnimator> _rootKelmAnimator;
  bool _hasCacheRootKelmAnimator = false;
  bool _isHiding = false;
  std::function<void()> _onHidden;
};

}  // namespace ui
