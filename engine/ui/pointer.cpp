/*
 * Turns the touches and the mouse of each input step into calls to the handlers on the elements
 * under them. A press stores a Held under the finger's id, moves look it up and update it, and the
 * release takes it out again. Within one step the order is press, move, release, so a quick tap
 * goes through all three at once. The handler under the finger and the one that may take over its
 * drag are both chosen at the press, and become one when a drag is taken over.
 */
#include "engine/ui/pointer.h"

#include <map>

#include "engine/application.h"
#include "engine/camera.h"
#include "engine/input.h"
#include "engine/ui/backdrop.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

constexpr int64_t Mouse = -1;
// A finger trembles: only beyond this many units of a canvas a press becomes a drag of the list
// around it, or of the pad behind it.
constexpr float DragThreshold = 16;

class Pointers {
 public:
  Pointers() {
    (void)Application::Current().OnStep(FrameStep::Input, [this] { Update(); });
  }

  Signal<const RectTransform&, const PointerEvent&> onAnyClick;

 private:
  struct Held {
    Ref<RectTransform> element;
    Ref<PointerHandler> pressed, dragged;
    PointerEvent event;
    float scale = 1;  // of the canvas, in pixels
    // What the handler was last told, so that it hears only of changes.
    bool isCovered = false;
  };

  static bool IsBackdrop(const PointerHandler& handler) {
    return dynamic_cast<const Backdrop*>(&handler);
  }

  // Looks through what only wants taps, up to the next window.
  static PointerHandler* DragHandlerAt(Vector2 position) {
    PointerHandler* found = nullptr;
    ElementAt(position, [&](const RectTransform& element) {
      found = HandlerOf(&element, true);
      const PointerHandler* handler = HandlerOf(&element, false);
      // Passes on only from an element whose handler takes no drags and is no backdrop. Since
      // HandlerOf climbs the tree, a button within a list already finds the list here.
      return found || !handler || IsBackdrop(*handler);
    });
    return found;
  }

  // By a window, where the drag began.
  static bool IsCovered(const PointerHandler& dragged, Vector2 position) {
    if (!Backdrop::IsAnyShown()) return false;  // spares a search in every frame
    bool isCovered = false;
    ElementAt(position, [&](const RectTransform& element) {
      const PointerHandler* handler = HandlerOf(&element, false);
      isCovered = handler && IsBackdrop(*handler);
      return isCovered || handler == &dragged;
    });
    return isCovered;
  }

  template <class Call>
  static void Tell(const Ref<PointerHandler>& handler, Call call) {
    if (handler) Guarded([&] { call(*handler); });
  }

  void Press(int64_t id, Vector2 position) { PressOn(ElementAt(position), id, position); }

  void PressOn(RectTransform* element, int64_t id, Vector2 position) {
    // For a button in a list, pressed is the button and dragged the list. For a slider, both are
    // the slider, and no takeover is needed.
    Held held{element,
              HandlerOf(element, false),
              DragHandlerAt(position),
              {id, position, position, {}, nullptr}};
    const Canvas* canvas = element ? element->Owner().GetComponentInParent<Canvas>() : nullptr;
    if (canvas && canvas->InWorld()) held.event.camera = canvas->Camera();
    if (canvas && !canvas->InWorld()) held.scale = RectOf(*canvas).LocalScale().x;
    // Stored even when nothing was hit, so that Move can still offer the finger to a handler that
    // takes early ones. The handler is told with the local copy, which stays valid whatever
    // happens to the map.
    _held[id] = held;
    Tell(held.pressed, [&](PointerHandler& handler) { handler.OnPointerDown(held.event); });
  }

  // As when the player can't wait for the loading to end, or a dialog had taken his finger.
  void Adopt(int64_t id, Vector2 position) {
    // The place where the finger is now counts as its press position, so the way it came before
    // adds nothing to the drag threshold.
    RectTransform* element = ElementAt(position);
    const PointerHandler* handler = HandlerOf(element, false);
    if (handler && handler->TakesEarlyFingers()) PressOn(element, id, position);
  }

