// Steps that open and close windows of the layer that stays while scenes change. The next step
// comes a frame later.
#pragma once

#include "engine/timers.h"
#include "shell/startup/process.h"
#include "ui/startup/project_window_controller.h"

namespace shell {

template <class TWindow>
class OpenWindowProcess final : public IProcess {
 public:
  explicit OpenWindowProcess(ui::IProjectWindowController& controller) : _controller(controller) {}
  ~OpenWindowProcess() override { _nextFrame.Dispose(); }
  void Do(std::function<void()> complete) override {
    _controller.Open<TWindow>();
    _nextFrame = engine::AtNextUpdate(std::move(complete));
  }

 private:
  ui::IProjectWindowController& _controller;
  engine::Subscription _nextFrame;
};

template <class TWindow>
class CloseWindowProcess final : public IProcess {
 public:
  explicit CloseWindowProcess(ui::IProjectWindowController& controller) : _controller(controller) {}
  ~CloseWindowProcess() override { _nextFrame.Dispose(); }
  void Do(std::function<void()> complete) override {
    _controller.Close<TWindow>();
    _nextFrame = engine::AtNextUpdate(std::move(complete));
  }

 private:
  ui::IProjectWindowController& _controller;
  engine::Subscription _nextFrame;
};

}  // namespace shell
