// What hangs over things of the world.
#include "content/ui/floating_panel.h"
#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "presentation/floating_ui/currency_panels.h"
#include "presentation/floating_ui/floating_ui_root.h"
#include "presentation/floating_ui/health_panels.h"
#include "presentation/floating_ui/progress_bar_floating_ui.h"
#include "presentation/payment/remaining_price_views.h"
#include "ui/currencies/price_ui_view.h"
#include "ui/theme.h"
#include "ui/widgets/progress_view.h"
#include "ui/widgets/ui_value_bar.h"

namespace content {

using engine::Image;
using engine::Label;
using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
using engine::Vector2;
namespace theme = ui::theme;

namespace {

presentation::FloatingUiRootView& BuildFloatingUiRootView() {
  SceneObject& root = NewElement("FloatingUiRootView");
  RectOf(root).Stretch();
  auto& view = root.AddComponent<presentation::FloatingUiRootView>();
  view.root = root.Transform();
  view.panels = root.AddComponent<engine::CanvasGroup>();
  // The root starts inactive, so the panels under it stay unseen until it is switched on.
  root.SetActive(false);
  return view;
}

presentation::HealthBarFloatingUi& BuildHealthBar() {
  constexpr Vector2 Size{132, 30};
  auto& panel = NewPanel<presentation::HealthBarFloatingUi>(Size);
  Image& fill = theme::AddProgressBar(panel.Owner(), Size, theme::Red);
  // The value bar goes on the parent of the fill, the bar as a whole, and gets the fill as the
  // image to change.
  auto& bar = fill.Owner().Parent()->AddComponent<ui::UiValueBar>();
  bar.valueImg = fill;
  bar.animationDuration = 0.2f;
  // The handlers belong to the panel and refer to it and to the bar below it, so the bar must not
  // be removed while the panel lives.
  panel.onHealthPercentage.Bind([&bar](float part) { bar.Set(part); });
  // An empty bar is not left standing: zero hides the whole panel.
  panel.onZeroPercentage.Bind([&panel] { panel.Hide(); });
  return panel;
}

presentation::ProgressBarFloatingUi& BuildProgressBar() {
  constexpr Vector2 Size{160, 36};
  auto& panel = NewPanel<presentation::ProgressBarFloatingUi>(Size);
  Image& fill = theme::AddProgressBar(panel.Owner(), Size, theme::Orange);
  auto& progress = fill.Owner().Parent()->AddComponent<ui::InteractProgressView>();
  progress.imageProgress = fill;
  panel.interactProgressView = progress;
  return panel;
}

// A text that pops up, rises and fades.
template <class TEffect>
TEffect& NewRisingText(float seconds, float height) {
  SceneObject& effect = NewElement(engine::TypeName<TEffect>());
  // The animation moves and scales the body only, which leaves the position of the effect itself
  // to whoever places it. The body has to stay the first child, as the builders reach it with
  // Child(0).
  SceneObject& body = NewElement("Body", &effect);
  auto& group = body.AddComponent<engine::CanvasGroup>();
  auto& vfx = effect.AddComponent<TEffect>();
  // The same time as the animation below, so the effect's life ends just when the text has faded
  // out.
  vfx.lifeTime = seconds;
  // seconds and height are copied, since these parameters are gone when play is called. The group
  // is held by reference, which is why the run is tied to it.
  vfx.play.Bind([&group, seconds, height] {
    engine::Progress(seconds, [&group, height](float t) {
      // Grows from 0.6 to 1.26 at t = 0.12, then shrinks at a rate of 1.6 until it rests at 1 from
      // about t = 0.28 on.
      const float pop = t < 0.12f ? 0.6f + 5.5f * t : std::max(1.0f, 1.26f - 1.6f * (t - 0.12f));
      group.Transform().LocalScale(engine::Vector3::One() * pop);
      // Rises fast and slows down towards the end: with a height of 90 it is at 67.5 at half time.
      group.Transform().LocalPosition({0, height * t * (2 - t), 0});
      // Stays opaque for the first two thirds, is at half at t = 5/6 and gone at 1.
      group.Alpha(engine::Clamp01(3 - 3 * t));
    }).TiedTo(group);
  });
  return vfx;
}

presentation::DamageTextVfxObject& BuildDamageText() {
  auto& effect = NewRisingText<presentation::DamageTextVfxObject>(0.8f, 90);
  effect.text = theme::AddTitle(effect.Owner().Child(0), "", {200, 80}, 52, theme::Red.edge);
  return effect;
}

presentation::DamageFloatingView& BuildDamageView() {
  constexpr Vector2 Size{210, 100};
  constexpr Vector2 Corner{60, 25};  // numbers need room around it
  auto& panel = NewPanel<presentation::DamageFloatingView>(Size);
  const auto corner = [&](const char* name, Vector2 at) -> engine::RectTransform& {
    SceneObject& point = NewElement(name, &panel.Owner());
    theme::Put(point, {0.5f, 0.5f}, at);
    return RectOf(point);
  };
  // The two points span 120 by 50 in the middle of the panel of 210 by 100, which leaves 45 at
  // each side and 25 above and below.
  panel.leftBottomPoint = corner("LeftBottom", Corner * -1);
  panel.rightTopPoint = corner("RightTop", Corner);
  // The view takes a template of the base type VfxObject, so the one for the damage text is
  // wrapped again.
  panel.damageTemplate =
      engine::Template<media::VfxObject>(engine::TemplateOf<presentation::DamageTextVfxObject>());
  return panel;
}

// Makes the parent as wide as its content: the label fits its text, the row adds icon, spacing and
// 20 at both ends, and the parent fits the row. The references are the view's own fields, filled
// here. At a text size of 42 the icon is 63 and the label 54.6 high.
void AddIconAndText(SceneObject& parent, engine::Ref<Image>& icon, engine::Ref<Label>& text,
                    float textSize) {
  auto& row = parent.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Horizontal, 8.0f);
  row.left = row.right = 20;
  RectOf(parent).FitContent(true, false);
  icon = theme::AddIcon(parent, "Content/Icons/Money", textSize * 1.5f);
  text = theme::AddTitle(parent, "", {0, textSize * 1.3f}, textSize);
  // The label starts with a width of 0; with wrapping on, the text would break instead of widening
  // it.
  text->wraps = false;
  text->smallestSize = 0;
  RectOf(*text).FitContent(true, false);
}

presentation::NotEnoughCurrencyFloatingUi& BuildNotEnoughCurrency() {
  constexpr float Height = 64;
  // The width of 0 is replaced by the fitting in AddIconAndText.
  auto& panel = NewPanel<presentation::NotEnoughCurrencyFloatingUi>({0, Height});
  panel.hideAfterSeconds = 1;
  panel.takesRoom = true;
  auto& pill = panel.Owner().AddComponent<Image>();
  pill.Color(theme::Red.edge);
  // Half the height, which makes the ends round.
  pill.radius = Height / 2;
  pill.border = 4;
  pill.borderColor = theme::White;
  AddIconAndText(panel.Owner(), panel.iconImg, panel.descriptionTxt, theme::TextBody);
  // (64 - 88) / 2 = -12: a negative inset, so the touch area reaches 12 beyond the panel above and
  // below and is 88 high.
  constexpr float Rim = (Height - 88) / 2;  // a finger needs more
  RectOf(theme::AddTouchArea(panel.Owner())).Stretch(0, Rim, 0, Rim);
  panel.sourceBtn = panel.Owner().AddComponent<engine::Button>();
  return panel;
}

// A line for each currency that is not yet paid.
presentation::RequirementsBarView& BuildRequirementsBar() {
  // No size is given, as FitContent below sets both width and height from the lines.
  auto& panel = NewPanel<presentation::RequirementsBarView>({});
  panel.takesRoom = true;
  SceneObject& object = panel.Owner();
  auto& box = object.AddComponent<Image>();
  box.Color(theme::Ink.WithAlpha(0.8f));
  box.radius = theme::Radius;
  box.border = 3;
  box.borderColor = theme::White.WithAlpha(0.9f);
  auto& column = object.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Vertical, 2.0f);
  column.left = column.right = 18;
  column.top = column.bottom = 8;
  RectOf(object).FitContent(true, true);
  auto& prices = object.AddComponent<presentation::RemainingPriceView>();
  // The lines go straight into the element with the box and the column, so the box grows and
  // shrinks with their number.
  prices.root = object;
  prices.pricePrefab = engine::Template<ui::PriceUiView>("RemainingPrice");
  panel.remainingPriceView = prices;
  return panel;
}

