// The work bench's window, and the button that opens it.
#include "ui/crafting/craft_views.h"

#include "content/ui/currencies_views.h"
#include "content/ui/floating_panel.h"
#include "content/ui/rewarded_button.h"
#include "content/ui/ui_templates.h"
#include "content/ui/window_root.h"
#include "engine/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "presentation/stations/open_craft_panel.h"
#include "ui/theme.h"
#include "ui/widgets/button_state.h"
#include "ui/widgets/hurried_timer.h"
#include "ui/widgets/ui_smart_button.h"

namespace content {

using engine::Button;
using engine::Image;
using engine::Label;
using engine::LayoutAxis;
using engine::LayoutGroup;
using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
using engine::Vector2;
namespace theme = ui::theme;

namespace {

// An item is 56 narrower than the window, which leaves 28 at each side.
constexpr Vector2 WindowSize{660, 690}, ItemSize{604, 176}, ButtonSize{190, 96};

// With a time in its upper corner.
Button& AddItemButton(SceneObject& item, const char* caption, theme::Tone tone,
                      engine::Ref<Label>* time = nullptr) {
  // Every button of an item goes to the same spot at the right edge, so they lie on each other and
  // the view has to show one at a time.
  Button& button = theme::AddButton(item, caption, tone, ButtonSize);
  // A button of 96 in an item of 176 leaves 40 above it. With a time it moves down by 12, which
  // makes 52 above for the label.
  theme::Put(button, {1, 0.5f}, {-18, time ? -12.0f : 0.0f});
  if (time) {
    *time = theme::AddTitle(button.Owner(), "", {130, 44}, theme::TextBody);
    // The first star follows the pointer to the Ref, the second goes from the Ref to the label
    // just stored in it.
    theme::Put(**time, {0.5f, 1}, {0, 30});
  }
  return button;
}

// Spreads one timer over two parents: the bar joins the column, where the layout places it, while
// the buttons hang on the item itself beside that column. The component sits on the item too.
ui::HurriedTimer& AddTimer(SceneObject& item, SceneObject& column) {
  constexpr Vector2 Size{220, 48};
  Image& fill = theme::AddProgressBar(column, Size, theme::Blue);
  SceneObject& bar = *fill.Owner().Parent();
  auto& timer = item.AddComponent<ui::HurriedTimer>();
  timer.bar = bar;
  timer.fillImg = fill;
  timer.timeTxt = theme::AddTitle(bar, "", Size, theme::TextBody, theme::Blue.edge);
  // The call also fills savedTxt through the pointer, so the timer component has to exist before
  // its buttons are made.
  timer.speedUpBtn = MakeRewarded(AddItemButton(item, "Hurry", theme::Orange, &timer.savedTxt));
  timer.speedUpFreeBtn = AddItemButton(item, "Hurry", theme::Blue, &timer.savedFreeTxt);
  return timer;
}

// What goes in and what comes out above the time that is left, and what can be done now.
ui::CraftItemView& BuildCraftItemView() {
  SceneObject& item = NewElement("CraftItemView");
  RectOf(item).Size(ItemSize);
  Image& box = item.AddComponent<Image>();
  box.Color(theme::PaperDeep);
  box.radius = theme::Radius;
  box.border = 5;
  box.borderColor = theme::White;
  auto& view = item.AddComponent<ui::CraftItemView>();

  SceneObject& column = NewElement("Column", &item);
  // The column reaches from 16 to 386. The buttons take 396 to 586 of the item's 604, so 10 stay
  // free between them.
  RectOf(column).Size({370, ItemSize.y});
  theme::Put(column, {0, 0.5f}, {16, 0});
  column.AddComponent<LayoutGroup>(LayoutAxis::Vertical, 12.0f);
  const auto addRow = [](SceneObject& parent, float spacing) -> SceneObject& {
    SceneObject& row = NewElement("Row", &parent);
    RectOf(row).Size({0, 62});
    row.AddComponent<LayoutGroup>(LayoutAxis::Horizontal, spacing);
    RectOf(row).FitContent(true, false);
    return row;
  };
  SceneObject& exchange = addRow(column, 14);
  // The prices have a row of their own inside the exchange, so their number can change while the
  // arrow and the result stay behind them.
  SceneObject& prices = addRow(exchange, 10);
  auto& lines = prices.AddComponent<ui::PriceUiViewCollection>();
  lines.viewTemplate = engine::Template<ui::PriceUiView>("Price");
  view.collectionPriceUiView = lines;
  theme::AddArrow(exchange, theme::TextButton);
  // Text of 44 makes a price 44 * 1.4 = 61.6 high, which just fits the row's 62.
  view.priceUiViewResult = AddPrice(&exchange, 44);
  view.timer = AddTimer(item, column);
  // As large as the timer's bar, so either can stand in its place. With one of them the column is
  // 62 + 12 + 48 = 122 high; both together would need 182, more than the item's 176.
  Label& done = theme::AddTitle(column, "Done!", {220, 48}, theme::TextBody, theme::Green.edge);
  view.rootDone = done.Owner();

  Button& craft = AddItemButton(item, "Craft", theme::Green, &view.textButtonTimeCraft);
  view.buttonCraft = craft;
  view.buttonClaim = AddItemButton(item, "Take", theme::Green);

  // The captures refer to the button and the box themselves, which belong to this item, and not to
  // variables that end with the builder. Availability changes the button only and requirement the
  // border only, so the two can be combined freely.
  view.onAvailable.Bind([&craft] { ui::SetAvailable(craft, true); });
  view.onUnavailable.Bind([&craft] { ui::SetAvailable(craft, false); });
  view.onRequired.Bind([&box] { box.borderColor = theme::Orange.face; });
  view.onNotRequired.Bind([&box] { box.borderColor = theme::White; });
  return view;
}

ui::CraftUiView& BuildCraftUiView() {
  SceneObject& root = NewWindowRoot("CraftUiView");
  const theme::Popup popup = theme::AddPopup(root, "Workbench", WindowSize);

  RectOf(popup.panel).KeepFree(theme::RoomAroundPopup);

  // The items go on the content of the scrolling list, not on the panel, so that they move with
  // it.
  SceneObject& column = theme::AddList(popup.panel, 16).Content()->Owner();
  auto& view = root.AddComponent<ui::CraftUiView>();
  // Looked up and not added, so the window root has to carry a canvas group already.
  view.rootCanvasGroup = root.GetComponent<engine::CanvasGroup>();
  view.buttonBackgroundClose = popup.background;
  view.buttonClose = theme::AddCloseButton(popup.panel);
  view.craftItemViewCollection = column.AddComponent<ui::CraftItemViewCollection>();
  // Lies on the panel and outside the list, so it takes no place among the items. The view gets
  // the whole object in order to show or hide it.
  view.rootNothing = theme::AddText(popup.panel, "Nothing is needed right now.", {560, 60}).Owner();
  return view;
}

// The panel is exactly as large as its button, and its pivot on the lower edge puts it above the
// point it hangs over.
presentation::OpenCraftStationFloatingUiView& BuildOpenCraftPanel() {
  auto& panel = NewPanel<presentation::OpenCraftStationFloatingUiView>(ButtonSize);
  panel.takesRoom = true;
  RectOf(panel).Pivot({0.5f, 0});
  Button& button = theme::AddButton(panel.Owner(), "Craft", theme::Green, ButtonSize);
  // A radius of 18 on a side of 36 makes the mark a circle. It is a child of the button and juts
  // out 10 over its upper right corner.
  Image& alert = theme::AddBox(button.Owner(), "Alert", {36, 36}, theme::Red.face, 18);
  alert.border = 4;
  alert.borderColor = theme::White;
  theme::Put(alert, {1, 1}, {10, 10});
  panel.buttonCraft = button;
  panel.alertRedGo = alert.Owner();
  return panel;
}

}  // namespace

// As with the other panels, the type that a builder returns identifies its template.
void RegisterCraftViews() {
  engine::RegisterTemplate(BuildCraftItemView);
  engine::RegisterTemplate(BuildCraftUiView);
  engine::RegisterTemplate(BuildOpenCraftPanel);
}

}  // namespace content
