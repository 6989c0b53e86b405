// The logic of one view, which comes from the container.
#pragma once

#include "runtime/di/container.h"
#include "ui/framework/ui_view.h"

namespace ui {

class IUiController {
 public:
  virtual ~IUiController() = default;
  virtual void Attach(engine::SceneObject& parent) = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  // Draws its view over all others.
  virtual void SetOrder() = 0;
};

template <class T>
class UiController : public IUiController, public di::IInjectable {
 public:
  void InjectMembers(di::Container& container) override { _view = container.Resolve<T>(); }

  void Attach(engine::SceneObject& parent) override { View().SetParent(parent); }
  void Show() override {
    View().Show();
    OnShow();
  }
  void Hide() override {
    View().Hide();
    OnHide();
  }
  void SetOrder() override { View().SetOrder(); }

 protected:
  T& View() const { return *_view; }
  // Right after the view was told, which may still be animating.
  virtual void OnShow() {}
  virtual void OnHide() {}

 private:
  engine::Ref<T> _view;
};

}  // namespace ui