  void Move(int64_t id, Vector2 position) {
    const auto found = _held.find(id);
    // The mouse comes here in each step without touches, pressed or not; without a press there is
    // nothing to do.
    if (found == _held.end()) return;
    // Adopting may overwrite the entry under this id. A map keeps its iterators valid then, but
    // the reference below must be taken afterwards to show the new handlers.
    if (!found->second.element || !found->second.element->IsActive()) Adopt(id, position);
    Held& held = found->second;
    // Comes before the test for movement, because a window can open over a finger that rests. It
    // looks at the place of the press, not at where the finger has got to.
    if (held.pressed && held.pressed == held.dragged) {
      const bool isCovered = IsCovered(*held.pressed, held.event.pressPosition);
      if (std::exchange(held.isCovered, isCovered) != isCovered) {
        Tell(held.pressed, [&](PointerHandler& handler) { handler.OnPointerCovered(isCovered); });
      }
    }
    if (position == held.event.position) return;
    held.event.delta = position - held.event.position;
    held.event.position = position;
    const PointerEvent event = held.event;
    // On a canvas scaled by 2, the finger must go more than 32 pixels.
    const bool far = Distance(position, event.pressPosition) > DragThreshold * held.scale;
    if (far && held.dragged && !(held.dragged == held.pressed)) {
      // From here on the list counts as pressed, so the button under the finger gets its
      // OnPointerUp now and no click on release.
      const Ref<PointerHandler> before = std::exchange(held.pressed, held.dragged);
      Tell(before, [&](PointerHandler& handler) { handler.OnPointerUp(event); });
      // It begins where the finger went down.
      PointerEvent begin = event;
      // Only the position goes back to the press; the drag that follows in the same step brings
      // the current position and the delta of this step alone.
      begin.position = event.pressPosition;
      Tell(held.dragged, [&](PointerHandler& handler) { handler.OnPointerDown(begin); });
    }
    Tell(held.pressed, [&](PointerHandler& handler) { handler.OnPointerDrag(event); });
  }

  void Release(int64_t id, Vector2 position, bool cancelled) {
    const auto found = _held.find(id);
    if (found == _held.end()) return;
    // Works on a copy and forgets the finger before any handler is told, so a handler's doings
    // can't disturb the entry in use.
    Held held = found->second;
    _held.erase(found);
    held.event.delta = position - held.event.position;
    held.event.position = position;
    Tell(held.pressed, [&](PointerHandler& handler) { handler.OnPointerUp(held.event); });
    // A cancelled touch ends with OnPointerUp but without a click. The handler is tested again, as
    // it may have vanished while it was told.
    if (cancelled || !held.pressed) return;
    const RectTransform* element = ElementAt(position);
    // Compares handlers, not elements: going down on a button's text and up on its picture is
    // still a click. It also stops when nothing lies under the finger, so the element is not null
    // below.
    if (HandlerOf(element, false) != held.pressed.Get()) return;
    onAnyClick.Raise(*element, held.event);
    Tell(held.pressed, [&](PointerHandler& handler) { handler.OnPointerClick(held.event); });
  }

  void Update() {
    FitCanvases();
    if (Input::Touches().empty()) {
      const Vector2 mouse = Input::PointerPosition();
      // Pressed where the button went down, then moved to where the mouse is now, so that movement
      // within the step counts as a drag.
      if (Input::MousePressed(0)) Press(Mouse, Input::PointerPressPosition());
      Move(Mouse, mouse);
      if (Input::MouseReleased(0)) Release(Mouse, mouse, Input::FocusLost());
    }
    for (const Touch& touch : Input::Touches()) {
      if (touch.phase == TouchPhase::Began) Press(touch.id, touch.position - touch.delta);
      // A press always leaves an entry, so a finger without one was never seen to begin. It is
      // offered only when it moves.
      if (touch.phase == TouchPhase::Moved && !_held.contains(touch.id)) {
        Adopt(touch.id, touch.position);
      }
      Move(touch.id, touch.position);
      if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled) {
        Release(touch.id, touch.position, touch.phase == TouchPhase::Canceled);
      }
    }
  }

  std::map<int64_t, Held> _held;
};

}  // namespace

// Climbs from the element to the root and takes the first handler that fits, so the nearest one
// wins. For drags it passes over handlers that refuse them.
PointerHandler* HandlerOf(const RectTransform* element, bool forDrags) {
  for (const SceneObject* object = element ? &element->Owner() : nullptr; object;
       object = object->Parent()) {
    for (PointerHandler* handler : object->GetComponents<PointerHandler>()) {
      if (!forDrags || handler->TakesDrags()) return handler;
    }
  }
  return nullptr;
}

Signal<const RectTransform&, const PointerEvent&>& OnAnyClick() {
  return Application::Current().Module<Pointers>().onAnyClick;
}

void StartPointers() {
  // Asking for the module is enough, as its constructor hooks Update into the input step.
  Application::Current().Module<Pointers>();
}

}  // namespace engine
