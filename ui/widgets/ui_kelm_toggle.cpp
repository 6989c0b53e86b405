#include "ui/widgets/ui_kelm_toggle.h"

namespace ui {

void UiKelmToggle::OnCreated() {
  // The first call only tells how it stands.
  Lifetime().Add(_toggle->State().Subscribe([this, first = true](bool) mutable {
    if (!std::exchange(first, false)) OnToggle();
  }));
}

void UiKelmToggle::OnEnabled() {
  _animator->PlayEvent(_toggle->IsOn() ? onStateAnim : offStateAnim);
}

void UiKelmToggle::OnToggle() {
  _animator->PlayEvent(_toggle->IsOn() ? onAnim : offAnim);
}

}  // namespace ui
