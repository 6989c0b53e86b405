/*
 * Builds the parts of windows as small trees of scene objects. Each builder makes an element under
 * the given parent, sets its size, colours and behaviour, and returns the component that the
 * caller goes on with. AddBox is the ground for panels, bars and switches; buttons start from
 * AddFace and titles from AddText, and AddPopup joins a background, a panel and a ribbon with its
 * title. An element needs its size before Put places it, as Put reads that size. Only the font is
 * kept between calls.
 */
#include "ui/theme.h"

#include "engine/assets.h"
#include "engine/texture.h"
#include "engine/ui/backdrop.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/font.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/layout.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/slider.h"
#include "engine/ui/toggle.h"
#include "media/animator/kelm_animator.h"
#include "ui/widgets/ui_kelm_toggle.h"

namespace ui::theme {

using engine::Button;
using engine::Image;
using engine::Label;
using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;

namespace {

constexpr float ButtonDepth = 9;

// A thick button: its face lies a little above its edge.
SceneObject& AddFace(SceneObject& parent, std::string name, Tone tone, Vector2 size, float radius) {
  // The edge is the outer element and the face its child. What is touchable is the edge, and the
  // builders put their Button there, on the parent of the face that is returned.
  Image& edge = AddBox(parent, std::move(name), size, tone.edge, radius);
  edge.IsTouchable(true);
  edge.shadow = 12;
  edge.shadowColor = Shadow;
  Image& face = AddBox(edge.Owner(), "Face", size, tone.face, radius - 2);
  RectOf(face).Stretch(0, ButtonDepth, 0, 0);
  face.bottomTint = {0.93f, 0.93f, 0.9f, 1};
  face.border = 4;
  face.borderColor = {1, 1, 1, 0.28f};
  return face.Owner();
}

}  // namespace

const std::shared_ptr<engine::Font>& StrongFont() {
  // Set up once, at the first call; later calls ask the same reference.
  static const engine::AssetRef<engine::Font> font("Fonts/Baloo2-ExtraBold");
  return font.Get();
}

// Give the element its size first: the offset is worked out from it once, and does not follow when
// the size changes later.
void Put(const SceneObject& element, Vector2 anchor, Vector2 offset) {
  engine::RectTransform& rect = RectOf(element);
  rect.Anchor(anchor);
  // The pivot stays in the middle, from where things grow when they are animated.
  const Vector2 size = rect.Size();
  // Leads from the anchor to the element's middle. The close button, 76 by 78 at {1, 1}, is
  // shifted by {-38, -39}; with its offset {18, 24} the middle comes to {-20, -15}, so its corner
  // stands out of the panel by 18 and 24.
  rect.AnchoredPosition(offset + Vector2{(0.5f - anchor.x) * size.x, (0.5f - anchor.y) * size.y});
}

// AddList and AddBackground pass an empty size and stretch the box afterwards.
Image& AddBox(SceneObject& parent, std::string name, Vector2 size, Color color, float radius) {
  SceneObject& box = NewElement(std::move(name), &parent);
  RectOf(box).Size(size);
  Image& image = box.AddComponent<Image>();
  image.Color(color);
  image.radius = radius;
  return image;
}

Image& AddTouchArea(SceneObject& parent, Vector2 size) {
  Image& area = AddBox(parent, "Touched", size, {0, 0, 0, 0}, 0);
  area.IsTouchable(true);
  // Without this, a parent that lays out its children would give the area a place among them.
  RectOf(area).IgnoresLayout(true);
  return area;
}

Image& AddPanel(SceneObject& parent, std::string name, Vector2 size) {
  Image& panel = AddBox(parent, std::move(name), size, Paper, RadiusLarge);
  panel.IsTouchable(true);
  panel.bottomTint = {0.98f, 0.95f, 0.91f, 1};
  panel.border = 6;
  panel.borderColor = White;
  panel.shadow = 30;
  panel.shadowColor = Shadow;
  panel.shadowOffset = {0, -10};
  return panel;
}

Image& AddIcon(SceneObject& parent, const std::string& asset, float size) {
  SceneObject& icon = NewElement("Icon", &parent);
  RectOf(icon).Size({size, size});
  Image& image = icon.AddComponent<Image>();
  image.Sprite(engine::AssetRef<engine::Sprite>(asset).Get());
  return image;
}

Label& AddText(SceneObject& parent, std::string text, Vector2 size, float textSize, Color color) {
  SceneObject& object = NewElement("Text", &parent);
  RectOf(object).Size(size);
  Label& label = object.AddComponent<Label>(std::move(text), textSize);
  label.Color(color);
  // Lets the text go down to 60 percent, but not below TextSmallest: 50 may become 30, while 32
  // would give 19.2 and stops at 22.
  label.smallestSize = std::max(textSize * 0.6f, TextSmallest);
  return label;
}

Label& AddTitle(SceneObject& parent, std::string text, Vector2 size, float textSize,
                Color outline) {
  Label& label = AddText(parent, std::move(text), size, textSize, White);
  label.Font(StrongFont());
  // Grows with the text: 3 at a size of 40.
  label.outline = textSize * 0.075f;
  label.outlineColor = outline;
  return label;
}

// The font has arrows for up and down only.
Label& AddArrow(SceneObject& parent, float size) {
  // The text is larger than its box is wide: a size of 32 gives a box of 38.4 and text of 48.
  Label& arrow = AddTitle(parent, "\u2191", {size * 1.2f, size * 1.2f}, size * 1.5f);
  // A quarter turn lays the upward arrow on its side.
  arrow.Transform().LocalRotation(engine::Quaternion::Euler(0, 0, -90));
  return arrow;
}

Button& AddButton(SceneObject& parent, std::string caption, Tone tone, Vector2 size) {
  // The caption is copied here for the element's name, and moved away only in the next line; the
  // order has to stay.
  SceneObject& face = AddFace(parent, caption, tone, size, Radius);
  // The size given to the title is replaced by the stretch, which ties it to the face with a
  // little room around.
  RectOf(AddTitle(face, std::move(caption), size, TextButton, tone.edge)).Stretch(16, 4, 16, 2);
  return face.Parent()->AddComponent<Button>();
}

Button& AddIconButton(SceneObject& parent, const std::string& asset, Tone tone, float size) {
  // Corner and icon follow the size: 88 gives a radius of 28.16 and an icon of 54.56.
  SceneObject& face = AddFace(parent, "Button", tone, {size, size}, size * 0.32f);
  AddIcon(face, asset, size * 0.62f);
  return face.Parent()->AddComponent<Button>();
}

Button& AddCloseButton(SceneObject& panel) {
  SceneObject& face = AddFace(panel, "Close", Red, {76, 78}, 26);
  // Two bars, turned 90 degrees against each other, make the cross without a font or a picture.
  for (const float turn : {45.0f, -45.0f}) {
    Image& stroke = AddBox(face, "Stroke", {40, 10}, White, 5);
    stroke.Transform().LocalRotation(engine::Quaternion::Euler(0, 0, turn));
  }
  AddTouchArea(face, {92, 92});  // easier to hit than it looks
  Button& button = face.Parent()->AddComponent<Button>();
  Put(button, {1, 1}, {18, 24});
  return button;
}

Image& AddProgressBar(SceneObject& parent, Vector2 size, Tone tone) {
  Image& track = AddBox(parent, "Bar", size, Ink.WithAlpha(0.75f), size.y / 2);
  track.border = 3;
  track.borderColor = White.WithAlpha(0.9f);
  // The fill lies 6 inside the track, so its radius is 6 smaller as well and the round ends run
  // parallel.
  Image& fill = AddBox(track.Owner(), "Fill", size, tone.face, size.y / 2 - 6);
  RectOf(fill).Stretch(6, 6, 6, 6);
  fill.bottomTint = {0.82f, 0.86f, 0.8f, 1};
  // Empty until the caller sets the amount on the returned image.
  fill.FillAmount(0);
  return fill;
}

engine::Slider& AddSlider(SceneObject& parent, float width) {
  constexpr float Height = 88;
  // Transparent but touchable: touches count over the full height of 88, while the bar drawn in it
  // is only 44 high.
  Image& area = AddBox(parent, "Slider", {width, Height}, {0, 0, 0, 0}, 0);
  area.IsTouchable(true);
  Image& fill = AddProgressBar(area.Owner(), {width, Height / 2}, Blue);
  Image& handle = AddBox(area.Owner(), "Handle", {Height, Height}, White, Height / 2);
  handle.bottomTint = {0.9f, 0.92f, 0.95f, 1};
  handle.border = 7;
  handle.borderColor = Blue.face;
  handle.shadow = 8;
  handle.shadowColor = Shadow;
  for (const float x : {-14.0f, 0.0f, 14.0f}) {
    Put(AddBox(handle.Owner(), "Grip", {6, 32}, Blue.edge, 3), {0.5f, 0.5f}, {x, 0});
  }
  auto& slider = area.Owner().AddComponent<engine::Slider>();
  slider.Bar(fill);
  slider.Handle(RectOf(handle));
  return slider;
}

engine::Toggle& AddSwitch(SceneObject& parent) {
  Image& track = AddBox(parent, "Switch", {104, 56}, Grey.face, 28);
  track.IsTouchable(true);
  Image& knob = AddBox(track.Owner(), "Knob", {46, 46}, White, 23);
  knob.shadow = 8;
  knob.shadowColor = Shadow;
  SceneObject& object = track.Owner();
  auto& toggle = object.AddComponent<engine::Toggle>();
  auto& animator = object.AddComponent<media::KelmAnimator>("Animations/Toggle");
  // Takes the animator and the toggle, so both have to be added before it.
  object.AddComponent<UiKelmToggle>(animator, toggle);
  return toggle;
}

engine::ScrollView& AddList(SceneObject& panel, float spacing) {
  Image& list = AddBox(panel, "List", {}, {0, 0, 0, 0}, 0);
  list.IsTouchable(true);
  // The gap of 64 at the top keeps the items clear of a popup's ribbon, which hangs 48 into the
  // panel.
  RectOf(list).Stretch(0, 28, 0, 64);
  list.Owner().AddComponent<engine::ClipArea>();
  SceneObject& column = NewElement("Items", &list.Owner());
  // Pivot and anchor are both at the top middle, so the column grows downwards as items are added.
  RectOf(column).Pivot({0.5f, 1});
  RectOf(column).Anchor({0.5f, 1});
  RectOf(column).AnchoredPosition({});
  // The width is read from the panel now, so the panel needs its size before the list is added.
  // The height of 0 is only a start: FitContent takes it from the items.
  RectOf(column).Size({RectOf(panel).Size().x, 0});
  column.AddComponent<engine::LayoutGroup>(engine::LayoutAxis::Vertical, spacing);
  RectOf(column).FitContent(false, true);
  auto& scroll = list.Owner().AddComponent<engine::ScrollView>();
  scroll.Content(RectOf(column));
  return scroll;
}

Button& AddBackground(SceneObject& root, Color color) {
  Image& background = AddBox(root, "Background", {}, color, 0);
  // Takes touches even with the default colour, which is fully transparent.
  background.IsTouchable(true);
  // Reaches beyond the screen, as popups grow when they appear.
  RectOf(background).Stretch(-400, -400, -400, -400);
  // A Backdrop is a Button too, so callers listen to its clicks like to those of others.
  return background.Owner().AddComponent<engine::Backdrop>();
}

Popup AddPopup(SceneObject& root, std::string title, Vector2 size) {
  // Added ahead of the panel, which belongs over it.
  Button& background = AddBackground(root, Shade);
  Image& panel = AddPanel(root, "Panel", size);
  Image& ribbon = AddBox(panel.Owner(), "Ribbon", {size.x - 130, 88}, Orange.face, 32);
  // Of the ribbon's height of 88, 40 stand above the panel and 48 hang into it.
  Put(ribbon, {0.5f, 1}, {0, 40});
  ribbon.bottomTint = {0.97f, 0.86f, 0.78f, 1};
  ribbon.border = 5;
  ribbon.borderColor = White;
  ribbon.shadow = 12;
  ribbon.shadowColor = Shadow;
  Label& label = AddTitle(ribbon.Owner(), std::move(title), size, TextTitle, Orange.edge);
  RectOf(label).Stretch(24, 6, 24, 2);
  // Holds references only, so it must not be used once these objects are gone.
  return {panel.Owner(), label, background};
}

}  // namespace ui::theme
