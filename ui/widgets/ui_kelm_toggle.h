// Animates a toggle between on and off.
#pragma once

#include <string>

#include "engine/ui/toggle.h"
#include "media/animator/kelm_animator.h"

namespace ui {

// Stands after its animator, which must wake first.
class UiKelmToggle final : public engine::Component {
 public:
  engine::Ref<media::KelmAnimator> animator;
  engine::Ref<engine::Toggle> toggle;
  // While it changes, and how it stands when it comes up.
  std::string onAnim = "On", onStateAnim = "isOn";
  std::string offAnim = "Off", offStateAnim = "isOff";

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void OnToggle();
};

}  // namespace ui