presentation::LootCurrencyVfxObject& BuildLootText() {
  auto& effect = NewRisingText<presentation::LootCurrencyVfxObject>(1.4f, 110);
  // Filled into the body and not the effect, so that icon and text rise and fade together.
  AddIconAndText(effect.Owner().Child(0), effect.icon, effect.text, 42);
  return effect;
}

presentation::LootCurrencyFloatingUi& BuildLootPanel() {
  auto& panel = NewPanel<presentation::LootCurrencyFloatingUi>({160, 60});
  panel.lootCurrencyTemplate =
      engine::Template<media::VfxObject>(engine::TemplateOf<presentation::LootCurrencyVfxObject>());
  return panel;
}

}  // namespace

void RegisterFloatingViews() {
  engine::RegisterTemplate(BuildFloatingUiRootView);
  engine::RegisterTemplate(BuildHealthBar);
  engine::RegisterTemplate(BuildProgressBar);
  engine::RegisterTemplate(BuildDamageText);
  engine::RegisterTemplate(BuildDamageView);
  engine::RegisterTemplate(BuildNotEnoughCurrency);
  engine::RegisterTemplate(BuildRequirementsBar);
  engine::RegisterTemplate(BuildLootText);
  engine::RegisterTemplate(BuildLootPanel);
}

}  // namespace content
