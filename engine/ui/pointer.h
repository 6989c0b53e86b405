// Touches on elements: who is pressed, dragged and clicked.
#pragma once

#include <cstdint>

#include "engine/events.h"
#include "engine/math.h"

namespace engine {

class Camera;
class RectTransform;

struct PointerEvent {
  int64_t id = 0;  // of the finger; the mouse is -1
  Vector2 position;
  Vector2 pressPosition;
  Vector2 delta;
  // That sees the element's canvas; null on the screen.
  const engine::Camera* camera = nullptr;
};

// A component that wants touches on its element, or on what lies below it in the tree and has no
// handler of its own.
class PointerHandler {
 public:
  virtual ~PointerHandler() = default;
  virtual void OnPointerDown(const PointerEvent&) {}
  virtual void OnPointerDrag(const PointerEvent&) {}
  // Also when a drag was taken over by another handler.
  virtual void OnPointerUp(const PointerEvent&) {}
  // Released over what was pressed, without a drag in between.
  virtual void OnPointerClick(const PointerEvent&) {}
  // A window was opened over its drag, or is gone again. The finger may not have moved.
  virtual void OnPointerCovered(bool) {}
  // Takes a drag over from who was pressed: from what lies on it, as a list does from its buttons,
  // and from what lies before it on the screen.
  virtual bool TakesDrags() const { return false; }
  // Takes fingers that went down before it was there, on nothing or on what is gone now.
  virtual bool TakesEarlyFingers() const { return false; }
};

// Who takes touches on this element, or drags; null when nobody does.
PointerHandler* HandlerOf(const RectTransform* element, bool forDrags);

// Every click with the element under it, before its handler hears of it.
Signal<const RectTransform&, const PointerEvent&>& OnAnyClick();

// Starts handing out touches; canvases do it when they wake.
void StartPointers();

}  // namespace engine
