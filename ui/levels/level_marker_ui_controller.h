// The player's level and experience, always in sight.
#pragma once

#include "economy/player_views.h"
#include "engine/events.h"
#include "runtime/di/services.h"
#include "ui/framework/ui_controller.h"

namespace config {
class IPlayerLevelBase;
}
namespace economy {
class ICurrencyService;
}
namespace engine {
class Button;
class Image;
class Label;
class RectTransform;
}  // namespace engine

namespace ui {

class IGameWindowController;

class LevelMarkerUiView final : public UiView {
 public:
  engine::Ref<engine::Button> showLevelBtn;
  engine::Ref<engine::Image> progressBarImg;
  engine::Ref<engine::Label> captionXpTxt, captionLevelTxt;
  // Where the icons of gained experience land.
  engine::Ref<engine::RectTransform> animationEndPoint;
  engine::TemplateEvent<> onLevelUp;
};

class LevelMarkerUiController final : public UiController<LevelMarkerUiView>,
                                      public economy::ILevelView,
                                      public di::IInitializable {
 public:
  LevelMarkerUiController(IGameWindowController& windows,
                          economy::ICurrencyService& currencyService,
                          const config::IPlayerLevelBase& playerLevelBase)
      : _windows(windows), _currencyService(currencyService), _playerLevelBase(playerLevelBase) {}

  void Initialize() override;
  void UpdateLevelXpInfo(int32_t level, int64_t currentXp, int64_t xpForNextLevel) override;

 private:
  IGameWindowController& _windows;
  economy::ICurrencyService& _currencyService;
  const config::IPlayerLevelBase& _playerLevelBase;
  int32_t _level = 0;  // that is shown
};

}  // namespace ui
