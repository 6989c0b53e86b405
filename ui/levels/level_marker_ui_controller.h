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
namespace persistence {
class GeneralState;
}

namespace ui {

class IGameWindowController;
class IProjectWindowController;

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
                                      public di::IInitializable,
                                      public di::IUpdatable {
 public:
  LevelMarkerUiController(IGameWindowController& windows,
                          const IProjectWindowController& projectWindows,
                          economy::ICurrencyService& currencyService,
                          const config::IPlayerLevelBase& playerLevelBase,
                          persistence::GeneralState& progress)
      : _windows(windows),
        _projectWindows(projectWindows),
        _currencyService(currencyService),
        _playerLevelBase(playerLevelBase),
        _progress(progress) {}

  void Initialize() override;
  // A new level is cheered when the player can see it, be it after he came back.
  void Update() override;
  void UpdateLevelXpInfo(int32_t level, int64_t currentXp, int64_t xpForNextLevel) override;

 private:
  IGameWindowController& _windows;
  const IProjectWindowController& _projectWindows;
  economy::ICurrencyService& _currencyService;
  const config::IPlayerLevelBase& _playerLevelBase;
  persistence::GeneralState& _progress;
  int32_t _level = 0;  // that is shown
};

}  // namespace ui
