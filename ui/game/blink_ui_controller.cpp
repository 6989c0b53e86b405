/*
 * Shows short hints that stay over a point of the world. Each hint is taken from a pool, follows
 * its point in LateUpdate and goes back to the pool when its hide animation ends.
 */
#include "ui/game/blink_ui_controller.h"

#include "engine/timers.h"
#include "engine/transform.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "foundation/camera_holder.h"
#include "media/animator/kelm_animator.h"
#include "runtime/di/binding.h"
#include "ui/widgets/level_text.h"

namespace ui {

void IgnoreDamageBlinkItemView::Blink(const std::shared_ptr<engine::Sprite>& icon, int32_t level,
                                      std::function<void()> onHidden) {
  iconImg->Sprite(icon);
  levelTxt->Text(LevelText(level));
  animator->Play("show");
  // The hint stays for hideDelay seconds, and onHidden is handed to the hide animation, not to the
  // timer.
  _hideTimer = engine::After(
      hideDelay, [this, onHidden = std::move(onHidden)] { animator->Play("hide", onHidden); });
}

void BlinkUiController::ShowIgnoreDamage(const std::shared_ptr<engine::Sprite>& weaponIcon,
                                         int level, engine::Vector3 worldPosition) {
  if (!_isShowed) return;
  IgnoreDamageCollection& items = *View().ignoreDamageCollection;
  IgnoreDamageBlinkItemView& item = items.Create();
  item.WorldPosition = worldPosition;
  // Placed at once, so that it doesn't wait for the next LateUpdate at whatever place it had
  // before.
  Place(item);
  item.Blink(weaponIcon, level, [&items, &item] { items.Despawn(item); });
}

void BlinkUiController::LateUpdate() {
  if (!_isShowed) return;
  for (const auto& item : *View().ignoreDamageCollection) Place(*item);
}

void BlinkUiController::OnHide() {
  _isShowed = false;
  View().ignoreDamageCollection->Clear();
}

// The point is projected anew on each call, and z is set to 0.
void BlinkUiController::Place(IgnoreDamageBlinkItemView& item) const {
  const engine::Vector2 screen = _gameCameraHolder.GetScreenPosition(item.WorldPosition);
  item.Transform().Position({screen.x, screen.y, 0});
}

BOUND_AS(BlinkUiController, BlinkUiController, combat::IIgnoreDamageView)
BOUND_VIEW(BlinkUiView)

}  // namespace ui
