// A finger that lies over everything and points at what the player should press.
#pragma once

#include "ui/framework/ui_controller.h"
#include "ui/game/game_window.h"

namespace engine {
class RectTransform;
}

namespace ui {

class TutorialView final : public UiView {
 public:
  engine::Ref<engine::RectTransform> rootFinger;  // its tip is its place

  // Seen only while a tap there would press the button that the target is, or is a part of. So it
  // never points at what is hidden, covered or can't be pressed yet.
  void PointAt(engine::Ref<engine::RectTransform> target) { _target = target; }

  void OnLateUpdate() override;
  void OnDisabled() override;

 private:
  engine::Ref<engine::RectTransform> _target;
};

class TutorialViewController final : public UiController<TutorialView> {
 public:
  void ShowFinger(const engine::Component& target);
  void HideFinger();
};

class TutorialWindow final : public AGameWindow {
 public:
  std::string Name() const override { return "Tutorial"; }
  bool HidesWorld() const override { return false; }

 protected:
  void AddControllers() override { AddController<TutorialViewController>(); }
};

}  // namespace ui
