// What flies over the windows.
#include "content/palette.h"
#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "media/animator/kelm_animator.h"
#include "ui/fx/particle_ui_view.h"
#include "ui/fx/ui_fx_view.h"
#include "ui/theme.h"

namespace content {

using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
namespace theme = ui::theme;

namespace {

ui::UiFxItemView& BuildUiFxItemView() {
  SceneObject& root = NewElement("UiFxItemView");
  // Icon and amount hang on the body, so the view can move or scale both at once through Body,
  // apart from the root that carries the view and the animator.
  SceneObject& body = NewElement("Body", &root);
  auto& view = root.AddComponent<ui::UiFxItemView>();
  view.Body = RectOf(body);
  view.ImageIcon = theme::AddIcon(body, "Content/Icons/Money", 72);
  view.TextAmount = theme::AddTitle(body, "", {200, 56}, 44);
  RectOf(*view.TextAmount).AnchoredPosition({0, -60});
  view.textColor = palette::Yellow;
  view.animator = root.AddComponent<media::KelmAnimator>("Animations/FlyingIcon");
  return view;
}

ui::UiFxView& BuildUiFxView() {
  SceneObject& root = NewElement("UiFxView");
  RectOf(root).Stretch();
  auto& view = root.AddComponent<ui::UiFxView>();
  // The pool shares the stretched root.
  view.fxItemPool = root.AddComponent<ui::UiFxItemPool>();
  view.initialPositionRadius = 36;
  // Two bare points for trying out a flight: the source stays where it is created, the target is
  // moved to the upper left.
  view.testRectTransformSource = RectOf(NewElement("TestSource", &root));
  view.testRectTransformTarget = RectOf(NewElement("TestTarget", &root));
  view.testRectTransformTarget->AnchoredPosition({-260, 320});
  root.SetActive(false);
  return view;
}

ui::ParticleUiView& BuildParticleUiView() {
  SceneObject& root = NewElement("ParticleUiView");
  // The settings are filled completely before they are passed to the effect. A coin thrown
  // straight up at the top speed of 520 turns after 520 / 900, about 0.58 seconds, and 150 up, so
  // even one that lives only 0.6 seconds gets to its highest point.
  engine::ParticleSettings coins;
  coins.burst = 18;
  coins.duration = 0.1f;
  coins.lifetime = {0.6f, 1.0f};
  coins.speed = {260, 520};
  coins.size = {24, 44};
  coins.spread = 60;
  coins.gravity = {0, -900, 0};
  coins.colors = {palette::Yellow, palette::Orange};
  auto& view = root.AddComponent<ui::ParticleUiView>();
  view.moneyParticle = root.AddComponent<engine::ParticleEffect>(coins);
  // Starts inactive, so no coins are seen until the view is switched on.
  root.SetActive(false);
  return view;
}

}  // namespace

void RegisterFxViews() {
  engine::RegisterTemplate(BuildUiFxItemView);
  engine::RegisterTemplate(BuildUiFxView);
  engine::RegisterTemplate(BuildParticleUiView);
}

}  // namespace content
