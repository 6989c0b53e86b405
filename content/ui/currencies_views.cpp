/*
 * Builds prices, the currency counters, the level marker and the list of required currencies. Each
 * builder makes its elements in code, adds the view component and hands it the labels, icons and
 * buttons it will drive; what changes later runs through callbacks bound here. AddNumber, AddRow
 * and FillPrice give all amounts the same look and let them grow with their digits. AddPrice
 * serves panels directly and also stands behind the two named templates, from which lists make
 * their lines. RegisterCurrenciesViews has to run before any of these templates is used.
 */
#include "content/ui/currencies_views.h"

#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/transform.h"
#include "engine/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "media/animator/kelm_animator.h"
#include "ui/currencies/currencies_controller.h"
#include "ui/currencies/currency_source_detector.h"
#include "ui/currencies/required_currencies_view.h"
#include "ui/game/hud_part.h"
#include "ui/levels/level_marker_ui_controller.h"
#include "ui/theme.h"
#include "ui/widgets/smooth_value_text.h"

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

// Elements that are lower than this get a touch area that reaches out over their edges, so they
// can stay small to the eye.
constexpr float Touched = 88;  // as high as a finger needs

Label& AddNumber(SceneObject& parent, float textSize) {
  Label& number = theme::AddTitle(parent, "0", {0, textSize * 1.3f}, textSize);
  // The width starts at 0 and follows the text, so wrapping has to be off or there would be no
  // width to write in.
  number.wraps = false;
  number.smallestSize = 0;
  RectOf(number).FitContent(true, false);
  return number;
}

// Works on an object that exists already and leaves its height to the caller. The group is
// returned so that margins can be set, as NewPill does.
LayoutGroup& AddRow(SceneObject& object, float spacing) {
  auto& row = object.AddComponent<LayoutGroup>(LayoutAxis::Horizontal, spacing);
  RectOf(object).FitContent(true, false);
  return row;
}

// Also fills a RequiredPriceUiView, which is why the view is made by the caller. The sizes follow
// the text: at 36 the icon is 50.4 and the number 46.8 high.
void FillPrice(ui::PriceUiView& view, float textSize) {
  view.priceIconImg = theme::AddIcon(view.Owner(), "Content/Icons/Money", textSize * 1.4f);
  view.priceAmountTxt = AddNumber(view.Owner(), textSize);
  view.existColor = theme::Green.face;
  view.notEnoughColor = theme::Red.face;
  view.defaultColor = theme::White;
}

// A dark pill that is as wide as what lies on it.
SceneObject& NewPill(std::string name, float height) {
  SceneObject& pill = NewElement(std::move(name));
  RectOf(pill).Size({0, height});
  Image& image = pill.AddComponent<Image>();
  image.Color(theme::Ink.WithAlpha(0.72f));
  image.radius = height / 2;
  LayoutGroup& row = AddRow(pill, 6);
  // The round icon may sit close to the round end on the left, while the digits need more distance
  // on the right.
  row.left = 4, row.right = 18;
  return pill;
}

ui::CurrencyItemView& BuildCurrencyItemView() {
  SceneObject& pill = NewPill("CurrencyItemView", 56);
  Image& icon = theme::AddIcon(pill, "Content/Icons/Money", 56);
  Label& amount = AddNumber(pill, 36);
  Label& limit = AddNumber(pill, theme::TextBody);
  limit.Color(theme::PaperDeep);
  // The view gets this counter in place of the label, so a new amount passes through it and runs
  // up or down smoothly. The limit has no counter and is handed over as a plain label.
  auto& counter = amount.Owner().AddComponent<ui::SmoothValueTmpText>();
  counter.text = amount;
  counter.duration = 0.4f;

  auto& view = pill.AddComponent<ui::CurrencyItemView>();
  view.iconImg = icon;
  view.amountText = counter;
  view.limitText = limit;
  view.animationEndPoint = RectOf(icon);
  view.animator = pill.AddComponent<media::KelmAnimator>("Animations/Panel");
  return view;
}

// A column in the upper left corner.
ui::CurrenciesView& BuildCurrenciesView() {
  SceneObject& root = NewElement("CurrenciesView");
  RectOf(root).Stretch();
  SceneObject& column = NewElement("Column", &root);
  // Pivot and anchor are both the upper left corner, so the column stays there and grows to the
  // right and downwards as currencies are added.
  RectOf(column).Pivot({0, 1});
  RectOf(column).Anchor({0, 1});
  RectOf(column).AnchoredPosition({20, -24});
  column.AddComponent<LayoutGroup>(LayoutAxis::Vertical, 10.0f).alignment = {0, 1};
  RectOf(column).FitContent(true, true);

  auto& view = root.AddComponent<ui::CurrenciesView>();
  view.currenciesCollection = column.AddComponent<ui::CurrenciesItemCollection>();
  column.AddComponent<ui::HudPart>();
  // Built inactive, so nothing of it shows until the root is activated.
  root.SetActive(false);
  return view;
}

