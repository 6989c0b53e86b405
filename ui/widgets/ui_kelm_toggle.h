// Animates a toggle between on and off.
#pragma once

#include <string>

#include "engine/ui/toggle.h"
#include "media/animator/kelm_animator.h"

namespace ui {

// Stands after its animator, which must wake first.
class UiKelmToggle final : public engine::Component {
 public:
  UiKelmToggle(media::KelmAnimator& animator, engine::Toggle& toggle)
      : _animator(animator), _toggle(toggle) {}

  // While it changes, and how it stands when it comes up.
  std::string onAnim = "On", onStateAnim = "isOn";
  std::string offAnim = "Off", offStateAnim = "isOff";

  void OnCreated() override;
  void OnEnabled() override;

 private:
  void OnToggle();

  engine::Ref<media::KelmAnimator> _animator;
  engine::Ref<engine::Toggle> _toggle;
};

}  // namespace ui
