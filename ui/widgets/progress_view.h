// A bar that somebody else fills.
#pragma once

#include "engine/events.h"
#include "ui/framework/ui_view.h"

namespace engine {
class Image;
}
namespace media {
class KelmAnimator;
}

namespace ui {

class AProgressView : public UiView {
 public:
  bool invert = false;

  virtual void SetActive(bool isActive) { Owner().SetActive(isActive); }
  // 0..1.
  void SetProgress(float value) { OnProgress(invert ? 1 - value : value); }

 protected:
  virtual void OnProgress(float value) = 0;
};

class InteractProgressView final : public AProgressView {
 public:
  engine::Ref<engine::Image> imageProgress;
  // Comes and goes with its clips "show" and "hide"; may be empty.
  engine::Ref<media::KelmAnimator> animator;

  void SetActive(bool isActive) override;

 protected:
  void OnProgress(float value) override;

 private:
  engine::Subscription _waitDisposable;
};

}  // namespace ui