// In the middle of the upper edge: a star with the level, and the way to the next one.
ui::LevelMarkerUiView& BuildLevelMarkerUiView() {
  constexpr Vector2 Size{250, 88};
  SceneObject& root = NewElement("LevelMarkerUiView");
  RectOf(root).Size(Size);
  theme::Put(root, {0.5f, 1}, {0, -8});
  theme::AddTouchArea(root, Size);
  Image& bar = theme::AddProgressBar(root, {200, 46}, theme::Blue);
  SceneObject& track = *bar.Owner().Parent();
  // The track covers 50 to 250 of the width and the star 0 to 88, so the star overlaps the first
  // 38 of the track. The text therefore keeps 30 free on its left and only 8 on its right.
  theme::Put(track, {1, 0.5f});
  Label& xp = theme::AddTitle(track, "", {}, theme::TextBody, theme::Blue.edge);
  RectOf(xp).Stretch(30, 0, 8, 0);
  Image& star = theme::AddIcon(root, "Content/Icons/Experience", 88);
  theme::Put(star, {0, 0.5f});
  Label& level = theme::AddTitle(star.Owner(), "1", {60, 50}, 36);

  auto& view = root.AddComponent<ui::LevelMarkerUiView>();
  // The button is on the root, whose touch area has the full size, so a tap on the star or on the
  // bar counts alike.
  view.showLevelBtn = root.AddComponent<engine::Button>();
  view.progressBarImg = bar;
  view.captionXpTxt = xp;
  view.captionLevelTxt = level;
  view.animationEndPoint = RectOf(star);
  // The level's number is a child of the star, so it is scaled along with it.
  view.onLevelUp.Bind([star = engine::Ref(star)] {
    engine::PunchScale(star->Transform(), engine::Vector3::One() * 0.5f, 0.8f, 4);
  });
  root.AddComponent<ui::HudPart>();
  root.SetActive(false);
  return view;
}

ui::RequiredPriceUiView& BuildRequiredPriceUiView() {
  constexpr float Height = 60;
  SceneObject& pill = NewPill("RequiredPriceUiView", Height);
  auto& view = pill.AddComponent<ui::RequiredPriceUiView>();
  FillPrice(view, 36);
  // This is the pill's own background, which NewPill has added; the icon's image belongs to a
  // child.
  auto& face = *pill.GetComponent<Image>();
  face.border = 5;
  face.borderColor = theme::Orange.face;
  // Negative margins enlarge the area: (60 - 88) / 2 = -14 above and below makes 60 + 28 = 88.
  RectOf(theme::AddTouchArea(pill)).Stretch(0, (Height - Touched) / 2, 0, (Height - Touched) / 2);
  view.pingCurrencyBtn = pill.AddComponent<engine::Button>();
  return view;
}

// Leaves when it is paid.
ui::PriceUiView& BuildRemainingPrice() {
  ui::PriceUiView& price = AddPrice(nullptr);
  // Hides the whole row, so a list closes the gap. The second callback brings it back if the
  // amount rises above zero again.
  price.onZero.Bind([&price] { price.Owner().SetActive(false); });
  price.onGreaterZero.Bind([&price] { price.Owner().SetActive(true); });
  return price;
}

}  // namespace

// Without a parent the price stands alone, which is what the templates need. The caller may be
// anywhere in a layout, since the row brings its own height and fits its width.
ui::PriceUiView& AddPrice(SceneObject* parent, float textSize) {
  SceneObject& row = NewElement("Price", parent);
  AddRow(row, 4);
  RectOf(row).Size({0, textSize * 1.4f});
  auto& view = row.AddComponent<ui::PriceUiView>();
  FillPrice(view, textSize);

  // Who lacks it taps it, and is led to where it is found.
  Image& touched = theme::AddBox(row, "Touched", {}, {0, 0, 0, 0}, 0);
  // Off until onExist reports that the amount is lacking, so that a price that can be paid lets
  // touches through.
  touched.IsTouchable(false);
  // Without this the row would treat the area as a third item beside icon and number and become
  // wider.
  RectOf(touched).IgnoresLayout(true);
  // At 36 the row is 50.4 high, so the rim is -18.8 and the area reaches that far out above and
  // below. From a text size of about 63 the rim would turn positive and the area would be lower
  // than the row.
  const float rim = (textSize * 1.4f - Touched) / 2;
  RectOf(touched).Stretch(-4, rim, -4, rim);
  view.onExist.Bind([&touched](bool isEnough) { touched.IsTouchable(!isEnough); });
  row.AddComponent<ui::UiCurrencySourceDetector>().priceView = view;
  return view;
}

ui::RequiredCurrenciesView& AddRequiredCurrencies(SceneObject& parent) {
  SceneObject& column = NewElement("RequiredCurrencies", &parent);
  RectOf(column).Pivot({0.5f, 1});
  // The gap of 28 is exactly what the touch areas of two neighbours need, 14 each, so they meet
  // but do not overlap.
  column.AddComponent<LayoutGroup>(LayoutAxis::Vertical, 28.0f);
  RectOf(column).FitContent(true, true);
  auto& view = column.AddComponent<ui::RequiredCurrenciesView>();
  view.collection = column.AddComponent<ui::RequiredPriceUiCollection>();
  column.AddComponent<ui::HudPart>();
  return view;
}

void RegisterCurrenciesViews() {
  // Both price templates make the same view type, so they need names to be told apart. The lambda
  // is there because a builder takes no arguments and AddPrice has two.
  engine::RegisterTemplate("RemainingPrice", BuildRemainingPrice);
  engine::RegisterTemplate("Price",
                           []() -> ui::PriceUiView& { return AddPrice(nullptr, theme::TextBody); });
  engine::RegisterTemplate(BuildCurrencyItemView);
  engine::RegisterTemplate(BuildCurrenciesView);
  engine::RegisterTemplate(BuildLevelMarkerUiView);
  engine::RegisterTemplate(BuildRequiredPriceUiView);
}

}  // namespace content
