// Windows about tools.
#include "config/design_text.h"
#include "content/ui/ui_templates.h"
#include "content/ui/window_root.h"
#include "engine/template.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "media/animator/kelm_animator.h"
#include "ui/game/hud_part.h"
#include "ui/theme.h"
#include "ui/weapons/weapon_info_window.h"
#include "ui/weapons/weapon_panel_window.h"
#include "ui/weapons/weapon_update_info_window.h"

namespace content {

using engine::Image;
using engine::Label;
using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
using engine::Vector2;
namespace theme = ui::theme;

namespace {

constexpr float IconSize = 190;
// The icons for the tool, the required thing and the fuel all start with this picture; the views
// get references to the images.
constexpr const char* AnyIcon = "Content/Icons/Hammer";

// Gives a single part its own CanvasGroup and animator, the same pair that NewWindowRoot puts on a
// whole window, so that the part can be animated apart from the window around it.
media::KelmAnimator& Animate(const engine::Component& part) {
  part.Owner().AddComponent<engine::CanvasGroup>();
  return part.Owner().AddComponent<media::KelmAnimator>("Animations/Panel");
}

Image& AddToolIcon(SceneObject& panel) {
  Image& icon = theme::AddIcon(panel, AnyIcon, IconSize);
  theme::Put(icon, {0.5f, 1}, {0, -70});
  return icon;
}

// The root comes inactive from NewWindowRoot and is handed back that way. The title is built empty
// and passed to the view, since its text is not known here.
ui::WeaponInfoUiView& BuildWeaponInfoView() {
  SceneObject& root = NewWindowRoot("WeaponInfoUiView");
  const theme::Popup popup = theme::AddPopup(root, "", {560, 520});
  auto& view = root.AddComponent<ui::WeaponInfoUiView>();
  view.titleTxt = popup.title;
  view.backgroundBtn = popup.background;
  view.weaponIcon = AddToolIcon(popup.panel);
  view.iconAnimator = Animate(*view.weaponIcon);

  SceneObject& needs = NewElement("Needs", &popup.panel);
  RectOf(needs).Size({240, 76});
  theme::Put(needs, {0.5f, 0}, {0, 156});
  theme::Put(theme::AddText(needs, "Needs", {150, 50}), {0, 0.5f});
  view.requiredIcon = theme::AddIcon(needs, AnyIcon, 76);
  theme::Put(*view.requiredIcon, {1, 0.5f});
  // The view gets the row as one object, so caption and icon can be shown or hidden together.
  view.requiredInfoGo = needs;

  view.okBtn = theme::AddButton(popup.panel, "OK", theme::Green);
  theme::Put(*view.okBtn, {0.5f, 0}, {0, 36});
  view.buttonOkAnimator = Animate(*view.okBtn);
  return view;
}

// Such as a level, before and after. Gives what is compared.
Label& AddComparison(SceneObject& panel, const char* what, float y, engine::Ref<Label>& before,
                     engine::Ref<Label>& after) {
  // Puts all four parts of the row at the same height, measured from the panel's lower left
  // corner, and returns the label so that it can be stored in the same expression.
  const auto add = [&](Label& label, float x) -> Label& {
    theme::Put(label, {0, 0}, {x, y});
    return label;
  };
  // The columns follow from the widths: the caption starts at 40 and is 190 wide, so the old value
  // starts at 230; that is 110 wide and ends at 340, then come the arrow at 345 and the new value
  // at 390, which ends at 500 in a panel of 560. A wider caption would run into the old value.
  Label& caption = add(theme::AddText(panel, what, {190, 50}), 40);
  before = add(theme::AddTitle(panel, "", {110, 56}, theme::TextButton), 230);
  add(theme::AddArrow(panel, theme::TextButton), 345);
  after = add(theme::AddTitle(panel, "", {110, 56}, theme::TextButton, theme::Green.edge), 390);
  // AddTitle was given the green edge colour; the face colour is set separately.
  after->Color(theme::Green.face);
  return caption;
}

ui::WeaponUpgradeInfoUiView& BuildWeaponUpgradeInfoView() {
  SceneObject& root = NewWindowRoot("WeaponUpgradeInfoUiView");
  const theme::Popup popup = theme::AddPopup(root, "Better!", {560, 600});
  auto& view = root.AddComponent<ui::WeaponUpgradeInfoUiView>();
  view.backgroundBtn = popup.background;
  view.closeBtn = theme::AddCloseButton(popup.panel);
  view.weaponIcon = AddToolIcon(popup.panel);
  AddComparison(popup.panel, "Level", 234, view.captionLevelOldTxt, view.captionLevelNewTxt);
  // The damage caption starts empty, so the view keeps the returned label to fill it in. The
  // caption of the row above is fixed as "Level", and its label is dropped. The rows are 72 apart,
  // which leaves room for titles 56 high.
  view.captionDamageTxt =
      AddComparison(popup.panel, "", 162, view.captionDamageOldTxt, view.captionDamageNewTxt);
  view.okBtn = theme::AddButton(popup.panel, "OK", theme::Green);
  theme::Put(*view.okBtn, {0.5f, 0}, {0, 36});
  return view;
}

// None when the names are missing; nobody has the tool then.
foundation::GlobalId ToolNamed(const char* name) {
  try {
    return config::IdNamed(name);
  } catch (const engine::JsonException&) {
    // Only a JsonException ends up here; other exceptions still leave the function.
    return foundation::GlobalId::Empty;
  }
}

// Small, in the lower right corner; the pad below gets its touches.
ui::WeaponPanelUiView& BuildWeaponPanelView() {
  constexpr Vector2 Size{190, 120}, BarSize{140, 44};
  SceneObject& root = NewElement("WeaponPanelUiView");
  RectOf(root).Size(Size);
  theme::Put(root, {1, 0}, {-20, 24});
  auto& view = root.AddComponent<ui::WeaponPanelUiView>();
  view.weaponId = ToolNamed("jackhammer");
  view.iconWeaponImg = theme::AddIcon(root, AnyIcon, 84);
  theme::Put(*view.iconWeaponImg, {0, 1});
  view.captionLevelTxt = theme::AddTitle(root, "", {106, 44}, theme::TextBody);
  // The icon's 84 and this caption's 106 add up to the panel's width of 190, so widening one means
  // narrowing the other.
  theme::Put(*view.captionLevelTxt, {1, 1}, {0, -20});

  Image& fill = theme::AddProgressBar(root, BarSize, theme::Orange);
  // AddProgressBar returns the fill, not the bar around it. The bar is the fill's parent, and it
  // is the bar that must be placed and handed over as fuelGo.
  SceneObject& bar = *fill.Owner().Parent();
  theme::Put(bar, {1, 0});
  view.fuelGo = bar;
  view.progressBarFill = fill;
  view.captionFuelTxt = theme::AddTitle(bar, "", BarSize, theme::TextBody);
  view.iconFuelImg = theme::AddIcon(bar, AnyIcon, 56);
  // The shift to the left uses the 50 units that the bar of 140 leaves free in the panel of 190.
  theme::Put(*view.iconFuelImg, {0, 0.5f}, {-38, 0});
  view.normColorFuelTxt = theme::White;
  view.notEnoughColorFuelTxt = theme::Red.face;
  view.fuelAnimator = Animate(*view.captionFuelTxt);
  root.AddComponent<ui::HudPart>();
  // This root is not made by NewWindowRoot, so it has to be put to sleep here.
  root.SetActive(false);
  return view;
}

}  // namespace

void RegisterWeaponViews() {
  engine::RegisterTemplate(BuildWeaponInfoView);
  engine::RegisterTemplate(BuildWeaponUpgradeInfoView);
  engine::RegisterTemplate(BuildWeaponPanelView);
}

}  // namespace content
