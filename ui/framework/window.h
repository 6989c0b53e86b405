// A named group of controllers that are shown and hidden together.
#pragma once

#include <string>
#include <vector>

#include "runtime/di/container.h"
#include "ui/framework/ui_controller.h"

namespace ui {

class IWindow {
 public:
  virtual ~IWindow() = default;
  virtual std::string Name() const = 0;
  virtual void Attach(engine::SceneObject& parent) = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  // Part of the HUD: all others lie over it, as they were opened.
  virtual bool IsBehind() const = 0;
  // Whoever looks at it sees little of what the camera shows.
  virtual bool HidesWorld() const = 0;
  // Draws it over all others.
  virtual void SetOrder() = 0;
};

// For windows that want to know more when they are opened.
template <class TContext>
class IOpenContext {
 public:
  virtual ~IOpenContext() = default;
  // Before the window is shown.
  virtual void Open(const TContext& context) = 0;
};

class WindowBase : public IWindow, public di::IInjectable {
 public:
  void InjectMembers(di::Container& container) override;

  void Attach(engine::SceneObject& parent) override;
  void Show() override;
  void Hide() override;
  bool IsBehind() const override { return false; }
  bool HidesWorld() const override { return !IsBehind(); }
  void SetOrder() override;

 protected:
  // Calls AddController for each; they are attached, shown and hidden in that order.
  virtual void AddControllers() = 0;
  template <class TController>
  TController& AddController() {
    TController& controller = _container->Resolve<TController>();
    _controllers.push_back(&controller);
    return controller;
  }

 private:
  di::Container* _container = nullptr;
  std::vector<IUiController*> _controllers;
};

}  // namespace ui
