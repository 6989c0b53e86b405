// The window in which furniture is chosen. It leaves the upper half to the room, and of a wide
// screen the left one.
#include "content/ui/ui_templates.h"
#include "content/ui/window_root.h"
#include "engine/template.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/toggle.h"
#include "ui/decor/decor_ui_view.h"
#include "ui/theme.h"

namespace content {

using engine::Image;
using engine::Label;
using engine::RectOf;
using engine::SceneObject;
using engine::Vector2;
namespace theme = ui::theme;

namespace {

// Three cards take 600 of the 640 that the row gets inside the panel, leaving 40 for gaps. In
// height, the cards' 230 and the 170 of the order area leave 100 of 500 for the margins and the
// space between.
constexpr Vector2 ItemSize{200, 230}, PanelSize{680, 500};

ui::DecorItemView& BuildItem() {
  SceneObject& item = engine::NewElement("DecorItemView");
  RectOf(item).Size(ItemSize);
  Image& card = item.AddComponent<Image>();
  card.IsTouchable(true);
  card.Color(theme::PaperDeep);
  card.radius = theme::Radius;
  // The first child, so the icons, prices and lock lie above it. It is as large as the card and
  // covers it with white and an orange border when shown.
  Image& mark = theme::AddBox(item, "Selected", ItemSize, theme::White, theme::Radius);
  mark.border = 8;
  mark.borderColor = theme::Orange.face;

  auto& view = item.AddComponent<ui::DecorItemView>();
  view.decorIconImg = theme::AddIcon(item, "Content/Icons/GardenChair", 116);
  theme::Put(*view.decorIconImg, {0.5f, 1}, {0, -12});
  view.currencyIconImg = theme::AddIcon(item, "Content/Icons/Money", 40);
  // The icon is 40 wide and starts at 44, so the text beside it starts at 84. Both stand at 58,
  // just above the prices, which reach from 10 to 55.
  theme::Put(*view.currencyIconImg, {0, 0}, {44, 58});
  view.currencyTxt = theme::AddTitle(item, "", {90, 40}, theme::TextBody);
  theme::Put(*view.currencyTxt, {0, 0}, {84, 58});
  SceneObject& prices = engine::NewElement("Prices", &item);
  // The width of 0 is only a start: FitContent below takes it from the prices, while the height
  // stays 45.
  RectOf(prices).Size({0, 45});
  theme::Put(prices, {0.5f, 0}, {0, 10});
  prices.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Horizontal, 6.0f);
  RectOf(prices).FitContent(true, false);
  view.prices = prices.AddComponent<ui::PriceUiViewCollection>();
  // Chosen by name, since there is more than one template for PriceUiView: the requirements bar
  // uses "RemainingPrice".
  view.prices->viewTemplate = engine::Template<ui::PriceUiView>("Price");
  // Created last, so the dark layer covers everything on the card. Its text is a child of it, and
  // switching lockedState switches both.
  Image& locked =
      theme::AddBox(item, "Locked", ItemSize, theme::Ink.WithAlpha(0.55f), theme::Radius);
  view.lockedText = theme::AddTitle(locked.Owner(), "", {ItemSize.x - 20, 60}, theme::TextBody);
  view.lockedState = locked.Owner();
  view.toggle = item.AddComponent<engine::Toggle>();
  view.toggle->Mark(mark.Owner());
  return view;
}

ui::DecorUiView& BuildWindow() {
  SceneObject& root = NewWindowRoot("DecorUiView");
  // Before the panel, so that it lies behind it and gets the taps beside it.
  engine::Button& background = theme::AddBackground(root);

  Image& panel = theme::AddPanel(root, "Panel", PanelSize);
  SceneObject& items = engine::NewElement("Items", &panel.Owner());
  RectOf(items).Size({PanelSize.x - 40, ItemSize.y});
  theme::Put(items, {0.5f, 1}, {0, -theme::Margin});
  items.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Horizontal, theme::Gap);

  auto& view = root.AddComponent<ui::DecorUiView>();
  view.buttonBackgroundClose = background;
  view.panel = RectOf(panel);
  // Only after view.panel is set, as that is the rect to be placed.
  view.PlacePanel();
  view.buttonClose = theme::AddCloseButton(panel.Owner());
  view.toggleGroup = items.AddComponent<engine::ToggleGroup>();
  view.decorItemCollection = items.AddComponent<ui::DecorItemCollection>();

  // Both areas made by this take the same place at the bottom of the panel, so only one of them
  // should be active at a time. Nothing here hides either; the view gets both elements to switch
  // between them.
  const auto addChoice = [&](const char* name) -> SceneObject& {
    SceneObject& choice = engine::NewElement(name, &panel.Owner());
    RectOf(choice).Size({PanelSize.x - 40, 170});
    theme::Put(choice, {0.5f, 0}, {0, theme::Margin});
    return choice;
  };
  SceneObject& timed = addChoice("Order");
  view.orderTimerGo = timed;
  view.orderTimeTxt = theme::AddText(timed, "", {400, 44});
  theme::Put(*view.orderTimeTxt, {0.5f, 1});
  view.buttonOrder = theme::AddButton(timed, "Order", theme::Green);
  theme::Put(*view.buttonOrder, {0.5f, 0});
  SceneObject& atOnce = addChoice("BuyNow");
  view.orderBuyNowGo = atOnce;
  view.buttonBuyOrder = theme::AddButton(atOnce, "Buy now", theme::Green);
  theme::Put(*view.buttonBuyOrder, {0.5f, 0});
  return view;
}

}  // namespace

void RegisterDecorViews() {
  engine::RegisterTemplate(BuildItem);
  engine::RegisterTemplate(BuildWindow);
}

}  // namespace content
