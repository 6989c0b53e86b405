/*
 * Fits canvases to the screen, paints their elements and finds the one under a screen point.
 * Painting goes from back to front, a parent before its children; the search goes the opposite
 * way, so that it meets the topmost element first. Both take their canvases from ShownCanvases(),
 * which refills one shared vector on each call. A screen canvas is handled in screen pixels
 * through its root's matrix, one in the world in the root's own space.
 */
#include "engine/ui/canvas.h"

#include "engine/application.h"
#include "engine/camera.h"
#include "engine/particle_effect.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer.h"

namespace engine {
namespace {

// Those that are awake, in waking order.
struct Canvases {
  std::vector<Ref<Canvas>> all;
  std::vector<Canvas*> shown;
  std::vector<Canvas*> searched;  // kept for its memory
  static Canvases& Current() { return Application::Current().Module<Canvases>(); }
};

// The drawn scale is only for show. Touches are tested without it, so a button that shrinks under
// the finger keeps its full area.
Matrix4 PlaceInParent(const RectTransform& element, bool drawn) {
  const Vector3 scale = element.LocalScale() * (drawn ? element.drawScale : 1);
  return Matrix4::Place(element.LocalPosition(), element.LocalRotation(), scale);
}

Rect BoxAround(const Matrix4& matrix, Rect rect) {
  // Takes all four corners, as two aren't enough once the matrix turns. A unit square at 45
  // degrees gives a box about 1.41 wide.
  Bounds bounds{matrix.Point({rect.x, rect.y, 0}), {}};
  bounds.Encapsulate(matrix.Point({rect.XMax(), rect.YMax(), 0}));
  bounds.Encapsulate(matrix.Point({rect.XMax(), rect.y, 0}));
  bounds.Encapsulate(matrix.Point({rect.x, rect.YMax(), 0}));
  return {bounds.Min().x, bounds.Min().y, bounds.Size().x, bounds.Size().y};
}

void PaintElement(const RectTransform& element, const Matrix4& toCanvas, float opacity,
                  DrawList& list) {
  if (!element.Owner().ActiveInHierarchy()) return;
  const RectTransform::Parts& parts = element.OwnParts();
  if (parts.group) opacity *= parts.group->Alpha();
  // Opacity is multiplied on the way down, so nothing below could be seen either.
  if (opacity <= 0) return;
  const Rect rect = element.LocalRect();
  if (!parts.graphics.empty() || parts.particles) {
    // Set in full for each element that draws, since both values already contain those of the
    // parents.
    list.Transform(toCanvas);
    list.Opacity(opacity);
    for (const Graphic* graphic : parts.graphics) {
      if (graphic->Enabled()) graphic->Paint(list, rect);
    }
    if (parts.particles && parts.particles->Enabled()) parts.particles->DrawOn(list);
  }
  // Comes after the element's own graphics, so it clips only its children.
  if (parts.clip) list.PushClip(BoxAround(toCanvas, rect));
  for (size_t i = 0; i < element.Owner().ChildCount(); ++i) {
    const auto* child = dynamic_cast<const RectTransform*>(&element.Owner().Child(i).Transform());
    // A canvas below another is a layer of its own.
    if (!child || child->OwnParts().canvas) continue;
    PaintElement(*child, toCanvas * PlaceInParent(*child, true), opacity, list);
  }
  if (parts.clip) list.PopClip();
}

using Wanted = std::function<bool(RectTransform&)>;

RectTransform* FindTouched(const Canvas& canvas, RectTransform& element, const Matrix4& toCanvas,
                           Vector2 point, const Wanted& wanted) {
  if (!element.Owner().ActiveInHierarchy() || element.IsDestroyPending()) return nullptr;
  const RectTransform::Parts& parts = element.OwnParts();
  // Takes the whole branch out, children included.
  if (parts.group && !parts.group->BlocksTouches()) return nullptr;
  const Vector3 local = toCanvas.Inverse().Point({point.x, point.y, 0});
  const bool inside = element.LocalRect().Contains({local.x, local.y});
  // Without a clip, children may reach beyond their parent and are searched even if the point lies
  // outside it.
  if (parts.clip && !inside) return nullptr;
  for (size_t i = element.Owner().ChildCount(); i-- > 0;) {
    auto* child = dynamic_cast<RectTransform*>(&element.Owner().Child(i).Transform());
    if (!child || child->OwnParts().canvas) continue;
    if (RectTransform* found =
            FindTouched(canvas, *child, toCanvas * PlaceInParent(*child, false), point, wanted)) {
      return found;
    }
  }
  // The filter turns down this element alone; those below it have been asked already.
  if (!inside || (canvas.touchFilter && !canvas.touchFilter(element.Owner()))) return nullptr;
  const auto catches = [](const Graphic* graphic) {
    return graphic->Enabled() && graphic->IsTouchable();
  };
  // `wanted` is asked last, only of an element that would catch the touch. If it declines, the
  // search goes on with what lies behind.
  return std::ranges::any_of(parts.graphics, catches) && wanted(element) ? &element : nullptr;
}

const Canvas* CanvasOf(const RectTransform& element) {
  return element.Owner().GetComponentInParent<Canvas>();
}

// Valid until the next call.
const std::vector<Canvas*>& ShownCanvases() {
  // The world's canvases lie behind the screen's.
  const auto order = [](const Canvas* canvas) {
    return std::pair(!canvas->InWorld(), canvas->Order());
  };
  std::vector<Canvas*>& shown = Canvases::Current().shown;
  shown.clear();
  for (const Ref<Canvas>& canvas : Canvases::Current().all) {
    if (!canvas || !canvas->IsActive()) continue;
    // The upper bound keeps canvases of equal order as they woke.
    const auto place = std::ranges::upper_bound(shown, order(canvas.Get()), {}, order);
    shown.insert(place, canvas.Get());
  }
  return shown;
}

}  // namespace

Camera* Canvas::Camera() const {
  return _camera ? _camera.Get() : engine::Camera::Main();
}

void Canvas::OnCreated() {
  Canvases::Current().all.push_back(*this);
  StartPointers();
  SetCanvasPainter(PaintCanvases);
  FitScreen();
}

void Canvas::OnDisabled() {
  // Drops only references that have become empty. A disabled canvas stays in the list and is
  // passed over by ShownCanvases().
  std::erase_if(Canvases::Current().all, [](const Ref<Canvas>& canvas) { return !canvas; });
}

void Canvas::FitScreen() {
  if (_inWorld) return;
  RectTransform& rect = RectOf(*this);
  // Below another object, that one decides its place.
  if (rect.Owner().Parent()) return;
  // A phone is 390 points wide: what measures 88 units then measures 44 points in any direction.
  constexpr float ShortestSide = 780;
  const Vector2 screen = Application::Current().ScreenSize();
  const Margins& insets = ScreenInsets();
  // The reference size fits in whole, unless things would get too small. For 1080 by 1920 on a
  // screen of 1170 by 2532, the first term is 1.083 and the second 1170 / 780 = 1.5, so the scale
  // is 1.5 and the canvas has fewer units than the reference.
  const float scale = std::max(std::min(screen.x / _referenceSize.x, screen.y / _referenceSize.y),
                               std::min(screen.x, screen.y) / ShortestSide);
  const Vector2 free = screen - Vector2{insets.left + insets.right, insets.bottom + insets.top};
  const Vector2 size = free / scale;
  const Vector3 centre{insets.left + free.x / 2, insets.bottom + free.y / 2, 0};
  // Runs before each painting, so it writes only on a change.
  if (size == rect.Size() && centre == rect.LocalPosition() && rect.LocalScale().x == scale) return;
  // In canvas units, hence divided by the scale.
  _insets = {insets.left / scale, insets.bottom / scale, insets.right / scale, insets.top / scale};
  rect.LocalScale({scale, scale, scale});
  rect.Size(size);
  rect.LocalPosition(centre);
}

// A single group that is off is enough, however far up. The walk ends at the first object without
// a RectTransform.
bool IsInteractable(const Component& component) {
  for (const SceneObject* object = &component.Owner(); object; object = object->Parent()) {
    const auto* element = dynamic_cast<const RectTransform*>(&object->Transform());
    if (!element) break;
    const CanvasGroup* group = element->OwnParts().group;
    if (group && !group->Interactable()) return false;
  }
  return true;
}

RectTransform* ElementAt(Vector2 screen) {
  return ElementAt(screen, [](RectTransform&) { return true; });
}

RectTransform* ElementAt(Vector2 screen, const Wanted& wanted) {
  // A list of its own, as filters are callbacks.
  std::vector<Canvas*> canvases = std::move(Canvases::Current().searched);
  // The move has left the shared vector without contents, so a search started by a filter fills
  // another one and can't disturb this loop. The memory is handed back at the end.
  canvases = ShownCanvases();
  RectTransform* found = nullptr;
  // The list is sorted from back to front, so the frontmost canvas is asked first.
  for (size_t i = canvases.size(); !found && i-- > 0;) {
    Canvas& canvas = *canvases[i];
    RectTransform& root = RectOf(canvas);
    if (!canvas.InWorld()) {
      found = FindTouched(canvas, root, root.LocalToWorld(), screen, wanted);
    } else if (Vector2 local; ScreenToLocal(root, screen, local)) {
      found = FindTouched(canvas, root, Matrix4(), local, wanted);
    }
  }
  Canvases::Current().searched = std::move(canvases);
  return found;
}

bool ScreenToWorld(const RectTransform& element, Vector2 screen, Vector3& world) {
  const Canvas* canvas = CanvasOf(element);
  if (!canvas || !canvas->InWorld()) {
    // World units are pixels on a screen canvas, and an element without a canvas is treated alike.
    world = {screen.x, screen.y, element.Position().z};
    return true;
  }
  const Camera* camera = canvas->Camera();
  if (!camera) return false;
  const Ray ray = camera->ScreenRay(screen);
  const Vector3 normal = element.Forward();
  float distance = 0;
  // The plane through the element's position, facing along its forward axis. Without a hit `world`
  // stays as it was.
  if (!ray.Intersect({normal, -Dot(normal, element.Position())}, distance)) return false;
  world = ray.At(distance);
  return true;
}

bool ScreenToLocal(const RectTransform& element, Vector2 screen, Vector2& local) {
  Vector3 world;
  if (!ScreenToWorld(element, screen, world)) return false;
  const Vector3 point = element.ToLocal(world);
  local = {point.x, point.y};
  return true;
}

void FitCanvases() {
  for (Canvas* canvas : ShownCanvases()) canvas->FitScreen();
}

void PaintCanvases(std::vector<CanvasLayer>& layers) {
  // Has to come first, as painting uses the sizes and matrices that this sets.
  FitCanvases();
  const std::vector<Canvas*>& shown = ShownCanvases();
  layers.resize(shown.size());
  for (size_t i = 0; i < shown.size(); ++i) {
    const Canvas* canvas = shown[i];
    CanvasLayer& layer = layers[i];
    // Layers are reused from the last call, so the old content must go. `toWorld` is set only for
    // canvases in the world.
    layer.list.Clear();
    layer.order = canvas->Order();
    layer.inWorld = canvas->InWorld();
    const RectTransform& root = RectOf(*canvas);
    if (layer.inWorld) {
      layer.toWorld = root.LocalToWorld();
      PaintElement(root, Matrix4(), 1, layer.list);
    } else {
      PaintElement(root, root.LocalToWorld(), 1, layer.list);
    }
  }
}

}  // namespace engine
