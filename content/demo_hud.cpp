/*
 * Builds a small heads-up display in code: a joystick, a coin counter and a button that raises it.
 * BuildDemoHud creates one canvas, hangs the three parts under it and returns the joystick for the
 * caller to read. Panel gives the knob, the counter and the button the same tint and shadow. The
 * count lives in the button's click handler, and the label only shows it.
 */
#include "content/demo_hud.h"

#include "engine/log.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/joystick.h"
#include "engine/ui/label.h"

namespace content {
namespace {

using engine::Color;
using engine::Image;
using engine::Label;
using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
using engine::Vector2;

constexpr Color Ink{0.16f, 0.2f, 0.32f, 1};

// Sets the size of an element that already exists and adds its Image. A radius of half the height
// rounds the ends fully: 34 for the counter's 68, 48 for the knob's 96.
Image& Panel(SceneObject& object, Vector2 size, Color color, float radius) {
  RectOf(object).Size(size);
  Image& image = object.AddComponent<Image>();
  image.Color(color);
  image.radius = radius;
  image.bottomTint = {0.93f, 0.93f, 0.95f, 1};
  image.shadow = 14;
  image.shadowColor = {0.1f, 0.15f, 0.2f, 0.28f};
  return image;
}

SceneObject& BuildCounter(SceneObject& canvas, Label*& label) {
  SceneObject& counter = NewElement("Counter", &canvas);
  // Anchor and pivot share the top left corner, so the offset of 28 and -28 is a margin from that
  // corner, whatever the size of the screen.
  RectOf(counter).Anchor({0, 1});
  RectOf(counter).Pivot({0, 1});
  RectOf(counter).AnchoredPosition({28, -28});
  Panel(counter, {230, 68}, {1, 1, 1, 0.95f}, 34);
  SceneObject& text = NewElement("Text", &counter);
  RectOf(text).Stretch(20, 4, 20, 0);
  // Handed back through the reference so that the click handler can rewrite it. The text has to
  // match the handler's format and its starting count of 0.
  label = &text.AddComponent<Label>("Coins: 0", 36.0f);
  label->Color(Ink);
  return counter;
}

}  // namespace

engine::Ref<engine::Joystick> BuildDemoHud() {
  SceneObject& canvas = NewElement("Hud");
  canvas.AddComponent<engine::Canvas>();

  SceneObject& pad = NewElement("Pad", &canvas);
  RectOf(pad).Stretch();
  // Fully transparent: the pad spans the whole canvas without being seen.
  pad.AddComponent<Image>().Color({0, 0, 0, 0});
  SceneObject& base = NewElement("Base", &pad);
  RectOf(base).Size({230, 230});
  Image& ring = base.AddComponent<Image>();
  ring.Color({1, 1, 1, 0.18f});
  ring.radius = 115;
  ring.border = 5;
  ring.borderColor = {1, 1, 1, 0.6f};
  SceneObject& knob = NewElement("Knob", &base);
  Panel(knob, {96, 96}, {1, 1, 1, 0.92f}, 48);
  auto& joystick = pad.AddComponent<engine::Joystick>();
  joystick.ShownBy(base, knob);

  // BuildCounter has to fill this in before the click handler is made, because the handler copies
  // the pointer.
  Label* coins = nullptr;
  BuildCounter(canvas, coins);

  SceneObject& button = NewElement("Collect", &canvas);
  RectOf(button).Anchor({1, 0});
  RectOf(button).Pivot({1, 0});
  RectOf(button).AnchoredPosition({-28, 36});
  Panel(button, {230, 92}, {0.32f, 0.78f, 0.36f, 1}, 30);
  SceneObject& caption = NewElement("Caption", &button);
  RectOf(caption).Stretch(12, 8, 12, 4);
  Label& text = caption.AddComponent<Label>("Collect", 44.0f);
  text.outline = 2.5f;
  text.outlineColor = {0.13f, 0.42f, 0.17f, 1};
  (void)button.AddComponent<engine::Button>().OnClick().Subscribe([coins, count = 0]() mutable {
    // The handler is mutable and keeps its own count between clicks. It adds one before showing
    // it, so the first click reads 1. The label must live as long as the button can be clicked.
    coins->Text(engine::Format("Coins: {0}", ++count));
    engine::Log(engine::Format("[DemoHud] Collected {0}", count));
  });
  return joystick;
}

}  // namespace content
