/*
 * Builds the button that opens the settings and the settings window, and registers both as
 * templates. The window is a popup with two switch rows, made by the same helper, and two small
 * lines of text at the bottom. The views get the buttons, toggles and labels, and the texts of the
 * two lines are left empty for them.
 */
#include "content/ui/ui_templates.h"
#include "content/ui/window_root.h"
#include "engine/template.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "ui/game/hud_part.h"
#include "ui/settings/settings_window.h"
#include "ui/theme.h"

namespace content {

using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
using engine::Vector2;
namespace theme = ui::theme;

namespace {

constexpr Vector2 WindowSize{560, 470}, RowSize{480, 112};

ui::SettingsButtonUiView& BuildSettingsButton() {
  SceneObject& root = NewElement("SettingsButtonUiView");
  RectOf(root).Stretch();
  auto& view = root.AddComponent<ui::SettingsButtonUiView>();
  // As calm as the counters.
  view.buttonSettings =
      theme::AddIconButton(root, "Content/Icons/Settings", {theme::Paper, theme::InkSoft});
  theme::Put(*view.buttonSettings, {1, 1}, {-12, -10});
  // Belongs to the button, as the root is stretched and has nothing to show.
  view.buttonSettings->Owner().AddComponent<ui::HudPart>();
  root.SetActive(false);
  return view;
}

// The whole row can be tapped.
engine::Toggle& AddRow(SceneObject& panel, const char* icon, const char* caption, float top) {
  // The caption serves both as the name of the object and as the text.
  engine::Image& row = theme::AddBox(panel, caption, RowSize, theme::PaperDeep, theme::Radius);
  theme::Put(row, {0.5f, 1}, {0, -top});
  theme::Put(theme::AddIcon(row.Owner(), icon, 72), {0, 0.5f}, {24, 0});
  engine::Label& text = theme::AddTitle(row.Owner(), caption, {220, 60}, theme::TextButton);
  text.alignment = {0, 0.5f};
  // 24 of margin, 72 for the icon and 12 of gap make 108.
  theme::Put(text, {0, 0.5f}, {108, 0});
  engine::Toggle& toggle = theme::AddSwitch(row.Owner());
  theme::Put(toggle, {1, 0.5f}, {-24, 0});
  // The touch area hangs on the toggle, which is 24 inside the right edge of the row. Moving it
  // back by 24 makes it cover the row exactly.
  theme::Put(theme::AddTouchArea(toggle.Owner(), RowSize), {1, 0.5f}, {24, 0});
  return toggle;
}

ui::SettingsUiView& BuildSettingsWindow() {
  SceneObject& root = NewWindowRoot("SettingsUiView");
  const theme::Popup popup = theme::AddPopup(root, "Settings", WindowSize);
  auto& view = root.AddComponent<ui::SettingsUiView>();
  view.buttonCloseBack = popup.background;
  view.buttonClose = theme::AddCloseButton(popup.panel);
  view.musicToggle = AddRow(popup.panel, "Content/Icons/Music", "Music", 80);
  // One row of 112 and a gap of 16 below the first: 80 + 128 = 208.
  view.soundToggle = AddRow(popup.panel, "Content/Icons/Sound", "Sound", 208);

  const auto addVersion = [&](float height) -> engine::Label& {
    engine::Label& text =
        theme::AddText(popup.panel, "", {RowSize.x, 36}, theme::TextSmall, theme::InkSoft);
    theme::Put(text, {0.5f, 0}, {0, height});
    return text;
  };
  // The lower line reaches 30 + 36 = 66, so this one starts just above it.
  view.textBuild = addVersion(68);
  view.textConfig = addVersion(30);
  return view;
}

}  // namespace

void RegisterSettingsViews() {
  engine::RegisterTemplate(BuildSettingsButton);
  engine::RegisterTemplate(BuildSettingsWindow);
}

}  // namespace content
