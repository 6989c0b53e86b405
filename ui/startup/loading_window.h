// Shows how far loading has come.
#pragma once

#include "ui/framework/animated_ui_view.h"
#include "ui/startup/loading_progress.h"
#include "ui/startup/project_window_controller.h"

namespace ui {

class LoadingView final : public AnimatedUiView {
 public:
  // Each frame, 0..1.
  engine::TemplateEvent<float> onProgress;

  // Moves there smoothly, and never back.
  void SetProgress(float progress) { _wanted = std::max(_wanted, progress); }

  // Sets both values back to zero: SetProgress only ever raises the goal, so an earlier showing
  // would otherwise keep the bar up.
  void OnEnabled() override;
  // Closes part of the gap each frame. With delta capped at 0.05 a step is at most a quarter of
  // it: from 0 towards 0.8, a long frame shows 0.2.
  void OnUpdate() override;

 private:
  float _wanted = 0, _shown = 0;
};

class LoadingController final : public UiController<LoadingView>, public di::IUpdatable {
 public:
  explicit LoadingController(ILoadingProgressHolder& progress) : _progress(progress) {}
  // Reads the holder anew each frame, and leaves the goal alone while it holds nothing.
  void Update() override;

 private:
  ILoadingProgressHolder& _progress;
};

class LoadingWindow final : public AProjectWindow {
 public:
  std::string Name() const override { return "Loading"; }

 protected:
  void AddControllers() override { AddController<LoadingController>(); }
};

}  // namespace ui
