/*
 * Builds the mission panel and registers it as a template. Under a stretched root, one group holds
 * the glow, the panel with icon, caption and progress bar, the list of missing goods and the
 * timer. The mission view gets references to these parts and to the animator, and changes them
 * from then on. The root starts inactive, and the glow and the timer have switches of their own
 * besides.
 */
#include "content/ui/mission_views.h"

#include "content/ui/currencies_views.h"
#include "engine/animator.h"
#include "engine/template.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "media/animator/kelm_animator.h"
#include "ui/game/hud_part.h"
#include "ui/game/timer_ui_view.h"
#include "ui/missions/mission_view_controller.h"
#include "ui/theme.h"

namespace content {
namespace {

using engine::RectOf;
using engine::SceneObject;
using engine::Vector2;
namespace theme = ui::theme;

ui::TimerUiView& AddTimer(SceneObject& parent) {
  constexpr Vector2 Size{140, 56};
  engine::Image& pill =
      theme::AddBox(parent, "Timer", Size, theme::Ink.WithAlpha(0.72f), Size.y / 2);
  SceneObject& root = pill.Owner();
  auto& timer = root.AddComponent<ui::TimerUiView>();
  timer.textTimer = theme::AddTitle(root, "", Size, theme::TextBody);
  root.AddComponent<ui::HudPart>();
  // Inactive by itself, so showing the mission does not yet show a timer.
  root.SetActive(false);
  return timer;
}

// Below the level, beside the goods in hand.
ui::MissionView& BuildMissionView() {
  constexpr Vector2 Size{500, 104};
  SceneObject& root = engine::NewElement("MissionView");
  RectOf(root).Stretch();
  SceneObject& all = engine::NewElement("All", &root);
  RectOf(all).Size(Size);
  theme::Put(all, {1, 1}, {-12, -108});

  constexpr float Glow = 14;
  // Drawn behind the panel and 14 larger on each side, 528 by 132, so that only a rim is seen. The
  // radius grows by the same 14 to keep the rim even around the corners.
  engine::Image& glow = theme::AddBox(all, "Glow", Size + engine::Vector2{2 * Glow, 2 * Glow},
                                      theme::Orange.face, theme::RadiusLarge + Glow);
  glow.Owner().AddComponent<media::KelmAnimator>("Animations/Glow");
  glow.Owner().SetActive(false);
  engine::Image& panel = theme::AddPanel(all, "Active", Size);
  SceneObject& active = panel.Owner();
  engine::Image& icon = theme::AddIcon(active, "Content/Icons/LeafPile", 80);
  theme::Put(icon, {0, 0.5f}, {12, 0});
  // The text takes 384 + 12 from the right, which leaves 104 on the left for the icon: 12 + 80 and
  // a gap of 12.
  engine::Label& caption = theme::AddText(active, "", {384, 44}, 30);
  theme::Put(caption, {1, 1}, {-12, -10});
  engine::Image& bar = theme::AddProgressBar(active, {384, 36}, theme::Green);
  // AddProgressBar returns the part that fills up, and its parent is the track. The track is what
  // has to be placed, and the numbers sit on it so that they do not depend on the filling.
  SceneObject& track = *bar.Owner().Parent();
  theme::Put(track, {1, 0}, {-12, 10});
  engine::Label& progress = theme::AddTitle(track, "", {200, 36}, theme::TextBody);

  auto& view = root.AddComponent<ui::MissionView>();
  view.root = all;
  view.uiMissionActiveView = active;
  view.tutorialBackgroundGo = glow.Owner();
  view.icon = icon;
  view.slider = bar;
  view.textCaption = caption;
  view.textProgress = progress;
  active.AddComponent<engine::CanvasGroup>();
  active.AddComponent<ui::HudPart>();
  view.animator = all.AddComponent<engine::Animator>(
      engine::Load<engine::AnimatorController>("Animations/Missions"));
  // Both names must match triggers in the animator controller loaded above.
  view.triggerIsActiveMissionNew = "missionNew";
  view.triggerIsActiveMissionDone = "missionDone";
  // The panel itself is the button, so a tap anywhere on it counts.
  view.buttonFlyToTarget = active.AddComponent<engine::Button>();
  view.requiredCurrenciesView = AddRequiredCurrencies(all);
  engine::RectTransform& missing = RectOf(view.requiredCurrenciesView->Owner());
  // Anchored to the lower right corner but held by its own upper right one, so it grows down and
  // to the left as goods are added.
  missing.Anchor({1, 0});
  missing.Pivot({1, 1});
  missing.AnchoredPosition({-8, -14});
  view.timerView = AddTimer(all);
  // The pill is 56 high, so at -68 its upper edge lies 12 below the panel.
  theme::Put(*view.timerView, {0, 0}, {8, -68});
  root.SetActive(false);
  return view;
}

}  // namespace

void RegisterMissionViews() {
  engine::RegisterTemplate(BuildMissionView);
}

}  // namespace content
