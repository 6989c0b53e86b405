/*
 * Builds the debug window as element trees and registers each builder as a template. The root
 * builder makes only the frame: an exception mark, a movable panel with a row for toggles and an
 * area for pages, and a layer for floating panels. The toggles and pages reach the root view as
 * templates. Each builder here creates its elements first and then fills its view's references
 * with them, so a new reference in a view has to be set here as well.
 */
#include "content/ui/debug_rows.h"
#include "content/ui/ui_templates.h"
#include "debug/actions_debug_view.h"
#include "debug/debug_views.h"
#include "debug/floating_views.h"
#include "debug/panel_parts.h"
#include "debug/saves/saves_debug_view.h"
#include "engine/assets.h"
#include "engine/texture.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/toggle.h"
#include "ui/theme.h"

namespace content {

using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
namespace theme = ui::theme;

namespace {

constexpr engine::Vector2 PanelSize{600, 900};

debug::ActionGroupView& BuildActionGroupView() {
  SceneObject& root = NewElement("ActionGroupView");
  RectOf(root).Size({DebugRowWidth, 52});
  auto& view = root.AddComponent<debug::ActionGroupView>();
  view.groupNameTxt = theme::AddText(root, "", {DebugRowWidth, 52});
  return view;
}

debug::ActionsDebugView& BuildActionsDebugView() {
  SceneObject& root = NewElement("ActionsDebugView");
  RectOf(root).Stretch();
  engine::ScrollView& list = theme::AddList(root, theme::Gap);
  RectOf(list).Stretch();

  auto& view = root.AddComponent<debug::ActionsDebugView>();
  view.categoryIcon = engine::AssetRef<engine::Sprite>("Content/Icons/Hammer").Get();
  // The element inside the scroll view, not the scroll view itself, so that what is put under
  // contentRoot scrolls.
  view.contentRoot = list.Content()->Owner();
  view.groupPrefab = engine::TemplateOf<debug::ActionGroupView>();
  view.buttonPrefab = engine::TemplateOf<debug::ActionButtonView>();
  return view;
}

debug::PanelToggleDebugView& BuildPanelToggleDebugView() {
  SceneObject& root = NewElement("PanelToggleDebugView");
  RectOf(root).Size({88, 88});
  // Three layers in order of creation: the touchable face, the mark of the same size that covers
  // it when shown, and the icon above both. Creating the icon earlier would hide it behind the
  // mark.
  theme::AddBox(root, "Face", {88, 88}, theme::PaperDeep, theme::RadiusSmall).IsTouchable(true);
  engine::Image& mark =
      theme::AddBox(root, "Mark", {88, 88}, theme::Orange.face, theme::RadiusSmall);
  SceneObject& icon = NewElement("Icon", &root);
  RectOf(icon).Size({64, 64});
  auto& view = root.AddComponent<debug::PanelToggleDebugView>();
  view.icon = icon.AddComponent<engine::Image>();
  view.toggle = root.AddComponent<engine::Toggle>();
  view.toggle->Mark(mark.Owner());
  return view;
}

// Without a shade: the game behind it shows what the buttons do. A tap beside the panel hides it.
debug::RootDebugView& BuildRootDebugView() {
  SceneObject& root = NewElement("RootDebugView");
  RectOf(root).Stretch();
  auto& view = root.AddComponent<debug::RootDebugView>();

  // A radius of 20 on a box of 40 makes a disc. It hangs on the root and not on the body, so
  // hiding the body does not hide it.
  engine::Image& alarm = theme::AddBox(root, "Exception", {40, 40}, theme::Red.face, 20);
  theme::Put(alarm, {0.5f, 1}, {0, -theme::Gap});
  root.AddComponent<debug::ExceptionIndicatorView>().image = alarm;

  SceneObject& body = NewElement("Body", &root);
  RectOf(body).Stretch();
  // Created before the panel, so it lies behind it and gets the taps that go beside it.
  engine::Button& outside = theme::AddBackground(body);
  SceneObject& panel = theme::AddPanel(body, "Panel", PanelSize).Owner();
  engine::Image& handle =
      theme::AddBox(panel, "Handle", {PanelSize.x - 130, 88}, theme::Blue.face, theme::Radius);
  handle.IsTouchable(true);
  // Lifts the handle 40 above the panel's top edge; the other 48 of its 88 reach down into the
  // panel, and the toggles begin below that, at 64.
  theme::Put(handle, {0.5f, 1}, {0, 40});
  theme::AddTitle(handle.Owner(), "Debug", {300, 88}, theme::TextTitle, theme::Blue.edge);
  // The component sits on the handle but is given the rect of the whole panel, so the toggles and
  // pages move along as its children.
  handle.Owner().AddComponent<debug::MovableImageView>().panel = RectOf(panel);

  SceneObject& toggles = NewElement("Toggles", &panel);
  RectOf(toggles).Size({DebugRowWidth, 88});
  theme::Put(toggles, {0.5f, 1}, {0, -64});
  toggles.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Horizontal, theme::Gap);
  SceneObject& categories = NewElement("Categories", &panel);
  // The top inset of 168 is the toggles' offset of 64, their height of 88 and 16 of space. It has
  // to change together with them.
  RectOf(categories).Stretch(theme::Margin, theme::Margin, theme::Margin, 168);

  SceneObject& floatingPanels = NewElement("FloatingPanels", &root);
  RectOf(floatingPanels).Stretch();
  // Leaves only the handle, to see the game.
  engine::Button& fold = theme::AddButton(handle.Owner(), "-", theme::Grey, {72, 72});
  theme::Put(fold, {0, 0.5f}, {8, 0});
  auto& folding = fold.Owner().AddComponent<debug::DebugSwitchButton>();
  // Of the panel only the Image is switched, not its element: the handle with this very button is
  // a child of the panel and would vanish with it.
  folding.gameObjects = {toggles, categories};
  folding.components = {*panel.GetComponent<engine::Image>()};

  view.body = body;
  view.floatingPanels = floatingPanels;
  view.buttonsRoot = toggles;
  view.panelsRoot = categories;
  view.toggleGroup = toggles.AddComponent<engine::ToggleGroup>();
  view.activePanelBtn = outside;
  view.closeBtn = theme::AddCloseButton(panel);
  view.togglePrefab = engine::TemplateOf<debug::PanelToggleDebugView>();
  // The list holds pages of different types, so each template is wrapped again as one of their
  // common base, DebugCategoryView.
  view.categoryViews = {
      engine::Template<debug::DebugCategoryView>(engine::TemplateOf<debug::ActionsDebugView>()),
      engine::Template<debug::DebugCategoryView>(engine::TemplateOf<debug::PanelsDebugView>()),
      engine::Template<debug::DebugCategoryView>(engine::TemplateOf<debug::SavesDebugView>())};
  return view;
}

}  // namespace

void RegisterDebugViews() {
  engine::RegisterTemplate(NewDebugButtonRow<debug::ActionButtonView>);
  engine::RegisterTemplate(BuildActionGroupView);
  engine::RegisterTemplate(BuildActionsDebugView);
  engine::RegisterTemplate(BuildPanelToggleDebugView);
  engine::RegisterTemplate(BuildRootDebugView);
}

}  // namespace content
