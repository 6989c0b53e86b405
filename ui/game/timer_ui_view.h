// The time that is left of something, with its progress.
#pragma once

#include "engine/events.h"
#include "ui/framework/animated_ui_view.h"

namespace engine {
class Label;
}

namespace ui {

class TimerUiView final : public AnimatedUiView {
 public:
  engine::Ref<engine::Label> textTimer;
  engine::TemplateEvent<> onBegin, onCompleted;
  engine::TemplateEvent<float> onProgress;

  void Refresh(float remainderS, float progress);
  // Tells once, until the next refresh.
  void Completed();

 protected:
  void OnShow() override { onBegin.Invoke(); }

 private:
  bool _isCompleted = false;
};

}  // namespace ui
