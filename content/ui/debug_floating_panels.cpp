/*
 * Builds the floating debug panels for frame rate, world speed and system figures, and the debug
 * page that refers to them. NewFloatingPanel makes the common frame with its handle and close
 * button and returns the view; each builder then adds its own contents and hands them to that
 * view. The page keeps the three panels as templates of their common base type, and rows for
 * figures and buttons are templates of their own.
 */
#include "content/ui/debug_rows.h"
#include "content/ui/ui_templates.h"
#include "debug/floating_views.h"
#include "debug/panel_parts.h"
#include "engine/assets.h"
#include "engine/texture.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/slider.h"
#include "ui/theme.h"

namespace content {

using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
namespace theme = ui::theme;

namespace {

constexpr float TitleHeight = 88;

// With a title by which it is moved; below that is room for this size. The height is a part of the
// screen's.
template <class TView>
TView& NewFloatingPanel(std::string title, engine::Vector2 room, float height) {
  // The title comes on top of the wanted room: {320, 90} gives a panel of 320 by 178.
  const engine::Vector2 size{room.x, room.y + TitleHeight};
  SceneObject& root = NewElement(engine::TypeName<TView>());
  RectOf(root).Size(size);
  // The second value is the part of the screen's height, so 0 is the lower edge and 0.8 is near
  // the top.
  theme::Put(root, {0.5f, height});
  SceneObject& panel = theme::AddPanel(root, "Panel", size).Owner();
  engine::Image& handle =
      theme::AddBox(panel, "Handle", {size.x, TitleHeight}, theme::Blue.face, theme::Radius);
  handle.IsTouchable(true);
  theme::Put(handle, {0.5f, 1});
  theme::AddTitle(handle.Owner(), std::move(title), {size.x - 120, TitleHeight}, theme::TextBody,
                  theme::Blue.edge);
  // Sits on the handle, which receives the touches, but moves the root, so that frame, contents
  // and close button travel together.
  handle.Owner().AddComponent<debug::MovableImageView>().panel = RectOf(root);
  // The view is on the root, not on the inner panel. Builders place contents relative to the root,
  // which has the same size, and measure from its lower edge to stay below the title.
  auto& view = root.AddComponent<TView>();
  view.closableButton = theme::AddCloseButton(panel);
  return view;
}

debug::FpsFloatingView& BuildFpsFloatingView() {
  auto& view = NewFloatingPanel<debug::FpsFloatingView>("Frame rate", {320, 90}, 0.8f);
  engine::Label& text = theme::AddText(view.Owner(), "FPS: -", {280, 70}, theme::TextButton);
  theme::Put(text, {0.5f, 0}, {0, theme::Gap});
  view.fpsTmp = text;
  return view;
}

// The slider takes 380 of the 520 on the left and the number 80 on the right.
debug::WorldSpeedFloatingView& BuildWorldSpeedFloatingView() {
  constexpr float Fastest = 10;
  auto& view = NewFloatingPanel<debug::WorldSpeedFloatingView>("World speed", {520, 110}, 0.39f);
  engine::Slider& slider = theme::AddSlider(view.Owner(), 380);
  theme::Put(slider, {0, 0}, {theme::Margin, theme::Gap});
  // Range and whole steps are set before the value, so that the value is placed within the final
  // range. It starts at 1, the same number that the text beside it shows.
  slider.Max(Fastest);
  slider.WholeNumbers(true);
  slider.Value(1);
  view.worldSpeedSlider = slider;
  engine::Label& text = theme::AddText(view.Owner(), "1", {80, 88}, theme::TextButton);
  theme::Put(text, {1, 0}, {-theme::Gap, theme::Gap});
  view.speedText = text;
  return view;
}

// One line of the system panel: the name on the left, the value on the right. Together they are
// 330 + 170 = 500 wide, just the width of the rows in BuildSysStatsFloatingView, so a change here
// has to be made there too.
debug::SysStatParameterItemView& BuildSysStatParameterItemView() {
  constexpr engine::Vector2 NameSize{330, 44}, ValueSize{170, 44};
  SceneObject& root = NewElement("SysStatParameterItemView");
  RectOf(root).Size({NameSize.x + ValueSize.x, NameSize.y});
  auto& view = root.AddComponent<debug::SysStatParameterItemView>();
  engine::Label& name = theme::AddText(root, "", NameSize, theme::TextBody, theme::InkSoft);
  // An x of 0 aligns to the left and 1, as for the value below, to the right, so the values end in
  // one line.
  name.alignment.x = 0;
  theme::Put(name, {0, 0.5f});
  engine::Label& value = theme::AddText(root, "", ValueSize);
  value.alignment.x = 1;
  theme::Put(value, {1, 0.5f});
  view.nameText = name;
  view.valueText = value;
  return view;
}

debug::SysStatsFloatingView& BuildSysStatsFloatingView() {
  auto& view = NewFloatingPanel<debug::SysStatsFloatingView>("System", {560, 330}, 0);
  SceneObject& rows = NewElement("Rows", &view.Owner());
  // Without gaps between them, 308 / 44 = 7 rows fit in. The room of 330 leaves 22 for the
  // distance from the lower edge.
  RectOf(rows).Size({500, 308});
  theme::Put(rows, {0.5f, 0}, {0, theme::Gap});
  rows.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Vertical);
  view.statParameterCollection = rows.AddComponent<debug::SysStatParameterCollection>();
  return view;
}

debug::PanelsDebugView& BuildPanelsDebugView() {
  SceneObject& root = NewElement("PanelsDebugView");
  RectOf(root).Stretch();
  SceneObject& buttons = NewElement("Buttons", &root);
  // Pivot and anchor on the middle of the upper edge keep the first button in place while the
  // column grows downwards.
  RectOf(buttons).Pivot({0.5f, 1});
  RectOf(buttons).Anchor({0.5f, 1});
  RectOf(buttons).FitContent(true, true);
  buttons.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Vertical, theme::Gap);

  auto& view = root.AddComponent<debug::PanelsDebugView>();
  view.categoryIcon = engine::AssetRef<engine::Sprite>("Content/Icons/Workbench").Get();
  view.buttonDebugCollection = buttons.AddComponent<debug::ButtonDebugCollectionView>();
  // The view knows only the base type, so each typed template is wrapped as one of
  // FloatingDebugView. A new panel needs an entry here as well as its own registration below.
  view.floatingViews = {
      engine::Template<debug::FloatingDebugView>(engine::TemplateOf<debug::FpsFloatingView>()),
      engine::Template<debug::FloatingDebugView>(
          engine::TemplateOf<debug::WorldSpeedFloatingView>()),
      engine::Template<debug::FloatingDebugView>(
          engine::TemplateOf<debug::SysStatsFloatingView>())};
  return view;
}

}  // namespace

// The three floating panels are registered before the page, whose builder asks for their templates
// with TemplateOf. Keep the page last.
void RegisterDebugFloatingPanels() {
  engine::RegisterTemplate(BuildFpsFloatingView);
  engine::RegisterTemplate(BuildWorldSpeedFloatingView);
  engine::RegisterTemplate(BuildSysStatParameterItemView);
  engine::RegisterTemplate(BuildSysStatsFloatingView);
  engine::RegisterTemplate(NewDebugButtonRow<debug::ButtonDebugItemView>);
  engine::RegisterTemplate(BuildPanelsDebugView);
}

}  // namespace content
