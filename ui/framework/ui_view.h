// A piece of user interface that can be shown and hidden.
#pragma once

#include <functional>

#include "engine/scene_object.h"

namespace ui {

class IUiView {
 public:
  virtual ~IUiView() = default;
  // True from the end of a show to the end of the next hide.
  virtual bool IsShow() const = 0;
  virtual void Show(std::function<void()> onComplete = nullptr) = 0;
  virtual void Hide(std::function<void()> onComplete = nullptr) = 0;
  // Draws it over its siblings.
  virtual void SetOrder() = 0;
  virtual void SetParent(engine::SceneObject& parent) = 0;
  virtual void Destroy() = 0;
};

class UiView : public engine::Component, public IUiView {
 public:
  bool IsShow() const override { return _isShow; }
  void Show(std::function<void()> onComplete = nullptr) override;
  void Hide(std::function<void()> onComplete = nullptr) override;
  void SetOrder() override;
  void SetParent(engine::SceneObject& parent) override { Owner().SetParent(&parent, false); }
  void Destroy() override { engine::Destroy(Owner()); }

 protected:
  // Views that animate call back when the animation has ended.
  virtual void OnPlayShow(std::function<void()> onComplete);
  virtual void OnPlayHide(std::function<void()> onComplete);
  virtual void OnShow() {}
  virtual void OnHide() {}

 private:
  bool _isShow = false;
};

}  // namespace ui
