/*
 * Builds three pieces of the screen shown during play as trees of objects: the walking pad, the
 * sign for a tool that is too weak, and the layer for such signs. Each builder makes a root, adds
 * its view component and stores in the view the parts it works with. The pad and the layer leave
 * their builder inactive, whereas the sign stays active. RegisterHudViews hands the builders to
 * the template registry.
 */
#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/joystick.h"
#include "engine/ui/label.h"
#include "media/animator/kelm_animator.h"
#include "ui/game/blink_ui_controller.h"
#include "ui/game/j_pad_controller.h"
#include "ui/theme.h"

namespace content {

using engine::RectOf;
using engine::SceneObject;
namespace theme = ui::theme;

namespace {

// The whole screen is the pad: whatever has a button lies over it.
ui::JPadView& BuildJPadView() {
  SceneObject& root = engine::NewElement("JPadView");
  RectOf(root).FillScreen();
  // Fully transparent, as the box is there to catch touches and not to be seen.
  engine::Image& pad = theme::AddBox(root, "Pad", {}, {0, 0, 0, 0}, 0);
  pad.IsTouchable(true);
  RectOf(pad).Pivot({0.5f, 0});
  RectOf(pad).Stretch();

  // A corner radius of half the size makes a circle: 118 for 236 here, 52 for 104 at the knob.
  engine::Image& base = theme::AddBox(pad.Owner(), "Base", {236, 236}, {1, 1, 1, 0.2f}, 118);
  base.border = 6;
  base.borderColor = theme::White.WithAlpha(0.65f);
  engine::Image& knob = theme::AddBox(base.Owner(), "Knob", {104, 104}, {1, 1, 1, 0.4f}, 52);
  knob.border = 5;  // he may stand below it
  knob.borderColor = theme::White.WithAlpha(0.85f);

  auto& joystick = pad.Owner().AddComponent<engine::Joystick>();
  joystick.ShownBy(base.Owner(), knob.Owner());
  auto& view = root.AddComponent<ui::JPadView>();
  view.joystick = joystick;
  view.touchPadRect = RectOf(pad);
  root.SetActive(false);
  return view;
}

// The tool that was too weak, and how good it must be.
ui::IgnoreDamageBlinkItemView& BuildIgnoreDamageItem() {
  constexpr float DiscSize = 108, IconSize = 72;
  SceneObject& item = engine::NewElement("IgnoreDamageBlinkItemView");
  // Touches go through the sign, so it does not get in the way of the pad.
  item.AddComponent<engine::CanvasGroup>().BlocksTouches(false);
  auto& view = item.AddComponent<ui::IgnoreDamageBlinkItemView>();
  engine::Image& disc =
      theme::AddBox(item, "Disc", {DiscSize, DiscSize}, theme::Ink.WithAlpha(0.72f), DiscSize / 2);
  disc.border = 5;
  disc.borderColor = theme::Red.face;
  view.iconImg = theme::AddIcon(item, "Content/Icons/Hammer", IconSize);
  view.levelTxt = theme::AddTitle(item, "", {150, 48}, 36, theme::Red.edge);
  // The place is -108 / 2 - 4 = -58, just past the lower edge of the disc.
  RectOf(*view.levelTxt).AnchoredPosition({0, -DiscSize / 2 - 4});
  view.animator = item.AddComponent<media::KelmAnimator>("Animations/Blink");
  return view;
}

ui::BlinkUiView& BuildBlinkUiView() {
  SceneObject& root = engine::NewElement("BlinkUiView");
  RectOf(root).Stretch();
  auto& view = root.AddComponent<ui::BlinkUiView>();
  view.ignoreDamageCollection = root.AddComponent<ui::IgnoreDamageCollection>();
  root.SetActive(false);
  return view;
}

}  // namespace

void RegisterHudViews() {
  engine::RegisterTemplate(BuildIgnoreDamageItem);
  engine::RegisterTemplate(BuildBlinkUiView);
  engine::RegisterTemplate(BuildJPadView);
}

}  // namespace content
