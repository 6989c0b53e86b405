// Shows a new player how to walk, until he does.
#pragma once

#include "runtime/di/services.h"
#include "ui/framework/ui_controller.h"
#include "world/location/start_intro_system.h"

namespace core {
class IInputProvider;
}

namespace ui {

class JoystickTutorialView final : public UiView {
 public:
  // Switched as a whole; its active state is the only record of whether the hint is shown.
  engine::Ref<engine::SceneObject> root;
};

class JoystickTutorialController final : public UiController<JoystickTutorialView>,
                                         public world::IJoystickTutorial,
                                         public di::IInitializable,
                                         public di::IUpdatable {
 public:
  explicit JoystickTutorialController(core::IInputProvider& inputProvider)
      : _inputProvider(inputProvider) {}

  // Hidden at first, until ShowTutorialView is called.
  void Initialize() override { View().root->SetActive(false); }
  void ShowTutorialView() override { View().root->SetActive(true); }
  // ShowFirstTutorial asks this and points at the mission only once it is false.
  bool IsShown() const { return View().root->ActiveSelf(); }
  // Runs while the hint is hidden too, so walking before ShowTutorialView doesn't count: the next
  // movement after it hides the hint.
  void Update() override;

 private:
  core::IInputProvider& _inputProvider;
};

}  // namespace ui
