#include "presentation/markers/marker_views.h"

#include <algorithm>

#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/ui/image.h"
#include "ui/theme.h"

namespace content {

using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
namespace theme = ui::theme;

namespace {

// A disc with a tip that points down: a square on its corner, whose sides touch the disc.
void AddDrop(SceneObject& parent, float radius, engine::Color color) {
  constexpr float Sqrt2 = 1.41421356f;
  engine::Image& tip = theme::AddBox(parent, "Tip", {radius, radius}, color, 0);
  RectOf(tip).AnchoredPosition({0, -radius / Sqrt2});
  RectOf(tip).LocalRotation(engine::Quaternion::Euler(0, 0, 45));
  theme::AddBox(parent, "Disc", {2 * radius, 2 * radius}, color, radius);
}

struct Pin {
  presentation::MarkerItemUiView& view;
  SceneObject& sign;  // stays upright
};

Pin BuildPin(const char* name, presentation::EMarkerType type, engine::Color color) {
  // Over what it points at, and over whoever stands there; a needle shows the exact place.
  // It ends above the place, as prices lie there. Where there is no room for that, the tip lies at
  // the place itself, if need be from the side.
  static constexpr float HeightOnScreen = 170, Needle = 66, Shortest = 110, Radius = 44, Tip = 58;
  SceneObject& item = NewElement(name);
  item.AddComponent<core::EntityLink>();
  SceneObject& pin = NewElement("Pin", &item);
  engine::Image& needle = theme::AddBox(pin, "Needle", {6, Needle}, theme::White, 3);
  RectOf(needle).AnchoredPosition({0, -Needle / 2 - 40});
  AddDrop(pin, 36, theme::White);
  AddDrop(pin, 28, color);
  SceneObject& sign = NewElement("Sign", &pin);

  auto& view = item.AddComponent<presentation::MarkerItemUiView>();
  view.markerType = type;
  view.onVisible.Bind([&pin] { pin.SetActive(true); });
  view.onInvisible.Bind([&pin] { pin.SetActive(false); });
  const auto place = [&pin, &needle, &sign](engine::Vector2 middle, engine::Quaternion turn,
                                            bool hasNeedle) {
    RectOf(pin).AnchoredPosition(middle);
    RectOf(pin).LocalRotation(turn);
    needle.Owner().SetActive(hasNeedle);
    sign.Transform().Rotation({});
  };
  view.onRoomAbove.Bind([place](float room) {
    const float height = std::min(room - Radius, HeightOnScreen);
    place({0, height}, {}, height > Shortest);
  });
  view.radius = Radius;
  view.length = Tip;
  view.height = HeightOnScreen + Radius;
  view.onLeaning.Bind([place](float lean) {
    const engine::Quaternion turn = engine::Quaternion::Euler(0, 0, lean);
    const engine::Vector3 middle = turn * engine::Vector3{0, Tip, 0};
    place({middle.x, middle.y}, turn, false);
  });
  view.onPointing.Bind([place] { place({}, {}, false); });
  return {view, sign};
}

presentation::MarkerItemUiView& BuildIndicator() {
  const Pin pin =
      BuildPin("MarkerItemUiView", presentation::EMarkerType::Indicator, theme::Orange.face);
  theme::AddBox(pin.sign, "Eye", {22, 22}, theme::White, 11);
  return pin.view;
}

constexpr const char* ToolUpgradeTemplate = "ToolUpgradeMarker";

presentation::MarkerItemUiView& BuildToolUpgrade() {
  const Pin pin =
      BuildPin(ToolUpgradeTemplate, presentation::EMarkerType::ToolUpgrade, theme::Blue.face);
  theme::AddTitle(pin.sign, "\u2191", {56, 56}, 48, theme::Blue.edge);
  return pin.view;
}

presentation::MarkerUiView& BuildMarkerUiView() {
  SceneObject& root = NewElement("MarkerUiView");
  RectOf(root).Stretch();
  // Markers at the border keep clear of the screen's edge.
  SceneObject& area = NewElement("Area", &root);
  RectOf(area).Stretch(64, 64, 64, 64);
  auto& view = root.AddComponent<presentation::MarkerUiView>();
  view.containerRoot = RectOf(area);
  view.templates = {engine::TemplateOf<presentation::MarkerItemUiView>(),
                    engine::Template<presentation::MarkerItemUiView>(ToolUpgradeTemplate)};
  root.SetActive(false);
  return view;
}

}  // namespace

void RegisterMarkerViews() {
  engine::RegisterTemplate(BuildIndicator);
  engine::RegisterTemplate(ToolUpgradeTemplate, BuildToolUpgrade);
  engine::RegisterTemplate(BuildMarkerUiView);
}

}  // namespace content
