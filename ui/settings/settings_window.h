// Music and sound, and which build this is; and the button of the HUD that leads here.
#pragma once

#include "ui/framework/animated_ui_view.h"
#include "ui/framework/ui_controller.h"
#include "ui/game/game_window.h"

namespace engine {
// Held only through Ref here, so the .cpp alone needs their headers.
class Button;
class Label;
class Toggle;
}  // namespace engine
namespace services {
class AudioSettingsState;
class IAdsService;
}  // namespace services

namespace ui {

class IGameWindowController;

class SettingsButtonUiView final : public UiView {
 public:
  engine::Ref<engine::Button> buttonSettings;
};

// Lives apart from the window's controller, so the button works while the window is closed.
class SettingsButtonUiViewController final : public UiController<SettingsButtonUiView>,
                                             public di::IInitializable {
 public:
  explicit SettingsButtonUiViewController(IGameWindowController& windows) : _windows(windows) {}
  void Initialize() override;

 private:
  IGameWindowController& _windows;
};

// Both close buttons do the same. The toggles show sound as on, while the settings keep it as
// muted.
class SettingsUiView final : public AnimatedUiView {
 public:
  engine::Ref<engine::Button> buttonClose, buttonCloseBack;
  engine::Ref<engine::Toggle> musicToggle, soundToggle;
  engine::Ref<engine::Label> textBuild, textConfig;
};

// Reads the audio settings in Initialize only, so a change made elsewhere later doesn't move the
// toggles.
class SettingsUiViewController final : public UiController<SettingsUiView>,
                                       public di::IInitializable {
 public:
  SettingsUiViewController(IGameWindowController& windows, services::IAdsService& adsService,
                           services::AudioSettingsState& audioSettings)
      : _windows(windows), _adsService(adsService), _audioSettings(audioSettings) {}
  void Initialize() override;

 protected:
  // Close relies on this pair: without OnShow it would refuse to close the window.
  void OnShow() override { _isOpen = true; }
  void OnHide() override { _isOpen = false; }

 private:
  void Close();

  IGameWindowController& _windows;
  services::IAdsService& _adsService;
  // Held by reference and written at each switch, so there is nothing left to save at closing.
  services::AudioSettingsState& _audioSettings;
  bool _isOpen = false;
};

// Brings only the window's own controller; the one for the HUD button isn't added here.
class SettingsWindow final : public APopUpGameWindow {
 public:
  std::string Name() const override { return "Settings"; }

 protected:
  void AddControllers() override { AddController<SettingsUiViewController>(); }
};

}  // namespace ui
