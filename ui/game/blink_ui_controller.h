// Short hints over things of the world: that a target needs a better tool.
#pragma once

#include "combat/player_views.h"
#include "runtime/di/services.h"
#include "ui/framework/ui_controller.h"
#include "ui/framework/view_collections.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
namespace foundation {
class IGameCameraHolder;
}
namespace media {
class KelmAnimator;
}

namespace ui {

// One hint of the pool. Since it is used again, Blink sets the icon, the level and the timer each
// time.
class IgnoreDamageBlinkItemView final : public UiView {
 public:
  engine::Ref<engine::Image> iconImg;
  engine::Ref<engine::Label> levelTxt;
  engine::Ref<media::KelmAnimator> animator;
  // Seconds from the start of the show animation to the start of the hide animation.
  float hideDelay = 1;

  // Kept in world space, because the place on the screen changes whenever the camera moves.
  engine::Vector3 WorldPosition;

  // Until it has faded away.
  void Blink(const std::shared_ptr<engine::Sprite>& icon, int32_t level,
             std::function<void()> onHidden);
  // Stops the pending hide, so that a hint switched off early doesn't play it later on.
  void OnDisabled() override { _hideTimer.Dispose(); }

 private:
  engine::Subscription _hideTimer;
};

class IgnoreDamageCollection final : public UiPooledCollection<IgnoreDamageBlinkItemView> {};

class BlinkUiView final : public UiView {
 public:
  engine::Ref<IgnoreDamageCollection> ignoreDamageCollection;
};

// It is bound both under its own type, by which the HUD window adds it, and as the view that
// combat calls.
class BlinkUiController final : public UiController<BlinkUiView>,
                                public combat::IIgnoreDamageView,
                                public di::ILateUpdatable {
 public:
  explicit BlinkUiController(const foundation::IGameCameraHolder& gameCameraHolder)
      : _gameCameraHolder(gameCameraHolder) {}

  void ShowIgnoreDamage(const std::shared_ptr<engine::Sprite>& weaponIcon, int level,
                        engine::Vector3 worldPosition) override;
  void LateUpdate() override;

 protected:
  void OnShow() override { _isShowed = true; }
  void OnHide() override;

 private:
  void Place(IgnoreDamageBlinkItemView& item) const;

  const foundation::IGameCameraHolder& _gameCameraHolder;
  // While false, new hints are dropped and LateUpdate does nothing.
  bool _isShowed = false;
};

}  // namespace ui
