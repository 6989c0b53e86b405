/*
 * Keeps the finger on its target and shows it only while a tap there would count. The controller
 * merely sets or clears the target; the view checks it anew in each late update, so a change shows
 * from then on.
 */
#include "ui/tutorials/tutorial_window.h"

#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "runtime/di/binding.h"

namespace ui {

namespace {

// Compares the buttons above both elements, not the elements: a label and an icon within one
// button count as the same place to press.
bool CanBePressed(const engine::RectTransform& target, engine::Vector2 place) {
  const auto* button = target.Owner().GetComponentInParent<engine::Button>();
  if (!button || !button->IsInteractable()) return false;
  const engine::RectTransform* touched = engine::ElementAt(place);
  return touched && touched->Owner().GetComponentInParent<engine::Button>() == button;
}

}  // namespace

// After whatever the target hangs on has moved.
void TutorialView::OnLateUpdate() {
  bool isSeen = false;
  if (_target) {
    const engine::Vector3 place = _target->WorldBounds().center;
    isSeen = CanBePressed(*_target, {place.x, place.y});
    rootFinger->Position(place);
  }
  // Windows that were opened later may lie over it.
  if (isSeen && Owner().SiblingIndex() + 1 < Owner().Parent()->ChildCount()) SetOrder();
  rootFinger->Owner().SetActive(isSeen);
}

void TutorialView::OnDisabled() {
  _target = nullptr;
  rootFinger->Owner().SetActive(false);
}

void TutorialViewController::ShowFinger(const engine::Component& target) {
  View().PointAt(engine::RectOf(target));
}

void TutorialViewController::HideFinger() {
  View().PointAt(nullptr);
}

BOUND_AS(TutorialViewController)
BOUND_AS(TutorialWindow)
BOUND_VIEW(TutorialView)

}  // namespace ui
