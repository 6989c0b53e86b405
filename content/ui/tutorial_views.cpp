// The finger that shows where to press, and the hint for the joystick. Neither takes any touch.
#include "content/ui/ui_templates.h"
#include "engine/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "media/animator/kelm_animator.h"
#include "ui/theme.h"
#include "ui/tutorials/joystick_tutorial_controller.h"
#include "ui/tutorials/tutorial_window.h"

namespace content {

using engine::Image;
using engine::NewElement;
using engine::RectOf;
using engine::SceneObject;
namespace theme = ui::theme;

namespace {

// Placed by the tip of the finger.
Image& AddHand(SceneObject& parent) {
  Image& hand = theme::AddIcon(parent, "Content/Icons/Finger", 136);
  RectOf(hand).Pivot({0.4f, 0.95f});
  // The hand turns about its pivot, so the tilt leaves the tip of the finger where it is.
  RectOf(hand).LocalRotation(engine::Quaternion::Euler(0, 0, 14));
  return hand;
}

Image& AddRing(SceneObject& parent, std::string name, float size, float alpha) {
  Image& ring =
      theme::AddBox(parent, std::move(name), {size, size}, theme::White.WithAlpha(alpha), size / 2);
  // The alpha given applies to the inside only, and the border stays fully white.
  ring.border = 6;
  ring.borderColor = theme::White;
  return ring;
}

ui::TutorialView& BuildTutorialView() {
  SceneObject& root = NewElement("TutorialView");
  RectOf(root).Stretch();
  SceneObject& finger = NewElement("Finger", &root);
  // Without a size the finger is a mere point. The ring and the tip of the hand both lie on it, so
  // moving this one element aims them together.
  RectOf(finger).Size({});
  // The group is on the ring alone, so the ring can fade while the hand stays.
  AddRing(finger, "Ring", 120, 0.2f).Owner().AddComponent<engine::CanvasGroup>();
  AddHand(finger).Owner().Name("Hand");
  finger.AddComponent<media::KelmAnimator>("Animations/Finger");
  // Has its own switch: activating the root does not yet show the finger.
  finger.SetActive(false);
  auto& view = root.AddComponent<ui::TutorialView>();
  view.rootFinger = RectOf(finger);
  root.SetActive(false);
  return view;
}

// Where the thumb finds the joystick.
ui::JoystickTutorialView& BuildJoystickTutorialView() {
  SceneObject& root = NewElement("JoystickTutorialView");
  RectOf(root).Stretch();
  SceneObject& hint = NewElement("Hint", &root);
  // In the middle, at about a quarter of the height from the bottom.
  RectOf(hint).Anchor({0.5f, 0.26f});
  RectOf(hint).Size({});
  // This ring and the thumb below have the sizes of the real joystick in BuildJPadView, 236 and
  // 104. Change them together, or the hint no longer looks like what it explains.
  AddRing(hint, "Base", 236, 0.25f);
  // A point that holds both thumb and hand, so that they move as one.
  SceneObject& knob = NewElement("Knob", &hint);
  RectOf(knob).Size({});
  AddRing(knob, "Thumb", 104, 0.5f);
  AddHand(knob);
  engine::Label& text = theme::AddTitle(hint, "Drag to walk", {500, 64}, theme::TextButton);
  RectOf(text).AnchoredPosition({0, 170});
  hint.AddComponent<media::KelmAnimator>("Animations/JoystickTutorial");
  auto& view = root.AddComponent<ui::JoystickTutorialView>();
  // What the view calls its root is the hint, not the stretched element that is switched off
  // below.
  view.root = hint;
  root.SetActive(false);
  return view;
}

}  // namespace

void RegisterTutorialViews() {
  engine::RegisterTemplate(BuildTutorialView);
  engine::RegisterTemplate(BuildJoystickTutorialView);
}

}  // namespace content
