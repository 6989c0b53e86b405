// What hangs over buildings that earn, and over places for furniture.
#include "content/ui/currencies_views.h"
#include "content/ui/floating_panel.h"
#include "content/ui/rewarded_button.h"
#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/slider.h"
#include "presentation/converters/converter_panels.h"
#include "presentation/decor/decor_panels.h"
#include "presentation/factories/factory_panel.h"
#include "presentation/generators/generator_panel.h"
#include "presentation/stations/craft_timer_panel.h"
#include "presentation/upgrades/weapon_upgrade_panels.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/theme.h"
#include "ui/widgets/hurried_timer.h"
#include "ui/widgets/ui_smart_button.h"

namespace content {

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

// Bars and buttons share one width, so they line up when they stand in the same column.
constexpr Vector2 ButtonSize{200, 88}, BarSize{200, 44};

// A box that is as large as the column on it. It grows upwards: below it somebody stands.
SceneObject& AddColumn(presentation::FloatingUiView& view) {
  view.takesRoom = true;
  SceneObject& panel = view.Owner();
  // The middle of the lower edge stays where it is when the height changes, so every added line
  // pushes the box upwards.
  RectOf(panel).Pivot({0.5f, 0});
  auto& box = panel.AddComponent<Image>();
  box.Color(theme::Ink.WithAlpha(0.8f));
  box.radius = theme::Radius;
  box.border = 3;
  box.borderColor = theme::White.WithAlpha(0.9f);
  auto& column = panel.AddComponent<LayoutGroup>(LayoutAxis::Vertical, 8.0f);
  column.left = column.right = 18;
  column.top = column.bottom = 14;
  // Width and height come from the children plus the margins above, which is why the builders that
  // call this create their panel with size {}.
  RectOf(panel).FitContent(true, true);
  return panel;
}

// The caller fixes the height, and the width follows the contents; the 0 given as width is only a
// start.
SceneObject& AddRow(SceneObject& parent, float height) {
  SceneObject& row = NewElement("Row", &parent);
  RectOf(row).Size({0, height});
  row.AddComponent<LayoutGroup>(LayoutAxis::Horizontal, 10.0f);
  RectOf(row).FitContent(true, false);
  return row;
}

// What is taken, an arrow, and what is given.
void AddExchange(SceneObject& parent, engine::Ref<ui::PriceUiView>& in,
                 engine::Ref<ui::PriceUiView>& out) {
  // Filled from left to right: the order of creation is the order in the row, so the arrow has to
  // be added between the two prices.
  SceneObject& row = AddRow(parent, 50);
  in = AddPrice(&row, theme::TextBody);
  theme::AddArrow(row);
  out = AddPrice(&row, theme::TextBody);
}

// The parts of one progress bar, for a builder to hand on to its view. It holds references into
// the scene and owns nothing.
struct Timer {
  Image& fill;
  Label& text;
  SceneObject& bar;
};
Timer AddTimer(SceneObject& parent, theme::Tone tone = theme::Blue) {
  Image& fill = theme::AddProgressBar(parent, BarSize, tone);
  // AddProgressBar returns the fill, whose parent is the track. The text goes on the track, so
  // that it is hidden together with the bar and not bound to the fill.
  SceneObject& bar = *fill.Owner().Parent();
  Label& text = theme::AddTitle(bar, "", BarSize, theme::TextBody, tone.edge);
  return {fill, text, bar};
}

// MakeRewarded takes the plain button and gives back the rewarded smart button, which is what the
// views and AddSkippedTime are handed.
ui::UiRewardedSmartButton& AddRewardedButton(SceneObject& parent, const char* caption) {
  return MakeRewarded(theme::AddButton(parent, caption, theme::Orange, ButtonSize));
}

// The seconds that an advertisement saves, at its button.
Label& AddSkippedTime(const engine::Component& button) {
  Label& time = theme::AddTitle(button.Owner(), "", {130, 44}, theme::TextBody);
  // Starts at the lower right corner and moves 16 to the right and 14 down, so the time juts out
  // over the button's edge.
  theme::Put(time, {1, 0}, {16, -14});
  return time;
}

// A timer with the plain button alone. It leaves savedFreeTxt, speedUpBtn and savedTxt unset;
// AddHurriedTimer fills them in for panels that also offer the rewarded button.
ui::HurriedTimer& AddFreeTimer(SceneObject& column) {
  const Timer parts = AddTimer(column);
  // The timer sits on the column and not on the bar, so it stays active when the bar is hidden.
  auto& timer = column.AddComponent<ui::HurriedTimer>();
  timer.fillImg = parts.fill;
  timer.timeTxt = parts.text;
  timer.bar = parts.bar;
  timer.speedUpFreeBtn = theme::AddButton(column, "Hurry", theme::Blue, ButtonSize);
  return timer;
}

ui::HurriedTimer& AddHurriedTimer(SceneObject& column) {
  ui::HurriedTimer& timer = AddFreeTimer(column);
  // AddFreeTimer has already set speedUpFreeBtn, so it can be dereferenced here. In the same way
  // speedUpBtn has to be assigned before its own time is added.
  timer.savedFreeTxt = AddSkippedTime(*timer.speedUpFreeBtn);
  timer.speedUpBtn = AddRewardedButton(column, "Hurry");
  timer.savedTxt = AddSkippedTime(*timer.speedUpBtn);
  return timer;
}

// A pill of fixed size with two labels in the same place, the amount and "Full", between which
// onFull switches.
presentation::GeneratorFloatingUiView& BuildGeneratorPanel() {
  constexpr Vector2 Size{150, 52};
  auto& panel = NewPanel<presentation::GeneratorFloatingUiView>(Size);
  panel.takesRoom = true;
  auto& pill = panel.Owner().AddComponent<Image>();
  pill.Color(theme::Ink.WithAlpha(0.72f));
  // Half the height, 52 / 2 = 26, makes the ends fully round.
  pill.radius = Size.y / 2;
  Label& amount = theme::AddTitle(panel.Owner(), "", Size, theme::TextBody);
  Label& full = theme::AddTitle(panel.Owner(), "Full", Size, theme::TextBody, theme::Red.edge);
  panel.currentCurrencyTxt = amount;
  // Each call sets the colour and both labels from isFull alone, so a repeated call changes
  // nothing and exactly one label is active afterwards. The captured names are references to parts
  // of this same panel, so they still refer to those parts once the builder has returned.
  panel.onFull.Bind([&pill, &amount, &full](bool isFull) {
    pill.Color(isFull ? theme::Red.face : theme::Ink.WithAlpha(0.72f));
    amount.Owner().SetActive(!isFull);
    full.Owner().SetActive(isFull);
  });
  return panel;
}

presentation::FactoryFloatingUiView& BuildFactoryPanel() {
  auto& panel = NewPanel<presentation::FactoryFloatingUiView>({});
  SceneObject& column = AddColumn(panel);
  AddExchange(column, panel.inCurrency, panel.outCurrency);
  const Timer progress = AddTimer(column, theme::Green);
  panel.progressBarImg = progress.fill;
  panel.productionQueueTxt = progress.text;
  // At 48 the icon is a little higher than the bar with its 44, and it starts 10 to the left of
  // it.
  Image& waiting = theme::AddIcon(progress.bar, "Content/Icons/Money", 48);
  theme::Put(waiting, {0, 0.5f}, {-10, 0});
  panel.queueIconImg = waiting;
  // Has the size of the bar and lies on it, so it stands in front of the progress while it is
  // active; onFull switches it on and off.
  Image& full = theme::AddBox(progress.bar, "Full", BarSize, theme::Red.face, BarSize.y / 2);
  full.border = 3;
  full.borderColor = theme::White;
  theme::AddTitle(full.Owner(), "Full", BarSize, theme::TextBody, theme::Red.edge);
  panel.onFull.Bind([&full](bool isFull) { full.Owner().SetActive(isFull); });
  panel.speedUpBtn = AddRewardedButton(column, "Faster!");
  const Timer faster = AddTimer(column, theme::Orange);
  // The view gets this bar's text and object but not its fill, so the fill is set to full once and
  // the text alone tells the time.
  faster.fill.FillAmount(1);
  panel.speedUpTimerTxt = faster.text;
  panel.stateSpeedUpGo = faster.bar;
  return panel;
}

// The slider is wider than the button, so with the column's margins the box is at least 280 + 2 *
// 18 = 316 wide, and wider if the exchange needs it.
presentation::ConverterFloatingUiView& BuildConverterPanel() {
  auto& panel = NewPanel<presentation::ConverterFloatingUiView>({});
  SceneObject& column = AddColumn(panel);
  AddExchange(column, panel.inCurrency, panel.outCurrency);
  panel.convertSlider = theme::AddSlider(column, 280);
  panel.convertBtn = theme::AddButton(column, "Trade", theme::Green, ButtonSize);
  return panel;
}

// Uses the free timer, so this panel has no rewarded button, unlike the timers for upgrades and
// decor.
presentation::ConverterTimerFloatingUiView& BuildConverterTimer() {
  auto& panel = NewPanel<presentation::ConverterTimerFloatingUiView>({});
  SceneObject& column = AddColumn(panel);
  panel.iconImg = theme::AddIcon(column, "Content/Icons/Money", 64);
  panel.timer = AddFreeTimer(column);
  panel.claimBtn = theme::AddButton(column, "Take", theme::Green, ButtonSize);
  return panel;
}

// Nothing can be hurried or claimed here, so it takes the bare bar without a HurriedTimer, and the
// view gets the fill and the text directly.
presentation::CraftTimerFloatingUiView& BuildCraftTimer() {
  auto& panel = NewPanel<presentation::CraftTimerFloatingUiView>({});
  SceneObject& column = AddColumn(panel);
  panel.icon = theme::AddIcon(column, "Content/Icons/Money", 64);
  const Timer timer = AddTimer(column);
  panel.barFill = timer.fill;
  panel.timerTxt = timer.text;
  return panel;
}

// An empty row whose prices are made at run time from the template called "Price". That name has
// to match the one in RegisterCurrenciesViews.
ui::PriceUiViewCollection& AddPrices(SceneObject& column) {
  SceneObject& row = AddRow(column, 50);
  auto& prices = row.AddComponent<ui::PriceUiViewCollection>();
  prices.viewTemplate = engine::Template<ui::PriceUiView>("Price");
  return prices;
}

presentation::WeaponUpgradeFloatingUiView& BuildUpgradePanel() {
  auto& panel = NewPanel<presentation::WeaponUpgradeFloatingUiView>({});
  SceneObject& column = AddColumn(panel);
  // The icon and the level share a row of the icon's height, 76; the prices and the button follow
  // below it.
  SceneObject& tool = AddRow(column, 76);
  panel.iconImg = theme::AddIcon(tool, "Content/Icons/Money", 76);
  panel.levelTxt = theme::AddTitle(tool, "", {100, 50}, theme::TextBody);
  panel.priceCollection = AddPrices(column);
  panel.upgradeBtn = theme::AddButton(column, "Upgrade", theme::Green, ButtonSize);
  return panel;
}

presentation::WeaponUpgradeTimerFloatingUiView& BuildUpgradeTimer() {
  auto& panel = NewPanel<presentation::WeaponUpgradeTimerFloatingUiView>({});
  SceneObject& column = AddColumn(panel);
  panel.iconImg = theme::AddIcon(column, "Content/Icons/Money", 76);
  panel.timer = AddHurriedTimer(column);
  panel.claimBtn = theme::AddButton(column, "Take", theme::Green, ButtonSize);
  return panel;
}

// A bare button without the dark box, so the panel has the button's fixed size and sets its own
// pivot instead of calling AddColumn.
presentation::OpenDecorChooseFloatingUiView& BuildDecorChooser() {
  auto& panel = NewPanel<presentation::OpenDecorChooseFloatingUiView>(ButtonSize);
  panel.takesRoom = panel.yieldsToPrices = panel.yieldsToPins = true;
  RectOf(panel).Pivot({0.5f, 0});
  panel.chooseBtn = theme::AddButton(panel.Owner(), "Choose", theme::Orange, ButtonSize);
  return panel;
}

presentation::DecorTimerFloatingUi& BuildDecorTimer() {
  auto& panel = NewPanel<presentation::DecorTimerFloatingUi>({});
  // AddColumn puts the pivot on the lower edge, so it has to run before the pivot is replaced
  // below. At -0.22 the pivot lies under the box by 22% of its height: a box 300 high starts 66
  // above its point.
  SceneObject& column = AddColumn(panel);
  // A room full of parcels has one button to unpack, not a wall of them.
  panel.onlyNearest = panel.yieldsToPrices = panel.yieldsToPins = true;
  // Above the button of a place beside it: a table stands on a carpet.
  RectOf(panel).Pivot({0.5f, -0.22f});
  panel.iconImg = theme::AddIcon(column, "Content/Icons/GardenChair", 76);
  panel.timer = AddHurriedTimer(column);
  panel.unpackBtn = theme::AddButton(column, "Unpack", theme::Green, ButtonSize);
  return panel;
}

// Holds nothing but the row of prices, so the box grows and shrinks with their number.
presentation::DecorPriceFloatingUi& BuildDecorPrice() {
  auto& panel = NewPanel<presentation::DecorPriceFloatingUi>({});
  panel.decorPriceItemCollection = AddPrices(AddColumn(panel));
  return panel;
}

}  // namespace

// The templates get no names here, since each builder returns a different view type and the type
// tells them apart. A second builder for one of these types would need a name, as the two price
// templates have.
void RegisterBuildingPanels() {
  engine::RegisterTemplate(BuildGeneratorPanel);
  engine::RegisterTemplate(BuildFactoryPanel);
  engine::RegisterTemplate(BuildConverterPanel);
  engine::RegisterTemplate(BuildConverterTimer);
  engine::RegisterTemplate(BuildCraftTimer);
  engine::RegisterTemplate(BuildUpgradePanel);
  engine::RegisterTemplate(BuildUpgradeTimer);
  engine::RegisterTemplate(BuildDecorChooser);
  engine::RegisterTemplate(BuildDecorTimer);
  engine::RegisterTemplate(BuildDecorPrice);
}

}  // namespace content
